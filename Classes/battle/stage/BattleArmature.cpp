/*
 * Turns an armature's bare name into its file, loads it, and ties its removal to the end of its
 * movement.
 */
#include "battle/stage/BattleArmature.h"

using namespace engine;

// "AniLost" gives "Image/AniLost/AniLost.ExportJson".
std::string getBattleArmaturePath(const std::string& name) {
    return "Image/" + name + "/" + name + ".ExportJson";
}

Armature* loadBattleArmature(const std::string& name) {
    return Armature::load(getBattleArmaturePath(name));
}

void removeAtEnd(Armature* armature, std::function<void()> then) {
    armature->onMovement = [armature, then = std::move(then)](MovementEvent, const std::string&) {
        armature->removeFromParent();
        if (then) then();
    };
}
