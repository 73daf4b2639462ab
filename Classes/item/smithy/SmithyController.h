/// Asks the server for the smithy's work and applies its replies.
#pragma once

#include <vector>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "item/smithy/SmithyModel.h"

class SmithyController : public Singleton<SmithyController>, public GameServerListener {
public:
    SmithyController();

    /// Strengthens once, or repeatedly for any other count. Gives the code of `isEquQHValid`: 0 when sent.
    int handleQH(int itemId, int times);
    /// A template for every unit that it is fed.
    void handleQH_HorseBook(int itemId, const std::vector<int>& templateIds);
    bool isFeeding() const;
    /// Gives the code of `isEquJJValid`: 0 when sent. With gold for what is missing nothing is checked.
    int handleJJ(int itemId, int gold);
    void handleCL(int itemId);
    /// False, and nothing is sent, when the player has less gold.
    bool handleCLDegrade(int itemId, int gold);

private:
    void processEquipQHData(const Json::Value& data);
    void processEquipJJData(const Json::Value& data);
    void processEquipCLData(const Json::Value& data, OBS_PARAM_TYPE_SM event);
};
