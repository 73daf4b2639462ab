/// The city's map: seven floors that slide past each other as the player drags, and on them the buildings
/// that lead to the game's modules.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/Observer.h"
#include "engine/input/TouchListener.h"
#include "engine/scene/Layer.h"

namespace engine {
class Picture;
class ScrollView;
class Sprite;
class Widget;
enum class ScrollEvent;
}  // namespace engine

struct tagUIBuilding {
    engine::Picture* image;  ///< null when the layout has none
    engine::Picture* title;  ///< likewise; a building without one can't be touched
    int number;
    std::string name;  ///< "b" and the number
};

/// Places along the city are parts of the way from its left end, 0, to its right end, 1.
class MainBuildingLayer : public engine::Layer, public Observer {
public:
    static MainBuildingLayer* create() { return engine::create<MainBuildingLayer>(); }
    MainBuildingLayer();

    /// Every login starts where the city looks best; later visits start where the player left it.
    static void setInitialPercent();
    static float getInitialPercent();

    void jumpToPercent(float percent);
    void jumpToCurrent();
    /// Calls back on arrival; at once when it is there already.
    void scrollToPercent(float percent, const std::function<void()>& done);

    /// Does what a tap on that building does.
    void jumpToScene(int building) { onBuildingClick(building); }
    /// The red dot on the building's title; null when it has none.
    engine::Widget* getBuildingRetFlag(int building) const;

    bool init() override;
    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;

protected:
    ~MainBuildingLayer() override = default;

private:
    void initFloors();
    void initBeam();
    void initBuildings();
    void initTouchEvent();
    void initRedDots();

    bool onTouchBegan(const engine::Touch& touch);
    void onTouchMoved(const engine::Touch& touch);
    void onTouchEnded();
    void onTouchCancelled();
    /// Whose name plate or walls the finger is on; null when it is on none.
    tagUIBuilding* findBuilding(const engine::Touch& touch);
    static bool alphaTouchCheck(const engine::Picture* image, const engine::Touch& touch);
    void showSelectedEffect(tagUIBuilding* building);
    void removeSelectedEffect(tagUIBuilding* building);
    void onBuildingClick(int building);
    void onScrollViewEvent(engine::ScrollView* sender, engine::ScrollEvent event);

    void setTileVisible();
    void showRedDot(int building, bool shown);
    void updateRedDots();
    void updateTakeCardDot();
    void updateShopDot();
    void updateBossDot();

    static float mScrollPercent;
    static bool mIsInitScrollPercent;

    engine::Widget* mRoot = nullptr;
    engine::ScrollView* mMainFloor = nullptr;
    std::vector<engine::ScrollView*> mFloors;
    std::vector<tagUIBuilding> mBuildings;
    tagUIBuilding* mSelected = nullptr;
    engine::Sprite* mBeam = nullptr;
};
