/*
 * Sends both ways into the refinery to notYetOpen().
 */
#include "ui/Screens.h"

void Screens::enterRefinery() {
    notYetOpen();
}

void Screens::pushRefinery() {
    notYetOpen();
}
