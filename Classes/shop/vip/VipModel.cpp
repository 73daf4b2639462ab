/*
 * Builds the level and product lists from the local tables when the model is made, then lays the
 * server's state over them: level, bought boxes, bought products and the month card's expiry.
 * Login data enters through initFromSvr and a booked payment through payResultPush, and both end
 * by notifying observers, who then reread the model. checkBox and checkPay judge a purchase
 * without changing anything, so the caller has to act on their answer. Boxes are marked by their
 * index in mLevels, products by searching mProducts for an id.
 */
#include "shop/vip/VipModel.h"

#include <algorithm>
#include <utility>

#include "Utils/SystemUtils.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "events/welfare/OperateActModel.h"
#include "shop/vip/Payment.h"

namespace {

constexpr int kDay = 86400;
constexpr int kRenewalDays = 3;         // a month card can be bought again with so many left
constexpr int kOneAtATimeChannel = 35;  // its store takes no payment while the last one isn't booked

const tagMainParam& getRole() {
    return MainModel::getInstance()->getMainParam();
}

}  // namespace

VipModel::VipModel() {
    initFromLocal();
}

void VipModel::initFromLocal() {
    // getVipInfo and markBoxBought use a level as an index into mLevels, so the table has to yield
    // levels 0, 1, 2 and so on without gaps.
    for (const auto& [id, row] : DataManager::getInstance()->getDTVip()->getTableData())
        mLevels.push_back({.level = id,
                           .exp = row.getIntData("exp"),
                           .oldPrice = row.getIntData("oldprice"),
                           .price = row.getIntData("price"),
                           .name = row.getStringData("name"),
                           .des = row.getStringData("des"),
                           .box = parseItemCounts(row.getStringData("box"))});

    // Products of other channels are left out, so a position in mProducts has a meaning within
    // this channel alone.
    const int channel = SystemUtils::getChannelId();
    for (const auto& [id, row] : DataManager::getInstance()->getDTPay()->getTableData()) {
        if (row.getIntData("channel") != channel) continue;
        mProducts.push_back({.id = id,
                             .money = row.getIntData("money"),
                             .payGold = row.getIntData("payGold"),
                             .resId = row.getIntData("resId"),
                             .mark = row.getIntData("mark"),
                             .markDes = row.getStringData("markDes"),
                             .des = row.getStringData("des")});
    }
    applyMonthCardSwitch();
    readLevel();
}

void VipModel::readLevel() {
    mVipLevel = getRole().vipLevel;
    mVipExp = getRole().vipexp;
    mVipMaxExp = getRole().maxVipexp;
}

// While month cards are closed, the first two products become plain gold offers. Fields not named
// in makePlain fall back to their defaults, the mark and the texts among them, while id and bought
// survive. A second run gives the same result, so it can be repeated after the constructor.
void VipModel::applyMonthCardSwitch() {
    if (MainModel::getInstance()->getMonthCardIsOpen() || mProducts.size() < 3) return;
    auto makePlain = [](rechargeData& card, int money, int gold, int resId) {
        card = {.id = card.id, .money = money, .payGold = gold, .resId = resId, .bought = card.bought};
    };
    makePlain(mProducts[0], 25, 250, 12007);
    makePlain(mProducts[1], 68, 680, 12006);
}

void VipModel::initFromSvr(const Json::Value& data) {
    applyMonthCardSwitch();  // again: the model may be older than the role's login
    mVipExp = json::getInt(data, "vipExp");
    mVipLevel = json::getInt(data, "vipLevel");
    mIsOpenPay = json::getInt(data, "vipbuy") == 1;
    for (const Json::Value& level : json::getArray(data, "boxList"))
        markBoxBought(json::toInt(level));
    for (const Json::Value& id : json::getArray(data, "buyItemList"))
        markProductBought(json::toInt(id));
    setMonthCardOutTime(json::getUInt(data, "monthcard"));
    notify(kBoxesChanged);
    // Set before kStateLoaded goes out, so that its listeners already see the model as loaded.
    mInitted = true;
    notify(kStateLoaded);
}

// Rewards raise level and experience too, and tell only the role's model.
int VipModel::getCurVipLv() const {
    // The larger copy wins: 3 here and 4 in the role's model give 4.
    return std::max(mVipLevel, getRole().vipLevel);
}

int VipModel::getCurVipExp() const {
    return std::max(mVipExp, getRole().vipexp);
}

VipData VipModel::getVipInfo(int level) const {
    if (mLevels.empty()) return {};
    // The empty list must be handled first, because std::clamp is undefined when its upper bound,
    // here −1, lies below the lower one.
    return mLevels[std::clamp<int>(level, 0, std::ssize(mLevels) - 1)];
}

bool VipModel::isCanGetVipBox() const {
    return std::ranges::any_of(mLevels, [this](const VipData& entry) {
        return !entry.bought && entry.level <= getCurVipLv() && getRole().gold >= entry.price;
    });
}

VipModel::BoxCheck VipModel::checkBox(int level) const {
    // The level is tested before the gold, so a player who lacks both hears about the level. Gold
    // equal to the price is enough.
    if (level > getCurVipLv()) return BoxCheck::LevelTooLow;
    return getRole().gold < getVipInfo(level).price ? BoxCheck::ShortOfGold : BoxCheck::Allowed;
}

void VipModel::onBoxBought() {
    // Relies on setCurBuyVipBoxId having been called with the level when the purchase began.
    markBoxBought(mCurBuyVipBoxId);
    notify(kBoxesChanged);
}

void VipModel::markBoxBought(int level) {
    if (level >= 0 && level < std::ssize(mLevels)) mLevels[level].bought = true;
}

VipModel::PayCheck VipModel::checkPay(int position) const {
    // The position is an index into mProducts, not a product id. This test comes first, so on that
    // channel a pending payment hides every other answer.
    if (Payment::isAwaited() && SystemUtils::getChannelId() == kOneAtATimeChannel)
        return PayCheck::LastOnePending;
    if (position < 0 || position >= std::ssize(mProducts)) return PayCheck::NoSuchProduct;
    if (!MainModel::getInstance()->getMonthCardIsOpen()) return PayCheck::Allowed;
    const rechargeData& product = mProducts[position];
    // Whole days are compared: with 3 days and 23 hours left the count is 3 and the card can be
    // bought, with 4 days left it can't.
    if (product.mark == rechargeData::kMonthCard && mMonthCardResDays > kRenewalDays)
        return PayCheck::MonthCardRunning;
    if (product.mark == rechargeData::kExtremeCard && product.bought) return PayCheck::HasExtremeCard;
    return PayCheck::Allowed;
}

void VipModel::payResultPush(const Json::Value& data) {
    readLevel();
    setMonthCardOutTime(json::getUInt(data, "monthcard"));
    // An id that this channel doesn't sell gives null. The activities then hear nothing, but kPaid
    // is still sent.
    if (const rechargeData* product = markProductBought(json::getInt(data, "buyItemId"))) {
        if (product->mark == rechargeData::kExtremeCard) OperateActModel::getInstance()->setBuyExtremeCard();
        if (product->mark == rechargeData::kMonthCard) OperateActModel::getInstance()->setBuyMonthCard();
    }
    notify(kPaid);
}

// The pointer leads into mProducts. It stays valid because the list doesn't grow after the
// constructor.
const rechargeData* VipModel::markProductBought(int id) {
    auto product = std::ranges::find(mProducts, id, &rechargeData::id);
    if (product == mProducts.end()) return nullptr;
    product->bought = true;
    return &*product;
}

void VipModel::setMonthCardOutTime(int64_t expiry) {
    LocalTimer* clock = LocalTimer::getInstance();
    const int64_t left = expiry - clock->getCurServerTime();
    mMonthCardOutTime = expiry;
    // Whole days, rounded down: 200000 seconds left give 2, 5000 give 0, and an expiry that has
    // been reached gives −1.
    mMonthCardResDays = left > 0 ? static_cast<int>(left / kDay) : -1;
    endTime = clampToInt(expiry);
    if (left > 0) clock->addLocalTimerListener(this);
}

void VipModel::timeTick(int) {
    const int64_t left = mMonthCardOutTime - LocalTimer::getInstance()->getCurServerTime();
    const int days = std::max(static_cast<int>(left / kDay), -1);
    // Stores the new count and compares the old one with it in a single step, so observers hear of
    // a change of day and not of each tick.
    if (std::exchange(mMonthCardResDays, days) != days) notify(kMonthCardDays);
}
