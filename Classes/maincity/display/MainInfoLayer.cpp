/*
 * Builds the city's head-up display from one layout and keeps it up to date. Button taps end in
 * jumpToScene by way of jumpNextFrame, which checks the level gate and then opens a screen, a
 * window or the side panel. The layer observes the main model itself and is also the observer that
 * RedDots registers with the other models, so updateSelf hears them all, refreshes figures and
 * corner, and hands the event on to the dots. init has to build the widgets before anything paints
 * them; onEnter puts moving parts back to their starting places on each entry.
 */
#include "maincity/display/MainInfoLayer.h"

#include "Utils/StringFormat.h"
#include "campaign/boss/BossActStateListener.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/RadialProgress.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "maincity/display/LimitTimeHeroButton.h"
#include "maincity/display/NextFunctionCorner.h"
#include "modes/plunder/RobController.h"
#include "social/guild/MyGroupController.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/controls/AniButton.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

// Pairs a widget's name in the layout with the target that its tap opens. A tag may stand here
// twice, as MAIN_BTN_VIP does. The world boss, plunder, maze and star sign have no entry: the boss
// is reached through the corner, the others by calling jumpToScene directly.
constexpr std::pair<const char*, MAIN_BTN_TAG> kButtons[] = {
    {"btn_zhenxing", MAIN_BTN_FORMATION},
    {"btn_beibao", MAIN_BTN_BACKPACK},
    {"btn_yingxiong", MAIN_BTN_HEROES},
    {"btn_renwu", MAIN_BTN_TASKS},
    {"btn_paihang", MAIN_BTN_RANKING},
    {"btn_duiwu", MAIN_BTN_SIDE_PANEL},
    {"Button_zhenfa", MAIN_BTN_TACTICS},
    {"Button_shenqi", MAIN_BTN_ARTIFACT},
    {"Button_xingpan", MAIN_BTN_STAR_CAMP},
    {"btn_qiandao", MAIN_BTN_SIGN},
    {"btn_chongzhianniu", MAIN_BTN_VIP},
    {"btn_fulidating", MAIN_BTN_WELFARE},
    {"btn_shouchong", MAIN_BTN_FIRST_RECHARGE},
    {"btn_xianshishenjiang", MAIN_BTN_LIMIT_TIME_HERO},
    {"btn_kuanghuan", MAIN_BTN_CARNIVAL},
    {"btn_youjian", MAIN_BTN_MAIL},
    {"btn_haoyou", MAIN_BTN_FRIENDS},
    {"btn_shezhi", MAIN_BTN_SETTINGS},
    {"btn_liaotian", MAIN_BTN_CHAT},
    {"btn_playerInfo", MAIN_BTN_PLAYER_INFO},
    {"btn_vip", MAIN_BTN_VIP},
    {"img_jinbi_tiao", MAIN_BTN_GOLD},
    {"img_yinbi_tiao", MAIN_BTN_SILVER},
    {"img_tili_tiao", MAIN_BTN_POWER},
    {"img_jinli_tiao", MAIN_BTN_ENERGY},
};

/// The targets that open with a level.
constexpr std::pair<MAIN_BTN_TAG, FUNCTION_TYPE> kGates[] = {
    {MAIN_BTN_STAR_SIGN, FUNCTION_STAR_SIGN}, {MAIN_BTN_TASKS, FUNCTION_TASK},
    {MAIN_BTN_TACTICS, FUNCTION_TACTICS},     {MAIN_BTN_ARTIFACT, FUNCTION_ARTIFACT},
    {MAIN_BTN_STAR_CAMP, FUNCTION_STAR_CAMP}, {MAIN_BTN_WORLD_BOSS, FUNCTION_WORLD_BOSS},
    {MAIN_BTN_PLUNDER, FUNCTION_PLUNDER},     {MAIN_BTN_MAZE, FUNCTION_MAZE},
    {MAIN_BTN_RANKING, FUNCTION_RANKING},
};

/// The picture of the experience is an arc, not a whole ring: it lies between these percents of a turn.
constexpr float kRingEmpty = 13, kRingFull = 66;

// Maps the hero's progress onto the visible part of the arc: halfway to the next level gives 13 +
// 53 * 0.5 = 39.5. A level without a row, or one that requires less than 1, counts as full, which
// also keeps a zero from being used as the divisor.
float ringPercent(const HeroParam& hero) {
    RowData* row = DataManager::getInstance()->searchHeroExp(hero.level);
    const int required = row ? row->getIntData("expRequired") : 0;
    return required < 1 ? kRingFull : kRingEmpty + (kRingFull - kRingEmpty) * share(hero.exp, required);
}

}  // namespace

bool MainInfoLayer::init() {
    // From now on their pushes are heard.
    BossActStateListener::getInstance();
    MyGroupController::getInstance();
    RobController::getInstance();

    // The order below matters: the panels and buttons are looked up first, because setUserInfo,
    // the corner and the dots all write to them.
    mRoot = loadLayout(this, "Image/UImainui2/UImainui2_1.ExportJson");
    mRoot->setTouchEnabled(false);
    initPlayerPanel();
    initButtons();
    // The corner's tap takes the same way as the other buttons, so the world boss passes the level
    // gate in jumpToScene too.
    mCorner = NextFunctionCorner::create(mRoot, [this] { jumpNextFrame(MAIN_BTN_WORLD_BOSS); });
    addChild(mCorner, 10);
    mWindows = Node::create();
    addChild(mWindows, 10);

    setUserInfo();
    mCorner->setFuncState();
    addChatMsgItem();

    // Observing starts last, since updateSelf writes to the player panel, the ring and the corner
    // and needs them all made.
    MainModel::getInstance()->addObserver(this);
    mDots.init(mRoot, this);
    return true;
}

void MainInfoLayer::initPlayerPanel() {
    mPlayerPanel = mRoot->need<Widget>("Panel_top_container/bg_juese");
    mPlayerPanel->setContentSize({mRoot->getContentSize().width, mPlayerPanel->getContentSize().height});
    // Kept because onEnter moves the panel away from this place and slides it back.
    mPlayerPanelHome = mPlayerPanel->getPosition();
    // The layout's own picture stays when sexTyp is 0 or there is no main hero yet.
    if (const HeroParam* hero = HeroModel::getInstance()->getMainHero(); hero && hero->sexTyp != 0)
        setPicture(mPlayerPanel, "btn_playerInfo", "Image/UImainui2/NEW_UI2/UI_zhujiemian/img_nvzhujue.png");

    // The ring is made in code and only borrows the position of a widget in the layout. Its
    // percent is set later, by setUserInfo.
    mExpRing = RadialProgress::create("Image/UImainui2/img_tiao_exp_1.png");
    mExpRing->setReverse(true);
    mExpRing->setMidpoint({0.5f, 0.6f});
    mExpRing->setPosition(mPlayerPanel->need<Widget>("img_jingyantiao")->getPosition());
    mPlayerPanel->addChild(mExpRing, 0, "exp_ring");
}

void MainInfoLayer::initButtons() {
    // The tag is copied into each handler, as the loop's variable is gone by the time of a tap.
    for (const auto& [name, tag] : kButtons)
        bindButton(mRoot->need<Widget>(name), [this, target = tag] { jumpNextFrame(target); });
    auto animate = [this](const char* name, const char* armature, MAIN_BTN_TAG tag) {
        AniButton::create(mRoot->need<Button>(name), armature,
                          [this, tag](Widget*, TouchEventType) { jumpNextFrame(tag); });
    };
    animate("btn_fulidating", "Anifulidating", MAIN_BTN_WELFARE);
    animate("btn_shouchong", "Anishouchonglibao", MAIN_BTN_FIRST_RECHARGE);
    // Both stay hidden until their models say otherwise. This has to come before mDots.init, which
    // shows them if their state is already known and would be overruled by a later hiding.
    setShown(mRoot, "btn_kuanghuan", false);
    setShown(mRoot, "btn_shouchong", false);
    addChild(LimitTimeHeroButton::create(mRoot->need<Widget>("btn_xianshishenjiang")));

    mRoot->need<Panel>("Panel_clip")->setClippingEnabled(true);
    mSidePanel = mRoot->need<Widget>("Panel_Move");
    mArrow = mRoot->need<Widget>("Image_jiantou");
    // The resting place from which every bob starts; see bobArrow.
    mArrowHome = mArrow->getPosition();
}

void MainInfoLayer::addChatMsgItem() {
    Node* ticker = Screens::createNoticeTicker();
    // Without a ticker the display simply goes without its chat line.
    if (!ticker) return;
    ticker->setPosition(Director::getInstance().getVisibleOrigin());
    addChild(ticker, 9, "LayerChatMessage");
}

void MainInfoLayer::onEnter() {
    // An entry may find a slide from the last one unfinished, so it is stopped and the panel
    // placed relative to its stored home, not to where it happens to be. It then drops in from 150
    // above within a quarter of a second.
    mPlayerPanel->stopAllActions();
    mPlayerPanel->setPosition(mPlayerPanelHome + Vec2{0, 150});
    mPlayerPanel->runAction(easeSineOut(moveTo(0.25f, mPlayerPanelHome)));
    for (const char* name :
         {"btn_qiandao", "btn_fulidating", "btn_kuanghuan", "btn_shouchong", "btn_chongzhianniu"}) {
        // One that was left in the middle of its pop would take that size for its own.
        auto* button = mRoot->need<Widget>(name);
        if (button->getRunningActionCount() == 0) ActionCreator::runCommBtnAction(button, nullptr);
    }

    // The side panel starts folded, without animation: x equal to its own width is folded, 0 is
    // unfolded. Flag and position must be set together, as slideSidePanel works out its goal from
    // the flag. Stopping the actions also keeps an interrupted slide from flipping the flag later.
    mSidePanelExpanded = false;
    mSidePanel->stopAllActions();
    mSidePanel->setPositionX(mSidePanel->getContentSize().width);
    bobArrow();
    // RedDots::update recomputes the hero dot only after a signing or a finished task, so other
    // changes to the heroes show when the display is entered again.
    mDots.setHeroAdvFlag();
    mDots.setVipFlag();
    scheduleOnce("MainInfoLayer::setFuncState", [this](float) { mCorner->setFuncState(); });
}

// Runs for the events of every observed model, whoever sent them. Only the dots look at the
// sender; the figures and the corner are worked out afresh each time.
void MainInfoLayer::updateSelf(void* param) {
    setUserInfo();
    mCorner->setFuncState();
    mDots.update(eventOf(param));
}

void MainInfoLayer::setUserInfo() {
    // Without a main hero the level, name, fighting strength and ring keep what they showed, while
    // the purse below is still refreshed.
    if (const HeroParam* hero = HeroModel::getInstance()->getMainHero()) {
        setText(mPlayerPanel, "atl_dengji", hero->level);
        setText(mPlayerPanel, "lab_nicheng", hero->getRealName());
        setText(mPlayerPanel, "lab_zhandouli", HeroModel::getInstance()->getTotalFighting());
        mExpRing->setPercent(ringPercent(*hero));
    }
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    setText(mPlayerPanel, "lab_jinbi2", StringFormat::formatNumber(role.gold, true));
    setText(mPlayerPanel, "lab_yinbi2", StringFormat::formatNumber(role.coin, true));
    setText(mPlayerPanel, "lab_tili2", format("%d/%d", role.power, role.maxPower));
    setText(mPlayerPanel, "lab_jinli2", format("%d/%d", role.energy, role.maxEnergy));
    setPicture(mPlayerPanel, "btn_vip", format("Image/Icon/vip/btn_VIP%d.png", role.vipLevel));
}

// Puts the jump off to the scheduler, so that the tap's handler has returned before the screen
// changes under its button.
void MainInfoLayer::jumpNextFrame(MAIN_BTN_TAG tag) {
    scheduleOnce("MainInfoLayer::onBtnClick", [this, tag](float) { jumpToScene(tag); });
}

void MainInfoLayer::jumpToScene(MAIN_BTN_TAG tag) {
    // A closed function ends the jump here, before any dot is cleared. Tags that aren't in kGates
    // pass at once. The `true` lets the player be told why, unlike the silent checks that only
    // decide what to show.
    for (const auto& [gated, function] : kGates)
        if (gated == tag && !GuideManager::getInstance()->isFunctionOpen(function, true)) return;
    if (tag == MAIN_BTN_FRIENDS) mDots.clearFriendFlag();
    if (tag == MAIN_BTN_CHAT) mDots.clearChatFlag();
    // Some windows are given the running scene and others mWindows, the node of this display that
    // lies above the chat line.
    Scene* scene = Director::getInstance().getRunningScene();
    // clang-format off
    switch (tag) {
    case MAIN_BTN_FORMATION:       return Screens::enterFormation();
    case MAIN_BTN_BACKPACK:        return Screens::enterBackpack();
    case MAIN_BTN_HEROES:          return Screens::enterAllHero();
    case MAIN_BTN_STAR_SIGN:       return Screens::enterStarSign();
    case MAIN_BTN_TASKS:           return Screens::showTasks(scene);
    case MAIN_BTN_SIDE_PANEL:      return slideSidePanel();
    case MAIN_BTN_TACTICS:         return Screens::enterTactics();
    case MAIN_BTN_ARTIFACT:        return Screens::enterArtifact();
    case MAIN_BTN_STAR_CAMP:       return Screens::enterStarCamp();
    case MAIN_BTN_WORLD_BOSS:      return Screens::enterBoss();
    case MAIN_BTN_SIGN:            return Screens::showSign(scene);
    case MAIN_BTN_VIP:
    case MAIN_BTN_GOLD:            return Screens::pushVip(VipPanel::Privileges);
    case MAIN_BTN_WELFARE:         return Screens::enterOperateAct();
    case MAIN_BTN_FIRST_RECHARGE:  return Screens::showFirstRecharge(scene);
    case MAIN_BTN_LIMIT_TIME_HERO: return Screens::enterLimitTimeHero();
    case MAIN_BTN_MAIL:            return Screens::showMail(mWindows);
    case MAIN_BTN_FRIENDS:         return Screens::showFriends(scene);
    case MAIN_BTN_SETTINGS:        return Screens::showSettings(mWindows);
    case MAIN_BTN_CHAT:            return Screens::showChat(mWindows);
    case MAIN_BTN_PLUNDER:         return Screens::enterRob();
    case MAIN_BTN_MAZE:            return Screens::enterMaze();
    case MAIN_BTN_PLAYER_INFO:     return Screens::showPlayerInfo(scene);
    case MAIN_BTN_CARNIVAL:        return Screens::enterNewAreaActivity();
    case MAIN_BTN_RANKING:         return Screens::enterRankTop();
    case MAIN_BTN_SILVER:          return Screens::buyMore(COMMON_BUY_COIN);
    case MAIN_BTN_POWER:           return Screens::buyMore(COMMON_BUY_POWER);
    case MAIN_BTN_ENERGY:          return Screens::buyMore(COMMON_BUY_ENERGY);
    }
    // clang-format on
}

// Taps during a slide are ignored. The flag is flipped only on arrival, so it tells the last state
// reached, and the goal is its opposite: with a width of 300, a folded panel goes from x 300 to 0
// and an unfolded one back to 300.
void MainInfoLayer::slideSidePanel() {
    if (mSidePanel->getRunningActionCount() > 0) return;
    const Vec2 goal{mSidePanelExpanded ? mSidePanel->getContentSize().width : 0, mSidePanel->getPositionY()};
    auto arrive = [this] {
        mSidePanelExpanded = !mSidePanelExpanded;
        // The arrow bobs only while the panel is folded.
        if (mSidePanelExpanded)
            mArrow->stopAllActions();
        else
            bobArrow();
    };
    mSidePanel->runAction(sequence({easeSineIn(moveTo(0.3f, goal)), call(arrive)}));
}

void MainInfoLayer::bobArrow() {
    mArrow->stopAllActions();
    // A bob that was stopped halfway leaves the arrow up to 2 off; without going home first, those
    // offsets would add up over many slides.
    mArrow->setPosition(mArrowHome);
    mArrow->runAction(repeatForever(sequence({moveBy(0.5f, {2, 0}), moveBy(0.5f, {-2, 0})})));
}

void MainInfoLayer::getBlurScreenShot() {
    const Size size = Director::getInstance().getWinSize();
    // The scene is drawn at once but the picture is added only from the scheduler, so it can't
    // appear in its own shot. The callback's copy of the handle keeps the canvas, and with it the
    // texture, until then. If no canvas can be made, nothing is covered.
    const Own<Canvas> canvas = Canvas::create(static_cast<int>(size.width), static_cast<int>(size.height));
    if (!canvas) return;
    canvas->clear();
    canvas->draw(*Director::getInstance().getRunningScene());
    canvas->save(Files::getWritablePath() + "screenshot.png");
    // Not from the file: by its path the cache would give an earlier shot.
    scheduleOnce("screenshot", [this, canvas, size](float) {
        auto* picture = Sprite::create(canvas->getTexture());
        picture->setPosition(getContentSize().middle());
        // If the shader can't be loaded, the picture is still added, only sharp.
        if (Shader* blur = Shader::load("Shader/example_Blur.fsh")) {
            blur->setUniform("resolution", Vec2{size.width, size.height});
            blur->setUniform("blurRadius", 13);
            blur->setUniform("sampleNum", 7);
            picture->setShader(blur);
        }
        addChild(picture, 0, "screenshot");
    });
}
