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
    struct Copy {
        const char* name;
        engine::Vec2 way;
    };
    const Copy copies[] = {{"CHILD_UP", {0, width}},
                           {"CHILD_DOWN", {0, -width}},
                           {"CHILD_LEFT", {-width, 0}},
                           {"CHILD_RIGHT", {width, 0}}};
    for (auto& copy : copies) {
        label->removeChild(label->getChildByName(copy.name));
        auto* text = engine::Text::create(label->getString(), label->getFontName(), label->getFontSize());
        text->setAlign(label->getAlign(), label->getAlignVertical());
        if (label->getContentSize() != text->getContentSize()) text->setContentSize(label->getContentSize());
        text->setTextColor(color);
        text->setPosition(label->getContentSize().middle() + copy.way);
        label->addChild(text, -1, copy.name);
    }
}
