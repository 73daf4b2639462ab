/// The popup of a camp's selected hero: his inlaid stone, and the four bonuses that raise it.
#pragma once

#include "ui/kit/PopupLayer.h"

class StarsCampLayerHero : public PopupLayer {
public:
    static StarsCampLayerHero* create() { return engine::create<StarsCampLayerHero>(); }
    bool init() override;

    /// Reads the model anew, also on the return from the stone screen.
    void onEnter() override;

private:
    void updateUI();
    void updateFourAttrubite();
    void updateCollect();
};
