/*
 * Runs the maze's window: a touch on the road plays the walk, then the server is asked for an
 * event, and when that is settled the window returns to the road. mRoadState, mWalking and
 * mEventDone decide together which touches count. Replies arrive through the controller, so the
 * window must be its current view, while the kReturn timer brings the player back if a request
 * ends without one. The open event is kept in MazeModel, which lets a later window take it up
 * again.
 */
#include "modes/maze/LayerMaze.h"

#include "Utils/ResourceLoader.h"
#include "Utils/ResourceUtils.h"
#include "Utils/SoundUtils.h"
#include "core/ClampToInt.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "engine/ui/ListView.h"
#include "guide/GuideManager.h"
#include "maincity/LevelUpController.h"
#include "modes/maze/MazeCardPanel.h"
#include "modes/maze/MazeController.h"
#include "modes/maze/MazeModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/UIToolHeader.h"
#include "ui/kit/Typewriter.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

constexpr int kGuideId = 10016;
constexpr char kBackdrop[] = "Image/Bg/img_maze_bg.jpg";
/// Both ways in which the window returns to the road by itself: only one is ever due.
constexpr char kReturn[] = "LayerMaze::gotoFirst";

const MazeInfos& maze() {
    return MazeModel::getInstance()->getMazeInfos();
}

// Changes the width alone and keeps the height from the layout.
void setWidth(Widget* widget, float width) {
    widget->setContentSize({width, widget->getContentSize().height});
}

}  // namespace

bool LayerMaze::init(bool pushed) {
    if (!ModalLayer::init()) return false;
    mIsPushed = pushed;
    initLayout();
    LayerCommHeadInfo::addTo(this, HEAD_INFO_MAZE, [this] { leave(); });
    // The view is registered before anything is asked, so that the reply finds it.
    MazeController::getInstance()->onSetView(this);
    MainModel::getInstance()->addObserver(this);

    // An event left open is shown at once from what the model holds, and the server is asked again
    // besides. Without one the window waits for the reply, and Btn_next starts to bob until
    // onBtnTalkNext() stops it.
    const int leftOpen = MazeModel::getInstance()->getEventId();
    const auto ask = [] { MazeController::getInstance()->onGetAllMazes(); };
    if (maze().id > 0 && leftOpen > 0) {
        updateMazeInfo();
        updateRandomInfo(leftOpen);
        askServerAgain(this, ask);
    } else {
        askServer(this, ask);
        mRoot->need("Btn_next")
            ->runAction(
                repeatForever(sequence({moveTo(0.5f, mNextHome - Vec2{0, 30}), moveTo(0.5f, mNextHome)})));
    }
    showLimitBuyItem();
    scheduleUpdate();
    return true;
}

LayerMaze::~LayerMaze() {
    // Asks exists() first, so that a window that outlives the controller doesn't call
    // getInstance().
    if (MazeController::exists()) MazeController::getInstance()->onRemoveView(this);
}

void LayerMaze::initLayout() {
    mRoot = loadLayout(this, "Image/UIMaze/UIMaze.ExportJson", kBackdrop);
    const Size screen = mRoot->getContentSize();
    Widget* maps = mRoot->need("Pnl_mapchip");
    mRoot->need("Pnl_main")->setContentSize(screen);
    // The area that takes touches for walking ends where the column of maps begins: a screen of
    // 960 and maps of 160 leave 800.
    mRoot->need("Pnl_go")->setContentSize({screen.width - maps->getContentSize().width, screen.height});
    for (const char* name : {"Pnl_talk", "Pnl_fight", "Pnl_hengfu", "Pnl_box"})
        setWidth(mRoot->need(name), screen.width);
    // Takes the box's x off on both sides: with x at 20, a screen of 960 gives a width of 920.
    setWidth(mRoot->need("Img_talkBg"), screen.width - 2 * mRoot->need("Img_talkBg")->getPositionX());
    setPicture(mRoot, "Img_bg", kBackdrop);
    // Read before init() sets the button moving, for both the bobbing and the later reset start
    // from it.
    mNextHome = mRoot->need("Btn_next")->getPosition();
    // Above the resource bar, so that an open offer dims that too.
    const Own<Widget> offers = mRoot->need("limitBuy");
    // `offers` holds the widget while it has no parent; without that it could be destroyed between
    // the two parents. Its position was relative to mRoot, so mRoot's own is added.
    offers->removeFromParent();
    offers->setPosition(mRoot->getPosition() + offers->getPosition());
    addChild(offers.get(), 1);
    mOffers = offers.get();

    bindButtons(mRoot, {{"Pnl_go", [this] { onMainClicked(); }},
                        {"Img_talkBg", [this] { onBtnTalkNext(); }},
                        {"Btn_next", [this] { onBtnTalkNext(); }},
                        {"Btn_fight1", [this] { onChallenge(); }, "zhandou"},
                        {"Btn_fight2", [this] { onDetour(); }}});
    for (const char* choice : {"Btn_fight1", "Btn_fight2"})
        setDeliberate({mRoot->need(choice)});
    slideIn(maps, {mRoot->need("Panel_45")->getContentSize().width - maps->getPositionX(), 0}, 0.5f,
            [] { GuideManager::getInstance()->startGuide(kGuideId); });
}

void LayerMaze::onEnter() {
    // Another maze may have stood over this one, or a battle whose reward is on its way.
    MazeController::getInstance()->onSetView(this);
    if (!isRequestPending(MazeController::kEventThing)) return;
    // The busy layer has gone with the battle: a touch on the talk box must not drop the event before it is paid.
    mEventDone = false;
    // Watches the request, so that the window goes back to the road even if no reply handler steps
    // in.
    await(MazeController::kEventThing);
}

void LayerMaze::onExit() {
    ResourceLoader::removeUIResource("UIMaze");
}

// Needs at least one entry in `place`. It only skips the greeting: a window that has taken up an
// event stays with it.
void LayerMaze::goTo(const std::vector<int>& place) {
    if (place.front() && mRoadState == RoadState::Arriving) showRoad();
}

void LayerMaze::leave() {
    // An event that isn't settled waits for the next visit.
    if (mEventDone) {
        // With both cleared, the next init() finds no open event and starts afresh.
        MazeModel::getInstance()->clearMazeInfo();
        MazeModel::getInstance()->clearMazEvent();
    }
    ScreenScene::goBack(mIsPushed);
}

// --- the talk box

void LayerMaze::setNotice(const std::string& text) {
    setTalkInfo("", text);
    // Comes after setTalkInfo(), which sets the colour of speech on the same label.
    mRoot->need<Text>("Lab_talk")->setTextColor({255, 252, 236});
}

void LayerMaze::setTalkInfo(const std::string& name, const std::string& text) {
    setShown(mRoot, "Pnl_talk", true);
    // Without a speaker the name's plate is hidden too.
    setShown(mRoot, "Img_nameBg", !name.empty());
    setText(mRoot, "Lab_name", name);
    auto* talk = mRoot->need<Text>("Lab_talk");
    talk->setTextColor({255, 192, 70});
    animationTalkOut(talk, text);
}

// --- move points and maps

void LayerMaze::updateSelf(void* param) {
    if (eventOf(param).sender == MainModel::getInstance()) updateMazeInfo();
}

void LayerMaze::updateMazeInfo() {
    if (mOfferIcon && maze().drawItemId < 1) mOfferIcon->removeFromParent();  // it has been bought
    startCountDown(maze().needTime);
    setShown(mRoot, "Pnl_mapchip", true);
    setShown(mRoot, "Img_Tips", false);
    auto* list = mRoot->need<ListView>("ListView_22");
    // The list is built anew at each call, and emptied first so that no map stands in it twice.
    list->removeAllItems();
    for (const MazeMapItem& map : maze().maplist) {
        const RowData* row = DataManager::getInstance()->searchMazeBaotuById(map.id);
        // A map without a row in the table is skipped. The index taken below is therefore the
        // icon's place in the list, not the map's in maplist.
        if (!row) continue;
        auto* icon = UIToolHeader::create(ResourceUtils::getMazeIconPath(row->getIntData("resId")),
                                          UIToolHeader::kNoTool);
        icon->setName(format("Map_%d", map.id));
        icon->setScale(0.88f);
        icon->setMaskFlag(map.count < 1, false);
        icon->setCurNumAndNeedNum(map.count, row->getIntData("num"));
        icon->setCurNumAndNeedNumColor({254, 229, 229});
        icon->setTouchEnabled(true);
        icon->addTouchEventListener([this, row, index = list->getItemCount()](Widget*, TouchEventType type) {
            if (type == TouchEventType::Began) showMapTips(*row, index);
            // Cancelled counts as well, or a finger that slides off the icon would leave the tip
            // open.
            if (type == TouchEventType::Ended || type == TouchEventType::Cancelled)
                setShown(mRoot, "Img_Tips", false);
        });
        list->pushBackItem(icon);
    }
}

void LayerMaze::showMapTips(const RowData& map, int index) {
    Widget* tips = mRoot->need("Img_Tips");
    tips->setVisible(true);
    // The tip moves down with the icons, 120 points for each: 400, 280, 160.
    tips->setPositionY(400 - 120.0f * index);
    setText(tips, "Lab_title", map.getStringData("tips1"));
    setText(tips, "Lab_intro", map.getStringData("tips2"));
}

// The old listener goes first, so a new countdown replaces the running one. With less than a
// second to wait there is none.
void LayerMaze::startCountDown(int seconds) {
    LocalTimer::getInstance()->removeTimeStampListener(this);
    if (seconds < 1) return;
    // Turns the seconds left into a point in time by the controller's clock. The sum is made in 64
    // bits and clamped, so it can't overflow.
    timeStamp = clampToInt(int64_t{MazeController::getInstance()->getNowDate()} + seconds);
    LocalTimer::getInstance()->addTimeStampListener(this);
}

void LayerMaze::timeOut() {
    const tagMainParam& player = MainModel::getInstance()->getMainParam();
    const RowData* row = DataManager::getInstance()->searchMazeBaseById(player.mazeId);
    // Asks the server for the new state only while the move points are below the row's "move".
    // Once they reach it, no further request goes out from here.
    if (row && player.mazeMovePower < row->getIntData("move")) MazeController::getInstance()->onGetAllMazes();
}

void LayerMaze::onGetAllMazesResult(const int& result) {
    if (result != 1) return;
    // The card panel is still open but the server knows of no open box, so the panel has nothing
    // left to draw and is ended.
    if (mCardPanel && maze().openBoxId < 1) return onOpenBoxEndResult();
    if (mCardPanel) mCardPanel->showDrawn(maze().boxItemList);
    // While any of these is under way, a reply that may come at any time, such as one asked for by
    // timeOut(), must not replace what the player is looking at.
    const bool isBusy = mCardPanel || mOfferPopup || mWalking || MazeModel::getInstance()->getEventId() > 0;
    if (maze().openBoxId > 0 && !isBusy) {
        onOpenUnCompleteBoxResult(maze().openBoxId);
        setNotice("继续抽取未抽完的宝箱奖励！");
    } else if (isBusy || mRoadState == RoadState::Event) {
        // Only the countdown is renewed here; the talk box and the maps stay as they are.
        startCountDown(maze().needTime);
    } else {
        updateMazeInfo();
        mRoadState == RoadState::Free ? continueOnRoad() : setNotice("这里便是幻境么？");
    }
    showLimitBuyItem();
}

// --- the road

bool LayerMaze::canTalkOn() const {
    // Talk can go on when the present text is finished and no walk is playing. On the free road
    // there is nothing to skip, and a touch on Pnl_go walks instead.
    return mEventDone && !mWalking && mRoadState != RoadState::Free;
}

void LayerMaze::update(float) {
    setShown(mRoot, "Btn_next", canTalkOn());
}

void LayerMaze::onBtnTalkNext() {
    // Tested again because Img_talkBg leads here too, and it can be touched while Btn_next is
    // hidden.
    if (!canTalkOn()) return;
    Widget* next = mRoot->need("Btn_next");
    next->stopAllActions();
    next->setPosition(mNextHome);
    mRoadState == RoadState::Event ? gotoFirst() : showRoad();
}

// The first touch after arriving only ends the greeting. After that a step needs at least one move
// point, and without any the purchase is offered instead.
void LayerMaze::onMainClicked() {
    if (mRoadState == RoadState::Arriving) return onBtnTalkNext();
    if (!ensureUpToDate()) return;
    if (MainModel::getInstance()->getMainParam().mazeMovePower < 1)
        return Screens::buyMore(COMMON_BUY_ACTION);
    goAnimition();
}

void LayerMaze::goAnimition() {
    setShown(mRoot, "Pnl_go", false);
    // A second call during the walk ends here, so one walk can't send two requests.
    if (std::exchange(mWalking, true)) return;
    SoundUtils::playSoundEffect("xingzou");
    Widget* road = mRoot->need("Img_bg");
    // The last walk left the road enlarged and faded out, so both are reset before it starts
    // again.
    road->setOpacity(255);
    road->setScale(1);
    // A stride takes 0.3 + 0.15 = 0.45 seconds, and three of them 1.35, as long as the zoom beside
    // them. The request goes out after the fade, at 1.45.
    Action* stride = sequence({moveBy(0.3f, {0, 30}), moveBy(0.15f, {0, -30})});
    auto arrive = [this] {
        mWalking = false;
        MazeController::getInstance()->onRandomRoad();
        await(MazeController::kRandomRoad);
    };
    road->runAction(
        sequence({together({scaleTo(1.35f, 1.6f), repeat(stride, 3)}), fadeOut(0.1f), call(arrive)}));
}

void LayerMaze::onRandomRoadResult(const int& result) {
    // Stops the watch set by await(), which would otherwise see the finished request and drop the
    // event that has just come.
    unschedule(kReturn);
    if (result != 1) return showRoad();
    startCountDown(maze().needTime);
    updateRandomInfo(MazeModel::getInstance()->getEventId());
}

// Checks again and again whether the request is still pending, and returns to the road when it
// isn't. A handler that shows a result has to unschedule kReturn first.
void LayerMaze::await(int command) {
    schedule(kReturn, [this, command](float) {
        if (!isRequestPending(command)) gotoFirst();
    });
}

void LayerMaze::gotoFirstAfter(float seconds) {
    // Marks the event as settled at once, so that the player may cut the wait short with a touch.
    mEventDone = true;
    scheduleOnce(
        kReturn, [this](float) { gotoFirst(); }, seconds);
}

void LayerMaze::gotoFirst() {
    // After a lost battle, whose scene would take a level-up's popup with it.
    if (!isOnStage()) return gotoFirstAfter(0);
    unschedule(kReturn);
    setShown(mRoot, "Pnl_hero", false);
    setShown(mRoot, "Pnl_fight", false);
    // Reset for the next event, which isn't settled until its own handling says so.
    mEventDone = false;
    MazeModel::getInstance()->clearMazEvent();
    // Held weakly, since the level-up may call back after the window has gone.
    auto goOn = [self = Weak(this)] {
        if (self) self->continueOnRoad();
    };
    // If checkLevelUp() returns false, nothing holds the road up and it goes on at once; otherwise
    // `goOn` is left to the controller.
    if (!LevelUpController::getInstance()->checkLevelUp(goOn)) goOn();
}

// A completed map comes before the next step: Pnl_go is hidden so that no walk can start, and the
// box opens from the banner's callback. An id of 0 means that no map is complete.
void LayerMaze::continueOnRoad() {
    const int mapId = MazeModel::getInstance()->findCompleteMap();
    if (!mapId) return showRoad();
    setShown(mRoot, "Pnl_go", false);
    hengFuAnimition("Img_baozang", [this, mapId] { boxEvent(mapId); });
}

void LayerMaze::showRoad() {
    const RowData* row = DataManager::getInstance()->searchMazeBaseById(maze().id);
    setNotice(row ? row->getStringData("moveSay") : "");
    // Free also makes canTalkOn() false, which takes Btn_next away at the next update.
    mRoadState = RoadState::Free;
    setShown(mRoot, "Pnl_go", true);
}
