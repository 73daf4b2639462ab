/*
 * Answers both ways into the tactics screen with notYetOpen.
 */
#include "ui/Screens.h"

void Screens::enterTactics() {
    notYetOpen();
}

void Screens::pushTactics() {
    notYetOpen();
}
