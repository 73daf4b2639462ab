#include "maincity/profile/PlayerInfoLayer.h"
#include "ui/Screens.h"

void Screens::showPlayerInfo(engine::Node* parent) {
    if (auto* window = PlayerInfoLayer::create()) window->show(parent, 0);
}

void Screens::showSettings(engine::Node* parent) {
    if (auto* window = PlayerInfoLayer::createSysSetLayer()) window->show(parent, 10);
}
