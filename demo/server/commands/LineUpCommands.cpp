// The line-up, and the protagonist's talents. Both are kept in the heroes themselves.
#include "world/Module.h"

namespace {

Json::Value lineUp(Request& request) {
    Json::Value data;
    data["pets"] = request.role.record["matrix"];
    return success(data);
}

Json::Value uploadLineUp(Request& request) {
    request.role.setLineUp(request.list("petList"));
    return success(request.ledger.changes());
}

/// "sklTyp" is a row of "SKILL_LEAD", which the protagonist's template names for one of his five skills.
Json::Value chooseTalent(Request& request) {
    constexpr const char* kSkills[] = {"atkID", "a_sklID", "p1_sklID", "p2_sklID", "p3_sklID"};
    const int slot = request.number("sklTyp"), skill = request.number("skillId");
    Json::Value& hero = request.role.protagonist();
    const RowData& base = tables::row("PET_BASE", hero["templateId"].asInt());
    // Finds which of the five skills the slot belongs to by the template's columns; the hero's
    // record uses the same names, so the key serves for both.
    auto key = std::ranges::find_if(kSkills, [&](const char* key) { return base.getIntData(key) == slot; });
    require(key != std::end(kSkills), "没有这个天赋");

    const RowData& row = tables::row("SKILL_LEAD", slot);
    const std::vector<int> skills = tables::numbers(row, "skillId"),
                           levels = tables::numbers(row, "openLevel");
    // A skill that is not in the list gets the list's size as its place and fails the next check.
    // That check takes the shorter list, so levels[place] exists: with three skills and two
    // levels, the third skill is refused.
    const auto place = static_cast<size_t>(std::ranges::find(skills, skill) - skills.begin());
    require(place < std::min(skills.size(), levels.size()), "没有这个天赋");
    require(request.role.level() >= levels[place], "主角等级不足");
    hero[*key] = skill;

    // All five go back, not just the changed one.
    Json::Value data;
    for (const char* name : kSkills)
        data[name] = hero[name];
    return success(data);
}

const Module kLineUp([](Module& module) {
    module.command(10002, lineUp);
    module.command(10003, uploadLineUp);
    module.command(10018, chooseTalent);
});

}  // namespace
