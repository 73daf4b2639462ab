#include "ui/Screens.h"

void Screens::enterTakeCard() {
    notYetOpen();
}

void Screens::pushTakeCard() {
    notYetOpen();
}
