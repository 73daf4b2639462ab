/// Recruits a hero from his fragments.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class HeroRecruitController : public Singleton<HeroRecruitController>, public GameServerListener {
public:
    /// Also the hero list's event, which comes with the new hero's template, an int.
    static constexpr int kRecruit = 12009;

    HeroRecruitController();

    /// The fragments' entry in the backpack, by its own id.
    static void sendRecruitMsg(int itemId);

private:
    void parseRecruitMsg(const Json::Value& data);
};
