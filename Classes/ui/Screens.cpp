#include "ui/Screens.h"

#include "ui/CustomTips.h"

namespace {

void showNotYetOpen() {
    CustomTips::show("该功能暂未开放");
}

}  // namespace

void Screens::enterActivity() {
    showNotYetOpen();
}

void Screens::enterBoss() {
    showNotYetOpen();
}

void Screens::enterCampaign() {
    showNotYetOpen();
}

void Screens::enterJoinGroup() {
    showNotYetOpen();
}

void Screens::enterLove() {
    showNotYetOpen();
}

void Screens::enterMaze() {
    showNotYetOpen();
}

void Screens::enterMyGroup() {
    showNotYetOpen();
}

void Screens::enterPvp() {
    showNotYetOpen();
}

void Screens::enterRefinery() {
    showNotYetOpen();
}

void Screens::enterShop() {
    showNotYetOpen();
}

void Screens::enterTakeCard() {
    showNotYetOpen();
}

void Screens::enterTower() {
    showNotYetOpen();
}

void Screens::pushVip(VipPanel, int) {
    showNotYetOpen();
}

void Screens::buyMore(COMMON_BUY_TYPE) {
    showNotYetOpen();
}
