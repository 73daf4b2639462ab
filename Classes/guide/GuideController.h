/// Tells the game server how far the player has come in the tutorial.
#pragma once

#include "core/net/ICommListener.h"

class GuideController : public ICommListener {
public:
    GuideController();
    ~GuideController() override;

    static void sendGuideProcess(int chainId, int groupId);

    /// The answer to a report brings nothing.
    void onRecvMessage(int, const char*) override {}
};
