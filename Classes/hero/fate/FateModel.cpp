/*
 * Keeps the fate entries in one vector and turns attribute keys, qualities and shares into names,
 * icons, colours and text. Entries are found by a linear search on either the hero or the slot,
 * and the lookups return pointers into the vector itself, so changes made through them are changes
 * to the model. The static helpers do not touch the entries.
 */
#include "hero/fate/FateModel.h"

#include <algorithm>

#include "Utils/Format.h"
#include "Utils/ResourceUtils.h"
#include "core/ClampToInt.h"
#include "core/tables/SystemNumbers.h"

namespace {

constexpr int kPriceRow = 10050;

struct Attribute {
    const char* key;
    const char* name;
    const char* icon;
};

constexpr Attribute kAttributes[] = {
    {"hp", "血量", "img_xueliang.png"},
    {"atk", "攻击", "img_gongji.png"},
    {"pdd", "物防", "img_wufang.png"},
    {"mdd", "法防", "img_mofang.png"},
    {"hit", "命中", "img_shuxing_mingzhong.png"},
    {"miss", "闪避", "img_shuxing_shanbi.png"},
    {"criPrb", "暴击", "img_shuxing_baoji.png"},
    {"criRes", "暴抗", "img_shuxing_baokang.png"},
    {"criCoe", "暴伤", nullptr},
};

// The result points into the constant table and so stays valid; an unknown key gives null.
const Attribute* findAttribute(const std::string& key) {
    auto found = std::ranges::find(kAttributes, key, &Attribute::key);
    return found != std::end(kAttributes) ? found : nullptr;
}

// The member pointer lets one search serve both petId and pos. When several entries share a value,
// such as the default pos of -1, the first one wins.
FateItemInfo* findFate(std::vector<FateItemInfo>& fates, int FateItemInfo::*member, int value) {
    auto found = std::ranges::find(fates, value, member);
    return found != fates.end() ? &*found : nullptr;
}

}  // namespace

// A known entry is replaced as a whole, so a field that the caller left at its default loses its
// old value. This also keeps petId unique in the list.
void FateModel::addFateItem(FateItemInfo info) {
    if (FateItemInfo* known = getFateInfo(info.petId))
        *known = std::move(info);
    else
        mFates.push_back(std::move(info));
}

void FateModel::removeFateItem(int petId) {
    std::erase_if(mFates, [petId](const FateItemInfo& fate) { return fate.petId == petId; });
}

void FateModel::updateFateInfo(int petId, std::string propTyp, float propVal, int qua) {
    // The new entry is built in full before it is assigned, so the old pos can still be read.
    // Fields that are not named return to their defaults, which drops any roll: newVal 0, newQua
    // 0, hasRoll false. An unknown hero is ignored.
    if (FateItemInfo* fate = getFateInfo(petId))
        *fate = {.petId = petId,
                 .propTyp = std::move(propTyp),
                 .propVal = propVal,
                 .qua = qua,
                 .isTied = true,
                 .pos = fate->pos};
}

FateItemInfo* FateModel::getFateInfo(int petId) {
    return findFate(mFates, &FateItemInfo::petId, petId);
}

FateItemInfo* FateModel::getFateInfoByPos(int pos) {
    return findFate(mFates, &FateItemInfo::pos, pos);
}

bool FateModel::heroIsTiedFate(int petId) {
    const FateItemInfo* fate = getFateInfo(petId);
    return fate && fate->isTied;
}

bool FateModel::getRefreshCost(int& itemId, int& count) {
    const std::vector<int> price = getSystemNumbers(kPriceRow);
    // The row needs an item id followed by a count; if it is shorter, both outputs are left as
    // they were.
    if (price.size() < 2) return false;
    itemId = price[0];
    count = price[1];
    return true;
}

std::string FateModel::getAttriIconName(const std::string& propTyp) {
    const Attribute* attribute = findAttribute(propTyp);
    // Both an unknown key and a known one without an icon, such as "criCoe", give an empty string.
    return attribute && attribute->icon ? ResourceUtils::getIconGlobalPath(attribute->icon) : "";
}

std::string FateModel::getFateAttriName(const std::string& propTyp) {
    const Attribute* attribute = findAttribute(propTyp);
    return attribute ? attribute->name : "";
}

engine::Rgb FateModel::getColorByQua(int qua) {
    constexpr engine::Rgb kFromGreen[] = {{141, 255, 79}, {84, 243, 249}, {255, 109, 253}, {255, 214, 22}};
    // Quality 2 takes the first colour and 5 the last; everything outside that range gets the
    // light grey.
    return qua >= 2 && qua <= 5 ? kFromGreen[qua - 2] : engine::Rgb{226, 226, 226};
}

std::string FateModel::getBonusText(float value) {
    // In single precision: as a double, the product for 0.03 falls short of 3.
    const float percent = 100 * value;
    // What is left of a percent is dropped: 0.055 shows as "+5%".
    return format("+%d%%", truncateToInt(percent));
}
