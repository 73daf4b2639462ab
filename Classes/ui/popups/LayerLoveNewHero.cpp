#include "ui/popups/LayerLoveNewHero.h"

#include "Utils/ResourceLoader.h"
#include "engine/scene/Actions.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Armatures.h"

using namespace engine;

bool LayerLoveNewHero::init(int itemId) {
    if (!initPopup("Image/UICommon/Love_newhero.ExportJson")) return false;
    bindButton(getRoot(), [this] { dispose(); });
    putIcon(getRoot()->need<Widget>("Pnl_touxiang"), UIToolHeader::create(itemId));
    setText(getRoot(), "Lab_jueseming", getItemName(itemId));
    setAnimationLoveOpen();
    return true;
}

void LayerLoveNewHero::setAnimationLoveOpen() {
    auto* caption = getRoot()->need<Widget>("Img_jiesuo");
    addCaptionLight(caption, "Anijiesuo");

    auto* backdrop = getRoot()->need<Widget>("Img_di");
    auto* invitation = getRoot()->need<Widget>("Img_fanhui");
    backdrop->setVisible(false);
    backdrop->setOpacity(0);
    invitation->setVisible(false);
    auto invite = [invitation] {
        invitation->setVisible(true);
        ActionCreator::runCommContinueAction(invitation);
    };
    backdrop->runAction(sequence({delay(0.3f), engine::show(), fadeIn(0.4f), call(invite)}));
}

void LayerLoveNewHero::onExit() {
    ResourceLoader::removeUIResource("UICommon");
}
