/*
 * Answers a request for the backpack with notYetOpen() and creates no scene.
 */
#include "ui/Screens.h"

void Screens::enterBackpack() {
    notYetOpen();
}
