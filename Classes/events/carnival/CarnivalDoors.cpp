#include "ui/Screens.h"

void Screens::enterNewAreaActivity() {
    notYetOpen();
}
