/// Effects from "Image/NAME/NAME.ExportJson".
#pragma once

#include <functional>
#include <string>

#include "engine/anim/Armature.h"

engine::Armature* loadArmature(const std::string& name);
/// In the middle of the parent, under its own name.
engine::Armature* playArmature(engine::Node* parent, const std::string& name, const std::string& movement,
                               engine::Armature::Loop loop = engine::Armature::Loop::AsInFile);
/// It removes itself at the movement's end, then tells `done`.
engine::Armature* playArmatureOnce(engine::Node* parent, const std::string& name, const std::string& movement,
                                   std::function<void()> done = nullptr);
/// The light behind the caption of a celebration: it opens with `opening`, and goes on with `opening` + "xunhuan".
engine::Armature* addCaptionLight(engine::Node* caption, const std::string& opening, float shiftRight = 20);
