#include "ui/kit/Armatures.h"

using namespace engine;

Armature* playArmature(Node* parent, const std::string& name, const std::string& movement,
                       Armature::Loop loop) {
    Armature* armature = Armature::load("Image/" + name + "/" + name + ".ExportJson");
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
