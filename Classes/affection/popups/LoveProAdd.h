/// A hero's four bonuses: raised with his friendship points, reset for gold.
#pragma once

#include "core/Observer.h"
#include "ui/kit/PopupLayer.h"

class LoveProAdd : public PopupLayer, public Observer {
public:
    static LoveProAdd* create(int petId) { return engine::create<LoveProAdd>(petId); }
    bool init(int petId);
    void onEnter() override;
    void updateSelf(void* param) override;

private:
    using PopupLayer::init;

    void setFixedInfo();
    void setActiveInfo();
    void attributePiao();
    void raise(int bonus);
    void offerReset();
    engine::Widget* getPanel(int bonus) const;

    int mPetId = 0;
    int mLastRaised = -1;
};
