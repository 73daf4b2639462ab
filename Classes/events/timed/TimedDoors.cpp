/*
 * Only calls `notYetOpen`; a program links either this or TimedScreens.cpp, as both define the
 * method.
 */
#include "ui/Screens.h"

void Screens::enterMarvellousActive() {
    notYetOpen();
}
