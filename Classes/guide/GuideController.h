/// Tells the game server how far the player has come in the tutorial.
#pragma once

#include "core/net/GameServerListener.h"

class GuideController : public GameServerListener {
public:
    GuideController() = default;

    /// The answer to a report brings nothing.
    static void sendGuideProcess(int chainId, int groupId);
};
