/*
 * Shows the model's damage ranking in a popup, with the player's own place and damage beside the
 * list. The rows hold no data of their own: the list is told only how many there are, and fillRow
 * reads each from the model by index.
 */
#include "campaign/boss/BossRankPanel.h"

#include "campaign/boss/BossModel.h"
#include "ui/Kit.h"
#include "ui/icons/Badges.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

void fillRow(Widget* row, int index) {
    // The index is not checked here. It relies on the list's count having been taken from this
    // same damRankList.
    const lastDamRank& entry = BossModel::getInstance()->getRanking().damRankList[index];
    showRank(row, "Img_RankBg", "Img_RankTxt", entry.orderNum);
    setText(row, "Lab_PlayerName", entry.name);
    setText(row, "Lab_Damg", entry.totalDam);
    if (UIToolHeader* head = putIcon(row->need("Pnl_PlayerIcon"), UIToolHeader::create(entry.resID)))
        head->setLvl(entry.level);
}

}  // namespace

bool BossRankPanel::init() {
    if (!initPopup("Image/UI_BOSS/UI_Boss_Rank.ExportJson", "Pnl_LastRank", "Btn_Close1")) return false;
    Widget* pattern = LayoutReader::need("Image/UI_BOSS/UI_BOSS_Rank_Item.ExportJson");
    mList =
        LazyList::createIn(getRoot()->need("ScrollView_RANK"), {pattern->getContentSize()}, pattern, fillRow);
    CustomScrollBar::addTo(mList);
    // Needs mList, so it follows createIn. It shows whatever ranking the model already holds.
    updateLastRankListView();
    BossModel::getInstance()->addObserver(this);
    return true;
}

void BossRankPanel::updateSelf(void* param) {
    if (eventOf(param).id == BOSS_DAMAGE_RANK) updateLastRankListView();
}

void BossRankPanel::updateLastRankListView() {
    const BossRanking& ranking = BossModel::getInstance()->getRanking();
    // Place 0 means not ranked and gets a text in place of a number.
    setText(getRoot(), "Lab_Rank",
            ranking.rankMyOrderNum > 0 ? std::to_string(ranking.rankMyOrderNum) : "未上榜");
    setText(getRoot(), "Lab_Damage1", ranking.rankMyTotalDam);
    mList->setCount(ranking.damRankList.size());
}
