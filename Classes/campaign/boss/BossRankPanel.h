/// Who did most damage in the last world boss event.
#pragma once

#include "core/Observer.h"
#include "ui/kit/PopupLayer.h"

class LazyList;

/// Shows the model's ranking, and a new one when it comes.
class BossRankPanel : public PopupLayer, public Observer {
public:
    static BossRankPanel* create() { return engine::create<BossRankPanel>(); }
    bool init() override;
    void updateSelf(void* param) override;

private:
    void updateLastRankListView();

    LazyList* mList = nullptr;
};
