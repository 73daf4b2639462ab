/*
 * Shows four boards in one list, filled from `RankTopModel`. Entering asks the server for the
 * boards one after another; each reply is stored in the model, which from the level board on
 * notifies this layer, and `updateSelf` then selects the wanted tab or redraws the shown one. The
 * selected tab decides which board `showBoard`, the captions, the cells and the taps read. Tabs
 * count from 0 and board types from 1, so the two are converted by one wherever they meet.
 */
#include "maincity/ranking/RankTopLayer.h"

#include "social/guild/MyGroupModel.h"
#include "ui/Kit.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/Badges.h"
#include "ui/icons/UIToolHeader.h"
#include "ui/popups/LayerCommFormation.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

// Picture widgets whose image changes with the board. Their order must match the columns of
// `kCaptions`, whose rows in turn follow the order of the tabs.
constexpr const char* kHeadings[] = {"Img_Name", "Img_Gang", "Img_Value", "Img_MyRank", "Img_MyValue"};
/// Their pictures on each board.
constexpr const char* kCaptions[][std::size(kHeadings)] = {
    {"wanjianicheng", "suoshubangpai", "dengji", "wodepaiming", "wodedengji"},
    {"wanjianicheng", "suoshubangpai", "zhandouli", "wodepaiming", "wodezhandouli"},
    {"wanjianicheng", "suoshubangpai", "zhandouli", "wodepaiming", "wodezhandouli"},
    {"bangpaimingcheng", "bangzhu", "zongzhandouli1", "wodebangpai", "zongzhandouli2"},
};

// The cast gives both branches one type, which the conditional needs. A null head skips the
// scaling and is returned as it is.
Node* createHead(const rankTopInfo& row, bool guild) {
    Node* head = guild ? static_cast<Node*>(Picture::create(MyGroupModel::getGroupIconPath(row.resId)))
                       : UIToolHeader::create(row.resId);
    if (head) head->setScale(guild ? 0.46f : 0.8f);
    return head;
}

}  // namespace

bool RankTopLayer::init(bool pushed) {
    mRoot = loadLayout(this, "Image/UINewRank/UINewRank.ExportJson", kHallBackdrop);
    // The model outlives the screen, so leaving sets it back to the level board; otherwise
    // `enterRankTop`, which chooses no board, would open on the last one set.
    LayerCommHeadInfo::addTo(this, HEAD_INFO_RANKING, [this, pushed] {
        RankTopModel::getInstance()->setCurRankTopType(RANK_LEVEL);
        // Going back is scheduled rather than done here, so the scene does not change in the
        // middle of the head's own callback.
        scheduleOnce("RankTopLayer::update", [pushed](float) { ScreenScene::goBack(pushed); });
    });

    const Own<Widget> row = takePattern(mRoot, "Pnl_Data");
    mList = LazyList::createIn(mRoot->need<Widget>("TableView_pnl"), {row->getContentSize()}, row,
                               [this](Widget* cell, int index) { setCellContent(cell, index); });
    mList->setName("List_Ranks");
    mTabs.bind(mRoot, {{"Btn_RankTop1"}, {"Btn_RankTop2"}, {"Btn_RankTop3"}, {"Btn_RankTop4"}}, [this](int) {
        showBoard();
        mList->stopScrolling();  // or the new board would glide on where the old one did
        mList->jumpToTop();
    });
    RankTopModel::getInstance()->addObserver(this);
    return true;
}

void RankTopLayer::onEnter() {
    askServer(this, [this] { mController.askForAll(); });
}

// Only changes the model; the tab follows at the next `updateSelf`. A value of 0 or less keeps the
// board already chosen, and the place must hold at least one number.
void RankTopLayer::goTo(const std::vector<int>& place) {
    if (place[0] > 0) RankTopModel::getInstance()->setCurRankTopType(static_cast<rankTopType>(place[0]));
}

void RankTopLayer::updateSelf(void*) {
    // Type 3 belongs to tab 2, hence the subtraction.
    if (const rankTopType type = RankTopModel::getInstance()->getCurRankTopType(); type != getShownType())
        mTabs.select(type - 1);
    else
        showBoard();
}

// A board that has not come yet has no rows, so the list is simply empty until its reply.
void RankTopLayer::showBoard() {
    mList->setCount(RankTopModel::getInstance()->getRankTopData(getShownType()).size());
    setCommonUI();
}

void RankTopLayer::setCommonUI() {
    for (size_t i = 0; i < std::size(kHeadings); ++i)
        setPicture(mRoot, kHeadings[i],
                   format("Image/UINewRank/image/img_%s.png", kCaptions[mTabs.getSelected()][i]));
    const rankTopMyInfo mine = RankTopModel::getInstance()->getMyRankInfo(getShownType());
    setText(mRoot, "Lab_MyRank", mine.place == 0 ? "未上榜" : std::to_string(mine.place));
    setText(mRoot, "Lab_MyValue", mine.value);
    mRoot->need<Widget>("Lab_MyValue")->setPositionX(getShownType() == RANK_LEVEL ? 526 : 536);
}

// A cell can be filled again for another board, so whatever differs between guilds and players is
// set or hidden on both paths.
void RankTopLayer::setCellContent(Widget* cell, int index) {
    const rankTopInfo& row = RankTopModel::getInstance()->getRankTopData(getShownType())[index];
    const bool guild = getShownType() == RANK_GUILD;
    showRank(cell, "Img_num", "Lab_Num", row.rank);
    putInto(cell->need<Widget>("Pnl_Head"), createHead(row, guild));

    // On the guild board the two text columns trade sources: the name column shows the guild from
    // `group`, and the second column its leader from `nickname`. This matches the last row of
    // `kCaptions`.
    setPlainText(cell, "Lab_Name", guild ? row.group : row.nickname, 190);
    setShown(cell, "Lab_Level", guild);
    setShown(cell, "Img_VIP", !guild);
    if (guild)
        setText(cell, "Lab_Level", format("Lv.%d", row.level));
    else
        setPicture(cell, "Img_VIP", format("Image/Icon/vip/btn_VIP%d.png", row.vipLevel));

    auto* gang = cell->need<Text>("Lab_Gang");
    setPlainText(gang, guild ? row.nickname : row.group, 190);
    // Grey depends on the exact wording that stands for "no guild" in the data; a change of that
    // text would turn these rows yellow.
    gang->setTextColor(!guild && row.group == "暂无帮派" ? Rgb{143, 139, 141} : Rgb{255, 233, 52});
    setText(cell, "Lab_Count", getShownType() == RANK_LEVEL ? row.level : row.totalAtk);
    // The tap keeps the index and not the row, because a new reply rebuilds the vector and would
    // leave a reference dangling.
    bindButton(cell, [this, index] { showPlayer(index); });
}

void RankTopLayer::showPlayer(int index) {
    const std::vector<rankTopInfo>& rows = RankTopModel::getInstance()->getRankTopData(getShownType());
    // Guild rows open nothing. The index is checked again because the board may have become
    // shorter since the cell was filled.
    if (getShownType() == RANK_GUILD || index >= std::ssize(rows)) return;
    const rankTopInfo& row = rows[index];
    showPopup(LayerCommFormation::create({.resID = row.resId,
                                          .name = row.nickname,
                                          .group = row.group,
                                          .level = row.level,
                                          .atk = row.totalAtk,
                                          .vipLevel = row.vipLevel,
                                          .matrixIds = row.matrixIds,
                                          .id = row.id}));
}
