#include <gtest/gtest.h>

#include "core/tables/DataManager.h"
#include "engine/system/Files.h"
#include "support/BattleRun.h"
#include "support/Caller.h"
#include "support/DemoServer.h"

namespace {

/// A table's text as it stood before it was enciphered.
std::string readTable(const std::string& name) {
    TEACrypt crypt;
    crypt.setKey(GameSettings::getInstance().cipherKey.data());
    std::string bytes = engine::Files::read("Data/" + name + ".d").value_or("");
    crypt.decrypt(bytes.data(), bytes.size());
    return {crypt.getBuffer(), crypt.getBufferSize()};
}

std::string fighterRows(const Json::Value& fighters, int side, const std::vector<std::string>& keys) {
    std::string rows;
    for (const Json::Value& fighter : fighters) {
        rows += std::to_string(side);
        for (const std::string& key : keys)
            rows += "," + fighter[key].asString();
        rows += "\n";
    }
    return rows;
}

TEST(DemoCampaign, aNewPlayerCanFightItsWayThrough) {
    DemoServer server;
    DataManager::destroyInstance();
    const std::vector<std::string> keys = {"id",     "pos",    "hp",      "curHp",    "atk",     "pdd",
                                           "mdd",    "tagTyp", "atkTyp",  "miss",     "hit",     "jobTyp",
                                           "sexTyp", "criPrb", "criCoe",  "ctrPrb",   "criRes",  "damCoe",
                                           "damRes", "atkID",  "a_sklID", "p1_sklID", "p3_sklID"};
    BattleSetup setup;
    setup.skills = readTable("SKILL");
    setup.buffs = readTable("BUFF_INFO");
    setup.effects = readTable("SKILL_EFFECT");
    setup.monsters = readTable("MONSTER");

    Caller caller(server.gamePort());
    caller.ask(98001, R"({"petId":41099,"nickName":"怀远","userId":7,"token":"token-7"})");
    Json::Value heroes = caller.ask(10005)["data"];
    // Two in front, the protagonist in the middle, a healer behind.
    Json::Value lineUp;
    for (int hero : {1, 2, -1, -1, 0, 3, 6, -1, -1})
        lineUp["petList"].append(hero < 0 ? -1 : heroes[hero]["id"].asInt());
    ASSERT_EQ(caller.ask(10003, json::write(lineUp))["result"].asInt(), 1);

    for (int stage : {101001, 101002, 101003, 101004, 101005, 102001, 102002, 102003}) {
        SCOPED_TRACE(stage);
        Json::Value body;
        body["guankaId"] = stage;
        Json::Value reply = caller.ask(14002, json::write(body));
        ASSERT_EQ(reply["result"].asInt(), 1) << reply["msg"].asString();
        const Json::Value& fight = reply["data"]["fightInfo"];
        setup.fighters = "side";
        for (const std::string& key : keys)
            setup.fighters += "," + key;
        setup.fighters += "\n" + fighterRows(fight["petsInfo"]["petList"], 0, keys) +
                          fighterRows(fight["monstersInfo"]["monsterList"], 1, keys);
        BattleRun battle(setup);
        battle.play();
        EXPECT_TRUE(battle.isWon()) << battle.getCourse();
        body["flag"] = battle.getStars();
        caller.ask(14003, json::write(body));
    }
    DataManager::destroyInstance();
}

}  // namespace
