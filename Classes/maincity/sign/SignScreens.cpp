#include "maincity/sign/LayerSign.h"
#include "ui/Screens.h"

void Screens::showSign(engine::Node* parent) {
    if (auto* window = LayerSign::create()) window->show(parent, 0);
}
