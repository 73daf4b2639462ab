#include "ui/Screens.h"

void Screens::enterBackpack() {
    notYetOpen();
}

void Screens::showItemSource(engine::Node*, int, int) {
    notYetOpen();
}
