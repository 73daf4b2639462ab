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
    auto key = std::ranges::find_if(kSkills, [&](const char* key) { return base.getIntData(key) == slot; });
    require(key != std::end(kSkills), "没有这个天赋");

    const RowData& row = tables::row("SKILL_LEAD", slot);
    const std::vector<int> skills = tables::numbers(row, "skillId"),
                           levels = tables::numbers(row, "openLevel");
    const auto place = static_cast<size_t>(std::ranges::find(skills, skill) - skills.begin());
    require(place < std::min(skills.size(), levels.size()), "没有这个天赋");
    require(request.role.level() >= levels[place], "主角等级不足");
    hero[*key] = skill;

    Json::Value data;
    data["petList"] = request.ledger.changes()["petList"];
    for (const char* name : kSkills)
        data[name] = hero[name];
    return success(data);
}

/// The battle plays all talents but the passive one. That raises health, attack or both defences, as its
/// "attrType" is 1, 2 or 3, by the share "dmgCoe".
void addPassiveTalent(const Role&, const Json::Value& hero, HeroNumbers& numbers) {
    const RowData* skill = hero["type"] == 1 ? tables::find("SKILL", hero["p2_sklID"].asInt()) : nullptr;
    if (!skill) return;
    const float share = skill->getFloatData("dmgCoe");
    switch (skill->getIntData("attrType")) {
        case 1:
            numbers.hpCoe += share;
            break;
        case 2:
            numbers.atkCoe += share;
            break;
        case 3:
            numbers.pddCoe += share;
            numbers.mddCoe += share;
            break;
    }
}

const Module kLineUp([](Module& module) {
    module.command(10002, lineUp);
    module.command(10003, uploadLineUp);
    module.command(10018, chooseTalent);
    module.onHeroNumbers += addPassiveTalent;
});

}  // namespace
