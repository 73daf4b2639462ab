/// The refinery's link to the server.
#pragma once

#include <vector>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "item/refinery/Furnace.h"

class RefineryController : public Singleton<RefineryController>, public GameServerListener {
public:
    RefineryController();

    /// Asks for these to be melted.
    void refiney(const std::vector<REFINERY_NODE>& nodes);

private:
    void processRefineryData(const Json::Value& data);
};
