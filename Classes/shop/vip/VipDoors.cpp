/*
 * Answers both ways in with notYetOpen(), whatever the arguments.
 */
#include "ui/Screens.h"

void Screens::pushVip(VipPanel, int) {
    notYetOpen();
}

void Screens::showFirstRecharge(engine::Node*) {
    notYetOpen();
}
