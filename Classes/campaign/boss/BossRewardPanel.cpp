/*
 * Lists the damage rewards and sends the player's claims. The rows are built once and kept in
 * mRows by reward id; later events only refresh their texts, buttons and claimed marks. A claim is
 * checked against the model first, then sent, and the items appear when BOSS_GET_REWARD comes
 * back.
 */
#include "campaign/boss/BossRewardPanel.h"

#include <algorithm>

#include "Utils/StringFormat.h"
#include "campaign/boss/BossController.h"
#include "campaign/boss/BossModel.h"
#include "core/tables/DataManager.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

constexpr int kItemsInRow = 4;

const RowData* findReward(int id) {
    return DataManager::getInstance()->searchBossRewardById(id);
}

ItemCounts getItems(int id) {
    const RowData* row = findReward(id);
    return row ? parseItemCounts(row->getStringData("item")) : ItemCounts();
}

}  // namespace

bool BossRewardPanel::init() {
    if (!initPopup("Image/UI_BOSS/UI_Boss_Reward.ExportJson", "Img_di", "Btn_Close2")) return false;
    bindButton(getRoot()->need("Btn_Quick"), [this] { claim(BossController::kAllRewards); });
    initRewardListUI();
    // Works on the rows in mRows, so the list must have been built before.
    updateRewardListView();
    BossModel::getInstance()->addObserver(this);
    return true;
}

void BossRewardPanel::initRewardListUI() {
    std::vector<int> ids;
    // Only ids with a table row become rows, and updateRewardListView depends on that when it uses
    // findReward without a null check.
    for (int id = BossModel::kFirstReward; id <= BossModel::kLastReward; ++id)
        if (findReward(id)) ids.push_back(id);
    auto* list = getRoot()->need<ScrollView>("ScrollView_Reward");
    // Captures the local ids by reference, so it may run only during this method. The button's
    // callback outlives it and therefore copies the id.
    auto fill = [&](Widget* row, int index) {
        const int id = ids[index];
        mRows[id] = row;
        putItemsInPlaces(row, "pnl_prop", kItemsInRow, getItems(id));
        bindButton(row->need("Btn_Get"), [this, id] { claim(id); });
    };
    fillRows(list, takePattern(getRoot(), "Pnl_ItemList"), ids.size(), fill, 6);
    CustomScrollBar::addTo(list);
}

void BossRewardPanel::updateRewardListView() {
    const BossModel* model = BossModel::getInstance();
    const int damage = model->getState().totalDam;
    for (auto& [id, row] : mRows) {
        const int goal = findReward(id)->getIntData("damage");
        const std::string goalText = StringFormat::formatNumber(goal, false);
        setText(row, "Lab_DamageGoal", goalText);
        auto* progress = row->need<Text>("Lab_MyDamage");
        progress->setString("(" + StringFormat::formatNumber(damage, false) + "/" + goalText + ")");
        progress->setTextColor(damage >= goal ? Rgb{84, 221, 81} : Rgb{217, 46, 46});
        // The button depends on the claim alone, so it also shows below the goal; claim then
        // answers a press with a tip.
        setShown(row, "Btn_Get", !model->hasGotReward(id));
        setShown(row, "Img_GettedFlag", model->hasGotReward(id));
    }
}

void BossRewardPanel::claim(int rewardId) {
    const BossModel* model = BossModel::getInstance();
    const bool all = rewardId == BossController::kAllRewards;
    // Claiming all needs at least one reward that is reached and unclaimed; a single claim needs
    // that very one.
    if (all ? !model->canGetAnyReward() : !model->canGetReward(rewardId))
        return CustomTips::show(all ? "没有可领取的奖励" : "未达到领奖条件");
    // Remembered because the event carries no data, and showGetReward has to know which items to
    // show.
    mClaimed = rewardId;
    BossController::getInstance()->sendGetRewardMsg(rewardId);
}

void BossRewardPanel::updateSelf(void* param) {
    // Done for whichever event arrives, since main info can change the damage and a claim the
    // marks.
    updateRewardListView();
    if (eventOf(param).id == BOSS_GET_REWARD) showGetReward();
}

void BossRewardPanel::showGetReward() const {
    if (mClaimed == BossController::kAllRewards)
        CustomTips::show("领取奖励成功");
    else if (const ItemCounts items = getItems(mClaimed); !items.empty())
        PopReward::showItems(items);
}
