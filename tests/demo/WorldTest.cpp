// What all of the server's modules lean on: the ledger, the furnished roles, and the file that keeps them.

#include <gtest/gtest.h>

#include "engine/system/Files.h"
#include "support/Caller.h"
#include "support/DemoServer.h"
#include "support/TempFolder.h"

namespace {

const std::string kLogin = R"({"userId":10001,"token":"token-10001"})";

TEST(DemoWorld, theLedgerTellsWhatChanged) {
    DemoServer server;
    server.control("role?kind=fresh");
    // In order: each finds what those before it left.
    const struct {
        const char* good;
        const char* list;
        std::string entries;  // stat, template and stack of each
    } cases[] = {
        {"id=42002&amount=5", "itemList", "I42002:5 "},
        {"id=42002&amount=-2", "itemList", "U42002:3 "},
        {"id=42002&amount=-3", "itemList", "D42002:0 "},
        {"id=30104&amount=2", "itemList", "I30104:1 I30104:1 "},
        {"id=30104&amount=-2", "itemList", "D30104:0 D30104:0 "},
        {"id=41012&amount=1", "petList", "I41012: "},
        {"id=41012&amount=1", "itemList", "I42012:40 "},
        {"id=11010&amount=500", "petList", "U41099: "},
        {"id=11001&amount=5", "itemList", ""},
    };
    for (auto& [good, list, expected] : cases) {
        Json::Value changes = server.ask(std::string("give?") + good);
        std::string entries;
        for (const Json::Value& entry : changes[list])
            entries += entry["stat"].asString() + entry["templateId"].asString() + ":" +
                       entry["stack"].asString() + " ";
        EXPECT_EQ(entries, expected) << good;
    }
    EXPECT_EQ(server.ask("give?id=11008&amount=599")["viplevel"], 2);
}

TEST(DemoWorld, aRefusalChangesNothing) {
    DemoServer server;
    server.control("role?kind=fresh");
    Caller caller(server.gamePort());
    caller.ask(11000, kLogin);
    ASSERT_EQ(caller.ask(14002, R"({"guankaId":101001})")["result"], 1);
    // The stars and the first victory's gold are given before the stamina is taken.
    server.control("set?power=0");
    std::string before = server.control("read");
    EXPECT_EQ(caller.ask(14003, R"({"guankaId":101001,"flag":3})")["msg"], "体力不足");
    EXPECT_EQ(server.control("read"), before);
}

TEST(DemoWorld, growthAndEquipmentCountInAFight) {
    DemoServer server;
    server.control("role?kind=fresh");
    Caller caller(server.gamePort());
    caller.ask(11000, kLogin);
    auto attack = [&] {
        return caller
            .ask(14002, R"({"guankaId":101001})")["data"]["fightInfo"]["petsInfo"]["petList"][0]["atk"]
            .asInt();
    };
    std::string sword = server.ask("give?id=30304&amount=1")["itemList"][0]["id"].asString();
    int last = attack();
    for (std::string step : {std::string("level=10"), {"stars=3"}, {"advLvl=2"}, "weapon=" + sword}) {
        server.control("hero?template=41099&" + step);
        int now = attack();
        EXPECT_GT(now, last) << step;
        last = now;
    }
}

TEST(DemoWorld, isFurnished) {
    DemoServer server;
    Json::Value residents = server.ask("residents");
    ASSERT_EQ(residents.size(), 48u);
    for (unsigned i = 8; i < residents.size(); ++i)
        EXPECT_GT(residents[i]["battlePower"].asInt(), residents[i - 8]["battlePower"].asInt()) << i;

    Caller caller(server.gamePort());
    server.control("role?kind=seasoned");
    caller.ask(11000, kLogin);
    EXPECT_EQ(caller.ask(10005)["data"][0]["level"], 60);
    EXPECT_EQ(caller.ask(14005, R"({"guankaId":102003,"times":3})")["result"], 1) << "the campaign is done";
    server.control("role?kind=crowded");
    EXPECT_EQ(caller.ask(10005)["data"].size(), 200u);
    EXPECT_GE(caller.ask(12001)["data"]["itemList"].size(), 500u);
}

TEST(DemoWorld, isKeptBetweenStartsUnlessDamaged) {
    TempFolder folder;
    std::string file = folder.path() + "world.json", before;
    {
        DemoServer server(file);
        server.control("role?kind=seasoned");
        server.control("state?module=arena", R"({"world":{"ranks":[3,1]},"today":{"fights":2}})");
        before = server.control("read");
    }
    {
        DemoServer server(file);
        EXPECT_EQ(server.control("read"), before);
        EXPECT_EQ(server.ask("state?module=arena")["world"]["ranks"][0], 3);
        server.control("clock?shift=86400");
        EXPECT_TRUE(server.ask("state?module=arena")["today"].isNull());
    }
    std::string half = engine::Files::read(file)->substr(0, 5000);
    engine::Files::write(file, half);
    DemoServer server(file);
    EXPECT_FALSE(Caller(server.gamePort()).ask(11000, kLogin)["hasRole"].asBool());
    EXPECT_EQ(engine::Files::read(file + ".damaged"), half);
}

}  // namespace
