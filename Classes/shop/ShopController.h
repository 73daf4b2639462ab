/// Asks the server for the state of the market's box. It lives for the whole run, also across logouts.
#pragma once

#include "core/ICommListener.h"

class ShopController : public ICommListener {
public:
    static ShopController* getInstance();

    void handleFirstShopLayerInfo();
    /// Whether a draw waits for the player decides on the red dot of the market's building.
    void IsShowRedFlag();

    void onRecvMessage(int command, const char* json) override;

private:
    ShopController();
    ~ShopController() override;
    void proFirtShop(const char* json);
};
