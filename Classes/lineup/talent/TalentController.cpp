#include "lineup/talent/TalentController.h"

#include "core/JsonRead.h"
#include "core/net/SocketCommunicator.h"
#include "hero/HeroModel.h"

namespace {

constexpr int kReplaceSkill = 10018;

}  // namespace

void TalentController::sendReplaceSkillMsg(int sklTyp, int skillId) {
    Json::Value body;
    body["sklTyp"] = sklTyp;
    body["skillId"] = skillId;
    SocketCommunicator::getInstance()->sendMessage(kReplaceSkill, body);
}

void TalentController::onRecvMessage(int command, const char* json) {
    if (command == kReplaceSkill) parseReplaceSkillMsg(json);
}

void TalentController::parseReplaceSkillMsg(const char* json) {
    Json::Value root;
    if (!json::parse(json, root)) return;
    HeroModel* heroes = HeroModel::getInstance();
    if (HeroParam* hero = heroes->getMainHero(); !throwException(root) && hero) {
        const Json::Value& data = json::get(root, "data");
        hero->atkID = json::getInt(data, "atkID");
        hero->a_sklID = json::getInt(data, "a_sklID");
        hero->p1_sklID = json::getInt(data, "p1_sklID");
        hero->p2_sklID = json::getInt(data, "p2_sklID");
        hero->p3_sklID = json::getInt(data, "p3_sklID");
    }
    // Also after a refusal: the screen has marked the player's choice already.
    heroes->notify(kReplaceSkill);
}
