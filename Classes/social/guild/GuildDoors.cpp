/*
 * Sends both guild entrances of Screens to notYetOpen(), opening no guild scene.
 */
#include "ui/Screens.h"

void Screens::enterJoinGroup() {
    notYetOpen();
}

void Screens::enterMyGroup() {
    notYetOpen();
}
