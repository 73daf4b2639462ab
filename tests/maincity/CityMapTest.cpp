// The city's map: where it starts, how it moves, and whom a finger hits.
#include <algorithm>

#include "campaign/boss/BossActStateListener.h"
#include "core/MainModel.h"
#include "core/login/DataCollection.h"
#include "core/net/SocketCommunicator.h"
#include "core/tables/DataManager.h"
#include "engine/draw/Pixels.h"
#include "engine/ui/ScrollView.h"
#include "guide/GuideManager.h"
#include "item/backpack/ToolModel.h"
#include "maincity/MainBuildingLayer.h"
#include "maincity/MainCityScene.h"
#include "player/Sight.h"
#include "shop/draw/TakeCardController.h"
#include "shop/draw/TakeCardModel.h"
#include "shop/market/ShopController.h"
#include "support/DemoFiles.h"
#include "support/InCity.h"
#include "support/WidgetFixture.h"
#include "ui/boxes/CustomTips.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

/// Three buildings of 200 × 200: the fifth covers all of its place, the sixth, before it, only the right half
/// of the same place, with the rest as good as transparent. The first is larger than both.
constexpr const char* kLayout =
    R"({"panel": "UInewmain", "size": [1280, 720], "children": [
        {"scroll": "Floor_2"}, {"scroll": "Floor_3"}, {"scroll": "Floor_4"}, {"scroll": "Floor_5"},
        {"scroll": "Floor_6"}, {"scroll": "Floor_7"},
        {"scroll": "Floor_1", "size": [1280, 720], "inner": [1907, 720], "direction": "horizontal", "touch": true, "children": [
            {"picture": "b19_title", "at": [300, 500], "children": [{"picture": "dian"}]},
            {"picture": "b1", "at": [700, 360], "file": "whole.png"},
            {"picture": "b1_title", "at": [700, 500]},
            {"picture": "b5", "at": [1000, 360], "file": "whole.png"},
            {"picture": "b5_title", "at": [1000, 500], "children": [{"picture": "dian"}]},
            {"picture": "b6", "at": [1000, 360], "file": "half.png"},
            {"picture": "b6_title", "at": [1000, 500], "children": [{"picture": "dian"}]}]}]})";

// Puts the real map on a small layout of the test's own, scrolled to its left end, where the
// places in the layout are also the places on the screen. No server answers, so the tests hand
// replies to the controllers themselves.
class CityMapTest : public WidgetFixture {
protected:
    CityMapTest() {
        DataCollection::clearData();
        // A table with a heading and no rows gives the tutorial no step to show, so it stays out
        // of tests that don't load one.
        DataManager::getInstance()->getTable("NEWBIEGUIDE.d")->loadText("id\n");
        files.folder().write("Image/UInewmain/UInewmain.ExportJson", kLayout);
        for (bool whole : {true, false}) {
            engine::Pixels picture{200, 200, std::vector<uint8_t>(200 * 200 * 4, 255), 4};
            // A pixel has four bytes, so i / 4 is its number and % 200 its column. In the left
            // half all four, opacity included, become 20 of 255: faint, but not zero.
            for (size_t i = 0; i < picture.bytes.size() && !whole; ++i)
                if (i / 4 % 200 < 100) picture.bytes[i] = 20;
            picture.save(files.folder().path() + (whole ? "whole.png" : "half.png"));
        }
        // The map is built from the layout and the tables, so both have to be in place before
        // this.
        map = MainBuildingLayer::create();
        // Nobody answers here.
        SocketCommunicator::getInstance()->clear();
        LayerWaiting::hideWaiting();
        scene->addChild(map);
        map->jumpToPercent(0);
        frame();
    }
    ~CityMapTest() override {
        // The scenes go first, while the data their layers refer to is still there.
        director.end();
        DataCollection::clearData();
    }

    engine::Widget* find(const std::string& name) {
        return dynamic_cast<engine::Widget*>(map->getChildren().front().get())->find(name);
    }
    engine::ScrollView* floor() { return static_cast<engine::ScrollView*>(find("Floor_1")); }
    /// Which buildings look pressed.
    std::string pressed() {
        // The names are strung together, so comparing with one name also proves that no other
        // building is pressed.
        std::string names;
        for (const char* name : {"b1", "b5", "b6"})
            if (find(name)->getScale() < 1) names += name;
        return names;
    }

    /// Enters the city anew, as from another screen.
    MainCityScene* enterCity() {
        auto* city = MainCityScene::create();
        // What the new scene has asked for would stay unanswered, and the waiting layer would lie
        // over the city, so both are cleared away.
        SocketCommunicator::getInstance()->clear();
        LayerWaiting::hideWaiting();
        director.replaceScene(city);
        frame();
        return city;
    }
    // Goes from the scene to the map, its first child, and from there to the layout. The result is
    // a part of the way from 0 to 1, as jumpToPercent takes it, while the scroll view counts to
    // 100.
    static float getPlace(MainCityScene* city) {
        auto* layout = static_cast<engine::Widget*>(city->getChildren()[0]->getChildren()[0].get());
        return layout->need<engine::ScrollView>("Floor_1")->getScrolledPercent().x / 100;
    }

    DemoFiles files;
    engine::Own<MainBuildingLayer> map;
};

TEST_F(CityMapTest, StartsWhereEveryScreenSeesTheSamePlace) {
    // The city is 1907 points wide, so a view of 1280 leaves 1907 - 1280 = 627 to slide, and one
    // of 1080 leaves 827. Whatever the screen, the city starts 360 points from its left end, and
    // the percentage follows from that.
    const struct {
        engine::Size screen;
        float percent;
    } cases[] = {
        {{1280, 720}, 360.0f / 627},  {{1024, 768}, 360.0f / 627},  {{1080, 720}, 360.0f / 827},
        {{2400, 1080}, 360.0f / 627}, {{2649, 1000}, 360.0f / 627},
    };
    for (const auto& one : cases) {
        director.setView(engine::View::createInMemory(one.screen));
        EXPECT_NEAR(MainBuildingLayer::getInitialPercent(), one.percent, 1e-5f) << one.screen.width;
    }
}

TEST_F(CityMapTest, AFingerFallsThroughWhatIsTransparent) {
    // The pictures at 1000 reach from 900 to 1100 across and from 260 to 460 upwards. 1050 meets
    // the solid half of the sixth, 950 its faint half and so the fifth behind it, and 480 lies
    // above both. The first building doesn't answer to a finger at all.
    const struct {
        Vec2 place;
        const char* building;
    } cases[] = {
        {{1050, 360}, "b6"},
        {{950, 360}, "b5"},
        {{700, 360}, ""},
        {{1000, 480}, ""},
    };
    for (const auto& one : cases) {
        finger(Phase::Began, one.place);
        EXPECT_EQ(pressed(), one.building) << one.place.x;
        finger(Phase::Cancelled, one.place);
        frame();
        EXPECT_EQ(pressed(), "");
    }
}

TEST_F(CityMapTest, AFingerThatGoesFarIsNoTap) {
    finger(Phase::Began, {1050, 360});
    // 49 points from the start still count as a tap and 51 don't. Once lost, the press doesn't
    // come back, even when the finger returns to where it began.
    finger(Phase::Moved, {1050, 409});
    EXPECT_EQ(pressed(), "b6");
    finger(Phase::Moved, {1050, 411});
    EXPECT_EQ(pressed(), "");
    finger(Phase::Moved, {1050, 360});
    EXPECT_EQ(pressed(), "");
}

TEST_F(CityMapTest, ScrollsInAMoment) {
    int arrived = 0;
    // With no way to go, the callback runs within the call, not a frame later.
    map->scrollToPercent(0, [&] { ++arrived; });
    EXPECT_EQ(arrived, 1) << "it is there already";
    map->scrollToPercent(1, [&] { ++arrived; });
    frames(0.3);
    EXPECT_EQ(arrived, 1);
    EXPECT_NEAR(floor()->getScrolledPercent().x, 75, 6);
    // A drag to the right would pull the city back towards its left end, but a scroll under way
    // takes no notice of it. It arrives between 0.3 and 0.5 seconds after its start.
    touch(Phase::Began, {700, 600});
    touch(Phase::Moved, {1100, 600});
    touch(Phase::Ended, {1100, 600});
    frames(0.2);
    EXPECT_EQ(arrived, 2);
    EXPECT_EQ(floor()->getScrolledPercent().x, 100) << "no finger drags it elsewhere";
}

TEST_F(CityMapTest, TheBeamStaysBrightBeyondTheEnd) {
    auto* beam = floor()->getInnerContainer()->getChildren().back().get();
    // The beam is dark up to the middle and then grows evenly: 0.75 is half of the remaining way,
    // so 255 / 2 gives 127. 1.1 would come to 306 and is held at 255. Places beyond the ends occur
    // while the city springs back.
    const std::pair<float, int> cases[] = {{0, 0},   {0.5f, 0},   {0.75f, 127},
                                           {1, 255}, {1.1f, 255}, {-0.1f, 0}};
    for (auto [percent, opacity] : cases) {
        map->jumpToPercent(percent);
        EXPECT_EQ(beam->getOpacity(), opacity) << percent;
    }
}

TEST_F(CityMapTest, ATapHoldsAgainstTheNextFinger) {
    // Asks for level 9, so the tap on the sixth building brings a tip instead of another screen,
    // and tips can be counted.
    DataManager::getInstance()->getTable("FUNCTION_LEVEL.d")->loadText("id,avlLv\n10004,9\n");
    const auto tips = [this] {
        return std::count_if(scene->getChildren().begin(), scene->getChildren().end(),
                             [](auto& child) { return dynamic_cast<CustomTips*>(child.get()); });
    };
    // The second finger comes down once on another building and once where nothing answers.
    // Neither may swallow the finished tap or make it count twice.
    for (Vec2 next : {Vec2{950, 360}, Vec2{700, 360}}) {
        ASSERT_EQ(tips(), 0);
        // All of this within one frame, as on a phone that hangs for a moment.
        director.getTouches().add(Phase::Began, 0, {1050, 360});
        director.getTouches().add(Phase::Ended, 0, {1050, 360});
        finger(Phase::Began, next, 1);
        EXPECT_EQ(tips(), 1) << "the sixth building isn't open yet";
        finger(Phase::Ended, next, 1);
        // Gives the tip time to go, as the next round starts by expecting none.
        frames(3);
    }
}

TEST_F(CityMapTest, NothingLooksPressedAfterAnotherSceneCame) {
    finger(Phase::Began, {1050, 360});
    director.pushScene(engine::Scene::create());
    frame();
    // The finger is lifted while the other scene is on top, so the map can't rely on that touch to
    // let the building go.
    finger(Phase::Ended, {1050, 360});
    director.popScene();
    frame();
    EXPECT_EQ(pressed(), "");
}

TEST_F(CityMapTest, ComesBackWithinItsEnds) {
    // The place outlives the scene, and one beyond an end is brought back to that end: 1.1 becomes
    // 1 and -0.1 becomes 0. After the first round this map is no longer in the running scene, yet
    // its jumps still set the place.
    for (auto [left, found] : {std::pair{1.1f, 1.0f}, {-0.1f, 0.0f}, {0.3f, 0.3f}}) {
        map->jumpToPercent(left);  // as it springs back
        EXPECT_NEAR(getPlace(enterCity()), found, 1e-5f);
    }
}

TEST_F(CityMapTest, RedDotsGoWithTheirReasons) {
    const auto hasDot = [this](int building) { return map->getBuildingRetFlag(building)->isVisible(); };
    const auto answerBox = [](int secondsUntilFree) {
        ShopController::getInstance()->onRecvMessage(
            10024, (R"({"result":1,"data":{"freecount":)" + std::to_string(secondsUntilFree) + "}}").c_str());
    };
    // No seconds left means that the box is free now, so the dot shows. With an hour to go it has
    // to vanish.
    answerBox(0);
    EXPECT_TRUE(hasDot(19));
    answerBox(3600);
    EXPECT_FALSE(hasDot(19));

    auto* draws = TakeCardController::getInstance();
    draws->onRecvMessage(10010, R"({"result":1,"data":{"golddraw":{"seconds":0}}})");
    EXPECT_TRUE(hasDot(6));
    // The news comes while another scene covers the city, so the dot has to be right when the map
    // is seen again.
    director.pushScene(engine::Scene::create());
    frame();
    draws->onRecvMessage(10010, R"({"result":1,"data":{"golddraw":{"seconds":3600}}})");
    director.popScene();
    frames(0.1);
    EXPECT_FALSE(hasDot(6));
}

TEST_F(CityMapTest, RepliesWithoutATextChangeNothing) {
    // A null text must neither crash a controller nor count as data, so the draws still pass for
    // not loaded.
    ShopController::getInstance()->onRecvMessage(10024, nullptr);
    TakeCardController::getInstance()->onRecvMessage(10010, nullptr);
    BossActStateListener::getInstance()->onRecvMessage(99004, nullptr);
    EXPECT_FALSE(TakeCardModel::getInstance()->getloaded());
}

TEST_F(CityMapTest, TheTutorialFirstShowsWhereItPoints) {
    constexpr float kStart = 360.0f / 627;
    // Areas 0, 1 and 2 send the city to its starting place, its left end and its right end, while
    // 3 and -1 leave it alone. The step shows at once when there is no way to go, as for area 2
    // from 1 to 1. A step for screen 10002 neither shows nor scrolls here.
    const struct {
        int screen, scrollArea;
        float from, to;
        bool atOnce, ever;
    } cases[] = {
        {10001, 0, 0.25f, kStart, false, true}, {10001, 1, 0.25f, 0, false, true},
        {10001, 2, 0.25f, 1, false, true},      {10001, 2, 1, 1, true, true},
        {10001, 3, 0.25f, 0.25f, true, true},   {10001, -1, 0.25f, 0.25f, true, true},
        {10002, 2, 0.25f, 0.25f, false, false},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(std::to_string(one.screen) + ", area " + std::to_string(one.scrollArea));
        // A new manager has to read the step loaded below, not keep the one from the round before.
        GuideManager::destroyInstance();
        DataManager::getInstance()
            ->getTable("NEWBIEGUIDE.d")
            ->loadText(
                "id,chainState,chainGro,leadGro,rearId,actTpy,actCond,canvName,interId,scrollArea\n1,1,1,1,-"
                "1,1,4,inn," +
                std::to_string(one.screen) + "," + std::to_string(one.scrollArea) + "\n");
        map->jumpToPercent(one.from);
        MainCityScene* city = enterCity();
        EXPECT_EQ(city->getChildByName("inn") != nullptr, one.atOnce);
        float shownAt = -1;
        // Notes where the city stands in the first frame that has the step. Were the step shown
        // before the scroll ended, this would be a place on the way and not the target. -1 remains
        // when it never comes within 30 frames.
        for (int i = 0; i < 30 && shownAt < 0; ++i) {
            if (city->getChildByName("inn")) shownAt = getPlace(city);
            frame();
        }
        EXPECT_NEAR(shownAt, one.ever ? one.to : -1, 1e-5f);
        EXPECT_NEAR(getPlace(city), one.to, 1e-5f);
    }
}

TEST_F(CityMapTest, TheTutorialShowsAStepOnlyOnceWhenAnotherSceneLayAboveIt) {
    GuideManager::destroyInstance();
    DataManager::getInstance()
        ->getTable("NEWBIEGUIDE.d")
        ->loadText(
            "id,chainState,chainGro,leadGro,rearId,actTpy,actCond,interId,canvName\n1,1,1,1,-1,1,4,10001,"
            "inn\n");
    MainCityScene* city = enterCity();
    const engine::Own<engine::Node> step = city->getChildByName("inn");
    ASSERT_TRUE(step);
    const size_t children = city->getChildren().size();
    director.pushScene(engine::Scene::create());
    frame();
    director.popScene();
    frames(0.1);
    EXPECT_TRUE(step->isOnStage());
    // Coming back to the city must keep the step that is there and not add a second one, which
    // would raise the number of children.
    EXPECT_EQ(city->getChildren().size(), children);
}

TEST_F(CityMapTest, LeavesNothingBehindAfterALogout) {
    // The data goes while the map still exists, so taking the map down afterwards must not bring a
    // model back to life. The checks ask exists(), because getInstance() could itself create what
    // they look for.
    DataCollection::clearData();
    scene->removeChild(map);
    map.reset();
    frame();
    EXPECT_FALSE(TakeCardModel::exists());
    EXPECT_FALSE(ToolModel::exists());
    EXPECT_FALSE(MainModel::exists());
}

using NamePlateTest = InCity;

TEST_F(NamePlateTest, IsItsBuildingsAtEveryPlaceOfTheCity) {
    start();
    const auto& layers = engine::Director::getInstance().getRunningScene()->getChildren();
    layers.at(1)->setVisible(false);  // the display: its buttons hide some plates at the screen's edges
    // Adding 0.1 ten times doesn't give exactly 1, so the limit lies a little above it to include
    // the right end.
    for (float percent = 0; percent < 1.01f; percent += 0.1f) {
        dynamic_cast<MainBuildingLayer&>(*layers.at(0)).jumpToPercent(percent);
        for (int number : {5, 6, 7, 11, 12, 13, 17, 18, 19, 20, 23}) {
            const std::string name = "b" + std::to_string(number);
            const engine::Node* plate = sight::find(name + "_title");
            // Plates that aren't in sight at this place of the city are passed over, and the loop
            // comes to them at another one.
            if (!plate) continue;
            const engine::Size size = plate->getContentSize();
            // Presses the plate near two opposite corners and in its middle, so a neighbour that
            // covers part of it is noticed. The building itself must shrink, as its plate belongs
            // to it.
            for (const float part : {0.1f, 0.5f, 0.9f}) {
                auto& touches = engine::Director::getInstance().getTouches();
                touches.add(engine::TouchDispatcher::Phase::Began, 0,
                            plate->convertToWorldSpace({size.width * part, size.height * part}));
                player().frame();
                EXPECT_LT(sight::findAll(name).at(0)->getScale(), 1)
                    << name << " at " << percent << ", " << part;
                liftFinger();
            }
        }
    }
}

}  // namespace
