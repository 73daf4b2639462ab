/*
 * Sends the smithy's requests and works the replies into the models. A handler sends at most one
 * request, after a check where it has one, and the route for that number later receives the reply.
 * There merge applies the changes first, and only then do the observers of SmithyModel and
 * HeroModel hear of them, so they can read the new state. HeroModel is told even when no equipment
 * changed.
 */
#include "item/smithy/SmithyController.h"

#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"

namespace {

constexpr int kStrengthen = 12002;
constexpr int kFeed = 12003;
constexpr int kTemper = 12004;
constexpr int kAdvance = 12005;
constexpr int kDegrade = 12013;

/// Gives the changes of equipment; those of the materials are left out.
std::vector<tagTOOL_Change_INFO> merge(const Json::Value& data) {
    Gains gains;
    mergeChanges(data, {Change::Player, Change::Heroes, Change::Items}, &gains);
    // Runs after mergeChanges, so it trims only the returned list and not what was applied.
    std::erase_if(gains.changedItems, [](const tagTOOL_Change_INFO& change) {
        return !DataManager::getInstance()->searchEquipmentById(change.templateId);
    });
    return gains.changedItems;
}

}  // namespace

SmithyController::SmithyController() {
    route(kStrengthen, &SmithyController::processEquipQHData);
    // A feeding's reply is handled like a strengthening, so it too ends in SM_STRENGTHENED and
    // kStrengthen.
    route(kFeed, &SmithyController::processEquipQHData);
    route(kAdvance, &SmithyController::processEquipJJData);
    route(kTemper, [this](const Json::Value& data) { processEquipCLData(data, SM_TEMPERED); });
    route(kDegrade, [this](const Json::Value& data) { processEquipCLData(data, SM_DEGRADED); });
}

int SmithyController::handleQH(int itemId, int times) {
    const int code = SmithyModel::getInstance()->isEquQHValid(itemId);
    // Any count but 1 sends autoflag 1, so 5 and 10 ask for the same.
    if (code == 0) sendRequest(kStrengthen, {{"itemId", itemId}, {"autoflag", times == 1 ? 0 : 1}});
    return code;
}

void SmithyController::handleQH_HorseBook(int itemId, const std::vector<int>& templateIds) {
    sendRequest(kFeed, {{"itemId", itemId}, {"itemList", jsonArray(templateIds)}});
}

bool SmithyController::isFeeding() const {
    return isRequestPending(kFeed);
}

int SmithyController::handleJJ(int itemId, int gold) {
    // The amount only decides whether to check; it isn't part of the request.
    const int code = gold == 0 ? SmithyModel::getInstance()->isEquJJValid(itemId) : 0;
    if (code == 0) sendRequest(kAdvance, {{"itemId", itemId}});
    return code;
}

void SmithyController::handleCL(int itemId) {
    sendRequest(kTemper, {{"itemId", itemId}});
}

bool SmithyController::handleCLDegrade(int itemId, int gold) {
    if (MainModel::getInstance()->getMainParam().gold < gold) return false;
    sendRequest(kDegrade, {{"itemId", itemId}});
    return true;
}

void SmithyController::processEquipQHData(const Json::Value& data) {
    if (auto changes = merge(data); !changes.empty()) {
        // Only the first equipment is reported, and it alone carries the flag.
        changes.front().flag = json::getInt(data, "prbFlag") == 1;
        SmithyModel::getInstance()->onEquQHResult(&changes.front());
    }
    HeroModel::getInstance()->notify(kStrengthen);
}

void SmithyController::processEquipJJData(const Json::Value& data) {
    for (const tagTOOL_Change_INFO& change : merge(data))
        SmithyModel::getInstance()->onEquJJResult(&change);
    HeroModel::getInstance()->notify(kAdvance);
}

void SmithyController::processEquipCLData(const Json::Value& data, OBS_PARAM_TYPE_SM event) {
    for (const tagTOOL_Change_INFO& change : merge(data))
        SmithyModel::getInstance()->onEquCLResult(&change, event);
    // A degrade ends in kTemper as well; SmithyModel's event tells the two apart.
    HeroModel::getInstance()->notify(kTemper);
}
