/// Asks the server to exchange a skill of the protagonist.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class TalentController : public Singleton<TalentController>, public GameServerListener {
public:
    /// Also the event of the hero list after every reply.
    static constexpr int kReplaceSkill = 10018;

    TalentController();
    ~TalentController() override = default;

    /// The slot as `TalentModel::getSkillTypeId` gives it.
    static void sendReplaceSkillMsg(int sklTyp, int skillId);

private:
    void parseReplaceSkillMsg(const Json::Value& data);
};
