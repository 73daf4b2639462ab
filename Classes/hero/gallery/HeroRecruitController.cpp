/*
 * Requests a hero for fragments, merges the reply into the models and announces the new hero
 * through HeroModel.
 */
#include "hero/gallery/HeroRecruitController.h"

#include "core/JsonRead.h"
#include "core/net/Requests.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"

HeroRecruitController::HeroRecruitController() {
    route(kRecruit, &HeroRecruitController::parseRecruitMsg);
}

void HeroRecruitController::sendRecruitMsg(int itemId) {
    sendRequest(kRecruit, {{"itemId", itemId}});
}

void HeroRecruitController::parseRecruitMsg(const Json::Value& data) {
    // Merged before the notification, so that observers see the updated models.
    mergeChanges(data, {Change::Player, Change::Heroes, Change::Items});
    for (const Json::Value& hero : json::getArray(data, "petList")) {
        if (json::getString(hero, "stat") != "I") continue;
        int templateId = json::getInt(hero, "templateId");
        if (templateId != 0) HeroModel::getInstance()->notify(kRecruit, &templateId);
        return;
    }
}
