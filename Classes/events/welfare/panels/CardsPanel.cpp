/*
 * Shows from OperateActModel how two cards stand and sends both buy buttons to the recharge page,
 * buying nothing itself.
 */
#include "events/welfare/panels/CardsPanel.h"

#include "events/welfare/OperateActModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"

CardsPanel::CardsPanel(engine::Widget* root) : WelfarePanel(root) {
    auto recharge = [] { Screens::pushVip(VipPanel::Recharge); };
    bindButtons(root, {{"Btn_Buy1", recharge}, {"Btn_Buy2", recharge}});
}

void CardsPanel::redraw() {
    constexpr int kRenewalDays = 3;
    OperateActModel* model = OperateActModel::getInstance();
    model->monthCardBought = model->extremeCardBought = false;

    const int days = model->remaday;
    setText(getRoot(), "Lab_Time", days < 0 ? "" : days == 0 ? "今日到期" : format("剩余%d天", days));
    // Button and state picture exclude each other: at 3 days or fewer, below 0 included, the
    // button shows; from 4 days on, the picture does.
    setShown(getRoot(), "Btn_Buy1", days <= kRenewalDays);
    setShown(getRoot(), "ImgState_1", days > kRenewalDays);
    setShown(getRoot(), "Btn_Buy2", !model->card2Status);
    setShown(getRoot(), "ImgState_2", model->card2Status);
}
