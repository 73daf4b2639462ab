/// The popup of a camp's selected hero: his inlaid stone, and the four bonuses that raise it.
#pragma once

#include "core/Observer.h"
#include "ui/kit/PopupLayer.h"

class StarsCampLayerHero : public PopupLayer, public Observer {
public:
    static StarsCampLayerHero* create() { return engine::create<StarsCampLayerHero>(); }
    bool init() override;

    /// Reads the model anew, also on the return from the stone screen.
    void onEnter() override;
    void updateSelf(void* param) override;

private:
    void showHero();
    void updateUI();
    void updateFourAttrubite();
    void updateCollect();
};
