#include "ui/popups/PopRewardItem.h"

#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "ui/icons/ItemIcons.h"

namespace {

constexpr int kNoItem = -1;

struct Kind {
    const char* resId;
    const char* name;
    int itemId = kNoItem;
};
/// In the order of PopRewardItem::Type.
constexpr Kind kKinds[] = {
    {"coin", "银币", kCoinId},
    {"gold", "金币", kGoldId},
    {"exp", "经验", kExperienceId},
    {"", ""},
    {"power", "体力"},
    {"11005", "帮贡", kGuildCreditId},
    {"11003", "竞技场积分", kArenaScoreId},
    {"11004", "试炼积分", kTrialPointsId},
    {"11008", "VIP经验", kVipExperienceId},
    {"11006", "浑天丹", kHunTiandanId},
    {"11007", "九转丹", kJiuZhuandanId},
    {"11009", "淬炼碎片", kTemperShardsId},
    {"cangbao", "藏宝图"},
    {"10000", "友情点"},
};
static_assert(std::size(kKinds) == PopRewardItem::FriendShip + 1);

}  // namespace

PopRewardItem PopRewardItem::fromItem(ItemCount item) {
    for (int type = 0; item.id != kNoItem && type < std::ssize(kKinds); ++type)
        if (kKinds[type].itemId == item.id) return {static_cast<Type>(type), item.count};
    return {Tool, item.count, item.id};
}

std::string PopRewardItem::getResId() const {
    if (mType == CangBao) return kKinds[mType].resId + std::to_string(mId);
    if (mType != Tool) return kKinds[mType].resId;
    RowData* item = DataManager::getInstance()->searchToolById(mId);
    return std::to_string(item ? item->getIntData("resId") : -1);
}

std::string PopRewardItem::getName() const {
    return mType == Tool ? getItemName(mId) : kKinds[mType].name;
}

UIToolHeader* PopRewardItem::createIcon() const {
    UIToolHeader* icon = nullptr;
    switch (mType) {
        case Coin:
        case Gold:
            icon = UIToolHeader::create(kKinds[mType].itemId);
            break;
        case Tool:
            icon = UIToolHeader::create(mId);
            break;
        case FriendShip:
            icon = UIToolHeader::create(
                DataManager::getInstance()->getSystemNumber(kFriendshipItemRow, kNoItem));
            break;
        default:
            icon = UIToolHeader::create(ResourceUtils::getSmallIconPath(getResId()), UIToolHeader::kNoTool);
    }
    if (!icon) icon = UIToolHeader::create();
    icon->checkChip(mId);
    icon->setNumEx(mCount);
    return icon;
}
