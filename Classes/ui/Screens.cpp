#include "ui/Screens.h"

#include "ui/CustomTips.h"

void Screens::notYetOpen() {
    CustomTips::show("该功能暂未开放");
}
