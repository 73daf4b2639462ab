// What the tutorial shows, while screens ask for it at every update.
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/ui/Picture.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "guide/GuideManager.h"
#include "guide/views/ChatLayer.h"
#include "guide/views/GuideLayer.h"
#include "player/Sight.h"
#include "support/DemoFiles.h"
#include "support/WidgetFixture.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

// Shows the tutorial's overlays and dialogue lines on a running scene and sends simulated fingers
// at them, to see who gets a tap and when a step ends. The fixture writes layouts and tables
// before it makes the manager. A test asks for a screen's step, reads with takeShown which views
// are new, and ends the one that stands with finish. The pictures it adds log their presses, so
// a+a- means that picture a was pressed. takeShown also sets view, so it has to be called before
// view is used.
constexpr int kCity = 10001, kHeroes = 10006, kTasks = 10008, kBattle = 10024;

// The light is the panel at 260 of size 80, so it spans 260 to 340 both ways: kInside is its
// middle, kOutside is beside it.
constexpr engine::Vec2 kInside{300, 300}, kOutside{700, 300};

class GuideViewTest : public WidgetFixture {
protected:
    GuideViewTest() {
        for (const std::string name : {"1", "5", "6"})
            files.folder().write("Image/UIguideChain1/" + name + ".ExportJson",
                                 R"({"panel": "Root", "size": [1280, 720], "children": [
                                     {"panel": "Panel_yindaoqu", "at": [260, 260], "size": [80, 80]}]})");
        DataManager::getInstance()->getTable("CHAT.d")->loadText(
            "id,info,NpcName,Npc,NpcPos\n7,a,seven,41005,1\n9,b,nine,41099,0\n");
        DataManager::getInstance()
            ->getTable("NEWBIEGUIDE.d")
            ->loadText(
                "id,chainState,chainGro,leadGro,rearId,actTpy,actCond,interId,lvlId,lvlRound,clearInter,"
                "chatGro,canvName,manTpy\n"
                "1,1,1,1,2,1,4,10001,,,1,,1,1\n"
                "2,0,1,1,3,2,4,10001,,,1,7|8|9,,\n"
                "3,0,1,1,-1,2,4,10001,,,1,,,\n"
                "5,1,5,1,-1,1,4,10006,,,1,,5,0\n"
                "6,1,6,1,-1,1,1,10024,55,,1,,6,1\n");
        guide = GuideManager::getInstance();
    }
    ~GuideViewTest() override {
        GuideManager::destroyInstance();
        MainModel::destroyInstance();
        DataManager::destroyInstance();
    }

    /// The views that have come since the last look: overlays by their layout, lines by their speaker.
    std::string takeShown() {
        std::string shown;
        for (auto& node : director.getRunningScene()->getChildren()) {
            const bool isLine = dynamic_cast<ChatLayer*>(node.get());
            if (!isLine && !dynamic_cast<GuideLayer*>(node.get())) continue;
            // Views are known by identity, so the same layout shown anew counts again. The list
            // owns its nodes, so a removed view's address can't return as that of a new one.
            if (std::ranges::find(seen, node) != seen.end()) continue;
            seen.push_back(view = node);
            shown += (isLine ? sight::wordsOf(*sight::find("Lab_npcmingzi")) : node->getName()) + " ";
        }
        return shown;
    }

    /// The player is done with what stands on the screen.
    void finish() { tapLight(kInside); }
    void tapLight(Vec2 place, Vec2 slip = {}) {
        drag(place, slip);
        frames(0.04);  // the widget gets a tap of its own
    }

    DemoFiles files;
    GuideManager* guide;  // it reads the tables when it is made
    engine::Own<engine::Node> view;
    std::vector<engine::Own<engine::Node>> seen;
};

TEST_F(GuideViewTest, OnlyAFingerThatStaysInTheLightPressesTheButtonAndEndsTheStep) {
    add<engine::Picture>("a", kInside);
    add<engine::Picture>("b", kOutside);
    guide->startGuide(kCity);
    EXPECT_EQ(takeShown(), "1 ");
    tapLight(kOutside);
    tapLight(kOutside, kInside - kOutside);
    // Once the finger has left the light, coming back before it is lifted doesn't make it a tap.
    finger(Phase::Began, kInside);
    finger(Phase::Moved, kOutside);
    finger(Phase::Moved, kInside);
    finger(Phase::Ended, kInside);
    frames(0.1);
    EXPECT_EQ(takeLog(), "");
    EXPECT_TRUE(view->isOnStage());

    tapLight(kInside);
    EXPECT_EQ(takeLog(), "a+a-");
    EXPECT_FALSE(view->isOnStage());
    tap(kInside);
    EXPECT_EQ(takeLog(), "") << "a dialogue takes every finger";
}

TEST_F(GuideViewTest, AnyTapInTheLightPressesTheButtonAndNoFingerScrollsItAway) {
    auto* list = engine::ScrollView::create();
    list->setContentSize({600, 600});
    list->setInnerContainerSize({600, 2000});
    scene->addChild(list);
    // Placed so that it stands at kInside on the screen, whatever the container's own offset.
    add<engine::Picture>("a", list->getInnerContainer()->convertToNodeSpace(kInside), list)
        ->setContentSize({20, 20});
    const engine::Vec2 place = list->getInnerContainer()->getPosition();
    guide->startGuide(kCity);
    EXPECT_EQ(takeShown(), "1 ");
    // Ends at 300, 500, above the light, so it is no tap.
    tapLight(kInside, {0, 200});
    EXPECT_EQ(takeLog(), "");
    EXPECT_TRUE(view->isOnStage());
    // Goes from 330, 270 to 330, 290: within the light but beside the picture of size 20, which is
    // pressed all the same.
    tapLight(kInside + engine::Vec2{30, -30}, {0, 20});
    EXPECT_EQ(takeLog(), "a+a-");
    EXPECT_FALSE(view->isOnStage());
    // A second for a scroll to show itself, if the drags had set one going.
    frames(1);
    EXPECT_EQ(list->getInnerContainer()->getPosition(), place);
}

TEST_F(GuideViewTest, ALenientStepEndsAtAnyTapThatReachesNothing) {
    add<engine::Picture>("b", kOutside);
    guide->startGuide(kHeroes);
    EXPECT_EQ(takeShown(), "5 ");
    // Picture b gets no press from this tap, yet it ends the step, and as row 5 has no follower
    // nothing is due afterwards.
    tap(kOutside);
    EXPECT_EQ(takeLog(), "");
    EXPECT_FALSE(guide->startGuide(kHeroes));
}

TEST_F(GuideViewTest, AMessageBoxIsAnsweredFirstAndTheStepComesBack) {
    guide->startGuide(kCity);
    for (const char* step : {"1 ", "seven "}) {
        EXPECT_EQ(takeShown(), step);
        bool answered = false;
        CustomPop::show("?", [&](CustomPop*, CustomRetType) { answered = true; });
        frame();
        EXPECT_FALSE(view->isVisible());
        // The box stands in front now, so this tap mustn't end the hidden step, which has to be
        // visible again below.
        finish();
        tap(sight::middleOf(*sight::find("Btn_OK")));
        EXPECT_TRUE(answered);
        frame();
        frame();
        EXPECT_TRUE(view->isOnStage() && view->isVisible());
        finish();
    }
}

TEST_F(GuideViewTest, ATapThatTheBusyIndicatorTakesEndsNoStep) {
    add<engine::Picture>("a", kInside);
    LayerWaiting::showWaiting();
    guide->startGuide(kCity);
    // Falls to the indicator, which was there first; the step must still stand afterwards.
    finish();
    LayerWaiting::hideWaiting();
    EXPECT_EQ(takeShown(), "1 ");
    finish();
    EXPECT_EQ(takeLog(), "a+a-");
}

TEST_F(GuideViewTest, WhateverComesDuringATapTheNextFingerCounts) {
    add<engine::Picture>("a", kInside);
    const struct {
        const char* what;
        std::function<void()> come, go;
    } kCases[] = {
        {"the busy indicator", LayerWaiting::showWaiting, LayerWaiting::hideWaiting},
        {"a message box", [] { CustomPop::show("?"); },
         [this] { tap(sight::middleOf(*sight::find("Btn_OK"))); }},
        {"another scene", [this] { director.pushScene(engine::Scene::create()); },
         [this] { director.popScene(); }},
    };
    for (const auto& one : kCases) {
        for (Phase last : {Phase::Began, Phase::Ended}) {  // that is seen before it comes
            SCOPED_TRACE(std::string(one.what) + (last == Phase::Began ? " before" : " after") + " the end");
            GuideManager::destroyInstance();
            GuideManager::getInstance()->startGuide(kCity);
            EXPECT_EQ(takeShown(), "1 ");
            for (Phase phase : {Phase::Began, Phase::Ended}) {
                // Posted just before the finger's phase, so it runs after that phase has been
                // handled. Coming between Began and Ended it spoils the tap, with no press and no
                // next step; coming after Ended it leaves the tap whole.
                if (phase == last) director.getScheduler().post(one.come);
                finger(phase, kInside);
            }
            frames(0.1);
            one.go();
            frames(0.1);
            EXPECT_EQ(takeLog(), last == Phase::Began ? "" : "a+a-");
            EXPECT_EQ(takeShown(), last == Phase::Began ? "" : "seven ");
            // Ends what still stands, view by view, till nothing new appears, so the next round
            // starts on an empty stage.
            do {
                finish();
                EXPECT_FALSE(view->isOnStage());
            } while (!takeShown().empty());
            takeLog();
        }
    }
}

TEST_F(GuideViewTest, AHeroineSpeaksWithHerOwnPictureOnHerSide) {
    MainModel::getInstance()->getMainParam().sex = 1;
    guide->startGuide(kCity);
    finish();
    EXPECT_LT(sight::middleOf(*sight::find("img_NPC")).x, 640);
    finish();
    auto& speaker = dynamic_cast<engine::Picture&>(*sight::find("img_NPC"));
    EXPECT_GT(sight::middleOf(speaker).x, 640);
    EXPECT_EQ(speaker.getTexture(), engine::TextureCache::load("Image/Icon/integrityCard/41098.png"));
}

TEST_F(GuideViewTest, AStandingStepIsNeitherShownTwiceNorForgotten) {
    EXPECT_TRUE(guide->startGuide(kCity));
    EXPECT_EQ(guide->isGuideExecutable(kCity)->id, 1);
    EXPECT_TRUE(guide->startGuide(kCity));
    EXPECT_TRUE(guide->startGuide(kTasks)) << "nothing is due there";
    EXPECT_TRUE(guide->startFightRoundGuide(kBattle, 55, 1));
    EXPECT_EQ(takeShown(), "1 ");
    finish();
    EXPECT_EQ(takeShown(), "seven ") << "the following step still knows its screen";
    EXPECT_TRUE(guide->startGuide(kHeroes));
    EXPECT_EQ(takeShown(), "5 ") << "another step goes on as ever";
}

TEST_F(GuideViewTest, AStepThatLeftTheStageCanBeShownAgain) {
    EXPECT_TRUE(guide->startFightStartGuide(kBattle, 55));
    EXPECT_EQ(takeShown(), "6 ");
    view->removeFromParent();
    // With the view gone the question for kTasks gives false; while a step stands it gives true.
    EXPECT_FALSE(guide->startGuide(kTasks));
    EXPECT_TRUE(guide->startFightStartGuide(kBattle, 55));
    EXPECT_EQ(takeShown(), "6 ");
}

TEST_F(GuideViewTest, AStepComesBackWithItsScene) {
    struct City : engine::Scene {
        void onEnter() override { GuideManager::getInstance()->startGuide(kCity); }
    };
    auto go = [this](auto change) {
        change();
        frame();
        return takeShown();
    };
    EXPECT_EQ(go([&] { director.replaceScene(engine::create<City>()); }), "1 ");
    EXPECT_EQ(go([&] { director.pushScene(engine::Scene::create()); }), "");
    EXPECT_EQ(go([&] { director.popScene(); }), "") << "it stands there already";
    EXPECT_EQ(view->getParent(), director.getRunningScene());

    // Shown on another scene meanwhile, it mustn't wait below for a second tap.
    engine::Own<engine::Node> first = view;
    EXPECT_EQ(go([&] { director.pushScene(engine::create<City>()); }), "1 ");
    EXPECT_FALSE(first->getParent());
}

TEST_F(GuideViewTest, LinesWithoutTextArePassedOver) {
    guide->startGuide(kCity);
    for (const char* expected : {"1 ", "seven ", "nine "}) {
        EXPECT_EQ(takeShown(), expected);
        finish();
    }
    EXPECT_EQ(takeShown(), "") << "a dialogue without lines shows nothing";
    EXPECT_FALSE(guide->startGuide(kCity));
    // No step stands now, so this next must not use up row 5, which is due at kHeroes.
    guide->next();
    EXPECT_TRUE(guide->startGuide(kHeroes)) << "going on without a step must pass over none";
}

TEST_F(GuideViewTest, WhatComesUnderAHastyFingerIsReadFirst) {
    guide->startGuide(kCity);
    for (auto [step, place] : {std::pair{"1 ", kInside}, {"seven ", kOutside}}) {
        EXPECT_EQ(takeShown(), step);
        // 0.4 seconds after a view appears a tap is still too early; with 0.1 more it counts. The
        // line is tapped outside the light, since a dialogue can be ended there too.
        frames(0.4);
        hastyTap(place);
        EXPECT_TRUE(view->isOnStage()) << step;
        frames(0.1);
        hastyTap(place);
        EXPECT_FALSE(view->isOnStage()) << step;
    }
}

TEST_F(GuideViewTest, AClosedFeatureTellsItsLevel) {
    DataManager::getInstance()->getTable("FUNCTION_LEVEL.d")->loadText("id,avlLv\n10004,10\n");
    // Gathers the text found three levels below the scene, so an empty result means no message was
    // shown.
    auto toast = [this] {
        std::string words;
        for (auto& layer : scene->getChildren())
            for (auto& background : layer->getChildren())
                for (auto& label : background->getChildren())
                    if (auto* text = dynamic_cast<engine::Text*>(label.get())) words += text->getString();
        return words;
    };
    // The table has no row for this feature, so it is closed and there is no level to tell, even
    // when asked.
    EXPECT_FALSE(guide->isFunctionOpen(FUNCTION_MAZE, true));
    EXPECT_FALSE(guide->isFunctionOpen(FUNCTION_CARD_DRAW, false));
    EXPECT_EQ(toast(), "");
    EXPECT_FALSE(guide->isFunctionOpen(FUNCTION_CARD_DRAW, true));
    EXPECT_EQ(toast(), "等级达到10级开放");
}

}  // namespace
