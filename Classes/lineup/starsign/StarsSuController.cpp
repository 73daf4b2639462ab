#include "lineup/starsign/StarsSuController.h"

#include "core/net/Requests.h"
#include "lineup/starsign/StarsSuModel.h"

namespace {

constexpr int kInfo = 10012;
constexpr int kAstrology = 10013;

}  // namespace

StarsSuController::StarsSuController() {
    route(kInfo, &StarsSuController::processGetStarInfoData);
    route(kAstrology, &StarsSuController::processonAstrologyAndBreakOut);
    neverRepeat({kAstrology});
}

void StarsSuController::onGetStarsInfo() {
    sendRequest(kInfo);
}

void StarsSuController::onAstrologyAndBreakOut(ASTROLOGY_TYPE type) {
    sendRequest(kAstrology, {{"operType", static_cast<int>(type)}});
}

void StarsSuController::processGetStarInfoData(const Json::Value& data) {
    StarsSuModel::getInstance()->parseGetStarInfoData(data);
}

void StarsSuController::processonAstrologyAndBreakOut(const Json::Value& data) {
    StarsSuModel::getInstance()->parseAstrologyAndBreakOut(data);
}
