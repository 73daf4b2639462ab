/// Who waits for the server to settle a battle.
#pragma once

#include <string>

struct tagSettlementInfo;

class ISettlementUI {
public:
    virtual void onSettlementConfirmed(const tagSettlementInfo& info) = 0;
    virtual void onSettlementRefused(const std::string& message) = 0;

protected:
    ~ISettlementUI() = default;
};
