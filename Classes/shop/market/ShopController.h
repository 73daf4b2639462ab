/// Asks the server for the state of the market's box. What the market knows ends with it.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class ShopController : public Singleton<ShopController>, public GameServerListener {
public:
    void handleFirstShopLayerInfo();
    /// Whether a draw waits for the player decides on the red dot of the market's building.
    void IsShowRedFlag();

private:
    friend class Singleton<ShopController>;
    ShopController();
    ~ShopController() override;
    void proFirtShop(const Json::Value& data);
};
