// The player comes home to the city, walks through it and leaves it, on the demo's real server.
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "core/net/SocketCommunicator.h"
#include "engine/ui/ScrollView.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "maincity/MainCityLoadingScene.h"
#include "support/NewInstall.h"

using engine::Director;

namespace {

// Plays through login, loading screen and city as a player would, with the server told to stay
// silent or to push replies at chosen moments. The tests read the server's record of commands to
// learn what the client asked for.
class CityTest : public NewInstall {
protected:
    // ASSERT leaves this helper but not the test that called it, so a test goes on after a failure
    // here.
    void goToCity() {
        createRole();
        ASSERT_TRUE(hasSettled(1));
        player.pass(0.5f);
    }

    /// The city's last question follows from the answer to another.
    bool hasSettled(int visits) {
        // Nothing is awaited for a moment between the two questions, so that alone would end the
        // wait too early. 11011 arrives once for each visit, which tells whether the last question
        // has been sent.
        return player.waitUntil([=, this] {
            return received(11011) == visits && !SocketCommunicator::getInstance()->isWaiting();
        });
    }

    /// How far a floor has slid, as a part of its way.
    float slid(const std::string& floor) {
        auto* view = dynamic_cast<engine::ScrollView*>(player.find(floor));
        // -1 can't be mistaken for a place within the city, so a floor that isn't found fails the
        // comparison.
        return view ? view->getScrolledPercent().x / 100 : -1;
    }
};

TEST_F(CityTest, IsOpenToANewPlayerAndToAKnownOne) {
    goToCity();
    EXPECT_TRUE(player.sees("b7_title")) << player.describe();
    EXPECT_TRUE(player.sees("b19_title"));
    EXPECT_FALSE(player.sees("b23_title")) << "the arena opens at level 5";

    for (const char* button : {"btn_playerInfo", "Btn_BackLogin", "Btn_OK"}) {
        ASSERT_TRUE(player.tap(button)) << player.describe();
        player.pass(0.5f);
    }
    ASSERT_TRUE(player.waitFor("Button_guanbi")) << player.describe();
    // Logging out has to drop the heroes, or the next account would enter with those of the last
    // one.
    EXPECT_FALSE(HeroModel::exists() && HeroModel::getInstance()->isLoaded());
    goToServers();
    ASSERT_TRUE(player.tap("Btn_Enter"));
    EXPECT_TRUE(player.waitUntil(isAt<MainCityScene>)) << player.describe();
    // One 11007 for each time the city was entered, so the second login asked anew.
    EXPECT_EQ(received(11007), 2);
}

TEST_F(CityTest, GivingUpOnALateReplyOnTheWayInLeadsBackToTheServers) {
    for (int command : {10005, 12001, 14001}) {
        SCOPED_TRACE(command);
        // Clears the silence of the round before, so that one command at a time goes unanswered.
        server.control("reset");
        server.control("silence?command=" + std::to_string(command));
        goToCreation();
        ASSERT_TRUE(player.tap("Btn_go"));
        ASSERT_TRUE(player.waitForWords("消息超时")) << player.describe();
        player.pass(0.2f);
        ASSERT_TRUE(player.tap("Btn_Cancel"));
        ASSERT_TRUE(player.waitFor("Button_guanbi", 10)) << player.describe();
    }
    server.control("reset");
    // After three entries given up, a complete one must still work.
    createRole();
}

TEST_F(CityTest, AsksNoFurtherWhileTheServersRefusalStandsThere) {
    goToCity();
    server.control("silence?command=10005");
    // Without the heroes the loading scene has to ask for them again, and the silence leaves that
    // question open until the refusal is pushed.
    HeroModel::destroyInstance();
    Director::getInstance().replaceScene(MainCityLoadingScene::create());
    player.pass(0.5f);
    server.control("push?command=10005", R"({"result":0,"msg":"服务器繁忙"})");
    ASSERT_TRUE(player.waitForWords("服务器繁忙"));
    const int asked = received(10005);
    // Long enough for repeated questions to show up. Asking goes on after the player has closed
    // the message.
    player.pass(12);
    EXPECT_EQ(received(10005), asked);
    ASSERT_TRUE(player.tap("Btn_OK"));
    EXPECT_TRUE(player.waitUntil([&] { return received(10005) > asked; }, 10));
}

TEST_F(CityTest, IsNotEnteredByAPlayerWhoseAccountWasTakenOver) {
    goToCity();
    server.control("silence?command=10005");
    HeroModel::destroyInstance();
    Director::getInstance().replaceScene(MainCityLoadingScene::create());
    player.pass(0.5f);
    server.control("push?command=905", R"({"result":1})");
    ASSERT_TRUE(player.waitForWords("其他终端登录"));
    // An empty list still counts as heroes that have come, so nothing but the takeover keeps the
    // loading scene from going on to the city.
    HeroModel::getInstance()->initData(Json::arrayValue);
    player.pass(3);
    ASSERT_TRUE(player.tap("Btn_OK")) << player.describe();
    player.pass(0.1f);
    EXPECT_FALSE(isAt<MainCityScene>());
    EXPECT_TRUE(player.waitFor("Button_guanbi")) << player.describe();
}

TEST_F(CityTest, IsEnteredOnlyWithAllItsData) {
    goToCity();
    // Each case takes away one kind of data and puts it back without the server. The functions are
    // plain pointers, so the lambdas can't capture anything.
    const struct {
        const char* what;
        int command;
        void (*forget)();
        void (*provide)();
    } cases[] = {
        {"the heroes", 10005, HeroModel::destroyInstance,
         [] {
             Json::Value heroes;
             heroes[0]["id"] = heroes[0]["type"] = heroes[0]["level"] = 1;
             heroes[0]["templateId"] = 41099;
             HeroModel::getInstance()->initData(heroes);
         }},
        {"the backpack", 12001, [] { ToolModel::getInstance()->setIsInit(false); },
         [] { ToolModel::getInstance()->setIsInit(true); }},
        {"the campaign", 14001, ChapterModel::destroyInstance,
         [] {
             ChapterController::getInstance()->onRecvMessage(14001,
                                                             R"({"result":1,"data":{"fightRecord":{}}})");
         }},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        const int asked = received(one.command);
        // Must come before the scene is replaced, or the answer could arrive and let the player
        // in.
        server.control("silence?command=" + std::to_string(one.command));
        one.forget();
        Director::getInstance().replaceScene(MainCityLoadingScene::create());
        EXPECT_TRUE(player.waitUntil([&] { return received(one.command) > asked; }));
        // The other data is still there, so these three seconds would be enough to enter if the
        // one in question weren't waited for.
        player.pass(3);
        EXPECT_TRUE(isAt<MainCityLoadingScene>());
        EXPECT_FALSE(player.sees("LayerWaiting")) << "the loading screen is enough";
        one.provide();
        EXPECT_TRUE(player.waitUntil(isAt<MainCityScene>));
    }
}

TEST_F(CityTest, AsksForTheTasksAloneWhenThePlayerComesBack) {
    goToCity();
    const size_t before = server.receivedCommands().size();
    Director::getInstance().replaceScene(MainCityLoadingScene::create());
    // The old city is still running right after replaceScene, so the loading scene has to be seen
    // first. Otherwise the next wait would be content with the city that is about to go.
    ASSERT_TRUE(player.waitUntil(isAt<MainCityLoadingScene>));
    ASSERT_TRUE(player.waitUntil(isAt<MainCityScene>));
    ASSERT_TRUE(hasSettled(2));
    auto commands = server.receivedCommands();
    commands.erase(commands.begin(), commands.begin() + static_cast<long>(before));
    std::erase(commands, 1);  // the heartbeat
    // The heroes, the backpack and the campaign (10005, 12001 and 14001) are missing from the list
    // because their models still hold them.
    EXPECT_EQ(commands, (std::vector<int>{11007, 10024, 11015, 11011}))
        << "the map and the display ask for theirs";
}

TEST_F(CityTest, IsNotEnteredFromALoadingSceneThatHasGone) {
    goToCity();
    Director::getInstance().replaceScene(MainCityLoadingScene::create());
    // Short enough that the loading scene is replaced in the middle of its work. What it finishes
    // later must not put the city over the scene that runs by then.
    player.pass(0.02f);  // its pictures are on their way
    Director::getInstance().replaceScene(engine::Scene::create());
    player.pass(3);
    EXPECT_FALSE(isAt<MainCityScene>());
}

TEST_F(CityTest, SlidesUnderAFingerAndStaysWhereItWasLeft) {
    goToCity();
    // The same start as on the map alone: 360 of 627 points, or about 0.574 of the way.
    EXPECT_NEAR(slid("Floor_1"), 360.0f / 627, 0.001f);
    player.drag({740, 60}, {240, 60});
    player.pass(3);
    const float place = slid("Floor_1");
    EXPECT_GT(place, 0.75f) << "a finger's 500 points move the city by 200, and it glides on";
    EXPECT_LE(place, 1);
    for (const char* floor : {"Floor_2", "Floor_4", "Floor_7"})
        EXPECT_NEAR(slid(floor), place, 0.001f) << floor;

    // This skips the loading scene and makes a new map, so the place can't come from the old one's
    // scroll view.
    Director::getInstance().replaceScene(MainCityScene::create());
    player.pass(0.1f);
    EXPECT_NEAR(slid("Floor_1"), place, 0.001f);
}

TEST_F(CityTest, OpensABuildingForATapButNotForADrag) {
    goToCity();
    for (const char* place : {"b19", "b19_title"}) {  // the plates hang on their buildings
        ASSERT_TRUE(player.tap(place));
        // Img_Free belongs to the screen behind the building, so seeing it proves that the tap
        // went through.
        ASSERT_TRUE(player.waitUntil([this] { return player.sees("Img_Free"); })) << place;
        player.pass(1);
        ASSERT_TRUE(player.tap("back"));
        ASSERT_TRUE(player.waitUntil([this] { return player.sees("b7_title"); }));
        player.pass(4);  // the last of the city's requests waits for a tick of the server's clock
        ASSERT_TRUE(player.waitUntil([] { return !SocketCommunicator::getInstance()->isWaiting(); }));
    }
    // This one asks for a higher level.
    ASSERT_TRUE(player.tap("b12"));
    EXPECT_TRUE(player.waitForWords("级开放", 1)) << player.describe();
    player.pass(3);
    // A point within the building's own picture, turned into a place on the screen. The drag of 60
    // points from there goes beyond what still counts as a tap.
    const engine::Vec2 gate = player.find("b7")->convertToWorldSpace({225, 60});
    player.drag(gate, gate + engine::Vec2{60, 0});
    player.pass(0.5f);
    ASSERT_TRUE(player.sees("b7_title"));
    // The building must also have grown back to its full size, not just stayed closed.
    EXPECT_EQ(player.find("b7")->getScale(), 1);
}

TEST_F(CityTest, ShowsWhatWaitsForThePlayer) {
    goToCity();
    auto dot = [this](const std::string& building) { return player.sees(building + "_title/dian"); };
    EXPECT_TRUE(dot("b6")) << "the draw paid in gold is free";
    // The level is raised in the client alone. Buildings aren't checked by themselves, so the
    // event 11006 is sent by hand to make the map look at the level again.
    HeroModel::getInstance()->getMainHero()->level = 60;
    ObserverParam reward{nullptr, nullptr, 11006};
    MainModel::getInstance()->notifyObservers(&reward);
    // The boss's building stands further to the right, out of sight from where the city starts.
    player.drag({900, 130}, {100, 130});
    player.pass(3);
    EXPECT_TRUE(player.sees("b20_title")) << player.describe();
    EXPECT_TRUE(dot("b20")) << "the boss is there when a newcomer comes";
    // The server sends these unasked, so the dot has to follow while the player simply stays in
    // the city.
    server.control("push?command=99004", R"({"result":1,"data":{"openFlag":0}})");
    EXPECT_TRUE(player.waitUntil([&] { return !dot("b20"); }));
    server.control("push?command=99004", R"({"result":1,"data":{"openFlag":1}})");
    EXPECT_TRUE(player.waitUntil([&] { return dot("b20"); }));
}

}  // namespace
