#include "ui/Screens.h"

void Screens::showChat(engine::Node*) {
    notYetOpen();
}

engine::Node* Screens::createNoticeTicker() {
    return nullptr;  // notYetOpen: the city does without
}
