/// Tells the head-up display that the protagonist's new level is being celebrated.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"

class LevelUpModel : public Singleton<LevelUpModel>, public Observable {
public:
    static constexpr int kLevelUp = 10086;

    void noticeMainInfoLayer() { notify(kLevelUp); }

private:
    friend class Singleton<LevelUpModel>;
    LevelUpModel() = default;
};
