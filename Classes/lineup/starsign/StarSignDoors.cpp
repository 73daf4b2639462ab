#include "ui/Screens.h"

void Screens::enterStarSign() {
    notYetOpen();
}

void Screens::pushStarSign() {
    notYetOpen();
}
