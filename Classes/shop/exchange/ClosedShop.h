/// Books a purchase whose answer comes when the exchange shop has been closed.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class ClosedShop : public Singleton<ClosedShop>, public GameServerListener {
private:
    friend class Singleton<ClosedShop>;
    ClosedShop();
};
