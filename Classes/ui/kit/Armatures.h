/// Effects from "Image/NAME/NAME.ExportJson", put into the middle of a node.
#pragma once

#include <functional>
#include <string>

#include "engine/anim/Armature.h"

engine::Armature* playArmature(engine::Node* parent, const std::string& name, const std::string& movement,
                               engine::Armature::Loop loop = engine::Armature::Loop::AsInFile);
/// It removes itself at the movement's end, then tells `done`.
engine::Armature* playArmatureOnce(engine::Node* parent, const std::string& name, const std::string& movement,
                                   std::function<void()> done = nullptr);
