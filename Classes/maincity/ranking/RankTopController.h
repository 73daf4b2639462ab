/// Asks for the leaderboards. A member of their screen.
#pragma once

#include "core/net/GameServerListener.h"
#include "maincity/ranking/RankTopModel.h"

class RankTopController : public GameServerListener {
public:
    RankTopController() {
        route(RankTopModel::kRankTopList,
              [](const Json::Value& data) { RankTopModel::getInstance()->initFromSvr(data); });
    }

    void sendGetRankTopListMsg(int type) { sendRequest(RankTopModel::kRankTopList, {{"type", type}}); }
};
