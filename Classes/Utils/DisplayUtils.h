/// Looks that many screens give to their widgets.
#pragma once

#include "engine/base/Geometry.h"

namespace engine {
class Node;
class Picture;
class Text;
}  // namespace engine

/// Grey while something is disabled, its own colours again afterwards. A null node is ignored.
void setSpriteGray(engine::Node* node, bool gray);
void setImageGray(engine::Picture* picture, bool gray);

/// Outlines a text, and whatever it is given later. Calling it again replaces the outline.
void setTextAddStroke(engine::Text* label, engine::Rgb color, float width);
