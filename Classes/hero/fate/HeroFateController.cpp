/*
 * Sends the fate commands to the server and writes the replies into FateModel. Replies arrive
 * through the routes made in the constructor, so an instance must exist by then. A parser changes
 * the model first, merges other changes that the reply brings next, and notifies HeroModel's
 * observers after that, so that they read finished data.
 */
#include "hero/fate/HeroFateController.h"

#include <algorithm>

#include "core/JsonRead.h"
#include "core/net/Requests.h"
#include "hero/HeroModel.h"
#include "hero/fate/FateModel.h"
#include "item/Changes.h"

namespace {

float getShare(const Json::Value& object, const char* name) {
    return static_cast<float>(json::getDouble(object, name));
}

}  // namespace

HeroFateController::HeroFateController() {
    route(kList, &HeroFateController::parseGetFateMsg);
    route(kBind, &HeroFateController::parseBindFateMsg);
    route(kCancel, &HeroFateController::parseCancelFateMsg);
    route(kRefresh, &HeroFateController::parseRefreshFateMsg);
    route(kReplace, &HeroFateController::parseReplaceFateMsg);
}

void HeroFateController::sendGetFateMsg() {
    sendRequest(kList);
}

void HeroFateController::sendBindFateMsg(int petId, int pos) {
    sendRequest(kBind, {{"petId", petId}, {"pos", pos}});
}

void HeroFateController::sendCancelFateMsg(int petId) {
    sendRequest(kCancel, {{"petId", petId}});
}

void HeroFateController::sendrRefreshFateMsg(int petId) {
    // Without an answer nobody knows what was rolled.
    if (FateItemInfo* fate = FateModel::getInstance()->getFateInfo(petId)) fate->hasRoll = false;
    sendRequest(kRefresh, {{"petId", petId}});
}

void HeroFateController::sendReplaceFateMsg(int petId) {
    sendRequest(kReplace, {{"petId", petId}});
}

void HeroFateController::parseGetFateMsg(const Json::Value& data) {
    FateModel* model = FateModel::getInstance();
    model->setInited();
    // A copy: the loop below removes entries from the model's own list, and pending rolls are
    // looked up here afterwards.
    const std::vector known = model->getFateInfos();
    // Heroes who are only placed stay in the model; tied ones come back if the reply still lists
    // them.
    for (const FateItemInfo& fate : known)
        if (fate.isTied) model->removeFateItem(fate.petId);
    for (const Json::Value& fate : json::getArray(data, "fateInfos")) {
        FateItemInfo info{.petId = json::getInt(fate, "petId"),
                          .propTyp = json::getString(fate, "propTyp"),
                          .propVal = getShare(fate, "propVal"),
                          .qua = json::getInt(fate, "qua"),
                          .isTied = true,
                          .pos = json::getInt(fate, "pos")};
        // The list tells nothing of a roll that the player is still to accept.
        const auto before = std::ranges::find(known, info.petId, &FateItemInfo::petId);
        // An unchanged current value keeps the whole old entry with its roll. With 0.05 and a
        // pending 0.08, a listed 0.05 keeps the roll, while a listed 0.08 means that the bonus has
        // changed, and the roll is dropped.
        if (before != known.end() && before->hasRoll && before->propVal == info.propVal) info = *before;
        model->addFateItem(info);
    }
    HeroModel::getInstance()->notify(kList);
}

void HeroFateController::parseBindFateMsg(const Json::Value& data) {
    int petId = json::getInt(data, "petId");
    FateModel::getInstance()->updateFateInfo(petId, json::getString(data, "propTyp"),
                                             getShare(data, "propVal"), json::getInt(data, "qua"));
    mergeChanges(data, {Change::Heroes, Change::Items});
    // The pointer leads to a local, so observers must read the id during the call.
    HeroModel::getInstance()->notify(kBind, &petId);
    FateModel::getInstance()->notifyObservers(nullptr);
}

void HeroFateController::parseCancelFateMsg(const Json::Value& data) {
    int petId = json::getInt(data, "petId");
    if (FateItemInfo* fate = FateModel::getInstance()->getFateInfo(petId)) {
        // The entry and its position stay, so the hero remains in the slot as one who is only
        // placed.
        fate->isTied = fate->hasRoll = false;
        fate->newVal = 0;
        fate->newQua = 0;
    }
    mergeChanges(data, {Change::Heroes});
    HeroModel::getInstance()->notify(kCancel, &petId);
}

void HeroFateController::parseRefreshFateMsg(const Json::Value& data) {
    int petId = json::getInt(data, "petId");
    if (FateItemInfo* fate = FateModel::getInstance()->getFateInfo(petId)) {
        // The current value is taken from the reply too; qua belongs to the new roll, so the
        // current quality is left alone.
        fate->propVal = getShare(data, "oldVal");
        fate->newVal = getShare(data, "newVal");
        fate->newQua = json::getInt(data, "qua");
        fate->hasRoll = true;
    }
    mergeChanges(data, {Change::Items});
    HeroModel::getInstance()->notify(kRefresh, &petId);
    FateModel::getInstance()->notifyObservers(nullptr);
}

void HeroFateController::parseReplaceFateMsg(const Json::Value& data) {
    int petId = json::getInt(data, "petId");
    if (FateItemInfo* fate = FateModel::getInstance()->getFateInfo(petId)) {
        // newVal stays equal to propVal afterwards, so a comparison of the two no longer finds a
        // better roll.
        fate->propVal = fate->newVal;
        fate->qua = fate->newQua;
        fate->hasRoll = false;
    }
    mergeChanges(data, {Change::Heroes});
    HeroModel::getInstance()->notify(kReplace, &petId);
}
