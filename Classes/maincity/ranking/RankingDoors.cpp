#include "ui/Screens.h"

void Screens::enterRankTop() {
    notYetOpen();
}

void Screens::pushRankTop(int) {
    notYetOpen();
}
