// The picture that hides the stage while the next screen is made ready.
#include <set>

#include "core/DataManager.h"
#include "engine/ui/Text.h"
#include "support/DemoFiles.h"
#include "support/WidgetFixture.h"
#include "ui/LayerLoading.h"

namespace {

class LoadingTest : public WidgetFixture {
protected:
    LoadingTest() { DataManager::destroyInstance(); }
    ~LoadingTest() override { DataManager::destroyInstance(); }

    std::string showTip() {
        engine::Own<LayerLoading> layer = LayerLoading::create();
        scene->addChild(layer);
        auto* root = dynamic_cast<engine::Widget*>(layer->getChildren().front().get());
        std::string tip = root->need<engine::Text>("Lab_tips")->getString();
        layer->removeFromParent();
        return tip;
    }

    DemoFiles files;
};

TEST_F(LoadingTest, EveryTipHasItsTurn) {
    std::set<std::string> tips;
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
    scene->addChild(layer, 1);
    tap({640, 360});
    EXPECT_EQ(takeLog(), "");
    layer->removeFromParent();
    tap({640, 360});
    EXPECT_EQ(takeLog(), "below+below-");
}

}  // namespace
