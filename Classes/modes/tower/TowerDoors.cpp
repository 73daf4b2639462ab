/*
 * Answers each way in with notYetOpen(); the two returns then enter the city.
 */
#include "ui/Screens.h"

void Screens::enterTower() {
    notYetOpen();
}

void Screens::pushTower() {
    notYetOpen();
}

void Screens::returnToTower() {
    notYetOpen();
    enterCity();
}

void Screens::returnToTrail() {
    notYetOpen();
    enterCity();
}
