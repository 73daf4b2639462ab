/*
 * Lists the reward brackets of a ranking, each with the player who leads it, and the player's own
 * place and power below. The brackets come from the panel's copy of the activity, the leaders and
 * own standing from OperateActModel, so redraw joins the two on every call. Only arrange moves the
 * list to its top, which keeps a mere redraw from doing so.
 */
#include "events/welfare/panels/FightRankPanel.h"

#include "Utils/StringFormat.h"
#include "events/welfare/OperateActModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/icons/Badges.h"
#include "ui/icons/ItemIcons.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

constexpr int kBattlePowerRanking = 2;
constexpr int kRewardPlaces = 3;
constexpr float kNameWidth = 160;

void showLeader(Widget* row, int place) {
    const auto& leaders = OperateActModel::getInstance()->topInfo;
    // Places count from 1 and the leaders' vector from 0. With 3 leaders known, place 3 reads
    // leaders[2], while place 4 hides the leader's part and returns before any lookup.
    const bool known = place >= 1 && place <= std::ssize(leaders);
    setShown(row, "Pnl_Leader", known);
    if (!known) return;
    const OPERATE_PLAYER_RANK& leader = leaders[place - 1];
    putIcon(row->need("Pnl_HeadIcon"), UIToolHeader::create(leader.petResId));
    setPlainText(row, "Lab_Name", leader.nickname, kNameWidth);
    setPicture(row, "Image_vip", format("Image/Icon/vip/btn_VIP%d.png", leader.vipLevel));
    setText(row, "Lab_Power", leader.totalAtk);
}

}  // namespace

FightRankPanel::FightRankPanel(Widget* root) : WelfarePanel(root), mList(root->need<ScrollView>("ListView")) {
    CustomScrollBar::addTo(mList);
    bindButton(root->need("Btn_Rank"), [] { Screens::pushRankTop(kBattlePowerRanking); });
}

void FightRankPanel::arrange(OPERATE_ACT_SORT_ITEM&) {
    mList->jumpToTop();
}

void FightRankPanel::redraw() {
    const auto& brackets = getActivity().tasks;
    Widget* pattern = LayoutReader::need("Image/UIProActivity/UIPlayer.ExportJson");
    fillRows(mList, pattern, brackets.size(), [&](Widget* row, int index) {
        const OPERATE_ACT_INFO_ITEM& bracket = brackets[index];
        // The medal goes by the row's position, but the leader by amount1. They agree only while
        // the tasks are in order of place and each bracket with a medal covers a single place.
        setPicture(row, "Image_rank", getMedalPath(index + 1));
        setText(row, "Lab_Rank",
                hasMedal(index + 1) ? "" : format("%d~%d", bracket.amount1, bracket.amount2));
        // A bracket is represented by its best place: one for 4 to 10 shows the player in place 4.
        showLeader(row, bracket.amount1);
        putItemsInPlaces(row, "Pnl_Item", kRewardPlaces, bracket.reward);
    });
    setText(getRoot(), "Lab_MyRank", OperateActModel::getInstance()->myTopId);
    setText(getRoot(), "Lab_MyPower", OperateActModel::getInstance()->myTotalAtk);
}

void FightRankPanel::showTime(int secondsLeft) {
    setText(getRoot(), "Lab_Time", StringFormat::convertSecToFormatTime(secondsLeft));
}
