#include "ui/Screens.h"

void Screens::enterShop() {
    notYetOpen();
}

void Screens::pushShop(SHOP_TYPE) {
    notYetOpen();
}
