#include "lineup/starsign/StarsSuController.h"

#include "core/net/Requests.h"
#include "lineup/starsign/StarsSuModel.h"

namespace {

constexpr int kInfo = 10012;

}  // namespace

StarsSuController::StarsSuController() {
    route(kInfo, &StarsSuController::processGetStarInfoData);
}

void StarsSuController::onGetStarsInfo() {
    sendRequest(kInfo);
}

void StarsSuController::processGetStarInfoData(const Json::Value& data) {
    StarsSuModel::getInstance()->parseGetStarInfoData(data);
}
