#include "ui/Screens.h"

void Screens::showSign(engine::Node*) {
    notYetOpen();
}
