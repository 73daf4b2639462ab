/*
 * Extends the engine's switch with two optional labels, kept as named children rather than in
 * fields. initSprite places them, and visit picks the one to show each time the switch is drawn,
 * so the label follows the state without a listener.
 */
#include "ui/controls/ButtonSwitch.h"

#include "engine/draw/Sprite.h"

using namespace engine;

namespace {

constexpr char kOnLabel[] = "onLabel";
constexpr char kOffLabel[] = "offLabel";

}  // namespace

ButtonSwitch* ButtonSwitch::create(const char* mask, const char* on, const char* off, const char* thumb) {
    auto* button = engine::create<ButtonSwitch>();
    button->loadTextures(mask, on, off, thumb);
    return button;
}

bool ButtonSwitch::initSprite(Sprite* mask, Sprite* on, Sprite* off, Sprite* thumb, Node* onLabel,
                              Node* offLabel) {
    // Checked before anything is changed, so a failed call leaves the old look whole.
    if (!mask || !on || !off || !thumb) return false;
    setTextures(mask->getTexture(), on->getTexture(), off->getTexture(), thumb->getTexture());
    auto addLabel = [this](Node* label, const char* name, float across) {
        // The old label goes even when the new one is null, so a second call can also take a label
        // away. In a switch 100 wide the labels stand at 30 and 70.
        removeChild(getChildByName(name));
        if (!label) return;
        label->setPosition(getContentSize().width * across, getContentSize().height / 2);
        addChild(label, 0, name);
    };
    addLabel(onLabel, kOnLabel, 0.3f);
    addLabel(offLabel, kOffLabel, 0.7f);
    return true;
}

void ButtonSwitch::visit(Renderer& renderer, const Transform& parent, Tint tint) {
    if (Node* label = getChildByName(kOnLabel)) label->setVisible(isOn());
    if (Node* label = getChildByName(kOffLabel)) label->setVisible(!isOn());
    Switch::visit(renderer, parent, tint);
}
