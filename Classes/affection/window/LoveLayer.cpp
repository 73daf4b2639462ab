#include "affection/window/LoveLayer.h"

#include "affection/LoveController.h"
#include "affection/LoveModel.h"
#include "affection/LoveWidgets.h"
#include "affection/popups/LoveProAdd.h"
#include "core/tables/DataManager.h"
#include "engine/ui/ScrollView.h"
#include "guide/GuideManager.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"

namespace {

constexpr int kGuide = 10022;

}  // namespace

bool LoveLayer::init(bool pushed) {
    LoveController::getInstance();  // hears the replies from now on
    if (!Layer::init()) return false;
    mPushedScene = pushed;
    LayerCommHeadInfo::addTo(this, HEAD_INFO_AFFECTION, [this] { goBack(); });
    auto openBonuses = [this] {
        if (mayVisit()) showPopup(LoveProAdd::create(mStage.getPetId()));
    };
    bindButtons(mStage.getRoot(), {
                                      {"Btn_help", love::showRules},
                                      {"Btn_gift", [this] { openGifts(); }},
                                      {"Btn_play", ofToday([this] { askForMaps(); })},
                                      {"Btn_drink", ofToday([this] { openGuessing(); })},
                                      {"Btn_Add", openBonuses},
                                  });
    switchState(ViewState::Main);
    // He has asked for them to come there; another day has others.
    askServerAgain(mStage.getRoot(), [this] {
        if (mViewState == ViewState::Maps) LoveController::playMap(mStage.getPetId());
    });
    LoveModel::getInstance()->addObserver(this);
    return true;
}

void LoveLayer::onEnter() {
    askServer(this, [] { LoveController::getHeroListInfo(); });
}

void LoveLayer::onExit() {
    mGifts.stopGiving();
}

// --- between the views

void LoveLayer::switchState(ViewState state) {
    mViewState = state;
    engine::Widget* root = mStage.getRoot();
    setShown(root, "Btn_help", state == ViewState::Main || state == ViewState::Hero);
    setShown(root, "Img_name", state == ViewState::Main);
    setShown(root, "Img_name_hero", state != ViewState::Main);
    setShown(root, "Pnl_hero", state != ViewState::Main && state != ViewState::Guessing);
    // These are hidden again when they have left.
    if (state == ViewState::Main) setShown(root, "Pnl_main", true);
    if (state == ViewState::Maps) setShown(root, "Pnl_play", true);
    if (state == ViewState::Gifts) setShown(root, "Pnl_gift", true);
    if (state == ViewState::Guessing) setShown(root, "Pnl_drink", true);

    if (state == ViewState::Main || state == ViewState::Guessing) mHero.stop();
    if (state == ViewState::Main) mMain.showNpcTalk();
}

void LoveLayer::slideTo(ViewState state, std::function<void()> enter) {
    mSliding = true;
    switchState(state);
    mStage.getTalkBox().leave([this, enter = std::move(enter)] {
        mSliding = false;
        enter();
    });
}

void LoveLayer::open(ViewState state) {
    if (state == ViewState::Maps) mMaps.intiPlay(true);
    if (state == ViewState::Gifts) mGifts.initGiftList();
    if (state == ViewState::Guessing) mGuessing.initDrink();
    slideTo(state, [this, state] {
        setShown(mStage.getRoot(), "Pnl_main", false);
        if (state == ViewState::Hero) mHero.enterHero(true);
        if (state == ViewState::Maps) mMaps.enterPlay();
        if (state == ViewState::Gifts) mGifts.enterGift();
        if (state == ViewState::Guessing) mGuessing.enterDrink();
    });
}

std::vector<int> LoveLayer::getPlace() const {
    return {static_cast<int>(mViewState), mStage.getPetId(), getScrolledAway(mGifts.getList())};
}

void LoveLayer::goTo(const std::vector<int>& place) {
    const auto state = static_cast<ViewState>(place[0]);
    if (state == ViewState::Main) return;
    mStage.visit(place[1]);
    mMain.exitMain();
    mHero.initHero();
    open(state);
    scrollAway(mGifts.getList(), place[2]);
    if (state == ViewState::Maps) LoveController::playMap(mStage.getPetId());
}

void LoveLayer::goBack() {
    if (mSliding) return;
    switch (mViewState) {
        case ViewState::Main:
            return ScreenScene::goBack(mPushedScene);
        case ViewState::Hero:
            return slideTo(ViewState::Main, [this] {
                mMain.enterMain();
                mMain.addHeroList();
            });
        case ViewState::Maps:
        case ViewState::Gifts: {
            const bool maps = mViewState == ViewState::Maps;
            maps ? mMaps.exitPlay() : mGifts.exitGift();
            mHero.setHeroUpdtaInfo();
            mStage.say("");
            return slideTo(ViewState::Hero, [this, maps] {
                setShown(mStage.getRoot(), maps ? "Pnl_play" : "Pnl_gift", false);
                mHero.comeBack();
            });
        }
        case ViewState::Guessing:
            mHero.initHero();
            mGuessing.exitDrink();
            return slideTo(ViewState::Hero, [this] {
                setShown(mStage.getRoot(), "Pnl_drink", false);
                mHero.enterHero(false);
            });
    }
}

void LoveLayer::onBtnVisitFriend(int petId) {
    if (mSliding || mViewState != ViewState::Main) return;
    mStage.visit(petId);
    LoveModel::getInstance()->removeNewPetId(petId);
    mMain.exitMain();
    mHero.initHero();
    open(ViewState::Hero);
}

bool LoveLayer::mayVisit() {
    if (mSliding || mViewState != ViewState::Hero) return false;
    if (mStage.getHero().isUnlocked()) return true;
    CustomTips::show("请先结识英雄...");
    mStage.setHeroRandSay("unlockAnswer");
    return false;
}

bool LoveLayer::mayPlay(love::Game game) {
    const auto level = love::getLevelFor(game);
    if (!mayVisit() || !level) return false;
    if (mStage.getHero().level >= *level) return true;
    const RowData* row = DataManager::getInstance()->searchLoveLevelById(*level);
    CustomTips::show("需情缘关系达到" + (row ? row->getStringData("name") : "") +
                     format("LV%d", love::getShownLevel(*level)));
    return false;
}

void LoveLayer::openGifts() {
    if (mayVisit()) open(ViewState::Gifts);
}

void LoveLayer::openGuessing() {
    if (!mayPlay(love::Game::Guessing)) return;
    if (!mStage.getHero().guessTyp && LoveModel::getInstance()->getGuessing().drinkHero < 1)
        return CustomTips::show("今日猜拳人数已达上限...");
    open(ViewState::Guessing);
}

void LoveLayer::askForMaps() {
    if (!mayPlay(love::Game::Treasure)) return;
    LoveModel::Treasure& treasure = LoveModel::getInstance()->getTreasure();
    if (const bool played = mStage.getHero().playCount < 1; played || treasure.playNum < 1) {
        CustomTips::show(played ? "该角色已经参与过了..." : "探宝次数不足...");
        return mStage.setHeroRandSay("playAnswer");
    }
    treasure.mapReturned = false;  // the list that was to clear it may never have come
    LoveController::playMap(mStage.getPetId());
}

// --- replies

void LoveLayer::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    // The treasure map asks for the maps as it leaves, so they may come before this window is back.
    if (!isOnStage() && event.id != LOVE_EVENT_PLAY_MAP) return;
    switch (event.id) {
        case LOVE_EVENT_REFUSED:
            if (const int* command = event.data.as<const int>()) onRefused(*command);
            return;
        case LOVE_EVENT_HERO_LIST:
            return onHeroList();
        case LOVE_EVENT_SEND_GIFT:
            return mGifts.onGiftSent();
        case LOVE_EVENT_BUY_GIFT:
            return mGifts.onGiftBought();
        case LOVE_EVENT_PLAY_MAP:
            return onMapList();
        case LOVE_EVENT_CHOOSE_MAP:
            return mMaps.onMapChosen();
        case LOVE_EVENT_ADD_ATTRIBUTE:
            return mHero.initHeroAttribute();
        case LOVE_EVENT_RESET_ATTRIBUTE:
            mHero.initHeroAttribute();
            return CustomTips::show("属性重置成功");
        default:
            if (mViewState == ViewState::Guessing) mGuessing.onEvent(event.id);
    }
}

void LoveLayer::onHeroList() {
    mMain.addHeroList();
    if (std::exchange(mFirstHeroList, false)) GuideManager::getInstance()->startGuide(kGuide);
    if (mViewState != ViewState::Main) mHero.setHeroUpdtaInfo();
    if (mViewState == ViewState::Guessing) mGuessing.onEvent(LOVE_EVENT_HERO_LIST);
    if (mViewState == ViewState::Gifts) mGifts.updataGiftList();
}

void LoveLayer::onMapList() {
    LoveModel::Treasure& treasure = LoveModel::getInstance()->getTreasure();
    const bool returned = std::exchange(treasure.mapReturned, false);
    if (mViewState == ViewState::Maps) {
        mMaps.intiPlay(false);
    } else if (!returned && mViewState == ViewState::Hero && !mSliding) {
        open(ViewState::Maps);
    }
    if (treasure.playFlg != 1) return;
    treasure.playFlg = 0;
    LoveController::getHeroListInfo();
    mHero.initHeroAttribute();
}

void LoveLayer::onRefused(int command) {
    // What a held gift has counted ahead of the server is taken back.
    if (command == LoveController::kSendGift) LoveController::getHeroListInfo();
    if (mViewState == ViewState::Guessing) mGuessing.onRefused(command);
}
