/*
 * Pushes the VIP scene onto the director's stack, and shows the first recharge view over a given
 * parent.
 */
#include "engine/scene/Director.h"
#include "shop/vip/FirstRechargeLayer.h"
#include "shop/vip/VipScene.h"
#include "ui/Screens.h"
#include "ui/kit/AccountView.h"

void Screens::pushVip(VipPanel panel, int page) {
    engine::Director::getInstance().pushScene(VipScene::createScene(panel, page));
}

void Screens::showFirstRecharge(engine::Node* parent) {
    AccountView::show(parent, FirstRechargeLayer::create);
}
