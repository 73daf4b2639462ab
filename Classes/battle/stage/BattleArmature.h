/// The armatures that the battle plays in passing.
#pragma once

#include <functional>
#include <string>

#include "engine/anim/Armature.h"

/// "Image/NAME/NAME.ExportJson"
std::string getBattleArmaturePath(const std::string& name);
engine::Armature* loadBattleArmature(const std::string& name);

/// At the end of the movement that it plays the armature removes itself, and the function is called.
void removeAtEnd(engine::Armature* armature, std::function<void()> then = nullptr);
