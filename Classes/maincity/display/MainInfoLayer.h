/// The head-up display over the city: the player's figures, and the buttons that lead nearly everywhere.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "maincity/display/MAIN_BTN_TAG.h"
#include "maincity/display/RedDots.h"

namespace engine {
class RadialProgress;
class Widget;
}  // namespace engine
class NextFunctionCorner;

class MainInfoLayer : public engine::Layer, public Observer {
public:
    static MainInfoLayer* create() { return engine::create<MainInfoLayer>(); }
    bool init() override;
    void onEnter() override;
    void updateSelf(void* param) override;

    /// Opens the target, or tells the level that it takes. An unknown tag does nothing.
    void jumpToScene(MAIN_BTN_TAG tag);
    /// On the next frame, covers the display with a blurred picture of the whole scene.
    void getBlurScreenShot();

private:
    void initPlayerPanel();
    void initButtons();
    void addChatMsgItem();

    void setUserInfo();
    void jumpNextFrame(MAIN_BTN_TAG tag);
    void slideSidePanel();
    void bobArrow();

    engine::Widget* mRoot = nullptr;
    engine::Widget* mPlayerPanel = nullptr;
    engine::Vec2 mPlayerPanelHome;
    engine::RadialProgress* mExpRing = nullptr;
    NextFunctionCorner* mCorner = nullptr;
    RedDots mDots;
    engine::Node* mWindows = nullptr;  ///< holds mail, chat and settings above the chat line

    engine::Widget* mSidePanel = nullptr;
    engine::Widget* mArrow = nullptr;
    engine::Vec2 mArrowHome;
    bool mSidePanelExpanded = false;
};
