/// Tells the profile window what changes in it while it is open.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"

/// Events: 101 and 102, a second passed while stamina or energy refills; 103 and 104, a point of it came
/// back.
class PlayerInfoModel : public Singleton<PlayerInfoModel>, public Observable, private Observer {
public:
    ~PlayerInfoModel() override = default;

private:
    friend class Singleton<PlayerInfoModel>;
    PlayerInfoModel();
    void updateSelf(void* param) override { notify(eventOf(param).id); }
};
