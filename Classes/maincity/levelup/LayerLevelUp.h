/// The celebration of the protagonist's new level: what it has brought, and what the next ones will.
#pragma once

#include <functional>

#include "engine/scene/Layer.h"

namespace engine {
class Widget;
}
struct tagUI_LEVEL_UP_PARAM;

/// What the button of a new function does.
enum LVUP_JUMP_TYPE : int { LVUP_JUMP_CITY = 10001, LVUP_JUMP_CLOSE = 10002 };

class LayerLevelUp : public engine::Layer {
public:
    static LayerLevelUp* create(const tagUI_LEVEL_UP_PARAM* param, std::function<void()> onClose);
    bool init(const tagUI_LEVEL_UP_PARAM* param, std::function<void()> onClose);
    void onEnter() override;

    /// As a tap: calls back, and closes on the next frame.
    void jumpScene();

private:
    using Layer::init;

    void openFunc(int level);
    void openNextFunc(int level, int icon);
    void addHero();
    void addDigits(int level);
    void showTouchContinue();
    void pulseGains();
    void onBtnClicked(LVUP_JUMP_TYPE jump);
    /// False when it is closing already.
    bool beginToClose();

    engine::Widget* mRoot = nullptr;
    std::function<void()> mOnClose;
    bool mClosing = false;
};
