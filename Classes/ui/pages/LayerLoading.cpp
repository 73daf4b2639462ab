/*
 * Covers the stage with a background and a tip drawn at random, and keeps touches from what lies
 * below. The touch listener is set up before the layout is loaded, and leaving the stage has the
 * layout's resources removed.
 */
#include "ui/pages/LayerLoading.h"

#include <cmath>
#include <cstdlib>

#include "Utils/DisplayUtils.h"
#include "Utils/ResourceLoader.h"
#include "core/tables/DataManager.h"
#include "engine/input/TouchListener.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/Text.h"
#include "ui/kit/Layouts.h"

namespace {

constexpr int kTipCount = 20;

/// 0 up to, but not including, 1.
double roll() {
    // The largest value of lrand48 is 2^31 - 1, one less than the divisor, so the quotient stays
    // below 1.
    return static_cast<double>(lrand48()) / 2147483648.0;
}

const char* drawBackground() {
    double part = roll() * 3;
    return part <= 1   ? "Image/Bg/img_bg1_loading.jpg"
           : part <= 2 ? "Image/Bg/img_bg2_loading.jpg"
                       : "Image/Bg/img_bg3_loading.jpg";
}

std::string drawTip() {
    // Ids run from 1 to 20: a roll of 0.33 gives 6.6 and so tip 7. A roll of exactly 0 would give
    // id 0, which the lower bound lifts to 1.
    int id = std::max(1, static_cast<int>(std::ceil(roll() * kTipCount)));
    RowData* row = DataManager::getInstance()->searchLoadingTipsById(id);
    return row ? row->getStringData("info") : "";
}

}  // namespace

bool LayerLoading::init() {
    if (!Layer::init()) return false;
    auto* listener = addTouchListener(engine::TouchListener::create());
    listener->swallows = true;
    listener->onBegan = [](const engine::Touch&) { return true; };

    auto* root = engine::LayoutReader::load("Image/UILoading/UILoading.ExportJson");
    // Without its layout the layer still counts as made, since it already holds back touches.
    if (!root) return true;
    root->setBackgroundImage(drawBackground());
    fitToScreen(root);
    addChild(root);

    auto* tip = root->need<engine::Text>("Lab_tips");
    tip->setString(drawTip());
    setTextAddStroke(tip, {124, 0, 0}, 3);
    root->need<engine::Widget>("Img_loading")
        ->runAction(engine::repeatForever(
            engine::sequence({engine::fadeIn(0.2f), engine::delay(0.2f), engine::fadeOut(0.2f)})));
    return true;
}

void LayerLoading::onExit() {
    ResourceLoader::removeUIResource("UILoading");
}
