/// Buys the maze's limited-time offer. A member of the offer's popup.
#pragma once

#include <vector>

#include "core/net/GameServerListener.h"
#include "item/backpack/tagTOOL_INFO.h"

class IMazeLimitView {
public:
    virtual void onLimitBuyResult(const int& result, const std::vector<tagTOOL_New_INFO>& gains) = 0;

protected:
    ~IMazeLimitView() = default;
};

class MazeLimitController : public GameServerListener {
public:
    MazeLimitController();

    void onSetView(IMazeLimitView* view) { mView = view; }
    void onRemoveView() { mView = nullptr; }
    void onLimitBuy();
    static bool isBuying();

private:
    void parseLimitBuy(const Json::Value& data);

    IMazeLimitView* mView = nullptr;
};
