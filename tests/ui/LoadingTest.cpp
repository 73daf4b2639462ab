// The picture that hides the stage while the next screen is made ready.
#include <set>

#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/ui/Text.h"
#include "hero/HeroModel.h"
#include "modes/arena/PvpModel.h"
#include "support/DemoFiles.h"
#include "support/WidgetFixture.h"
#include "ui/pages/LayerLoading.h"
#include "ui/pages/LayerPvpLoading.h"

namespace {

// Puts the loading layers on a scene and reads their labels, positions and hold on touches. The
// tables are dropped before and after each test, so that they are read again from this test's own
// demo files. A test may therefore rewrite a table file, as long as it does so before the first
// layer is made.
class LoadingTest : public WidgetFixture {
protected:
    LoadingTest() { DataManager::destroyInstance(); }
    ~LoadingTest() override { DataManager::destroyInstance(); }

    std::string showTip() {
        engine::Own<LayerLoading> layer = LayerLoading::create();
        scene->addChild(layer);
        auto* root = dynamic_cast<engine::Widget*>(layer->getChildren().front().get());
        // Copied out before the layer leaves the scene, so the tip does not depend on the layer's
        // life.
        std::string tip = root->need<engine::Text>("Lab_tips")->getString();
        layer->removeFromParent();
        return tip;
    }

    DemoFiles files;
};

TEST_F(LoadingTest, EveryTipHasItsTurn) {
    std::set<std::string> tips;
    // Stops as soon as 20 different tips have come up. Even with an evenly random choice, 500
    // draws would miss a given tip with a chance of 0.95 to the power of 500, far below one in a
    // billion.
    for (int i = 0; i < 500 && tips.size() < 20; ++i) {
        tips.insert(showTip());
        frame();
    }
    EXPECT_EQ(tips.size(), 20);
    EXPECT_EQ(tips.count(""), 0);
}

TEST_F(LoadingTest, WithoutTipsItStillHidesTheStage) {
    files.folder().write("Data/Tips.d", "");
    EXPECT_EQ(showTip(), "");
    add<engine::Widget>("below", {640, 360});
    auto* layer = LayerLoading::create();
    // Order 1 puts the layer above the widget, which must get neither the press nor the lift.
    scene->addChild(layer, 1);
    tap({640, 360});
    EXPECT_EQ(takeLog(), "");
    layer->removeFromParent();
    tap({640, 360});
    EXPECT_EQ(takeLog(), "below+below-");
}

TEST_F(LoadingTest, TwoSidesMeet) {
    PvpModel::getInstance()->curEnemy = {.resID = 41098, .name = "慕容采薇", .atk = 777};
    MainModel::getInstance()->getMainParam().name = "江寒川";
    auto* layer = LayerPvpLoading::create();
    scene->addChild(layer);
    auto* root = dynamic_cast<engine::Widget*>(layer->getChildren().front().get());
    auto textOf = [&](const char* plate, const char* label) {
        // Both plates hold labels of the same names, so the plate has to be found first.
        return root->need<engine::Widget>(plate)->need<engine::Text>(label)->getString();
    };
    EXPECT_EQ(textOf("Image_di_1", "Label_name"), "江寒川");
    EXPECT_EQ(textOf("Image_di_1", "Label_force"), "0") << "he has no heroes yet";
    EXPECT_EQ(textOf("Image_di_2", "Label_name"), "慕容采薇");
    EXPECT_EQ(textOf("Image_di_2", "Label_force"), "777");

    auto* versus = root->need<engine::Widget>("Image_vs");
    auto* player = root->need<engine::Widget>("Image_70");
    // The player's picture starts at the left edge and slides in; the sign between the two appears
    // only once they have arrived, and has settled to its full size 0.2 seconds later.
    EXPECT_LT(player->getPositionX(), 1);
    EXPECT_FALSE(versus->isVisible());
    frames(0.4);
    EXPECT_EQ(player->getPosition(), Vec2(300, 330));
    EXPECT_TRUE(versus->isVisible());
    frames(0.2);
    EXPECT_EQ(versus->getScale(), 1);
    layer->removeFromParent();
    // These are singletons and would carry the enemy and the name into later tests; the layer that
    // shows them goes first.
    PvpModel::destroyInstance();
    MainModel::destroyInstance();
    HeroModel::destroyInstance();
}

}  // namespace
