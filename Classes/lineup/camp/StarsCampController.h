/// The star camp's side of the talk with the server; it also knows when a camp has just opened.
#pragma once

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

class StarsCampController : public Singleton<StarsCampController>, public GameServerListener {
public:
    /// Whether a camp opens at exactly the protagonist's level. That camp is remembered as new.
    bool isShowNewCampRedFlag();

private:
    friend class Singleton<StarsCampController>;
    StarsCampController() = default;
};
