/// The plunder's requests but for its battle's, and the countdown of the truce, in which nobody may plunder the
/// player. It runs also while he is elsewhere in the game.
#pragma once

#include "core/ClockCountdown.h"
#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

enum ROB_REST_FLAG : int { ROB_REST_TOKEN = 1, ROB_REST_GOLD = 2 };
enum ROB_COMPOSE_FLAG : int { ROB_COMPOSE_ONE = 0, ROB_COMPOSE_RAPID = 1 };

class RobController : public Singleton<RobController>, public GameServerListener {
public:
    void handleRobMainInfo();
    /// With too little gold it offers the recharge instead.
    void handleRest(ROB_REST_FLAG flag);
    void handleCompose(int toolId, ROB_COMPOSE_FLAG flag);
    void handleRefreshEnemy(int fragId);
    void handleRobRecord();
    void handleRobTen();

    /// Starts the countdown anew; the plunder model reports every second of it, the last one too.
    void startRestTimer(int seconds);

private:
    RobController();
    friend class Singleton<RobController>;

    void procRobMainInfo(const Json::Value& data);
    void procRest(const Json::Value& data);

    ClockCountdown mTruce;
    ROB_REST_FLAG mRestFlag = ROB_REST_TOKEN;  ///< of the truce that was asked for last
};
