// What opens over the arena: the two lists of rewards, the top ranks, and the rise after a won battle.
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "modes/arena/PvpController.h"
#include "modes/arena/PvpLayer.h"
#include "modes/arena/PvpModel.h"
#include "modes/arena/PvpRules.h"
#include "ui/Kit.h"
#include "ui/icons/Badges.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Armatures.h"
#include "ui/popups/LayerCommFormation.h"
#include "ui/popups/PopReward.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

// An id that startGuide() takes, used in setFightEnd().
constexpr int kGuideRankRise = 10049;
constexpr int kWinsOfADay = 10;
constexpr char kRewardList[] = "ListView_RewardList";
constexpr char kRiseLight[] = "armaturGood";

PvpModel& model() {
    return *PvpModel::getInstance();
}

// Fills one row for each reward, in the order of `rewards`, and leaves to `fill` what differs
// between the two lists. The row callback holds `rewards` and `fill` by reference, and
// addVictoryRewardList() passes a temporary, so the rows have to be filled before this returns.
void fillRewardRows(Widget* panel, const std::string& layout, const std::vector<PVP_REWARD_ITEM>& rewards,
                    const std::function<void(Widget*, const PVP_REWARD_ITEM&)>& fill) {
    auto* list = panel->need<ScrollView>(kRewardList);
    fillRows(list, LayoutReader::need(layout), rewards.size(), [&](Widget* row, int index) {
        // The count runs up before it is used, so the first item goes into Panel_reward_1. An item
        // for which the row has no such panel is left out.
        int place = 0;
        for (ItemCount item : rewards[index].itemList)
            if (Widget* holder = row->find(format("Panel_reward_%d", ++place))) putItemIcon(holder, item);
        fill(row, rewards[index]);
    });
    list->jumpToTop();
}

// `line` picks one of the board's two sets of labels, 1 or 2. With `places` below 1 the number and
// the arrow are hidden, and just the rank stays.
void showRise(Widget* board, int line, int rank, int places) {
    setText(board, format("Label_rank_%d", line), rank);
    auto* label = board->need<Text>(format("Label_up_%d", line));
    label->setString(std::to_string(places));
    label->setVisible(places >= 1);
    Widget* arrow = board->need(format("Image_up_%d", line));
    arrow->setVisible(places >= 1);
    // Ten points up and ten down, half a second each, so the arrow ends each round where it began.
    arrow->runAction(repeatForever(sequence({moveBy(0.5f, {0, 10}), moveBy(0.5f, {0, -10})})));
}

// The widget turns transparent at once, and show() comes before the fade because a widget that the
// layout keeps hidden would otherwise stay so. The whole takes `seconds` plus 0.4.
void appearAfter(Widget* widget, float seconds) {
    widget->setOpacity(0);
    widget->runAction(sequence({delay(seconds), show(), fadeIn(0.4f)}));
}

}  // namespace

void PvpLayer::initPanels() {
    mRankRewards = mRoot->need("Panel_RankReward");
    mVictoryRewards = mRoot->need("Panel_VictoryReward");
    mRanking = mRoot->need("Panel_RankingList");
    // The handlers keep `panel` by value, since the loop's variable is gone when they run.
    for (Widget* panel : {mRankRewards, mVictoryRewards, mRanking})
        bindButton(panel->need("Button_close"), [this, panel] {
            panel->setVisible(false);
            setVictoryRewardTips();
        });
    for (Widget* panel : {mRankRewards, mVictoryRewards})
        CustomScrollBar::addTo(panel->need<ScrollView>(kRewardList));
    bindButtons(mRoot, {{"Button_details", [this] { openRankRewards(); }},
                        {"Button_reward", [this] { openVictoryRewards(); }}});

    const Own<Widget> pattern = LayoutReader::need("Image/UIPvp/UIPvp_RankingList.ExportJson");
    // A row looks its player up in rankList when it is filled, so the list's count must follow
    // each change of rankList, as addRankingList() sees to.
    auto fill = [](Widget* row, int index) {
        // The first three rows take their medal from the rank that the server sent. Later rows
        // pass index + 1, so index 3 passes 4 and can't take a top rank's medal, even if pvporder
        // says otherwise. The number on the label is pvporder in both cases.
        const PVP_PLAYER_DATA& player = model().rankList[index];
        showRank(row, "Image_rank_1", "Label_rank", index < kTopRanks ? player.pvporder : index + 1,
                 player.pvporder);
        fillPlayer(row, player);
        setText(row, "Label_rank_2", player.atk);
    };
    mRankingList = LazyList::createIn(mRanking->need("ListView_RankingList"), {pattern->getContentSize()},
                                      pattern, fill);
    CustomScrollBar::addTo(mRankingList);
}

// One flag for each panel, in the order that goTo() reads: rewards by rank, rewards for wins, top
// ranks.
std::vector<int> PvpLayer::getPlace() const {
    return {mRankRewards->isVisible(), mVictoryRewards->isVisible(), mRanking->isVisible()};
}

// `place` needs three entries, for at() throws on fewer. The first two panels draw on what the
// model holds and open at once. The third needs a rankList, so this asks the server for one, and
// addRankingList() does the opening.
void PvpLayer::goTo(const std::vector<int>& place) {
    if (place.at(0)) openRankRewards();
    if (place.at(1)) openVictoryRewards();
    if (place.at(2)) PvpController::getInstance()->getRank();
}

void PvpLayer::openPanel(Widget* panel) {
    panel->setVisible(true);
    ActionCreator::runCommDlgAction(panel->need("Image_di"), nullptr);
}

// --- players

void PvpLayer::showRank(Widget* root, const std::string& medal, const std::string& label, int place,
                        int number) {
    ::showRank(root, medal, label, place);
    // Comes second, so that the label ends up with `number` whatever the call above wrote there.
    setText(root, label, number);
}

// The tap handler keeps its own copy of the player, because a new reply replaces the model's lists
// while the row may still be on the screen.
void PvpLayer::fillPlayer(Widget* row, const PVP_PLAYER_DATA& player) {
    Widget* holder = row->need("Panel_hero");
    if (UIToolHeader* head = putIcon(holder, UIToolHeader::create(player.resID))) head->setLvl(player.level);
    bindButton(holder, [player] { showPopup(LayerCommFormation::create(player)); });
    setPlainText(row, "Label_name", player.name, 220);
}

// Needs rankList to be filled already, for the count and the rows come from it. The list goes back
// to the top, as the old position means nothing among new players.
void PvpLayer::addRankingList() {
    openPanel(mRanking);
    setText(mRanking, "Label_MyRanking", model().pvporder);
    setText(mRanking, "Lab_TopRanking", model().bestorder);
    mRankingList->setCount(model().rankList.size());
    mRankingList->jumpToTop();
}

// --- rewards

void PvpLayer::openRankRewards() {
    openPanel(mRankRewards);
    auto fill = [](Widget* row, const PVP_REWARD_ITEM& reward) {
        // A medal goes to a row for a single rank among the first three. With top and bot both 2
        // the row gets one, while a row from 4 to 10 passes place 0, hides the picture and reads
        // "4~10".
        const bool hasMedal = reward.top == reward.bot && reward.bot <= kTopRanks;
        showRank(row, "Image_rank_1", "Label_rank_2", hasMedal ? reward.bot : 0, reward.bot);
        setShown(row, "Image_rank_1", hasMedal);
        if (reward.top != reward.bot) setText(row, "Label_rank_2", format("%d~%d", reward.top, reward.bot));
    };
    fillRewardRows(mRankRewards, "Image/UIPvp/UIPvp_RankReward.ExportJson", model().rankRewards, fill);
}

void PvpLayer::openVictoryRewards() {
    openPanel(mVictoryRewards);
    addVictoryRewardList();
}

// Builds the rows from the model's present state, so it has to run again before a claimed reward
// changes its look and its place.
void PvpLayer::addVictoryRewardList() {
    setText(mVictoryRewards, "Label_Win_1", format("胜场 %d/%d", model().pvpdaycount, kWinsOfADay));
    auto fill = [this](Widget* row, const PVP_REWARD_ITEM& reward) {
        const PVP_REWARD_STATE state = model().getState(reward);
        setPicture(row, "Image_number", format("Image/Icon/global/img_icon_leiji_%d.png", reward.bot));
        setShown(row, "Image_get_2", state == PVP_CLAIMED);
        Widget* button = row->need("Button_get_1");
        // The index comes from the reward and not from the row, since the rows are sorted by
        // state. `bot` counts from 1 and rewardflag from 0: the button of reward 3 claims index 2.
        bindButton(button, [this, index = reward.bot - 1] { claim(index); });
        // A claimed reward loses its button to Image_get_2. One not yet earned keeps the button,
        // but it can't be used.
        button->setVisible(state != PVP_CLAIMED);
        setUsable(button, state == PVP_CLAIMABLE);
    };
    fillRewardRows(mVictoryRewards, "Image/UIPvp/UIPvp_VictoryReward.ExportJson",
                   model().getSortedVictoryRewards(), fill);
}

// One claim at a time: a second one would overwrite mClaimIndex, and the first reply would then be
// put down to the wrong reward.
void PvpLayer::claim(int index) {
    if (PvpController::getInstance()->isPrizePending()) return;
    mClaimIndex = index;
    PvpController::getInstance()->getPvpPrize(index);
}

// Shows what parsePvpPrizeData() left in the model, so it has to run before another claim's reply
// replaces that. Gold and coins are listed when there is at least one.
void PvpLayer::showPopReward() {
    std::vector<PopRewardItem> items;
    if (model().prizeGold >= 1) items.push_back(PopRewardItem_Gold(model().prizeGold));
    if (model().prizeCoin >= 1) items.push_back(PopRewardItem_Coin(model().prizeCoin));
    for (ItemCount item : model().prizeList)
        items.push_back(PopRewardItem::fromItem(item));
    PopReward::show(std::move(items));
}

// --- the rise

void PvpLayer::setFightEnd() {
    // Who has been passed since still hears of his new best rank, and of the gold for it.
    if (model().curOrderInc < 1 && model().bestOrderInc < 1) return;
    GuideManager::getInstance()->startGuide(kGuideRankRise);
    Widget* panel = mRoot->need("Panel_fight");
    Widget* caption = panel->need("Image_MyRanking");
    panel->setVisible(true);
    // The light is added at each showing and gets a name, by which `close` finds and removes it.
    // Otherwise the lights would pile up on the caption.
    addCaptionLight(caption, "Anipaiming", 10)->setName(kRiseLight);

    Widget* board = panel->need("Image_di");
    showRise(board, 1, model().pvporder, model().curOrderInc);
    showRise(board, 2, model().bestorder, model().bestOrderInc);
    setText(panel, "Label_silver", model().rewardGold);

    const bool isPaid = model().rewardGold >= 1;
    appearAfter(board, 0.3f);
    // The panel with the gold is brought in only when there is some, after the board has finished
    // its fade.
    if (isPaid) appearAfter(panel->need("Panel_Ranking"), 0.7f);
    auto close = [=] {
        caption->removeChild(caption->getChildByName(kRiseLight));
        panel->setVisible(false);
    };
    // The last argument is the moment when the last fade ends: 0.3 + 0.4 = 0.7 for the board
    // alone, 0.7 + 0.4 = 1.1 with the gold.
    ActionCreator::inviteTap(panel, panel->need("Image_back"), close, isPaid ? 1.1f : 0.7f);
}
