#include "lineup/starsign/StarSignRules.h"

#include <algorithm>

#include "Utils/ResourceUtils.h"
#include "Utils/StringFormat.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "hero/HeroParam.h"
#include "lineup/starsign/StarsSuModel.h"

namespace {

struct StarAttribute {
    const char* column;
    const char* name;
    const char* icon;
};
constexpr StarAttribute kAttributes[kStarAttributeCount] = {
    {"hp", "血量上限", "img_xueliang.png"},
    {"pdd", "物理防御", "img_wufang.png"},
    {"mdd", "法术防御", "img_mofang.png"},
    {"atk", "物理攻击", "img_gongji.png"},
    {"hit", "命中几率", "img_shuxing_mingzhong.png"},
    {"criPrb", "暴击几率", "img_shuxing_baoji.png"},
    {"criRes", "抗暴几率", "img_shuxing_baokang.png"},
    {"miss", "闪避几率", "img_shuxing_shanbi.png"},
    {"ctrPrb", "连击几率", "img_shuxing_lianji.png"},
    {"criCoe", "暴击伤害", "img_shuxing_baoshang.png"},
    {"coeRes", "暴伤免疫", "img_shuxing_baokang.png"}};
constexpr int kAttack = 3, kLastFlat = 3;  // the others are rates
constexpr StarAttribute kMagicAttack{"atk", "法术攻击", "img_fagong.png"};

constexpr float kSecondsPerStar = 0.5f;

const StarAttribute& attributeAt(int index) {
    const bool isFemale = MainModel::getInstance()->getMainParam().sex != 0;
    return index == kAttack && isFemale ? kMagicAttack : kAttributes[index];
}

/// Whatever is below 1 is a rate.
std::string writeValue(float value) {
    return value >= 1 ? std::to_string(static_cast<int>(value)) : StringFormat::floatToStr(value * 100) + "%";
}

const RowData* findStarBefore(int starId) {
    return starId > 1 ? findStar(starId - 1) : nullptr;
}

int64_t cellOf(int starId, const char* column) {
    const RowData* row = findStar(starId);
    return row ? row->getIntData(column) : 0;
}

int64_t divisorOf(int starId, const char* column) {
    return std::max<int64_t>(cellOf(starId, column), 1);
}

}  // namespace

const RowData* findStar(int id) {
    return DataManager::getInstance()->searchStarById(id);
}

bool isBreakOutNode(const RowData& row) {
    return row.getIntData("position") == 0;
}

std::string getStarAttributeName(int index) {
    return attributeAt(index).name;
}

std::string getStarAttributeIcon(int index) {
    return ResourceUtils::getIconGlobalPath(attributeAt(index).icon);
}

std::string getAttributeData(int starId, int index) {
    const RowData* before = findStarBefore(starId);
    if (!before) return "0";
    const float total = before->getFloatData(kAttributes[index].column);
    return total == 0 && index <= kLastFlat ? "0" : writeValue(total);
}

std::vector<StarGain> getStarGains(int starId) {
    const RowData *row = findStar(starId), *before = findStarBefore(starId);
    std::vector<StarGain> gains;
    for (int i = 0; row && i < kStarAttributeCount; ++i) {
        const char* column = kAttributes[i].column;
        const float gain = row->getFloatData(column) - (before ? before->getFloatData(column) : 0);
        if (gain > 0) gains.push_back({i, "+" + writeValue(gain)});
    }
    return gains;
}

int findStarOfDrawing(int rank, int position) {
    for (int id = 1; const RowData* row = findStar(id); ++id)
        if (row->getIntData("rank") == rank && row->getIntData("position") == position) return id;
    return 0;
}

std::string getRankHint(int stars) {
    if (stars >= kMaxHeroStars) return "已达到最高星级";
    for (int id = 1; const RowData* row = findStar(id); ++id)
        if (row->getIntData("stars") > stars) return "升星需要突破至" + row->getStringData("name");
    return "";
}

int64_t getOneKeyPrice(const StarsSuInfo& info) {
    return info.coinCost * (cellOf(info.sId, "needStar") - info.curPoint) / divisorOf(info.sId, "starPoint");
}

int64_t getPointsWon(const StarsSuInfo& info) {
    int64_t points = int64_t{info.curPoint} - info.lastCurPoint;
    for (int id = info.lastSId; id < info.sId && findStar(id); ++id)
        points += cellOf(id, "needStar");
    return points;
}

std::vector<ProgressLeg> planProgress(const StarsSuInfo& info, ProgressCause cause) {
    // The new star's need measures every leg, also what was left of the old star.
    const int64_t need = divisorOf(info.sId, "needStar");
    const auto leg = [need](int64_t from, int64_t to, bool lightsStar) {
        const auto percent = [need](int64_t points) {
            return static_cast<float>(std::clamp<int64_t>(points * 100 / need, 0, 100));
        };
        const float part = std::clamp(static_cast<float>(to - from) / static_cast<float>(need), 0.f, 1.f);
        return ProgressLeg{percent(from), percent(to), part * kSecondsPerStar, lightsStar};
    };
    if (cause == ProgressCause::FirstDraw) return {leg(0, info.curPoint, false)};
    if (info.lastSId == info.sId) return {leg(info.lastCurPoint, info.curPoint, false)};

    std::vector<ProgressLeg> legs{cause == ProgressCause::BreakOut ? leg(0, 0, true)
                                                                   : leg(info.lastCurPoint, need, true)};
    for (int id = info.lastSId; findStar(id) && id + 1 < info.sId; ++id)
        legs.push_back(leg(0, need, true));
    legs.push_back(leg(0, info.curPoint, false));
    return legs;
}
