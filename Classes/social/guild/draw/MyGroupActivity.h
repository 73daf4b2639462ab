/// The guild's draw: nine boxes are shown, hidden under clouds, and uncovered one at a time.
#pragma once

#include <optional>

#include "Utils/ItemCount.h"
#include "core/Observer.h"
#include "ui/boxes/ModalLayer.h"

namespace engine {
class Widget;
}
class SpineAnimation;

class MyGroupActivity : public ModalLayer, public Observer {
public:
    static MyGroupActivity* create() { return engine::create<MyGroupActivity>(); }
    bool init() override;
    void updateSelf(void* param) override;

private:
    /// A request or its animation is under way. A refusal or a lost reply ends that by itself.
    bool isBusy() const;
    std::function<void()> unlessBusy(const std::function<void()>& action);
    void start();
    void openBox(int box);
    void onDrawn();
    void showHistory();

    void showHeroAni();
    void updateOtherUI();
    void updateNineItemUI();
    engine::Widget* getCell(int box) const;
    void showBoxes(bool fadingIn);
    void showClouds();

    void playNineItemInAnimation();
    void playStartAnimation();
    void updateOneItemAction(int box);
    void playItemOutAnimation(int box, ItemCount won);

    engine::Widget* mRoot = nullptr;
    SpineAnimation* mHero = nullptr;
    engine::Weak<engine::Node> mHistory;
    std::optional<int> mPressedBox;  ///< what the next draw's reply opens
    bool mStartPending = true;
    bool mAnimating = false;
};
