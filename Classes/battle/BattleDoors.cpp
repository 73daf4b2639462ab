#include "ui/Screens.h"

void Screens::enterFight(FIGHT_TYPE, int) {
    notYetOpen();
}

void Screens::pushFight(FIGHT_TYPE, int) {
    notYetOpen();
}
