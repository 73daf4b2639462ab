#include "modes/arena/PvpController.h"

#include "modes/arena/PvpModel.h"

namespace {
constexpr int kInfo = 14009, kRanking = 14013, kPrize = 14054, kBuyCount = 14055;
}

PvpController::PvpController() {
    route(kInfo, [](const Json::Value& data) { PvpModel::getInstance()->parsePvpInfoData(data); });
    route(kRanking, [](const Json::Value& data) { PvpModel::getInstance()->parsepvpRankData(data); });
    route(kPrize, [](const Json::Value& data) { PvpModel::getInstance()->parsePvpPrizeData(data); });
    route(kBuyCount, [](const Json::Value& data) { PvpModel::getInstance()->parsePvpCount(data); });
}

void PvpController::getPvpInfo() {
    sendRequest(kInfo);
}

void PvpController::getRank() {
    sendRequest(kRanking);
}

void PvpController::getPvpPrize(int rewardType) {
    sendRequest(kPrize, {{"rewardType", rewardType}});
}

bool PvpController::isPrizePending() const {
    return isRequestPending(kPrize);
}

void PvpController::buyPvpCount(int times) {
    sendRequest(kBuyCount, {{"times", times}});
}
