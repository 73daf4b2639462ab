/*
 * Shows the tower's hub and puts the climb or the trial on top of it as a page. init builds the
 * hub and starts observing TowerModel; the first onEnter opens the page that was asked for, and
 * later the buttons do so through openPage. The chooser is no layer of its own but the bare hub,
 * for which showChooser requests the main info. The model's events then set the badge that tells
 * how the sweep stands.
 */
#include "modes/tower/LayerTowerMain.h"

#include "Utils/ResourceLoader.h"
#include "Utils/SoundUtils.h"
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "modes/tower/TowerController.h"
#include "modes/tower/TowerModel.h"
#include "modes/tower/climb/LayerTower.h"
#include "modes/tower/trial/LayerTrail.h"
#include "ui/Kit.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/popups/LayerGameRules.h"

using namespace engine;

namespace {

constexpr char kSweepRunning[] = "Image/UINewtower/Icon/img_saodangzhong.png";
constexpr char kSweepFinished[] = "Image/UINewtower/Icon/img_saodangwancheng.png";

}  // namespace

bool LayerTowerMain::init(TOWER_TYPE page, bool isPush) {
    mShown = page;
    mRoot = loadLayout(this, "Image/UINewtower/UINewtower_main.ExportJson", "Image/Bg/img_bg_tower_main.jpg");
    LayerCommHeadInfo::addTo(
        this, HEAD_INFO_TOWER_HUB, [isPush] { ScreenScene::goBack(isPush); }, 3);

    // Makes a button's handler. It asks GuideManager at each press, not once in init, so a
    // function that opens in the meantime can be entered. The copies of function and behind are
    // needed, since both parameters are gone when the button is pressed.
    auto gate = [this](FUNCTION_TYPE function, TOWER_TYPE behind) {
        return [=, this] {
            if (GuideManager::getInstance()->isFunctionOpen(function, true)) openPage(behind);
        };
    };
    bindButtons(mRoot, {{"Btn_Enter_Tower", gate(FUNCTION_TOWER, TOWER_TOWER)},
                        {"Btn_Enter_Trail", gate(FUNCTION_TRIAL, TOWER_TRAIL)},
                        {"Btn_Help", [this] { addChild(LayerGameRules::create(RULES_TOWER), 5); }}});
    setShown(mRoot, "Img_Level", !GuideManager::getInstance()->isFunctionOpen(FUNCTION_TRIAL, false));
    TowerModel::getInstance()->addObserver(this);
    return true;
}

void LayerTowerMain::onEnter() {
    // The exchange clears the flag while reading it, so entering again later doesn't replace the
    // page that is open by then.
    if (std::exchange(mFirstEnter, false)) openPage(mShown);
}

void LayerTowerMain::showChooser() {
    for (const char* name : {"Img_Tower_Title", "Img_Trail_Title"}) {
        Widget* title = mRoot->need(name);
        // The fade has to start from invisible also when the chooser is shown again and the titles
        // are already opaque.
        title->setOpacity(0);
        title->runAction(easeSineIn(fadeIn(0.4f)));
    }
    SoundUtils::playSoundEffect("quanping");
    askServer(this, [] { TowerController::getInstance()->handleTowerMainInfo(); });
}

void LayerTowerMain::onExit() {
    LayoutReader::destroyInstance();
    ResourceLoader::removeUIResource("UINewtower");
    if (TowerController::exists()) TowerController::getInstance()->onTowerViewExit();
}

void LayerTowerMain::openPage(TOWER_TYPE page) {
    // One whose first request failed is still there, unseen.
    if (mPage) mPage->removeFromParent();
    mShown = page;
    if (page == TOWER_CHOOSER) return showChooser();
    // The cast gives both branches the common type Node*; two pointers to different layer classes
    // wouldn't fit into one conditional expression.
    Node* layer = page == TOWER_TOWER ? static_cast<Node*>(LayerTower::create()) : LayerTrail::create();
    mPage = layer;
    addChild(layer, 4);
}

void LayerTowerMain::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    if (event.id == OBS_TOWER_TOWER_INFO) {
        const tagTowerMainInfo& info = TowerModel::getInstance()->towerInfo;
        // A running sweep goes before a finished one: while sweeping is set, cleanUpFlag isn't
        // looked at. With neither set, null hides the badge.
        showSweepBadge(info.sweeping ? kSweepRunning : info.cleanUpFlag ? kSweepFinished : nullptr);
    } else if (event.id == OBS_TOWER_SWEEP_COUNTDOWN) {
        // The data is the number of seconds left: 5 keeps the badge on running, and 0 turns it to
        // finished without a new main info.
        showSweepBadge(*event.data.as<const int>() > 0 ? kSweepRunning : kSweepFinished);
    } else if (event.id == OBS_TOWER_SWEEP_SHOWN) {
        showSweepBadge(nullptr);
    }
}

void LayerTowerMain::showSweepBadge(const char* picture) {
    // The pointer also serves as the condition: null hides the badge and must not reach setPicture
    // as a path.
    setShown(mRoot, "Img_Sweep_State", picture);
    if (picture) setPicture(mRoot, "Img_Sweep_State", picture);
}
