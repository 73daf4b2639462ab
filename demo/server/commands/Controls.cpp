// How tests set and read a role's state. All take "user" and "server"; see Worlds::control. The game learns of
// a change at its next login, or with the next reply that carries the thing.
//
//     role?kind=fresh|seasoned|crowded    creates the user's role if he has none, and furnishes it
//     set?level=15&gold=0&vipLevel=3      the protagonist's level, and any members of the role's record
//     give?id=12001&amount=5              any good; an amount below 0 takes, as far as he has it
//     hero?template=41003&level=20        members of that hero, who joins if he must
//     state?module=arena                  POST {"role": …, "today": …, "world": …}: replaces those given
//     read                                the role as it is saved, with his heroes as the next login computes them,
//                                         his "brief", and what the modules keep for the whole "world"
//     write                               POST what `read` has told: he and the world are again as they were then
//     residents                           their briefs
//     post?title=…&text=…&goods=11001,5   a letter
//     dice?seed=7
//     rest                                nothing happens by itself any more: residents leave things as they are

#include "world/Module.h"
#include "world/Population.h"

namespace {

/// Copies the arguments that the record has a member for.
void overwrite(Json::Value& record, const Json::Value& arguments, const std::string& except) {
    for (const std::string& key : arguments.getMemberNames()) {
        if (key == "user" || key == "server" || key == except) continue;
        require(record.isMember(key), "no such member: " + key);
        record[key] = arguments[key];
    }
}

Json::Value furnish(Visit& visit) {
    std::string kind = visit.text("kind");
    require(kind == "fresh" || kind == "seasoned" || kind == "crowded", "no such kind of role");
    Role& role = roleOf(visit.world, visit.userId);
    if (kind == "seasoned") season(role);
    if (kind == "crowded") crowd(role);
    return success(role.brief());
}

Json::Value setRecord(Visit& visit) {
    Role& role = visit.role();
    overwrite(role.record, visit.body, "level");
    if (int level = visit.number("level")) role.protagonist()["level"] = level;
    computeHeroes(role);
    return success();
}

Json::Value give(Visit& visit) {
    Ledger ledger(visit.role());
    int id = visit.number("id"), amount = visit.number("amount");
    if (amount < 0) ledger.pay(id, std::min(-amount, visit.role().count(id)));
    ledger.gain(id, amount);
    return success(ledger.changes());
}

Json::Value setHero(Visit& visit) {
    Role& role = visit.role();
    const Json::Value* known = role.findHeroOf(visit.number("template"));
    Json::Value& hero =
        known ? *role.findHero((*known)["id"].asInt()) : role.addHero(visit.number("template"));
    overwrite(hero, visit.body, "template");
    computeHeroes(role);
    return success(hero);
}

Json::Value moduleState(Visit& visit) {
    std::string name = visit.text("module");
    Role& role = visit.role();
    const std::pair<const char*, Json::Value*> parts[] = {{"role", &role.state(name.c_str())},
                                                          {"today", &role.today(name.c_str())},
                                                          {"world", &visit.world.state(name.c_str())}};
    Json::Value data;
    for (auto [key, state] : parts) {
        if (json::has(visit.body, key)) *state = visit.body[key];
        data[key] = *state;
    }
    computeHeroes(role);
    return success(data);
}

Json::Value readRole(Visit& visit) {
    Role copy = visit.role();
    computeHeroes(copy);
    Json::Value data = copy.save();
    data["brief"] = copy.brief();
    data["world"] = visit.world.states();
    return success(data);
}

Json::Value writeRole(Visit& visit) {
    visit.role() = Role(visit.world, visit.body);
    visit.world.states() = visit.body["world"];
    return success();
}

Json::Value residents(Visit& visit) {
    Json::Value briefs;
    for (const Role* resident : visit.world.residents())
        briefs.append(resident->brief());
    return success(briefs);
}

Json::Value post(Visit& visit) {
    visit.role().post(visit.text("title"), visit.text("text"), parseGoods(visit.text("goods")));
    return success();
}

Json::Value seedDice(Visit& visit) {
    dice::seed(visit.number("seed"));
    return success();
}

Json::Value rest(Visit& visit) {
    visit.world.rests = true;
    return success();
}

const Module kControls([](Module& module) {
    module.control("role", furnish);
    module.control("set", setRecord);
    module.control("give", give);
    module.control("hero", setHero);
    module.control("state", moduleState);
    module.control("read", readRole);
    module.control("write", writeRole);
    module.control("residents", residents);
    module.control("post", post);
    module.control("dice", seedDice);
    module.control("rest", rest);
});

}  // namespace
