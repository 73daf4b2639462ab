/*
 * Answers the request for the hero fate screen with notYetOpen().
 */
#include "ui/Screens.h"

void Screens::pushHeroFate() {
    notYetOpen();
}
