/// Celebrates a hero's new star: his stars, growth and power before and after.
#pragma once

#include "hero/dialogs/LayerHeroResult.h"

class LayerHeroStarsUp : public LayerHeroResult {
public:
    /// The amounts before are those of the hero list's snapshot.
    static LayerHeroStarsUp* create(int heroId) { return engine::create<LayerHeroStarsUp>(heroId); }
    bool init(int heroId);
    void onEnter() override;

private:
    using LayerHeroResult::init;

    bool updateUI(int heroId);
    void startStarAni();
};
