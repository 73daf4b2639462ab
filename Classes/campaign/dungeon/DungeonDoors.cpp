#include "ui/Screens.h"

void Screens::enterActivity() {
    notYetOpen();
}

void Screens::pushActivity() {
    notYetOpen();
}

void Screens::returnToActivity() {
    notYetOpen();
    enterCity();
}
