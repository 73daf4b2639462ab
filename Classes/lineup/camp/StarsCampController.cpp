/*
 * Sends the star camp's requests and hands the answers to StarsCampModel. The constructor ties
 * each command to its handler; buying and inlaying share sendStone(), which refuses while either
 * is pending. Their answers are merged into the account before the model is told, so whoever the
 * model informs finds the new state.
 */
#include "lineup/camp/StarsCampController.h"

#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "engine/system/Settings.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"
#include "lineup/camp/StarsCampModel.h"

namespace {

constexpr int kList = 10014;
constexpr int kBuy = 10015;
constexpr int kInlay = 10017;

}  // namespace

StarsCampController::StarsCampController() {
    route(kList, &StarsCampController::processCampInfoData);
    route(kBuy, &StarsCampController::processCampShopDate);
    route(kInlay, &StarsCampController::processCampXiangQianDate);
}

void StarsCampController::sendGetStarsCampInfo() {
    sendRequest(kList);
}

void StarsCampController::sendShopStone(int stoneId) {
    // The id is kept only if the request went out; a refused second purchase would otherwise
    // replace the id of the one still pending.
    if (sendStone(kBuy, stoneId)) mBoughtStoneId = stoneId;
}

void StarsCampController::sendXiangQianStone(int stoneId) {
    sendStone(kInlay, stoneId);
}

bool StarsCampController::sendStone(int command, int stoneId) {
    // The answers don't name their stone.
    if (isRequestPending(kBuy) || isRequestPending(kInlay)) return false;
    StarsCampModel* model = StarsCampModel::getInstance();
    // Stored before sending, since the handlers later call the model without naming a camp or
    // stone.
    model->setShopStone(model->getSelectedCamp().id, stoneId);
    sendRequest(command, {{"stoneId", stoneId},
                          {"heroId", model->getSelectedHero().templateId},
                          {"starId", model->getSelectedCamp().id}});
    return true;
}

void StarsCampController::processCampInfoData(const Json::Value& data) {
    StarsCampModel::getInstance()->parseCampInfoData(data);
}

void StarsCampController::processCampShopDate(const Json::Value& data) {
    // The id is taken and reset to -1 in one step, so one purchase isn't reported twice.
    if (const RowData* stone = findStone(std::exchange(mBoughtStoneId, -1)); stone && isPricedInGold(*stone))
        TalkingData::onPurchase("购买星石", 1, stone->getIntData("price"));
    mergeChanges(data, {Change::Player, Change::Heroes});
    StarsCampModel::getInstance()->parseCampShopDate();
}

void StarsCampController::processCampXiangQianDate(const Json::Value& data) {
    mergeChanges(data, {Change::Player, Change::Heroes});
    StarsCampModel::getInstance()->parseCampXiangQianDate();
    sendGetStarsCampInfo();  // only the list tells what the stone adds
}

bool StarsCampController::isShowNewCampRedFlag() {
    int position = 0;
    for (const auto& [id, row] : DataManager::getInstance()->getTableStarCampLinup()->getTableData()) {
        // The match is exact, so the flag is gone one level later. The first matching row in table
        // order wins.
        if (row.getIntData("level") == HeroModel::getInstance()->getMainHeroLevel()) {
            StarsCampModel::getInstance()->setNewCampId(position);
            // Stored one higher than the position, so the first camp is 1 and stays distinct from
            // the 0 that StarsCampLayer writes to clear it.
            engine::Settings::setInt("isopencamp", position + 1);
            return true;
        }
        ++position;
    }
    return false;
}
