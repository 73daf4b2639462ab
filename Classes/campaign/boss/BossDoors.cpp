/*
 * Answers a wish to enter the boss screen with notYetOpen.
 */
#include "ui/Screens.h"

void Screens::enterBoss() {
    notYetOpen();
}
