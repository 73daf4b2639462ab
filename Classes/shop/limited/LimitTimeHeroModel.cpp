#include "shop/limited/LimitTimeHeroModel.h"

#include <algorithm>

#include "Utils/Share.h"
#include "core/JsonRead.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "item/Changes.h"

namespace {

constexpr int kHeroOneCostRow = 10129, kHeroTenCostRow = 10130;
constexpr int kBoxOneCostRow = 10131, kBoxTenCostRow = 10132;

void mergeChangeInfo(const Json::Value& data) {
    mergeChanges(json::get(data, "changeInfo"), {Change::Player, Change::Heroes, Change::Items});
}

}  // namespace

void LimitTimeHeroModel::initActInfoFromSvr(const Json::Value& data) {
    mActList.clear();
    for (const Json::Value& entry : json::getArray(data, "ActiveInfoList")) {
        mActList.push_back(ActData::read(entry));
        mActList.back().setActState(LocalTimer::getInstance()->getCurServerTime());
    }
    mTableDataGot = true;
    openTimer();
    notify(getActData() && getActData()->isShown() ? kOpened : kClosed);
}

void LimitTimeHeroModel::initMainInfoFromSvr(const Json::Value& data) {
    mCanBuyFree = json::getInt(data, "isFree") != 0;
    mMyScore = {json::getInt(data, "myTopId"), "", json::getInt(data, "myScore")};
    setBoxOpenState(data);
    setScoreRankData(data);
    if (const ActData* act = getActData(); act && (act->type == ACT_HERO_DRAW || act->type == ACT_BOX_DRAW)) {
        const bool heroes = act->type == ACT_HERO_DRAW;
        DataManager* tables = DataManager::getInstance();
        mOneCost = tables->getSystemNumber(heroes ? kHeroOneCostRow : kBoxOneCostRow, mOneCost);
        mTenCost = tables->getSystemNumber(heroes ? kHeroTenCostRow : kBoxTenCostRow, mTenCost);
    }
    notify(kMainInfoCame);
}

void LimitTimeHeroModel::setBoxOpenState(const Json::Value& data) {
    if (mActList.empty()) return;
    for (RewardBox& box : mActList.front().boxes) {
        for (const Json::Value& claimed : json::getArray(data, "rewardList"))
            if (json::toInt(claimed) == box.index) box.gotten = true;
        box.canGet = mMyScore.score >= box.point && !box.gotten;
    }
}

void LimitTimeHeroModel::setScoreRankData(const Json::Value& data) {
    mScoreRanks.clear();
    for (const Json::Value& line : json::getArray(data, "topInfo"))
        mScoreRanks.push_back(
            {json::getInt(line, "topId"), json::getString(line, "nickName"), json::getInt(line, "score")});
    std::ranges::stable_sort(mScoreRanks, {}, &ScoreRank::topId);
}

void LimitTimeHeroModel::setTakeCardData(const Json::Value& data) {
    takeResults(data, "抽卡一次", "抽卡十次");
    mergeChangeInfo(data);
    notify(kDrawn);
}

void LimitTimeHeroModel::setOpenBoxData(const Json::Value& data) {
    takeResults(data, "淬炼开启1次", "淬炼开启十次1次");
    mergeChanges(data, {Change::Items});
    mergeChanges(json::get(data, "changeInfo"), {Change::Player});
    notify(kDrawn);
}

void LimitTimeHeroModel::takeResults(const Json::Value& data, const char* reportOfOne,
                                     const char* reportOfTen) {
    mCanBuyFree = json::getInt(data, "isFree") != 0;
    mBuyItems = readDrawResults(data);
    if (mBuyItems.size() == 1) TalkingData::onPurchase(reportOfOne, 1, mOneCost);
    if (mBuyItems.size() == 10) TalkingData::onPurchase(reportOfTen, 1, mTenCost);
}

void LimitTimeHeroModel::getGetScoreBox(const Json::Value& data) {
    setBoxOpenState(data);
    mergeChangeInfo(data);
    notify(kBoxClaimed);
}

bool LimitTimeHeroModel::isOpen() const {
    return getActData() && getActData()->state == ActData::OPEN;
}

void LimitTimeHeroModel::setActState() {
    if (mActList.empty()) return;
    mActList.front().setActState(LocalTimer::getInstance()->getCurServerTime());
    openTimer();
}

void LimitTimeHeroModel::openTimer() {
    const ActData* act = getActData();
    if (!act || act->state == ActData::OPEN) return;
    timeStamp = act->state == ActData::NOT_YET_OPEN ? act->openTime : act->showEndTime;
    LocalTimer::getInstance()->addTimeStampListener(this);
}

void LimitTimeHeroModel::timeOut() {
    if (mActList.empty() || isOpen()) return;
    if (ActData& act = mActList.front(); act.state == ActData::NOT_YET_OPEN) {
        act.state = ActData::OPEN;
        return notify(kOpened);
    }
    std::erase_if(mActList, [id = mActList.front().id](const ActData& act) { return act.id == id; });
    notify(kClosed);
}

bool LimitTimeHeroModel::canPay(ChouKaType kind) const {
    return MainModel::getInstance()->getMainParam().gold >= getPrice(kind);
}

const RewardBox* LimitTimeHeroModel::getRewardBoxById(int index) const {
    const ActData* act = getActData();
    return act && index >= 0 && index < std::ssize(act->boxes) ? &act->boxes[index] : nullptr;
}

bool LimitTimeHeroModel::isCanGetScoreBox() const {
    return getActData() && std::ranges::any_of(getActData()->boxes, &RewardBox::canGet);
}

float LimitTimeHeroModel::getBoxProgress() const {
    if (!getRewardBoxById(0)) return 0;
    const std::vector<RewardBox>& boxes = getActData()->boxes;
    auto reached = [this](const RewardBox& box) { return mMyScore.score >= box.point; };
    if (reached(boxes.back())) return 1;
    return share(std::ranges::find_if_not(boxes, reached) - boxes.begin(), boxes.size());
}
