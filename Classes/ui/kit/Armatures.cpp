#include "ui/kit/Armatures.h"

using namespace engine;

Armature* loadArmature(const std::string& name) {
    return Armature::load("Image/" + name + "/" + name + ".ExportJson");
}

Armature* playArmature(Node* parent, const std::string& name, const std::string& movement,
                       Armature::Loop loop) {
    Armature* armature = loadArmature(name);
    armature->setName(name);
    armature->setPosition(parent->getContentSize().middle());
    armature->play(movement, loop);
    parent->addChild(armature);
    return armature;
}

Armature* playArmatureOnce(Node* parent, const std::string& name, const std::string& movement,
                           std::function<void()> done) {
    Armature* armature = playArmature(parent, name, movement, Armature::Loop::Once);
    armature->onMovement = [armature, done = std::move(done)](MovementEvent, const std::string&) {
        armature->removeFromParent();
        if (done) done();
    };
    return armature;
}

Armature* addCaptionLight(Node* caption, const std::string& opening, float shiftRight) {
    Armature* light = loadArmature("Anitupo1");
    light->setScale(0.6f);
    light->setPosition(caption->getContentSize().width / 2 + shiftRight, -130);
    light->onMovement = [light, opening](MovementEvent, const std::string& ended) {
        if (ended == opening) light->play(opening + "xunhuan");
    };
    light->play(opening);
    caption->addChild(light, 2);
    return light;
}
