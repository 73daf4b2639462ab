/*
 * Opens the profile through `AccountView`, but shows the settings directly on the parent, once
 * their creation has succeeded.
 */
#include "maincity/profile/PlayerInfoLayer.h"
#include "ui/Screens.h"
#include "ui/kit/AccountView.h"

void Screens::showPlayerInfo(engine::Node* parent) {
    AccountView::show(parent, PlayerInfoLayer::create);
}

void Screens::showSettings(engine::Node* parent) {
    if (auto* window = PlayerInfoLayer::createSysSetLayer()) window->show(parent, 10);
}
