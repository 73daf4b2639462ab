/// The battle's link to the game server: asks for a fight, puts the fighters of the reply into the battle
/// model, and has the outcome settled. What a settlement brings is booked whatever screen stands by then.
#pragma once

#include "battle/rules/FightTypes.h"
#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class Fighter;
class ISettlementUI;
struct tagSettlementInfo;

class FightController : public Singleton<FightController>, public GameServerListener {
public:
    // Requests for a fight; the battle model's observers hear when its fighters are here.
    void sendPVEFightMsg(int stageId);
    void sendActivityFightMsg(int id);
    void sendTowerFightMsg(int floorId);
    void sendPVPFightMsg(int enemyOrderNum, int myOrderNum, int enemyId);
    void sendCommonFightMsg(int fightId);
    void sendRobFightMsg(int enemyId);
    void sendTrailFightMsg(int hardLevel);
    void sendBossFightMsg(int bossId);

    /// Sends the outcome; 0 stars is a defeat. The scene hears of the reply.
    void handleSettlement(FIGHT_TYPE type, int id, int stars, ISettlementUI* scene);
    void setBossFightSettlement(int succFlag, int bossId, int totalDam);
    /// The player has left the battle, or the way into it: no scene hears of a reply that is still to come.
    void leaveFight();

    bool isFightRequested() const { return mFightRequested; }
    /// The last request has no reply, and will get none: the player has stopped waiting for it.
    bool isGivenUp() const;

    void onRecvMessage(int command, const char* json) override;

    // The parts of the reply that bring the fighters. Each empties its list first.
    static void parseHeroList(const Json::Value& petsInfo);
    static void praseMonsterList(const Json::Value& monstersInfo);
    static void parseAssistList(const Json::Value& assitsInfo);
    static void parseFighter(const Json::Value& data, Fighter* fighter);

private:
    FightController();
    ~FightController() override = default;
    friend class Singleton<FightController>;

    void request(int command, const Json::Value& body);
    void requestFight(int command, const Json::Value& body);
    /// `parse` gets the whole of a successful reply, if a scene waits for one, or has left it behind.
    void routeSettlement(int command, void (FightController::*parse)(const Json::Value&));
    void parseFightData(const Json::Value& root);
    void parseSettlementConfirm(const Json::Value& root);
    void parsePvpSettlementConfirm(const Json::Value& root);
    void parseTrailSettlement(const Json::Value& root);
    void parseRobSettlement(const Json::Value& root);
    void parseBossSettlement(const Json::Value& root);
    void confirm(const tagSettlementInfo& info);

    ISettlementUI* mScene = nullptr;
    struct {
        int stageId = -1;
        int stars = 0;
    } mStage;  // of the campaign, that is being settled
    bool mFightRequested = false;
    int mUnanswered = 0;  // the command of the last request, until its reply is here
    int mLeftBehind = 0;  // the same, of the battle that was left last
};
