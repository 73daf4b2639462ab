/// Asks for the leaderboards. A member of their screen.
#pragma once

#include "core/net/GameServerListener.h"
#include "maincity/ranking/RankTopModel.h"

class RankTopController : public GameServerListener {
public:
    RankTopController() {
        const auto onBoard = [this](const Json::Value& data) {
            RankTopModel::getInstance()->initFromSvr(data);
            askForNext();
        };
        route(RankTopModel::kRankTopList, onBoard, [this](const Json::Value&) { askForNext(); });
    }

    /// One after the other: they share a command, and so the first answer would speak for all.
    void askForAll() {
        mNext = RANK_LEVEL;
        askForNext();
    }
    void sendGetRankTopListMsg(int type) { sendRequest(RankTopModel::kRankTopList, {{"type", type}}); }

private:
    void askForNext() {
        if (mNext <= RANK_GUILD) sendGetRankTopListMsg(mNext++);
    }

    int mNext = RANK_LEVEL;
};
