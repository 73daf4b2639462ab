#include "ui/Screens.h"

void Screens::showExchangeShop(engine::Node*, ShopType) {
    notYetOpen();
}
