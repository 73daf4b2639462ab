/*
 * Answers every request for the smithy with notYetOpen, whatever the arguments.
 */
#include "ui/Screens.h"

void Screens::pushSmithy(int, int, EQUIP_ITEM_TYPE) {
    notYetOpen();
}
