#include "ui/Screens.h"

void Screens::showFriends(engine::Node*) {
    notYetOpen();
}

void Screens::enterFriends() {
    notYetOpen();
}
