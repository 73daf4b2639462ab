// The city's map by itself: where it starts, how it moves, and whom a finger hits.
#include "core/DataCollection.h"
#include "core/DataManager.h"
#include "core/MainModel.h"
#include "core/SocketCommunicator.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Picture.h"
#include "engine/ui/ScrollView.h"
#include "guide/GuideManager.h"
#include "item/ToolModel.h"
#include "maincity/MainBuildingLayer.h"
#include "maincity/MainCityScene.h"
#include "shop/TakeCardModel.h"
#include "support/DemoFiles.h"
#include "support/WidgetFixture.h"
#include "ui/LayerWaiting.h"

namespace {

/// Three buildings of 200 × 200: the fifth covers all of its place, the sixth, before it, only the right half
/// of the same place, with the rest as good as transparent. The first is larger than both.
constexpr const char* kLayout =
    R"({"panel": "UInewmain", "size": [1280, 720], "children": [
        {"scroll": "Floor_2"}, {"scroll": "Floor_3"}, {"scroll": "Floor_4"}, {"scroll": "Floor_5"},
        {"scroll": "Floor_6"}, {"scroll": "Floor_7"},
        {"scroll": "Floor_1", "size": [1280, 720], "inner": [1907, 720], "direction": "horizontal", "touch": true, "children": [
            {"picture": "b1", "at": [700, 360], "file": "whole.png"},
            {"picture": "b1_title", "at": [700, 500]},
            {"picture": "b5", "at": [1000, 360], "file": "whole.png"},
            {"picture": "b5_title", "at": [1000, 500], "children": [{"picture": "dian"}]},
            {"picture": "b6", "at": [1000, 360], "file": "half.png"},
            {"picture": "b6_title", "at": [1000, 500], "children": [{"picture": "dian"}]}]}]})";

class CityMapTest : public WidgetFixture {
protected:
    CityMapTest() {
        DataCollection::clearData();
        files.folder().write("Image/UInewmain/UInewmain.ExportJson", kLayout);
        for (bool whole : {true, false}) {
            engine::Pixels picture{200, 200, std::vector<uint8_t>(200 * 200 * 4, 255), 4};
            for (size_t i = 0; i < picture.bytes.size() && !whole; ++i)
                if (i / 4 % 200 < 100) picture.bytes[i] = 20;
            picture.save(files.folder().path() + (whole ? "whole.png" : "half.png"));
        }
        map = MainBuildingLayer::create();
        // Nobody answers here.
        SocketCommunicator::getInstance()->clear();
        LayerWaiting::hideWaiting();
        scene->addChild(map);
        map->jumpToPercent(0);
        frame();
    }
    ~CityMapTest() override {
        director.end();
        DataCollection::clearData();
    }

    engine::Widget* find(const std::string& name) {
        return dynamic_cast<engine::Widget*>(map->getChildren().front().get())->find(name);
    }
    engine::ScrollView* floor() { return static_cast<engine::ScrollView*>(find("Floor_1")); }
    /// Which buildings look pressed.
    std::string pressed() {
        std::string names;
        for (const char* name : {"b1", "b5", "b6"})
            if (find(name)->getScale() < 1) names += name;
        return names;
    }

    DemoFiles files;
    engine::Own<MainBuildingLayer> map;
};

TEST_F(CityMapTest, StartsWhereEveryScreenSeesTheSamePlace) {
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
    finger(Phase::Moved, {1050, 409});
    EXPECT_EQ(pressed(), "b6");
    finger(Phase::Moved, {1050, 411});
    EXPECT_EQ(pressed(), "");
    finger(Phase::Moved, {1050, 360});
    EXPECT_EQ(pressed(), "");
}

TEST_F(CityMapTest, ScrollsInAMoment) {
    int arrived = 0;
    map->scrollToPercent(0, [&] { ++arrived; });
    EXPECT_EQ(arrived, 1) << "it is there already";
    map->scrollToPercent(1, [&] { ++arrived; });
    frames(0.3);
    EXPECT_EQ(arrived, 1);
    EXPECT_NEAR(floor()->getScrolledPercent().x, 75, 6);
    frames(0.2);
    EXPECT_EQ(arrived, 2);
    EXPECT_EQ(floor()->getScrolledPercent().x, 100);
}

TEST_F(CityMapTest, TheBeamStaysBrightBeyondTheEnd) {
    auto* beam = floor()->getInnerContainer()->getChildren().back().get();
    const std::pair<float, int> cases[] = {{0, 0},   {0.5f, 0},   {0.75f, 127},
                                           {1, 255}, {1.1f, 255}, {-0.1f, 0}};
    for (auto [percent, opacity] : cases) {
        map->jumpToPercent(percent);
        EXPECT_EQ(beam->getOpacity(), opacity) << percent;
    }
}

TEST_F(CityMapTest, TheTutorialFirstShowsWhereItPoints) {
    const struct {
        int scrollArea;
        float percent;
    } cases[] = {{0, 360.0f / 627}, {1, 0}, {2, 1}, {3, 0.25f}};
    for (const auto& one : cases) {
        GuideManager::destroyInstance();
        DataManager::getInstance()
            ->getTable("NEWBIEGUIDE.d")
            ->loadText(
                "id,chainState,chainGro,leadGro,rearId,actTpy,actCond,interId,scrollArea\n1,1,1,1,-1,9,4,"
                "10001," +
                std::to_string(one.scrollArea) + "\n");
        map->jumpToPercent(0.25f);
        bool started = false;
        GuideManager::getInstance()->setCallBack([&](GuideNode*) { started = true; }, nullptr);

        auto* city = MainCityScene::create();
        SocketCommunicator::getInstance()->clear();
        LayerWaiting::hideWaiting();
        director.replaceScene(city);
        frame();
        EXPECT_EQ(started, one.scrollArea == 3);
        frames(0.5);
        EXPECT_TRUE(started);
        auto* main =
            static_cast<engine::Widget*>(city->getChildren()[0]->getChildren()[0].get())->find("Floor_1");
        EXPECT_NEAR(static_cast<engine::ScrollView*>(main)->getScrolledPercent().x, one.percent * 100, 0.01f);
    }
}

TEST_F(CityMapTest, LeavesNothingBehindAfterALogout) {
    DataCollection::clearData();
    scene->removeChild(map);
    map.reset();
    frame();
    EXPECT_FALSE(TakeCardModel::exists());
    EXPECT_FALSE(ToolModel::exists());
    EXPECT_FALSE(MainModel::exists());
}

}  // namespace
