#include "ui/Screens.h"

#include "ui/CustomTips.h"

namespace {

void showNotYetOpen() {
    CustomTips::show("该功能暂未开放");
}

}  // namespace

void Screens::pushVip(VipPanel, int) {
    showNotYetOpen();
}

void Screens::buyMore(COMMON_BUY_TYPE) {
    showNotYetOpen();
}
