/*
 * Answers both ways into the love screen with notYetOpen alone.
 */
#include "ui/Screens.h"

void Screens::enterLove() {
    notYetOpen();
}

void Screens::pushLove() {
    notYetOpen();
}
