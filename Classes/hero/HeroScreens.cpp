/*
 * Opens the hero screens for callers that know only Screens: the gallery replaces the running
 * scene, a single hero is pushed on top of it, and the two dialogs appear only if their create()
 * returns one.
 */
#include "engine/scene/Director.h"
#include "hero/detail/SceneHero.h"
#include "hero/dialogs/LayerHeroStarsUp.h"
#include "hero/gallery/LayerHeroInfo.h"
#include "hero/gallery/SceneAllHero.h"
#include "ui/Screens.h"

void Screens::enterAllHero() {
    engine::Director::getInstance().replaceScene(SceneAllHero::create());
}

void Screens::pushHero(int heroId) {
    engine::Director::getInstance().pushScene(SceneHero::create(heroId));
}

void Screens::showHeroInfo(engine::Node* parent, int templateId) {
    if (auto* dialog = LayerHeroInfo::create(templateId)) dialog->show(parent, 0);
}

void Screens::showHeroStarsUp(engine::Node* parent, int heroId) {
    if (auto* dialog = LayerHeroStarsUp::create(heroId)) dialog->show(parent, 0);
}
