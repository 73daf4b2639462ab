#include "ui/Screens.h"

void Screens::enterPvp() {
    notYetOpen();
}

void Screens::returnToPvp(bool) {
    notYetOpen();
    enterCity();
}
