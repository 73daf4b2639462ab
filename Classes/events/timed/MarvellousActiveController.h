/// Asks for the timed activities, on behalf of the screen that owns it.
#pragma once

#include "core/net/GameServerListener.h"

class MarvellousActiveController : public GameServerListener {
public:
    MarvellousActiveController();

    void getMaInfo();
};
