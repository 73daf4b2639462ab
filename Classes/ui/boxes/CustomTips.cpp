#include "ui/boxes/CustomTips.h"

#include "Utils/DisplayConstants.h"
#include "engine/scene/Director.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/StackingOrder.h"

namespace {

constexpr float kWidest = 900;  // longer texts wrap

}  // namespace

void CustomTips::show(const std::string& text, const std::string& backgroundImage, const int& fontSize,
                      engine::Rgb color) {
    create(text, backgroundImage, fontSize, color);
}

void CustomTips::showUtf8(const std::string& text, const std::string& backgroundImage, const int& fontSize,
                          engine::Rgb color) {
    show(text, backgroundImage, fontSize, color);
}

void CustomTips::show(const std::string& text) {
    show(text, "Image/Icon/global/img_tishi_di.png", 35, {249, 238, 130});
}

CustomTips* CustomTips::create(const std::string& text, const std::string& backgroundImage,
                               const int& fontSize, engine::Rgb color) {
    auto* toast = new CustomTips;
    return engine::handOver(toast, toast->init(text, backgroundImage, fontSize, color));
}

bool CustomTips::init(const std::string& text, const std::string& backgroundImage, const int& fontSize,
                      engine::Rgb color) {
    auto* scene = engine::Director::getInstance().getRunningScene();
    if (!scene || !Layer::init()) return false;

    mBackground = engine::Picture::create(backgroundImage);
    mBackground->setNineSlice(true);
    mBackground->setPosition(getContentSize().middle());
    addChild(mBackground);

    auto* label = engine::Text::create(text, kCommonFont, static_cast<float>(fontSize));
    label->setTextColor(color);
    engine::Size size = mBackground->getContentSize();
    if (label->getContentSize().width > kWidest) {
        label->setAlign(engine::Align::Middle);
        label->setContentSize({kWidest, 0});
    }
    if (auto [width, height] = label->getContentSize(); width > size.width) {
        size = {width + 50, std::max(size.height, height) + 10};
        mBackground->setContentSize(size);
    }
    label->setPosition(size.middle());
    mBackground->addChild(label);

    setPosition(scene->getPosition());
    scene->addChild(this, stacking::kMessage);
    dispose();
    return true;
}

void CustomTips::dispose() {
    scheduleOnce(
        "CustomTips::dispose", [this](float) { removeFromParent(); }, 2);
}

void CustomTips::onEnter() {
    ActionCreator::runCommDlgAction(mBackground, nullptr);
}
