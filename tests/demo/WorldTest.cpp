// What all of the server's modules lean on: the ledger, the furnished roles, and the file that keeps them.

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>

#include "engine/system/Files.h"
#include "support/Caller.h"
#include "support/DemoServer.h"
#include "support/TempFolder.h"

namespace {

// User 10001 is the one whom `role`, `set` and `hero` act on when they name no user, so this login
// finds the role they prepared.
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
    // Giving 41012 twice shows a switch: the first time the hero joins petList, the second time 40
    // of his fragments 42012 come instead. Heroes have no stack, so nothing follows their colon,
    // and 11001 leaves no entry in itemList.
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
    // The fight has to be begun, or the win below would be refused for another reason than
    // stamina.
    ASSERT_EQ(caller.ask(14002, R"({"guankaId":101001})")["result"], 1);
    // The stars and the first victory's gold are given before the stamina is taken.
    server.control("set?power=0");
    // Read after the stamina was set to 0, so that the refused win is all that lies between the
    // two readings.
    std::string before = server.control("read");
    EXPECT_EQ(caller.ask(14003, R"({"guankaId":101001,"flag":3})")["msg"], "体力不足");
    EXPECT_EQ(server.control("read"), before);
}

TEST(DemoWorld, growthAndEquipmentCountInAFight) {
    DemoServer server;
    server.control("role?kind=fresh");
    Caller caller(server.gamePort());
    caller.ask(11000, kLogin);
    // Begins a new fight at each call and reads the first hero's attack from it, so it shows what
    // the server makes of his present state.
    auto attack = [&] {
        return caller
            .ask(14002, R"({"guankaId":101001})")["data"]["fightInfo"]["petsInfo"]["petList"][0]["atk"]
            .asInt();
    };
    // The weapon is put on by the id of this one piece, which the server gave it, and not by its
    // template 30304.
    std::string sword = server.ask("give?id=30304&amount=1")["itemList"][0]["id"].asString();
    int last = attack();
    // The steps add up on the same hero, and `last` moves along, so each must raise the attack
    // above what the one before it reached.
    for (const std::string& step : {std::string("level=10"), {"stars=3"}, {"advLvl=2"}, "weapon=" + sword}) {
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
    // Compares each resident with the one eight places before him, 8 with 0 and 47 with 39.
    // Nothing is asked of direct neighbours.
    for (unsigned i = 8; i < residents.size(); ++i)
        EXPECT_GT(residents[i]["battlePower"].asInt(), residents[i - 8]["battlePower"].asInt()) << i;

    Caller caller(server.gamePort());
    server.control("role?kind=seasoned");
    caller.ask(11000, kLogin);
    EXPECT_EQ(caller.ask(10005)["data"][0]["level"], 60);
    EXPECT_EQ(caller.ask(14005, R"({"guankaId":102003,"times":3})")["result"], 1) << "the campaign is done";
    // Replaces the role while the caller stays logged in; the next answers on the same connection
    // must already show the new one.
    server.control("role?kind=crowded");
    EXPECT_EQ(caller.ask(10005)["data"].size(), 200u);
    EXPECT_GE(caller.ask(12001)["data"]["itemList"].size(), 500u);
}

TEST(DemoWorld, isKeptBetweenStarts) {
    TempFolder folder;
    std::string file = folder.path() + "world.json", before;
    {
        DemoServer server(file);
        server.control("role?kind=seasoned");
        // The two parts last differently: `world` must survive the restart and the next day,
        // `today` must be gone after the clock moves on by a day.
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
}

TEST(DemoWorld, whatIsDamagedIsSetAside) {
    TempFolder folder;
    const std::string file = folder.path() + "world.json";
    {
        DemoServer server(file);
        server.control("role?kind=fresh");
        Caller(server.gamePort()).ask(11000, kLogin);
    }
    // Read after the block, when the server that writes the file has ended.
    const std::string whole = *engine::Files::read(file);
    auto with = [&](const std::string& old, const std::string& fresh) {
        std::string changed = whole;
        // Changes the last occurrence. If the text isn't found, replace throws, so a change of the
        // file's layout can't turn a case into an undamaged file unnoticed.
        return changed.replace(changed.rfind(old), old.size(), fresh);
    };
    // The first text breaks off. The others keep their brackets balanced: where a value gets the
    // wrong type, its old content moves on under a new key, so the server has to notice the shape
    // and not just bad JSON.
    const std::string damaged[] = {
        whole.substr(0, 5000),
        with("\"roles\"", "\"rolls\""),
        with("\"server\":12", "\"server\":0"),
        with("\"state\":{", "\"state\":[1],\"stale\":{"),            // the world's
        with("\"boss\":{", "\"boss\":[1],\"bosh\":{"),               // a module's
        with("\"items\":[", "\"items\":7,\"itens\":["),              // a role's
        with("\"carnival\":{", "\"carnival\":\"x\",\"carnage\":{"),  // a module's part of a role
    };
    std::string aside = file + ".damaged";
    // The seven files are set aside beside one another, as .damaged, .damaged-2 and so on to
    // .damaged-7, so none may overwrite an earlier one.
    for (int number = 2; const std::string& text : damaged) {
        engine::Files::write(file, text);
        DemoServer server(file);
        EXPECT_FALSE(Caller(server.gamePort()).ask(11000, kLogin)["hasRole"].asBool()) << aside;
        EXPECT_EQ(engine::Files::read(aside), text);
        aside = file + ".damaged-" + std::to_string(number++);
    }
}

TEST(DemoWorld, whatCannotBeReadIsNotReplaced) {
    TempFolder folder;
    // Writing a file inside makes world.json a folder: something is there, but it can't be read as
    // a file.
    folder.write("world.json/a", "");
    EXPECT_THROW(DemoServer(folder.path() + "world.json"), std::runtime_error);
    EXPECT_TRUE(std::filesystem::exists(folder.path() + "world.json/a"));
}

TEST(DemoWorld, isSavedAsSoonAsItCanBe) {
    TempFolder folder;
    const std::string place = folder.path() + "place", file = place + "/world.json";
    {
        DemoServer server(file);
        server.control("role?kind=fresh");
        // While its folder is away, the server can't write the new gold to its file. The folder is
        // back before the server ends, and the next one must find 77, so a failed save has to be
        // made up for.
        std::filesystem::rename(place, folder.path() + "away");
        server.control("set?gold=77");
        std::filesystem::rename(folder.path() + "away", place);
    }
    DemoServer server(file);
    EXPECT_EQ(server.ask("read")["record"]["gold"], 77);
}

TEST(DemoWorld, isSavedWhenTheServerIsToldToEnd) {
    TempFolder folder;
    const std::string file = folder.path() + "world.json";
    // Both rounds use one file, so the second starts from what the first saved. The signal's
    // number serves as groupId, which keeps an old value from passing for the new one.
    for (int signal : {SIGHUP, SIGTERM}) {
        DemoServer server(file);
        Caller caller(server.gamePort());
        caller.ask(11000, kLogin);
        caller.ask(98001, R"({"petId":41098,"nickName":"清歌","userId":10001,"token":"token-10001"})");
        caller.ask(10100, "{\"chainId\":3,\"groupId\":" + std::to_string(signal) + "}");
        kill(server.process(), signal);
        // Waits until the connection has ended. Reading the file any earlier could come before the
        // save.
        EXPECT_TRUE(caller.receive(1).isNull()) << "it ends";
        EXPECT_NE(engine::Files::read(file)->find("\"groupId\":" + std::to_string(signal)),
                  std::string::npos);
    }
}

TEST(DemoWorld, onlyTestsDirectTheServer) {
    // With false as the second argument the server must refuse actions that other tests use
    // freely, and control reports that by throwing.
    DemoServer server("", false);
    for (const char* action : {"reset", "received", "role?kind=seasoned"})
        EXPECT_THROW(server.control(action), std::runtime_error) << action;
}

TEST(DemoWorld, aSeasonedRoleTakesNothingFromAnotherPlayer) {
    DemoServer server;
    auto standing = [&] {
        std::string text;
        Json::Value state = server.ask("state?module=arena&user=1");
        const int id = server.ask("read?user=1")["record"]["id"].asInt();
        // The ranks list ids from the first place on, so index 12 is rank 13.
        for (Json::ArrayIndex i = 0; i < state["world"]["ranks"].size(); ++i)
            if (state["world"]["ranks"][i] == id) text += "rank " + std::to_string(i + 1);
        Json::Value guild = server.ask("guild?user=1");
        text += ", " + std::to_string(guild["members"].size()) + " in his guild";
        return text + ", " + std::to_string(guild["applicants"].size()) + " who would like to be";
    };
    server.control("role?kind=seasoned&user=1");
    const std::string before = standing();
    // Pins the standing down first; two empty answers would otherwise be equal as well.
    EXPECT_EQ(before, "rank 13, 6 in his guild, 3 who would like to be");
    for (const char* user : {"2", "3"})
        server.control(std::string("role?kind=seasoned&user=") + user);
    EXPECT_EQ(standing(), before);
}

}  // namespace
