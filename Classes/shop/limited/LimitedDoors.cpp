#include "ui/Screens.h"

void Screens::enterLimitTimeHero() {
    notYetOpen();
}
