#include "modes/tower/trial/LayerTrailReward.h"

#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Armatures.h"

using namespace engine;

bool LayerTrailReward::init(const std::map<int, int>& gains, std::function<void()> onTaken) {
    if (!ModalLayer::init()) return false;
    setOpacity(kFestiveShade);
    const Size window = Director::getInstance().getWinSize();
    auto* sheet = Panel::create();
    sheet->setContentSize(window);
    addChild(sheet);

    auto* title = loadArmature("Anigongxihuode");
    title->setPosition(window.width / 2, window.height - 190);
    title->play("Animation1", Armature::Loop::Forever);
    addChild(title);
    auto* hint = addPicture(this, "Image/Icon/global/img_dianjipingmu.png", {window.width / 2, 160});
    hint->setName("img_dianjipingmu");
    auto close = [this, onTaken = std::move(onTaken)] {
        dispose();
        onTaken();
    };
    ActionCreator::inviteTap(sheet, hint, close, showItems(gains) + TouchDispatcher::kGlance);
    return true;
}

float LayerTrailReward::showItems(const std::map<int, int>& gains) {
    constexpr float kSpacing = 127, kPopSeconds = 0.2f;
    Vec2 place = Director::getInstance().getWinSize().middle();
    place.x -= kSpacing * static_cast<float>(gains.size() + 1) / 2;
    float wait = 0;
    for (auto [id, amount] : gains) {
        place.x += kSpacing;
        UIToolHeader* icon = UIToolHeader::create(id);
        if (!icon) continue;
        icon->setNumEx(amount);
        const Vec2 below = icon->getContentSize().middle() - Vec2{0, 80};
        addText(icon, getItemName(id), 22, {232, 222, 181}, below)->setOutline({125, 63, 28}, 2);

        icon->setPosition(place);
        icon->setVisible(false);
        icon->setScale(1.5f);
        icon->runAction(sequence({delay(wait), engine::show(), easeSineIn(scaleTo(kPopSeconds, 1))}));
        addChild(icon);
        wait += kPopSeconds;
    }
    return wait;
}
