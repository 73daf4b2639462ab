/*
 * Runs the market's window: the box with its two draw buttons, four shop tabs and the quench
 * exchange on top. Entering the stage asks for the state of the box, and the reply comes back as a
 * model event that unlocks the shop tabs and opens the shop the model names. Tabs lead to openTab,
 * which keeps one goods layer at a time. A draw's result pushes the results scene, unless that is
 * already up.
 */
#include "shop/market/ShopLayer.h"

#include <algorithm>

#include "core/MainModel.h"
#include "engine/anim/Armature.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "shop/market/ChouButtons.h"
#include "shop/market/ShopChouScene.h"
#include "shop/market/ShopController.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

// A tab's index in kTabs is also its index in mTabs. The box must stay first, because it is
// selected as 0.
struct MarketTab {
    const char* button;
    SHOP_TYPE kind;
};
constexpr MarketTab kTabs[] = {{"Btn_Box", SHOP_BOX},
                               {"Btn_zahuo", SHOP_ZAHUO},
                               {"Btn_rongyu", SHOP_PVP},
                               {"Btn_jifen", SHOP_TRAIL},
                               {"Btn_shengwang", SHOP_GROUP}};

constexpr int kBoxGuide = 10059;
constexpr int kHonourGuide = 10041;
constexpr int kPreviewCells = 4;
// The z-order of the head bar and of the exchange.
constexpr int kOverWindow = 99;

/// Why the player may not enter a shop; null when he may.
const char* getClosedTip(SHOP_TYPE kind) {
    auto isOpen = [](FUNCTION_TYPE function) {
        return GuideManager::getInstance()->isFunctionOpen(function, false);
    };
    const bool inGuild = MainModel::getInstance()->getMainParam().bangpaiId >= 1;
    if (kind == SHOP_PVP && !isOpen(FUNCTION_ARENA)) return "竞技场未开启!";
    if (kind == SHOP_TRAIL && !isOpen(FUNCTION_TOWER)) return "地底试练未开启!";
    // Needs both the open function and a guild: with a bangpaiId of 0 the shop stays closed even
    // when the function is open.
    if (kind == SHOP_GROUP && !(isOpen(FUNCTION_GUILD) && inGuild)) return "未加入帮派!";
    return nullptr;
}

}  // namespace

bool ShopLayer::init(SHOP_TYPE kind, bool pushed) {
    if (!Layer::init()) return false;
    ShopModel* shop = ShopModel::getInstance();
    shop->setShopType(kind);
    shop->addObserver(this);
    initUi(pushed);
    // Another shop is not opened yet; onBoxState does that when the reply is there.
    if (kind == SHOP_BOX) mTabs.select(0);
    // Fills the preview that updateBaoJiaFace reads in onEnter.
    ShopController::getInstance()->loadLocalCuilianInfo();
    return true;
}

void ShopLayer::initUi(bool pushed) {
    mRoot = loadLayout(this, "Image/UIShopexc2/UIMarket.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(
        this, HEAD_INFO_MARKET, [pushed] { ScreenScene::goBack(pushed); }, kOverWindow);

    std::vector<TabRow::Tab> tabs;
    // The four shops share one panel, whose content openTab replaces; only the box has its own.
    for (auto [button, kind] : kTabs)
        tabs.push_back({button, kind == SHOP_BOX ? "Pnl_Box" : "Pnl_shop"});
    mTabs.bind(mRoot, tabs, [this](int index) { openTab(kTabs[index].kind); });
    mTabs.setGate([](int index) {
        const char* closed = getClosedTip(kTabs[index].kind);
        if (closed) CustomTips::show(closed);
        return !closed;
    });
    setShopTabsTouchable(false);  // until the state of the box is known

    mBox = mRoot->need("Pnl_Box");
    initChest();
    bindButton(mBox->need("Btn_Exchange"), [this] { openCuilian(); });
    ChouButtons::bind(mBox);
}

void ShopLayer::initChest() {
    Widget* chest = mBox->need("Pnl_centerBox");
    setPicture(mBox, "Pnl_centerBox", "Image/UIShopexc2/img_baoxiang.png");
    // The chest stands between the two lights, one at z-order -1 and one at 1.
    for (auto [file, zOrder] : {std::pair{"Image/AniJSBoxBack/AniJSBoxBack.ExportJson", -1},
                                std::pair{"Image/AniJSBOXFront/AniJSBOXFront.ExportJson", 1}}) {
        Armature* light = Armature::load(file);
        light->setPosition(chest->getContentSize().middle());
        light->play("AniJSBox", Armature::Loop::Forever);
        chest->addChild(light, zOrder);
    }
}

// The place is a single number, the shop type, which goTo casts back. An empty list makes at(0)
// throw there.
std::vector<int> ShopLayer::getPlace() const {
    return {ShopModel::getInstance()->getShopType()};
}

void ShopLayer::goTo(const std::vector<int>& place) {
    setWhichShopClieck(static_cast<SHOP_TYPE>(place.at(0)));
}

void ShopLayer::setShopTabsTouchable(bool touchable) {
    // The box tab is left out, so it is not locked while the others wait.
    for (auto [button, kind] : kTabs)
        if (kind != SHOP_BOX) mRoot->need(button)->setTouchEnabled(touchable);
}

void ShopLayer::onEnter() {
    // Also runs on the way back from the results, so the shards shown are current before the
    // server replies.
    updateBaoJiaFace();
    askServer(this, [] { ShopController::getInstance()->handleFirstShopLayerInfo(); });
}

void ShopLayer::updateBaoJiaFace() {
    showShards();
    const std::vector<int>& preview = ShopModel::getInstance()->getChouPreviewItems();
    // Cells are numbered from 1: three ids fill Pnl_Item1 to Pnl_Item3, and ids after the fourth
    // are not shown.
    for (int i = 0; i < std::min<int>(kPreviewCells, std::ssize(preview)); ++i)
        putItemIcon(mBox->need(format("Pnl_Item%d", i + 1)), {preview[i], -1});
}

void ShopLayer::showShards() {
    setText(mBox, "Lab_Count", MainModel::getInstance()->getMainParam().quenching);
}

void ShopLayer::updateFirstShopUI() {
    ChouButtons::showFace(mBox->need("Img_Once"), CHOU_ONE);
    ChouButtons::showFace(mBox->need("Img_Tenth"), CHOU_TEN);
}

void ShopLayer::updateSelf(void* param) {
    // clang-format off
    switch (eventOf(param).id) {
    case SHOP_EVENT_BOX_STATE:       return onBoxState();
    case SHOP_EVENT_CHOU_ONE:        return onChouResult(CHOU_ONE);
    case SHOP_EVENT_CHOU_TEN:        return onChouResult(CHOU_TEN);
    case SHOP_EVENT_CUILIAN_CHANGED: return showShards();
    case SHOP_EVENT_CAN_CHOU:        return updateFirstShopUI();
    }
    // clang-format on
}

void ShopLayer::onBoxState() {
    if (!isOnStage()) return;  // it asks again when it is seen again
    const SHOP_TYPE kind = ShopModel::getInstance()->getShopType();
    if (kind == SHOP_BOX) GuideManager::getInstance()->startGuide(kBoxGuide);
    if (kind == SHOP_PVP) GuideManager::getInstance()->startGuide(kHonourGuide);
    updateFirstShopUI();
    // The tab is opened from a scheduled call, not inside the event. The shop type is read when
    // that call runs, so a change made in between counts.
    scheduleOnce("ShopLayer::updateSelf",
                 [this](float) { setWhichShopClieck(ShopModel::getInstance()->getShopType()); });
}

void ShopLayer::onChouResult(CHOU_TYPE kind) {
    if (ShopModel::getInstance()->getFirstChou()) return;  // the screen of the results shows it
    Director::getInstance().pushScene(ShopChouScene::createScene(kind));
}

void ShopLayer::setWhichShopClieck(SHOP_TYPE kind) {
    setShopTabsTouchable(true);
    // The exchange has no tab of its own, so it opens over the box.
    if (kind == SHOP_CUILIAN) {
        mTabs.select(0);
        return openCuilian();
    }
    const MarketTab* tab = std::ranges::find(kTabs, kind, &MarketTab::kind);
    // A kind without a tab changes nothing beyond the unlocking above.
    if (tab == std::end(kTabs)) return;
    // The distance from the start of the array is the tab's index: SHOP_PVP, the third entry,
    // gives 2.
    const int index = static_cast<int>(tab - kTabs);
    if (index != mTabs.getSelected())
        mTabs.select(index);
    else if (!mGoods)  // else the box was only asked for again
        openTab(kind);
}

// Closes the old goods before the shop type changes, then makes the new layer for it. For the box
// mGoods stays null, so setWhichShopClieck may call this again for an open box, which merely sets
// the type once more.
void ShopLayer::openTab(SHOP_TYPE kind) {
    if (mGoods) mGoods->close();
    mGoods = nullptr;
    ShopModel::getInstance()->setShopType(kind);
    if (kind == SHOP_BOX) return;
    LayerShopOne* goods = LayerShopOne::create(kind, mRoot->need("Pnl_shop"));
    mRoot->need("Img_di")->addChild(goods);
    mGoods = goods;
}

void ShopLayer::openCuilian() {
    // An exchange still on the window is kept, so a second tap adds no other. One without a parent
    // counts as closed.
    if (mCuilian && mCuilian->getParent()) return;
    LayerShopOne* exchange = LayerShopOne::create(SHOP_CUILIAN);
    addChild(exchange, kOverWindow);
    mCuilian = exchange;
}
