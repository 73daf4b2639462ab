/*
 * Answers each way into the campaign with notYetOpen(); returning also enters the city.
 */
#include "ui/Screens.h"

void Screens::enterCampaign() {
    notYetOpen();
}

void Screens::pushCampaign() {
    notYetOpen();
}

void Screens::pushBarrier(int, int) {
    notYetOpen();
}

void Screens::returnToCampaign(int) {
    notYetOpen();
    enterCity();
}
