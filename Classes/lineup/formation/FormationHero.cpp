/*
 * Builds the figure: skeleton, combo icons and, in the trial, a health bar, each added as a child.
 */
#include "lineup/formation/FormationHero.h"

#include "engine/ui/LoadingBar.h"
#include "ui/Kit.h"
#include "ui/skeleton/SpineAnimation.h"

bool FormationHero::init(const tagUI_HERO_LIST_PARAM& hero) {
    if (hero.resId == -1) return false;
    setName(format("Figure_%d", hero.resId));
    setContentSize({80, 200});
    setAnchorPoint({0.5f, 0});

    auto* skeleton = SpineAnimation::createFighterWithResId(hero.resId);
    skeleton->setPosition(40, 0);
    skeleton->setScale(0.9f);
    skeleton->setAnimation(0, "wait", true);
    addChild(skeleton);

    mStates.addTo(this, {40, 5}, 30);
    updateCombo(hero);
    // The percentage is a float, so a tiny bound stands for zero: 0 of 500 hit points gives no
    // bar, 1 of 500 gives 0.2 and a bar.
    if (hero.mode == FORMATION_TRAIL && hero.hpPercent > 0.0001f) addHpBar(hero.hpPercent);
    return true;
}

void FormationHero::addHpBar(float percent) {
    engine::Picture* track = addPicture(this, "Image/Fight/img_xueliang_1.png", {40, 210});
    putInto(track, engine::LoadingBar::create("Image/Fight/img_xueliang_2.png", percent));
}
