/*
 * Passes grey looks and outlines on to engine widgets; pictures share the null check of nodes,
 * while a label must not be null.
 */
#include "Utils/DisplayUtils.h"

#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"

void setSpriteGray(engine::Node* node, bool gray) {
    if (node) node->setGrey(gray);
}

void setImageGray(engine::Picture* picture, bool gray) {
    setSpriteGray(picture, gray);
}

void setTextAddStroke(engine::Text* label, engine::Rgb color, float width) {
    label->setOutline(color, width);
}
