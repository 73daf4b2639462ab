/*
 * Shows the player's level and experience, and below them a level's privileges and gift box or the
 * products. The selection in the level strip is the page, and changing it redraws privileges and
 * gift; mPanel holds the wanted panel. Both panels stay hidden until VipModel has the server's
 * state, which onEnter asks for. From then on the model's events drive the redraws, including
 * those after a purchase sent through VipController or RechargePanel.
 */
#include "shop/vip/VipLayer.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Director.h"
#include "shop/vip/GiftShow.h"
#include "shop/vip/VipController.h"
#include "shop/vip/VipModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/Badges.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/PopReward.h"
#include "ui/text/RichMarkup.h"
#include "ui/text/SimpleRichText.h"

using namespace engine;

namespace {

constexpr int kTopLevel = 15;
constexpr int kLevelsInView = 7;
constexpr int kGiftSlots = 6;
constexpr char kBuyFlag[] = "buy_flag";
const std::string kPictures = "Image/UIVip/VipLv/";

std::string getLevelButton(int level) {
    return format("Button_vip%d", level);
}

int getOwnLevel() {
    // Clamped because it selects a tab and bounds the loop over the level buttons, which run from
    // 0 to 15.
    return std::clamp(VipModel::getInstance()->getCurVipLv(), 0, kTopLevel);
}

}  // namespace

bool VipLayer::init(VipPanel panel, int page) {
    if (!Layer::init()) return false;
    mPanel = panel;
    mRoot = loadLayout(this, "Image/UIVip/UIVip.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_VIP, [this] {
        // Leaving is put off through the scheduler, so the scene isn't popped from inside the
        // header's own callback.
        scheduleOnce("VipLayer::back", [](float) { Director::getInstance().popScene(); });
    });
    bindButtons(mRoot,
                {{"Button_chongzhi", [this] { togglePanel(); }}, {"Button_buyGift", [this] { buyGift(); }}});
    setDeliberate({mRoot->need("Button_buyGift")});
    CustomScrollBar::addTo(mRoot->need<ScrollView>("Scroll_vipInfo"));

    updateCurVipTitle();
    initLevelStrip();
    // The strip has to be bound before a page can be selected in it. Page 0 is a real level; −1 or
    // 16 gives way to the player's own.
    showPage(page >= 0 && page <= kTopLevel ? page : getOwnLevel());
    mRecharge.initBuyGoldView(mRoot->need("Panel_pay"));
    // Hidden until the server's state is known; showPanel brings one of the two back.
    setShown(mRoot, "Panel_tequan", false);
    setShown(mRoot, "Panel_pay", false);

    VipModel::getInstance()->addObserver(this);
    // With the state already loaded, onEnter asks for nothing, so there is no kStateLoaded to wait
    // for.
    if (VipModel::getInstance()->getIsInitted()) showChosenPanel();
    return true;
}

std::vector<int> VipLayer::getPlace() const {
    // goTo() reads these back by position: the panel first, then the page.
    return {static_cast<int>(mPanel), getPage()};
}

void VipLayer::goTo(const std::vector<int>& place) {
    mPanel = static_cast<VipPanel>(place.at(0));
    showPage(place.at(1));
    if (VipModel::getInstance()->getIsInitted())
        showChosenPanel();  // else once the server has told of the boxes
}

void VipLayer::initLevelStrip() {
    std::vector<TabRow::Tab> tabs;
    for (int level = 0; level <= kTopLevel; ++level)
        tabs.push_back({getLevelButton(level)});
    // Both redraws take the level from getPage(), so they rely on the strip having its new
    // selection when it calls back.
    mLevels.bind(mRoot, tabs, [this](int) {
        initScrollPrivilegeDesView();
        initBuyGiftView();
    });
}

void VipLayer::showPage(int page) {
    mLevels.select(page);
    // Seven of the sixteen buttons are in view, which leaves nine steps to scroll. Page 6 gives 0
    // and stays at the left edge, page 10 gives 4 of 9 or about 44 percent, and page 15 gives 9 of
    // 9, the right edge.
    const int beyond = std::max(page + 1 - kLevelsInView, 0);
    mRoot->need<ScrollView>("Scroll_vipLv")
        ->jumpToPercentHorizontal(100.0f * beyond / (kTopLevel + 1 - kLevelsInView));
}

void VipLayer::onEnter() {
    askServer(this, [] {
        if (!VipModel::getInstance()->getIsInitted()) VipController::getInstance()->sendGetVipListMsg();
    });
}

void VipLayer::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    switch (event.id) {
        case VipModel::kStateLoaded:
            return showChosenPanel();
        case VipModel::kBoxesChanged:
            // Shows the reward once, and only for a box ordered from this screen; other changes of
            // the boxes just redraw.
            if (std::exchange(mGiftOrdered, false)) showVipReward();
            updateCurVipTitle();
            return initBuyGiftView();
        case VipModel::kPaid:
            updateCurVipTitle();
            initBuyGiftView();
            return mRecharge.updatePayBtnUIState();
        case VipModel::kMonthCardDays:
            return mRecharge.updatePayBtnUIState();
    }
}

void VipLayer::updateCurVipTitle() {
    const VipModel* vip = VipModel::getInstance();
    // At level 15 the next level stays 15, so no level beyond the last is looked up.
    const int level = getOwnLevel(), next = std::min(level + 1, kTopLevel);
    const int threshold = vip->getVipInfo(next).exp;
    // If level 15 needs 1000, a player there with 1200 is shown as 1000/1000 with 0 missing. A
    // negative value counts as 0.
    const int exp = std::max(std::min(vip->getCurVipExp(), vip->getVipInfo(kTopLevel).exp), 0);
    setPicture(mRoot, "Image_vipLv", kPictures + format("img_vip%d.png", level));
    setText(mRoot, "Label_vipExpNum", format("%d/%d", exp, threshold));
    setBar(mRoot, "bar_vipExp", exp, threshold);
    setText(mRoot, "Label_vipNextLv", std::max(threshold - exp, 0));
    setPicture(mRoot, "Image_vipNextLv", kPictures + format("img_small_vip%d.png", next));
}

void VipLayer::initScrollPrivilegeDesView() {
    constexpr int kFont = 26;
    constexpr float kLine = 36;
    constexpr Rgb kWhite{255, 255, 255};
    setPicture(mRoot, "Image_tequanLv", kPictures + format("img_viptequan%d.png", getPage()));

    auto* view = mRoot->need<ScrollView>("Scroll_vipInfo");
    const std::string privileges = VipModel::getInstance()->getVipInfo(getPage()).des;
    view->removeAllChildren();
    // Each line takes 36, so ten lines make the inner container 360 high. This comes before the
    // text is placed, because its position is measured from the container's top edge.
    view->setInnerContainerSize(
        {view->getContentSize().width, kLine * parseRichMarkup(privileges, kWhite).size()});
    view->jumpToTop();

    SimpleRichText* text = SimpleRichText::create();
    text->setContentSize({460, 40});
    text->setString(privileges, kFont, kWhite);
    // Read back instead of computed again, so the text hangs from the size that the view has
    // really taken.
    const Size inner = view->getInnerContainerSize();
    placeMiddle(text, {inner.width / 2, inner.height - 24});
    view->addChild(text, 2);
}

void VipLayer::initBuyGiftView() {
    const VipData level = VipModel::getInstance()->getVipInfo(getPage());
    for (int i = 0; i < kGiftSlots; ++i) {
        Widget* slot = mRoot->need(format("GiftPanel_%d", i + 1));
        // For a box of four, slots 5 and 6 are asked to show no icon; putIcon's result decides
        // whether a slot is visible.
        slot->setVisible(putIcon(slot, i < std::ssize(level.box) ? createItemIcon(level.box[i]) : nullptr));
    }
    setText(mRoot, "Label_yuanjia", level.oldPrice);
    setText(mRoot, "Label_tejia", level.price);
    setShown(mRoot, "Image_bought", level.bought);
    setShown(mRoot, "Button_buyGift", !level.bought);
    showBuyFlags();
}

void VipLayer::showBuyFlags() {
    // Covers the levels that the player has reached. Bought ones are visited too, as the false
    // passed for them takes an earlier dot away.
    for (int level = 0; level <= getOwnLevel(); ++level)
        showRedDot(mRoot->need(getLevelButton(level)), kBuyFlag,
                   !VipModel::getInstance()->getVipInfo(level).bought);
}

void VipLayer::showChosenPanel() {
    // showPanel stores the panel it is given, so while paying is closed a wish for the products is
    // dropped, not kept for later.
    showPanel(VipModel::getInstance()->getIsOpenPay() ? mPanel : VipPanel::Privileges);
}

void VipLayer::showPanel(VipPanel panel) {
    mPanel = panel;
    const bool recharge = panel == VipPanel::Recharge;
    setShown(mRoot, "Panel_pay", recharge);
    setShown(mRoot, "Panel_tequan", !recharge);
    // The button leads to the other panel, so it carries the privileges' picture while the
    // products are shown, and the other way round.
    mRoot->need<Button>("Button_chongzhi")
        ->loadTextures(kPictures + (recharge ? "btn_tequan_1.png" : "btn_chongzhi_1.png"),
                       kPictures + (recharge ? "btn_tequan_1.png" : "btn_chongzhi_2.png"), "");
    updateCurVipTitle();
    if (recharge)
        mRecharge.updatePayBtnUIState();
    else
        initBuyGiftView();
}

void VipLayer::togglePanel() {
    // Asks the panel itself, since mPanel may already say Recharge while both panels are still
    // hidden.
    if (mRoot->need("Panel_pay")->isVisible()) return showPanel(VipPanel::Privileges);
    if (!VipModel::getInstance()->getIsOpenPay()) return CustomPop::show("未开放充值功能");
    showPanel(VipPanel::Recharge);
}

void VipLayer::buyGift() {
    switch (VipModel::getInstance()->checkBox(getPage())) {
        case VipModel::BoxCheck::LevelTooLow:
            return CustomTips::show(format("VIP%d开放", getPage()));
        case VipModel::BoxCheck::ShortOfGold:
            return offerRecharge();
        case VipModel::BoxCheck::Allowed:
            // Set before the request goes out, so that the kBoxesChanged which follows is taken
            // for this order's.
            mGiftOrdered = true;
            return VipController::getInstance()->sendGetVipBuyMsg(getPage());
    }
}

void VipLayer::offerRecharge() {
    if (!VipModel::getInstance()->getIsOpenPay()) return CustomTips::show("金币不足");
    // Offered only while paying is open, so onOk can show the products without checking again.
    auto onOk = [this] { showPanel(VipPanel::Recharge); };
    CustomPop::confirm(this, "金币不足，是否充值?", onOk, CUSTOM_POP_OK_CANCEL_CLOSE);
}

void VipLayer::showVipReward() {
    const VipModel* vip = VipModel::getInstance();
    // Goes by the level that was ordered, not by the page: the player may have turned to another
    // one before the answer came.
    const ItemCounts box = vip->getVipInfo(vip->getCurBuyVipBoxId()).box;
    // One hero card anywhere in the box decides the presentation; if there are several, the first
    // is shown.
    if (auto hero = std::ranges::find_if(box, GiftShow::isHeroCard); hero != box.end())
        return GiftShow::showHero(hero->id);
    PopReward::showItems(box);
}

void VipLayer::testPay(int productId) {
    constexpr int kDaysShown = 26;
    VipModel* vip = VipModel::getInstance();
    vip->setMonthCardResDays(kDaysShown);
    vip->markProductBought(productId);
    // Comes last, so that an open VIP screen redraws from the values just set.
    vip->notify(VipModel::kPaid);
}
