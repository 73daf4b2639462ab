/*
 * Both entry points ignore the parent node and call `notYetOpen`.
 */
#include "ui/Screens.h"

void Screens::showPlayerInfo(engine::Node*) {
    notYetOpen();
}

void Screens::showSettings(engine::Node*) {
    notYetOpen();
}
