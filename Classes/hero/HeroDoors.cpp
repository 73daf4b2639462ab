/*
 * Answers these requests for hero screens with `notYetOpen`, whatever the arguments.
 */
#include "ui/Screens.h"

void Screens::enterAllHero() {
    notYetOpen();
}

void Screens::pushHero(int) {
    notYetOpen();
}

void Screens::showHeroInfo(engine::Node*, int) {
    notYetOpen();
}

void Screens::showHeroStarsUp(engine::Node*, int) {
    notYetOpen();
}
