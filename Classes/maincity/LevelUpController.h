/// Remembers that the protagonist has risen a level, until a screen has the time to celebrate it.
#pragma once

#include <functional>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

/// A level-up that waits for its popup; level 1 stands for none.
struct tagUI_LEVEL_UP_PARAM {
    int level = 1;
    int energyBefore = 0;
    int powerBefore = 0;
    int energyAfter = 0;
    int powerAfter = 0;
};

class LevelUpController : public Singleton<LevelUpController>, public GameServerListener {
public:
    void confirmLevelUp(int level);
    /// What the player had before the reply that brought the level, and with it perhaps the level's gift.
    void setBefore(int energy, int power);
    const tagUI_LEVEL_UP_PARAM& getPending() const { return mPending; }
    /// Shows the popup if a level-up waits, and tells whether it did. Only then is `onClose` ever called.
    bool checkLevelUp(std::function<void()> onClose);
    void noticeMainInfoLayer();

private:
    friend class Singleton<LevelUpController>;
    LevelUpController() = default;
    ~LevelUpController() override = default;

    tagUI_LEVEL_UP_PARAM mPending;
};
