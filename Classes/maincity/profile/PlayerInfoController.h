/// The profile's requests: names to choose from, a new name, a gift code.
#pragma once

#include <string>
#include <vector>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class PlayerInfoController : public Singleton<PlayerInfoController>, public GameServerListener {
public:
    PlayerInfoController();

    void sendGetRandomNameMsg(int sex);
    void sendModifyNickNameMsg(const std::string& name);
    void sendExchangeMsg(const std::string& code);

    /// One that he wasn't offered yet and doesn't have; "" when none is left.
    std::string takeRandomName();
    static int getRenameCost();  ///< in gold

private:
    void parseRandomNames(const Json::Value& reply);
    void parseRename(const Json::Value& data);
    void parseExchange(const Json::Value& data);

    std::vector<std::string> mRandomNames;
    std::string mAskedName;
};
