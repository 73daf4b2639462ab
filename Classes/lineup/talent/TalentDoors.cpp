/*
 * Answers the call for the talent screen with notYetOpen.
 */
#include "ui/Screens.h"

void Screens::pushTalent() {
    notYetOpen();
}
