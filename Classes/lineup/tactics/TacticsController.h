/// The link of tactics and rows to the game server.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "lineup/tactics/TacticsTypes.h"

class TacticsController : public Singleton<TacticsController>, public GameServerListener {
public:
    /// Not again while the list is on its way.
    void sendGetTacticsListMsg();
    void sendUseTacticsMsg(int matrixId);
    void sendUpgradeRowMsg(const std::vector<rowUpMaterial>& materials, int rowIndex);
    void sendUpgradeTacticsMsg(int matrixId);

private:
    friend class Singleton<TacticsController>;
    TacticsController();
    ~TacticsController() override = default;

    void parseTacticsMsg(const Json::Value& data);
    void parseUseTacticsMsg(const Json::Value& data);
    void parseUpgradeRowMsg(const Json::Value& data);
    void parseUpgradeTacticsMsg(const Json::Value& data);
};
