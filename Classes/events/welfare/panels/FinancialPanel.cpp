/*
 * Sells a plan once and shows a grid of what it pays at each level. The purchase and the claims go
 * out through OperateActController; nothing is marked as bought or claimed here. The new state
 * appears when redraw reads buyTyp5 and OperateActRules::getState again.
 */
#include "events/welfare/panels/FinancialPanel.h"

#include "events/welfare/OperateActController.h"
#include "events/welfare/OperateActModel.h"
#include "events/welfare/OperateActRules.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

// Checks the VIP level before the gold, so a player below the needed level is offered the way to
// raise it and his gold isn't looked at. The request goes out only when both checks pass.
void buyPlan(Node* asker) {
    if (!OperateActRules::mayBuyPlan()) {
        CustomPop::confirm(asker, "VIP2才能购买，是否提升特权", [] { Screens::pushVip(VipPanel::Recharge); });
    } else if (checkGold(OperateActRules::getPlanPrice())) {
        OperateActController::getInstance()->BuyOprateFinancial();
    }
}

}  // namespace

FinancialPanel::FinancialPanel(Widget* root) : WelfarePanel(root), mGrid(root->need<ScrollView>("SV_Grown")) {
    CustomScrollBar::addTo(mGrid);
    setText(root, "Lab_PlanPrice", OperateActRules::getPlanPrice());
    bindButton(root->need("Btn_Buy"), [root] { buyPlan(root); });
    setDeliberate({root->need("Btn_Buy")});
}

void FinancialPanel::redraw() {
    const bool bought = OperateActModel::getInstance()->buyTyp5;
    setShown(getRoot(), "state", bought);
    setShown(getRoot(), "Btn_Buy", !bought);
    fillGrid(mGrid, {{120, 140}, 3}, getActivity().tasks.size(),
             [this](int index) { return createCell(index); });
}

Widget* FinancialPanel::createCell(int index) const {
    const OPERATE_ACT_INFO_ITEM& task = getActivity().tasks[index];
    Widget* cell = LayoutReader::need("Image/UIProActivity/UIProGrown.ExportJson");
    cell->setName(format("layer%d", index));
    setText(cell, "Lab_Level", format("%d级", task.amount1));
    // A task without a reward, or whose reward yields no icon, keeps only its level text: there is
    // nothing to press or to mask.
    UIToolHeader* icon = task.reward.empty() ? nullptr : putItemIcon(cell->need("Pnl_Item"), task.reward[0]);
    if (!icon) return cell;

    icon->setName("icon");
    const auto state = OperateActRules::getState(getActivity(), task);
    // Three looks: a claimable level gets the effect and a button, a met one that can't be claimed
    // gets the mask, and one not yet met stays a bare icon. Only the first is bound to a claim
    // here.
    if (state.claimable) {
        icon->showEquipEffe();
        // The id is copied because the button outlives this call, and the next fill overwrites the
        // activity that the task reference points into.
        bindButton(icon, [id = task.id] { OperateActController::getInstance()->getOprateActtask(id); });
    } else if (state.met) {
        icon->setMaskFlag(true, true);
    }
    return cell;
}
