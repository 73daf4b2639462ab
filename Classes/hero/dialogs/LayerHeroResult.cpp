/*
 * Loads the shared success layout, leaves one of its two panels visible and offers the steps that
 * a subclass puts in order: the card, the light and the unlocking. initResult has to succeed
 * first, since it sets the mRoot and mPanel that the other methods use without a check.
 */
#include "hero/dialogs/LayerHeroResult.h"

#include "Utils/ResourceUtils.h"
#include "engine/draw/Sprite.h"
#include "hero/HeroParam.h"
#include "ui/Kit.h"
#include "ui/icons/CardAnchor.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Armatures.h"

using namespace engine;

bool LayerHeroResult::initResult(const std::string& panel) {
    mRoot = LayoutReader::load("Image/UIArray/UIArray_success.ExportJson");
    if (!mRoot || !ModalLayer::init()) return false;
    setOpacity(kFestiveShade);
    addChild(mRoot, 1);
    for (const char* name : {"Panel_quaUp", "Panel_starsUp"})
        setShown(mRoot, name, name == panel);
    mPanel = mRoot->need(panel);
    return true;
}

void LayerHeroResult::showHero(const HeroParam& hero) {
    auto* card = Sprite::create(ResourceUtils::getHeroCompleteCardPath(hero.resId));
    card->setAnchorPoint(getCardAnchor(hero.templateId));
    mRoot->need("Panel_card")->addChild(card);
}

void LayerHeroResult::playLight(const std::string& opening, const std::string& loop,
                                std::function<void()> then) {
    auto* light = loadArmature("Anitupo1");
    light->setPosition(getContentSize().middle() + Vec2{0, 55});
    light->setScale(0.8f);
    // The loop reports through this handler too; comparing the name keeps its rounds from calling
    // `then` again. The handler is set before the opening starts, so that its report is not
    // missed.
    light->onMovement = [light, opening, loop, then = std::move(then)](MovementEvent,
                                                                       const std::string& ended) {
        if (ended != opening) return;
        light->play(loop);
        then();
    };
    light->play(opening);
    mRoot->addChild(light);
}

// Shows the invitation to tap and only then lets a tap close the dialog.
void LayerHeroResult::unlock() {
    Widget* invitation = mPanel->need("Image_dianji");
    invitation->setVisible(true);
    ActionCreator::runCommContinueAction(invitation);
    setClickEmptyDispose(true);
}
