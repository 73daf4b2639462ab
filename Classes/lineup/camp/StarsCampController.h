/// The star camp's side of the talk with the server; it also knows when a camp has just opened.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class StarsCampController : public Singleton<StarsCampController>, public GameServerListener {
public:
    void sendGetStarsCampInfo();
    // For the selected hero of the selected camp.
    void sendShopStone(int stoneId);
    void sendXiangQianStone(int stoneId);

    /// Whether a camp opens at exactly the protagonist's level. That camp is remembered as new.
    bool isShowNewCampRedFlag();

private:
    friend class Singleton<StarsCampController>;
    StarsCampController();

    bool sendStone(int command, int stoneId);
    void processCampInfoData(const Json::Value& data);
    void processCampShopDate(const Json::Value& data);
    void processCampXiangQianDate(const Json::Value& data);

    int mBoughtStoneId = -1;
};
