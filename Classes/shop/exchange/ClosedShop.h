/// Books what the server answers when the exchange shop has been closed.
#pragma once

#include <optional>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "shop/exchange/ShopType.h"

class ClosedShop : public Singleton<ClosedShop>, public GameServerListener {
public:
    /// The shop whose paid refresh the next list of a refinery's goods will answer; none when it isn't awaited.
    void setRefreshed(std::optional<ShopType> kind) { mRefreshed = kind; }

private:
    friend class Singleton<ClosedShop>;
    ClosedShop();
    void bookRefresh(const Json::Value& reply);

    std::optional<ShopType> mRefreshed;
};
