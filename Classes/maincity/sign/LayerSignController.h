/// The requests of the daily sign-in; their replies go to `LayerSignModel`.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class LayerSignController : public Singleton<LayerSignController>, public GameServerListener {
public:
    void sendGetSignList();
    /// Signs a day, makes it up, or takes its VIP bonus. Positions count from 0.
    void sendSignRecvice(int position);

private:
    friend class Singleton<LayerSignController>;
    LayerSignController();
};
