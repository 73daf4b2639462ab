/// Buys the maze's limited-time offer.
#pragma once

#include <vector>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "item/backpack/tagTOOL_INFO.h"

class IMazeLimitView {
public:
    virtual void onLimitBuyResult(const int& result, const std::vector<tagTOOL_New_INFO>& gains) = 0;

protected:
    ~IMazeLimitView() = default;
};

class MazeLimitController : public Singleton<MazeLimitController>, public GameServerListener {
public:
    MazeLimitController();

    void onSetView(IMazeLimitView* view) { mView = view; }
    /// A popup that has been followed by another one changes nothing.
    void onRemoveView(IMazeLimitView* view);
    void onLimitBuy();
    static bool isBuying();

private:
    void parseLimitBuy(const Json::Value& data);

    IMazeLimitView* mView = nullptr;
};
