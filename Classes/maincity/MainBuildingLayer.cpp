/*
 * Builds the scrolling city map and turns drags into movement along it and taps on buildings into
 * calls that open other screens. One number, mScrollPercent, holds the place along the city: drags
 * of the main floor and the sweep of scrollToPercent both end in jumpToPercent, which moves
 * floors, buildings and beam together. The touched building is kept in mSelected from the first
 * touch until the tap is carried out or dropped. The table kEntrances decides which titles are
 * visible and where a tap leads. Titles and red dots are drawn from the models' state, and again
 * when updateSelf hears of a change.
 */
#include "maincity/MainBuildingLayer.h"

#include <algorithm>
#include <cmath>

#include "Utils/SoundUtils.h"
#include "campaign/boss/BossActStateListener.h"
#include "core/MainModel.h"
#include "core/net/SocketCommunicator.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"
#include "engine/ui/Picture.h"
#include "engine/ui/ScrollView.h"
#include "guide/GuideManager.h"
#include "item/backpack/ToolModel.h"
#include "maincity/Building.h"
#include "maincity/tasks/MainTaskController.h"
#include "shop/draw/TakeCardController.h"
#include "shop/draw/TakeCardModel.h"
#include "shop/market/ShopController.h"
#include "shop/market/ShopModel.h"
#include "ui/Screens.h"
#include "ui/controls/ButtonUtils.h"
#include "ui/kit/Armatures.h"
#include "ui/kit/AskServer.h"
#include "ui/kit/Layouts.h"

using engine::Director;
using engine::Picture;
using engine::ScrollView;

namespace {

constexpr int kFloorCount = 7;
// The layout's names run from b1 to b25. setTileVisible indexes mBuildings without a check, so no
// building in kEntrances may have a higher number.
constexpr int kBuildingCount = 25;

constexpr float kDragFactor = 0.4f;
constexpr float kSweepSpeed = 2.5f;  // cities a second
constexpr float kPressedScale = 0.98f;
constexpr float kDragDistance = 50;  // a finger that went farther drags the city
// Alpha a pixel must exceed to count as part of a building: 20 still lets the touch through, 21
// catches it.
constexpr int kOpaque = 20;

constexpr float kBeamRotation = -23;

// scrollToPercent schedules and unschedules its sweep by the same key; with two different texts
// the sweep would not stop.
const char* const kScroll = "MainBuildingLayer::scrollToPercent";
const char* const kTouchEnd = "MainBuildingLayer::touchEnd";

// A guild id below 1 stands for no guild, so the tap then leads to joining one.
void enterGuild() {
    if (MainModel::getInstance()->getMainParam().bangpaiId < 1)
        Screens::enterJoinGroup();
    else
        Screens::enterMyGroup();
}

/// The buildings that lead somewhere. The others are there to be looked at.
struct Entrance {
    Building building;
    FUNCTION_TYPE gate;
    void (*enter)();
};
// The zero value marks an entrance without a gate; isOpen answers true for it before GuideManager
// is asked.
constexpr FUNCTION_TYPE ALWAYS_OPEN{};
constexpr Entrance kEntrances[] = {
    {BUILDING_MAZE, FUNCTION_MAZE, Screens::enterMaze},
    {BUILDING_CARD_DRAW, FUNCTION_CARD_DRAW, Screens::enterTakeCard},
    {BUILDING_CAMPAIGN, FUNCTION_CAMPAIGN, Screens::enterCampaign},
    {BUILDING_TOWER, FUNCTION_TOWER, Screens::enterTower},
    {BUILDING_DUNGEONS, FUNCTION_ACTIVITY_DUNGEON, Screens::enterActivity},
    {BUILDING_REFINERY, FUNCTION_REFINERY, Screens::enterRefinery},
    {BUILDING_GUILD, FUNCTION_GUILD, enterGuild},
    {BUILDING_AFFECTION, FUNCTION_AFFECTION, Screens::enterLove},
    {BUILDING_MARKET, ALWAYS_OPEN, Screens::enterShop},
    {BUILDING_WORLD_BOSS, FUNCTION_WORLD_BOSS, Screens::enterBoss},
    {BUILDING_ARENA, FUNCTION_ARENA, Screens::enterPvp},
};

// With showTip the guide may tell the player why the way is closed: taps ask for that, while
// setTileVisible only wants the answer.
bool isOpen(const Entrance& entrance, bool showTip) {
    return entrance.gate == ALWAYS_OPEN ||
           GuideManager::getInstance()->isFunctionOpen(static_cast<FUNCTION_TYPE>(entrance.gate), showTip);
}

}  // namespace

// Both are static because MainCityScene creates a new layer each time, and the place has to
// outlive the old one.
float MainBuildingLayer::mScrollPercent = 0;
bool MainBuildingLayer::mIsInitScrollPercent = false;

// --- the place along the city

void MainBuildingLayer::setInitialPercent() {
    mScrollPercent = getInitialPercent();
}

float MainBuildingLayer::getInitialPercent() {
    // 360 of the main floor's 1907 points stay to the left. Screens wider than 16:9 see no more of the city.
    constexpr float kStart = 360, kCity = 1907, kHeight = 720, kWidest = 16.0f / 9;
    // Without a view, or with a height of zero, the shape falls back to 16:9 instead of dividing
    // by zero.
    const engine::View* view = Director::getInstance().getView();
    const engine::Size screen = view ? view->getFrameSize() : engine::Size{};
    // The result is the left offset divided by the way the floor can scroll. At 16:9 the screen
    // shows 720 * 16 / 9 = 1280 points, which leaves 627 to scroll, and 360 / 627 is about 0.57.
    // At 3:2 it shows 1080, and 360 / 827 is about 0.44.
    const float shape = screen.height > 0 ? screen.width / screen.height : kWidest;
    // The least wide ones see the whole design area, with borders.
    return kStart / (kCity - kHeight * (shape < 1.5f ? kWidest : std::min(shape, kWidest)));
}

void MainBuildingLayer::jumpToPercent(float percent) {
    mScrollPercent = percent;
    // Each floor goes to the same share of its own way, so floors of different widths cover
    // different distances, which gives the city its depth.
    for (ScrollView* floor : mFloors)
        floor->jumpToPercentHorizontal(percent * 100);
    // The buildings lean with the view: the skew is 3 at the left end, 0 at 0.6 and -2 at the
    // right end.
    for (const tagUIBuilding& building : mBuildings)
        if (building.image) building.image->setSkew({0, 3 - 5 * percent});

    // The beam belongs to the right half. Up to 0.5 this is 0 and the beam is invisible; at 0.75
    // it is 0.5, which gives a rotation of -19.5 and an opacity of 127. Beyond the right end it
    // exceeds 1, so the opacity is capped below.
    const float right = std::max(0.0f, (percent - 0.5f) * 2);
    mBeam->setRotation(kBeamRotation + 7 * right);
    mBeam->setOpacity(static_cast<int>(255 * std::min(right, 1.0f)));
}

void MainBuildingLayer::jumpToCurrent() {
    // The player may have left the city while it sprang back from beyond an end.
    jumpToPercent(std::clamp(mScrollPercent, 0.0f, 1.0f));
}

void MainBuildingLayer::scrollToPercent(float percent, const std::function<void()>& done) {
    if (std::abs(mScrollPercent - percent) <= 0.00001f) {
        // Even without a sweep the floors are set, since mScrollPercent is shared by all layers
        // and this one's floors may not stand there yet.
        jumpToCurrent();
        if (done) done();
        return;
    }
    // A finger would drag the city on, away from what it is to show.
    mMainFloor->stopScrolling();
    // Dragging comes back only when the sweep arrives, so whatever ends the sweep must switch it
    // on again.
    mMainFloor->setTouchEnabled(false);
    const float speed = percent > mScrollPercent ? kSweepSpeed : -kSweepSpeed;
    schedule(kScroll, [this, percent, speed, done](float seconds) {
        mScrollPercent += speed * seconds;
        // The product stays positive while the target lies ahead, in either direction, and turns
        // negative once a step has passed it. Going from 0.9 to 0.5 at -2.5, a place of 0.6 gives
        // (0.5 - 0.6) * -2.5 = 0.25, so the sweep goes on; 0.48 gives -0.05, and it ends exactly
        // on 0.5.
        if ((percent - mScrollPercent) * speed >= 0) {
            jumpToCurrent();
            return;
        }
        mScrollPercent = percent;
        unschedule(kScroll);
        mMainFloor->setTouchEnabled(true);
        if (done) done();
        jumpToPercent(percent);
    });
}

void MainBuildingLayer::onScrollViewEvent(ScrollView* sender, engine::ScrollEvent event) {
    if (sender != mMainFloor || event != engine::ScrollEvent::Scrolling) return;
    // The container's x runs from 0 at the left end to -way at the right end, so with a way of 600
    // an x of -150 is 0.25. A floor no wider than the screen has no way, and the check keeps it
    // from being divided by.
    const float way = mMainFloor->getInnerContainerSize().width - mMainFloor->getContentSize().width;
    if (way > 0) jumpToPercent(-mMainFloor->getInnerContainer()->getPositionX() / way);
}

// --- building the map

MainBuildingLayer::MainBuildingLayer() {
    // Only the first layer sets the starting place; later ones keep what mScrollPercent holds.
    if (!mIsInitScrollPercent) setInitialPercent();
    mIsInitScrollPercent = true;
    TakeCardModel::getInstance()->addObserver(this);
    ToolModel::getInstance()->addObserver(this);
    MainModel::getInstance()->addObserver(this);
    ShopModel::getInstance()->addObserver(this);
}

bool MainBuildingLayer::init() {
    if (!Layer::init()) return false;
    mRoot = loadLayout(this, "Image/UInewmain/UInewmain.ExportJson");

    // The order counts: initBeam hangs the beam on the main floor that initFloors finds, and the
    // red dots and titles look their buildings up in the list that initBuildings fills.
    initFloors();
    initBeam();
    initBuildings();
    initTouchEvent();
    initRedDots();
    setTileVisible();
    return true;
}

void MainBuildingLayer::initFloors() {
    for (int i = 1; i <= kFloorCount; ++i) {
        auto* floor = mRoot->need<ScrollView>("Floor_" + std::to_string(i));
        floor->setContentSize(Director::getInstance().getVisibleSize());
        floor->jumpToPercentVertical(50);  // the widest screens cut off as much above as below
        floor->setTouchEnabled(i == 1);    // the others follow the one that is dragged
        mFloors.push_back(floor);
    }
    // Floor_1 is the only floor that takes fingers, so its scroll events are the ones that lead
    // the others.
    mMainFloor = mFloors.front();
    mMainFloor->setDragFactor(kDragFactor);
    mMainFloor->addEventListener(
        [this](ScrollView* sender, engine::ScrollEvent event) { onScrollViewEvent(sender, event); });

    ScrollView* last = mFloors.back();
    auto* ground = engine::Sprite::create("Image/UInewmain/floor.png");
    ground->setAnchorPoint({0, 0});
    last->addChild(ground);
    auto* life = loadArmature("Ani_zhuchengjiemian_DI");
    life->play("Animation1");
    last->addChild(life);
}

void MainBuildingLayer::initBeam() {
    const engine::Size city = mMainFloor->getInnerContainerSize();
    mBeam = engine::Sprite::create("Image/UInewmain/JingTouGuang.png");
    mBeam->setScale(10);
    mBeam->setBlend(engine::Blend::add());
    mBeam->setPosition(city.width, city.height);
    mBeam->setRotation(kBeamRotation);
    mBeam->setOpacity(0);
    mMainFloor->addChild(mBeam, 999);
}

void MainBuildingLayer::initBuildings() {
    for (int i = 1; i <= kBuildingCount; ++i) {
        const std::string name = "b" + std::to_string(i);
        auto* image = dynamic_cast<Picture*>(mRoot->find(name));
        // An entry is added even when the layout lacks the picture, so building n always sits at
        // index n - 1. The list isn't changed after this, which keeps the pointer in mSelected
        // valid.
        mBuildings.push_back({image, dynamic_cast<Picture*>(mRoot->find(name + "_title")), i, name});

        const std::string file = "Image/Ani_zhuchengjiemian_DH/" + name + "/" + name + ".ExportJson";
        if (!image || !engine::Files::exists(file)) continue;
        auto* life = engine::Armature::load(file);
        life->play(name);
        image->addChild(life);
    }
}

void MainBuildingLayer::initTouchEvent() {
    auto* sheet = engine::Node::create();
    sheet->setContentSize(Director::getInstance().getVisibleSize());
    addChild(sheet, 999);
    // It swallows nothing: the floors get every finger as well.
    auto* listener = sheet->addTouchListener(engine::TouchListener::create());
    listener->onBegan = [this](const engine::Touch& touch) { return onTouchBegan(touch); };
    listener->onMoved = [this](const engine::Touch& touch) { onTouchMoved(touch); };
    listener->onEnded = [this](const engine::Touch&) { onTouchEnded(); };
    listener->onCancelled = [this](const engine::Touch&) { onTouchCancelled(); };
}

void MainBuildingLayer::onEnter() {
    scheduleOnce("MainBuildingLayer::setTitleVisible", [this](float) {
        setTileVisible();
        // Nobody tells of a free draw that was taken in a scene above this one.
        updateRedDots();
    });
}

void MainBuildingLayer::onExit() {
    // The end of a finger that is still down won't be heard.
    removeSelectedEffect(mSelected);
    mSelected = nullptr;
}

// --- fingers

bool MainBuildingLayer::onTouchBegan(const engine::Touch& touch) {
    mSelected = findBuilding(touch);
    if (!mSelected) return false;
    showSelectedEffect(mSelected);
    return true;
}

tagUIBuilding* MainBuildingLayer::findBuilding(const engine::Touch& touch) {
    const auto isOnPlate = [&touch](const tagUIBuilding& building) {
        return building.title->isVisible() && building.title->containsPoint(touch.position);
    };
    const auto isOnWalls = [&touch](const tagUIBuilding& building) {
        // The plate's visibility isn't asked here: a building whose function is still closed can
        // be tapped on its walls, and onBuildingClick then asks for the tip.
        return building.image->containsPoint(touch.position) && alphaTouchCheck(building.image, touch);
    };
    // The plates hang before all buildings. Of these the last stand in front; the first is the far background.
    for (const bool plates : {true, false})
        for (size_t i = mBuildings.size(); i-- > 1;) {
            // The index runs from 24 down to 1, so b1 at index 0 is left out.
            tagUIBuilding& building = mBuildings[i];
            if (!building.image || !building.title) continue;
            if (plates ? isOnPlate(building) : isOnWalls(building)) return &building;
        }
    return nullptr;
}

void MainBuildingLayer::onTouchMoved(const engine::Touch& touch) {
    // The distance is measured from where the finger came down, and exactly 50 still counts as a
    // tap. Once the building is dropped, moving the finger back doesn't select it again.
    if ((touch.position - touch.start).length() <= kDragDistance) return;
    removeSelectedEffect(mSelected);
    mSelected = nullptr;
}

void MainBuildingLayer::onTouchEnded() {
    if (!mSelected) return;
    SoundUtils::playSoundEffect(kClickSound);
    scheduleOnce(kTouchEnd, [this](float) {
        // The building may have been dropped between the finger's end and this call, for instance
        // by onExit.
        if (!mSelected) return;
        removeSelectedEffect(mSelected);
        // The number is copied because the selection is cleared before the click, which may leave
        // the city.
        const int building = mSelected->number;
        mSelected = nullptr;
        onBuildingClick(building);
    });
}

void MainBuildingLayer::onTouchCancelled() {
    removeSelectedEffect(mSelected);
    mSelected = nullptr;
}

bool MainBuildingLayer::alphaTouchCheck(const Picture* image, const engine::Touch& touch) {
    const engine::Texture* texture = image->getTexture();
    if (!texture) return false;
    const engine::Vec2 at = image->convertToNodeSpace(touch.position);
    // Points are counted from the bottom and texture rows from the top, hence the flip: in a
    // texture 200 high, a y of 30.6 becomes row 200 - 1 - 30 = 169.
    const int row = static_cast<int>(texture->getSize().height) - 1 - static_cast<int>(at.y);
    return texture->getAlphaAt(static_cast<int>(at.x), row) > kOpaque;
}

void MainBuildingLayer::showSelectedEffect(tagUIBuilding* building) {
    building->image->setScale(kPressedScale);
}

void MainBuildingLayer::removeSelectedEffect(tagUIBuilding*) {
    if (mSelected) mSelected->image->setScale(1);
}

// A building that isn't in kEntrances matches nothing, so a tap on it leads nowhere.
void MainBuildingLayer::onBuildingClick(int building) {
    for (const Entrance& entrance : kEntrances)
        if (entrance.building == building && isOpen(entrance, true)) entrance.enter();
}

// --- titles and red dots

void MainBuildingLayer::setTileVisible() {
    for (const Entrance& entrance : kEntrances)
        if (Picture* title = mBuildings[static_cast<size_t>(entrance.building - 1)].title)
            title->setVisible(isOpen(entrance, false));
}

engine::Widget* MainBuildingLayer::getBuildingRetFlag(int building) const {
    // Numbers start at 1 and indices at 0. Callers from outside may pass any number, and one
    // beyond the list gives null, which showRedDot skips.
    if (building < 1 || building > static_cast<int>(mBuildings.size())) return nullptr;
    const Picture* title = mBuildings[static_cast<size_t>(building - 1)].title;
    return title ? title->findChild("dian") : nullptr;
}

void MainBuildingLayer::showRedDot(int building, bool shown) {
    if (engine::Widget* dot = getBuildingRetFlag(building)) dot->setVisible(shown);
}

void MainBuildingLayer::initRedDots() {
    askServer(this, [] {
        SocketCommunicator::getInstance()->quietly([] {
            // Card data that is already loaded isn't asked for again, while the shop is asked for
            // every new layer.
            if (!TakeCardModel::getInstance()->getloaded())
                TakeCardController::getInstance()->onGetCardInfo();
            ShopController::getInstance()->handleFirstShopLayerInfo();
        });
    });
    // This draws what the models hold at the moment; later changes come in through updateSelf.
    updateRedDots();
}

void MainBuildingLayer::updateRedDots() {
    updateTakeCardDot();
    updateBossDot();
    updateShopDot();
}

void MainBuildingLayer::updateTakeCardDot() {
    const TakeCardModel* draws = TakeCardModel::getInstance();
    showRedDot(BUILDING_CARD_DRAW, draws->gethaveFreeTakeCard() || draws->gethaveTakeCardOrder());
}

void MainBuildingLayer::updateShopDot() {
    showRedDot(BUILDING_MARKET, ShopModel::getInstance()->getIsShowFlag());
}

void MainBuildingLayer::updateBossDot() {
    showRedDot(BUILDING_WORLD_BOSS, MainModel::getInstance()->bossOpenFlag);
}

void MainBuildingLayer::updateSelf(void* param) {
    const auto* event = static_cast<ObserverParam*>(param);
    switch (event->id) {
        case TakeCardModel::kDrawIsFree:
            // Both models use the same number for their events, so one case serves both, and a
            // second label would not compile. Should the numbers ever part, this stops the build,
            // and the ticket event then needs its own case.
            static_assert(int{TakeCardModel::kDrawIsFree} == int{ToolModel::kHoldsCardTicket});
            updateTakeCardDot();
            break;
        case SHOP_EVENT_BOX_STATE:  // nothing else tells that no draw is left
        case SHOP_EVENT_CAN_CHOU:
        case ToolModel::kHoldsShopTicket:
            updateShopDot();
            break;
        case MainTaskController::kReceive:  // a task's reward may have raised the protagonist's level
            setTileVisible();
            break;
        case BossActStateListener::kBossOpensOrCloses:
            updateBossDot();
            break;
        default:
            break;
    }
}
