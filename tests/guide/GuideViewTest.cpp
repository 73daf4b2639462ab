// What the tutorial shows, while screens ask for it at every update.
#include "core/tables/DataManager.h"
#include "engine/ui/Text.h"
#include "guide/GuideManager.h"
#include "support/WidgetFixture.h"

namespace {

constexpr int kCity = 10001, kHeroes = 10006, kTasks = 10008, kBattle = 10024;

class GuideViewTest : public WidgetFixture {
protected:
    GuideViewTest() {
        DataManager::getInstance()->getTable("CHAT.d")->loadText("id,info\n7,a\n9,b\n");
        DataManager::getInstance()
            ->getTable("NEWBIEGUIDE.d")
            ->loadText(
                "id,chainState,chainGro,leadGro,rearId,actTpy,actCond,interId,lvlId,lvlRound,clearInter,"
                "chatGro\n"
                "1,1,1,1,2,1,4,10001,,,1,\n"
                "2,0,1,1,3,2,4,10001,,,1,7|8|9\n"
                "3,0,1,1,-1,2,4,10001,,,1,\n"
                "5,1,5,1,-1,1,4,10006,,,1,\n"
                "6,1,6,1,-1,1,1,10024,55,,1,\n");
        guide = GuideManager::getInstance();
        guide->setViewMaker([this](const GuideNode& step) {
            shown += std::to_string(step.id) +
                     (step.actTpy == GuideNode::Dialogue ? "/" + std::to_string(step.chatGro[step.chatIndex])
                                                         : "") +
                     " ";
            view = engine::Node::create();
            return view.get();
        });
    }
    ~GuideViewTest() override {
        GuideManager::destroyInstance();
        DataManager::destroyInstance();
    }

    std::string takeShown() { return std::exchange(shown, ""); }

    /// The player is done with what stands on the screen.
    void finish() {
        view->removeFromParent();
        guide->next();
    }

    GuideManager* guide;  // it reads the tables when it is made
    engine::Own<engine::Node> view;
    std::string shown;
};

TEST_F(GuideViewTest, AStandingStepIsNeitherShownTwiceNorForgotten) {
    EXPECT_TRUE(guide->startGuide(kCity));
    EXPECT_EQ(guide->isGuideExecutable(kCity)->id, 1);
    EXPECT_TRUE(guide->startGuide(kCity));
    EXPECT_TRUE(guide->startGuide(kTasks)) << "nothing is due there";
    EXPECT_TRUE(guide->startFightRoundGuide(kBattle, 55, 1));
    EXPECT_EQ(takeShown(), "1 ");
    finish();
    EXPECT_EQ(takeShown(), "2/7 ") << "the following step still knows its screen";
    EXPECT_TRUE(guide->startGuide(kHeroes));
    EXPECT_EQ(takeShown(), "5 ") << "another step goes on as ever";
}

TEST_F(GuideViewTest, AStepThatLeftTheStageCanBeShownAgain) {
    EXPECT_TRUE(guide->startFightStartGuide(kBattle, 55));
    view->removeFromParent();
    EXPECT_FALSE(guide->startGuide(kTasks));
    EXPECT_TRUE(guide->startFightStartGuide(kBattle, 55));
    EXPECT_EQ(takeShown(), "6 6 ");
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
    finish();
    finish();
    EXPECT_EQ(takeShown(), "1 2/7 2/9 ");
    finish();
    EXPECT_EQ(takeShown(), "") << "a dialogue without lines shows nothing";
    EXPECT_FALSE(guide->startGuide(kCity));
    guide->next();
    EXPECT_TRUE(guide->startGuide(kHeroes)) << "going on without a step must pass over none";
}

TEST_F(GuideViewTest, AClosedFeatureTellsItsLevel) {
    DataManager::getInstance()->getTable("FUNCTION_LEVEL.d")->loadText("id,avlLv\n10004,10\n");
    auto toast = [this] {
        std::string words;
        for (auto& layer : scene->getChildren())
            for (auto& background : layer->getChildren())
                for (auto& label : background->getChildren())
                    if (auto* text = dynamic_cast<engine::Text*>(label.get())) words += text->getString();
        return words;
    };
    EXPECT_FALSE(guide->isFunctionOpen(FUNCTION_MAZE, true));
    EXPECT_FALSE(guide->isFunctionOpen(FUNCTION_CARD_DRAW, false));
    EXPECT_EQ(toast(), "");
    EXPECT_FALSE(guide->isFunctionOpen(FUNCTION_CARD_DRAW, true));
    EXPECT_EQ(toast(), "等级达到10级开放");
}

}  // namespace
