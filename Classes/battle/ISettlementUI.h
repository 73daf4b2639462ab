/// Who waits for the server to settle a battle.
#pragma once

struct tagSettlementInfo;

class ISettlementUI {
public:
    virtual void onSettlementConfirmed(const tagSettlementInfo& info) = 0;

protected:
    ~ISettlementUI() = default;
};
