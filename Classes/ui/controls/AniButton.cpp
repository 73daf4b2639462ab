/*
 * Lays an animated armature over a layout button by nesting a second button in it. The outer one
 * is made transparent; the inner one takes its size, listens for touches and drives both the
 * armature and the callback.
 */
#include "ui/controls/AniButton.h"

#include "Utils/SoundUtils.h"
#include "ui/controls/ButtonUtils.h"
#include "ui/kit/Armatures.h"

using namespace engine;

AniButton* AniButton::create(Widget* layoutButton, const std::string& name, TouchHandler callback) {
    auto* button = engine::create<AniButton>();
    // Without this the zero opacity set next would reach the nested button and hide the armature
    // too.
    layoutButton->setCascades(false);
    layoutButton->setOpacity(0);
    layoutButton->addChild(button);
    // The size has to be there before initWithButton, which centres the armature by it.
    button->setContentSize(layoutButton->getContentSize());
    button->setPosition(layoutButton->getContentSize().middle());
    button->initWithButton(name, std::move(callback));
    return button;
}

void AniButton::initWithButton(const std::string& name, TouchHandler callback) {
    auto* armature = loadArmature(name);
    armature->play(0, Armature::Loop::Forever);
    armature->setPosition(getContentSize().middle());
    addChild(armature, 0, name);
    addTouchEventListener([armature, callback = std::move(callback)](Widget* sender, TouchEventType type) {
        armature->setScale(type == TouchEventType::Began ? 0.9f : 1);
        if (type == TouchEventType::Began) SoundUtils::playSoundEffect(kClickSound);
        if (type == TouchEventType::Ended && callback) callback(sender, type);
    });
}
