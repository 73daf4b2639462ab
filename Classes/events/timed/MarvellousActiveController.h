/// Asks for the timed activities.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

// The constructor registers the reply's handler, so it is in place before any request.
class MarvellousActiveController : public Singleton<MarvellousActiveController>, public GameServerListener {
public:
    MarvellousActiveController();

    void getMaInfo();
};
