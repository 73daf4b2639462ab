/*
 * Both entrances end in notYetOpen, and the mode is ignored.
 */
#include "ui/Screens.h"

void Screens::enterFormation() {
    notYetOpen();
}

void Screens::pushFormation(Formation_Mode) {
    notYetOpen();
}
