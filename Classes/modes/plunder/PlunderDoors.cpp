/*
 * Both ways into the plunder end in notYetOpen; neither creates a scene.
 */
#include "ui/Screens.h"

void Screens::enterRob() {
    notYetOpen();
}

void Screens::pushRob() {
    notYetOpen();
}
