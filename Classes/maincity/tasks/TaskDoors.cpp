#include "ui/Screens.h"

void Screens::showTasks(engine::Node*) {
    notYetOpen();
}
