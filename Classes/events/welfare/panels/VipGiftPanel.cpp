/*
 * Offers one gift per VIP level: a column of levels on one side, the chosen gift's details and its
 * purchase on the other. vipGiftChoose ties them together, being at once the index into the tasks,
 * the row in mLevels and the gift that buy sends. arrange rebuilds the column and restores the
 * choice, and redraw then refreshes the dots and details from the current state. The choice
 * survives a new fill through getChosen and setChosen.
 */
#include "events/welfare/panels/VipGiftPanel.h"

#include "Utils/StringFormat.h"
#include "core/MainModel.h"
#include "events/EventRewards.h"
#include "events/welfare/OperateActController.h"
#include "events/welfare/OperateActRules.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/text/LongText.h"

using namespace engine;

VipGiftPanel::VipGiftPanel(Widget* root) : WelfarePanel(root) {
    mLevels.init(root->need<ScrollView>("ListView_VIP"), takePattern(root, "Pnl_Level"),
                 {.box = "CheckBox",
                  .caption = "Label_23",
                  .dot = "hongdiantishi",
                  .plain = {{204, 191, 170}, {63, 42, 42}},
                  .chosen = {{215, 210, 144}, {172, 3, 3}}});
    bindButton(root->need("Btn_Buy"), [this] { buy(); });
    setDeliberate({root->need("Btn_Buy")});
}

void VipGiftPanel::arrange(OPERATE_ACT_SORT_ITEM& activity) {
    setPicture(getRoot(), "title", getTitlePicture(activity.res));
    setLongText(getRoot(), "Lab_Tips", activity.tips2);
    setShown(getRoot(), "Pnl_Gift", !activity.tasks.empty());

    std::vector<ChoiceList::Entry> entries;
    // The size is read before the entry is added, so names run Gift_0, Gift_1 and so on, and stay
    // distinct even if two gifts share a level.
    for (const auto& gift : activity.tasks)
        entries.push_back({"Gift_" + std::to_string(entries.size()), format("VIP%d", gift.amount1)});
    // The handler reads its gift through getActivity, which works during arrange because fill has
    // stored the activity before calling it.
    mLevels.fill(entries, [this](int index) { setVipGiftCHoose(index); });
    // setChosen stores its index unchecked, so it is bounded here: a remembered 5 with only 3
    // gifts falls back to 0.
    if (vipGiftChoose >= std::ssize(entries)) vipGiftChoose = 0;
    mLevels.select(vipGiftChoose);
}

void VipGiftPanel::redraw() {
    const int vipLevel = MainModel::getInstance()->getMainParam().vipLevel;
    setPicture(getRoot(), "Img_MyVip", format("Image/Icon/vip/btn_VIP%d.png", vipLevel));
    const auto& gifts = getActivity().tasks;
    for (int i = 0; i < std::ssize(gifts); ++i)
        mLevels.setDot(i, OperateActRules::getState(getActivity(), gifts[i]).claimable);
    // The choice is the same, but the gift may have been bought since, so its details are drawn
    // again. Without gifts there is no task to index.
    if (!gifts.empty()) setVipGiftCHoose(vipGiftChoose);
}

void VipGiftPanel::showTime(int secondsLeft) {
    setText(getRoot(), "Lab_Time", StringFormat::convertSecToFormatTime(secondsLeft));
}

// Needs a valid index into the tasks, as it doesn't check it.
void VipGiftPanel::setVipGiftCHoose(int choose) {
    vipGiftChoose = choose;
    const OPERATE_ACT_INFO_ITEM& gift = getActivity().tasks[choose];
    Widget* root = getRoot();
    setText(root, "Lab_GiftName", gift.actInfo);
    putIcon(root->need("head"), gift.reward.empty() ? nullptr : createItemIcon(gift.reward[0]));

    auto* level = root->need<Text>("Lab_Vip");
    level->setString(format("VIP%d", gift.amount1));
    // Placed only after the text is set, since its width changes with the level. With the label at
    // x 100 and 50 wide, the words after it start at 152.
    root->need("Lab_Tips2")->setPositionX(level->getPosition().x + level->getContentSize().width + 2);
    const EventPrice price = parseEventPrice(gift.price);
    setText(root, "Lab_Price", price.usual);
    setText(root, "Lab_VipPrice", price.charged);

    // The bought mark depends on the claim alone, not on the VIP level: a player below the level
    // still sees the button, and buy tells him what he lacks.
    const bool bought = OperateActRules::getState(getActivity(), gift).claimed;
    setShown(root, "haveBuy", bought);
    // Nothing is sold whose price can't be told.
    setShown(root, "Btn_Buy", !bought && price.charged >= 0);
}

void VipGiftPanel::buy() const {
    if (getActivity().tasks.empty()) return;
    const OPERATE_ACT_INFO_ITEM& gift = getActivity().tasks[vipGiftChoose];
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    // Parsed from the same text as the price on display, so the gold check and the request use the
    // amount that the player saw.
    const int price = parseEventPrice(gift.price).charged;
    // The gift's level itself is enough: for a gift of VIP 4, level 3 gets the tip and level 4
    // goes on to the gold check.
    if (role.vipLevel < gift.amount1) return CustomTips::show(format("VIP%d可以购买", gift.amount1));
    if (!checkGold(price)) return;
    OperateActController::getInstance()->BuyVipGift(gift.id, price);
}
