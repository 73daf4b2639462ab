#include "lineup/talent/TalentController.h"

#include "core/JsonRead.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"

void TalentController::sendReplaceSkillMsg(int sklTyp, int skillId) {
    sendRequest(kReplaceSkill, {{"sklTyp", sklTyp}, {"skillId", skillId}});
}

TalentController::TalentController() {
    // The screen hears of a refusal too: it has marked the player's choice already.
    route(kReplaceSkill, &TalentController::parseReplaceSkillMsg,
          [](const Json::Value&) { HeroModel::getInstance()->notify(kReplaceSkill); });
}

void TalentController::parseReplaceSkillMsg(const Json::Value& data) {
    mergeChanges(data, {Change::Heroes});  // a passive talent changes his numbers
    HeroModel* heroes = HeroModel::getInstance();
    if (HeroParam* hero = heroes->getMainHero()) {
        hero->atkID = json::getInt(data, "atkID");
        hero->a_sklID = json::getInt(data, "a_sklID");
        hero->p1_sklID = json::getInt(data, "p1_sklID");
        hero->p2_sklID = json::getInt(data, "p2_sklID");
        hero->p3_sklID = json::getInt(data, "p3_sklID");
    }
    heroes->notify(kReplaceSkill);
}
