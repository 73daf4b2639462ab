#include "battle/stage/BattleArmature.h"

using namespace engine;

Armature* loadBattleArmature(const std::string& name) {
    return Armature::load("Image/" + name + "/" + name + ".ExportJson");
}

void removeAtEnd(Armature* armature, std::function<void()> then) {
    armature->onMovement = [armature, then = std::move(then)](MovementEvent, const std::string&) {
        armature->removeFromParent();
        if (then) then();
    };
}
