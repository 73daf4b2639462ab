/*
 * Draws the month's rewards as a grid from `LayerSignModel` and turns taps on the days into
 * requests. On opening it shows what the model already holds, and asks for a new list if there is
 * none or the day has changed. Replies reach the model through `LayerSignController`, and the
 * model's events come back to `updateSelf`: a loaded list rebuilds the grid, while a signed day
 * redraws only the cells it touched and shows the rewards. A position counted from 0 ties together
 * the cell's name, the model's list and the request.
 */
#include "maincity/sign/LayerSign.h"

#include "Utils/ResourceUtils.h"
#include "core/MainModel.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "maincity/sign/LayerSignController.h"
#include "maincity/sign/LayerSignModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/LayerGameRules.h"
#include "ui/popups/LayerGetCard.h"
#include "ui/popups/PopReward.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

constexpr int kColumns = 5;
// Distance from one cell to the next, both across and down.
constexpr float kPitch = 125;

std::string signPicture(const std::string& name) {
    return "Image/Icon/sign/" + name + ".png";
}

// Must run before `showState`, which finds the shade by its name and decides whether it is
// visible.
void addVipBadge(UIToolHeader* cell, const LayerSignParam& day) {
    const Vec2 corner = cell->getContentSize().middle() * 1.5f;
    Picture* badge = addPicture(cell, signPicture("img_sign_di"), corner, 5);
    badge->setRotation(45);
    const Vec2 middle = badge->getContentSize().middle();
    // The two pictures meet near the middle: this one ends 5 to the right of it, and the next
    // begins 2 to the left, so they overlap by 7.
    addPicture(badge, signPicture(format("img_sign_v%d", day.vipLevel)), middle + Vec2{5, 0}, 2)
        ->setAnchorPoint({1, 0.5f});
    addPicture(badge, signPicture(format("img_bet_%d", day.rewardBet)), middle - Vec2{2, 0}, 2)
        ->setAnchorPoint({0, 0.5f});

    // Order 6 puts the shade above the badge, which has 5.
    Picture* shade = addPicture(cell, signPicture("img_sign_di_zhezhao"), corner, 6);
    shade->setRotation(45);
    shade->setName("MaskIconMask");
}

// Runs again on cells already drawn, so it takes off the marks of the former state before adding
// the new one, and sets effect, mask and tips for every state.
void showState(UIToolHeader* cell, int stat) {
    for (auto [name, markedStat] :
         {std::pair{"buqian", LayerSignParam::kMissed}, {"jixulingqu", LayerSignParam::kBonusLeft}}) {
        cell->removeChild(cell->getChildByName(name));
        if (stat != markedStat) continue;
        const std::string path = ResourceUtils::getIconGlobalPath(format("img_%s.png", name));
        addPicture(cell, path, cell->getContentSize().middle(), 5)->setName(name);
    }
    if (stat == LayerSignParam::kSignable)
        cell->showEquipEffe();
    else
        cell->removeEquipEffe();

    const bool done = stat == LayerSignParam::kSigned;
    cell->setMaskFlag(done, true);
    // Only cells with a VIP badge have this shade.
    if (Node* shade = cell->getChildByName("MaskIconMask")) shade->setVisible(done);
    // A day that a tap does nothing to tells what it brings.
    cell->setTipsEnabled(stat != LayerSignParam::kSignable && stat != LayerSignParam::kMissed &&
                         stat != LayerSignParam::kBonusLeft);
    cell->setTouchEnabled(true);
}

void offerToMakeUp(int position, Node* asker) {
    // The price is read once, so the sum the dialog names is also the one checked on confirming,
    // even if a reply changes the model's price meanwhile.
    const int price = LayerSignModel::getInstance()->getPrice();
    auto onOk = [=] {
        if (checkGold(price)) LayerSignController::getInstance()->sendSignRecvice(position);
    };
    CustomPop::confirm(asker, format("是否花费%d金币进行补签", price), onOk);
}

// Looks the day up at the time of the tap, so the cell acts on the current state and not on the
// one it was built with. States without a case send nothing.
void onDayClicked(int position, Node* asker) {
    const LayerSignParam* day = LayerSignModel::getInstance()->getDay(position);
    if (!day) return;
    switch (day->stat) {
        case LayerSignParam::kMissed:
            return offerToMakeUp(position, asker);
        case LayerSignParam::kBonusLeft:
            // With a bonus for VIP 3, a player at VIP 2 only gets the hint, while one at VIP 3
            // falls through to the same request as an ordinary signing.
            if (day->hasVipBonus() && MainModel::getInstance()->getMainParam().vipLevel < day->vipLevel)
                return CustomTips::show(format("VIP%d可补领VIP奖励", day->vipLevel));
            [[fallthrough]];
        case LayerSignParam::kSignable:
            return LayerSignController::getInstance()->sendSignRecvice(position);
    }
}

}  // namespace

bool LayerSign::init() {
    if (!initPopup("Image/UISign/UISign.ExportJson", "Image_di", "Button_Close")) return false;
    bindButtons(getRoot(),
                {{"Button_Help", [] { showPopup(LayerGameRules::create(RULES_SIGN), stacking::kRules); }},
                 {"Img_Hero", [] {}}});
    mGrid = getRoot()->need<ScrollView>("ScrollView_Sign");
    CustomScrollBar::addTo(mGrid, getRoot()->need<Widget>("Pnl_Bar"));
    initScrollView();
    LayerSignModel* model = LayerSignModel::getInstance();
    // `look` stands first because it also records this visit; behind the other test it would be
    // skipped whenever no month is loaded.
    if (model->look() || model->getMoon() < 1) LayerSignController::getInstance()->sendGetSignList();
    return true;
}

void LayerSign::onEnter() {
    LayerSignModel::getInstance()->addObserver(this);
    MainModel::getInstance()->addObserver(this);
}

// The models are reached only while they exist, since this window may leave the scene after they
// are gone.
void LayerSign::onExit() {
    if (LayerSignModel::exists()) LayerSignModel::getInstance()->removeObserver(this);
    if (MainModel::exists()) MainModel::getInstance()->removeObserver(this);
}

void LayerSign::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    // The other sender is `MainModel`: whatever its event, the list is asked for again.
    if (event.sender != LayerSignModel::getInstance())
        return LayerSignController::getInstance()->sendGetSignList();
    if (event.id == SIGN_LIST_LOADED) return initScrollView();

    const SignResult& result = LayerSignModel::getInstance()->getResult();
    // `makeUpPrice` is set only when a missed day was made up, so ordinary signings are not
    // reported as purchases.
    if (result.makeUpPrice) TalkingData::onPurchase("补签", 1, *result.makeUpPrice);
    showMonth();
    // Either position may be -1 when the reply names no such day; `getDay` then gives null and
    // nothing is redrawn.
    changSignPanelListItem(result.signedPos);
    changSignPanelListItem(result.signedPos2);
    showPopReward();
}

std::vector<int> LayerSign::getPlace() const {
    return {getScrolledAway(mGrid)};
}

void LayerSign::goTo(const std::vector<int>& place) {
    scrollAway(mGrid, place[0]);
}

void LayerSign::initScrollView() {
    // Without a month there is nothing to draw yet; `SIGN_LIST_LOADED` leads back here once the
    // reply has come.
    if (LayerSignModel::getInstance()->getMoon() < 1) return;
    showMonth();
    setSignPanelList();
    setGetHeroInfo();
}

void LayerSign::showMonth() {
    const LayerSignModel* model = LayerSignModel::getInstance();
    setPicture(getRoot(), "img_month", signPicture(format("img_month_%d", model->getMoon())));
    setShown(getRoot(), "img_month", true);
    setText(getRoot(), "sign_count", model->getStep());
}

void LayerSign::setSignPanelList() {
    const std::vector<LayerSignParam>& days = LayerSignModel::getInstance()->getDayList();
    // Rounds up so that a last, partly filled row counts: 31 days give 35 / 5 = 7 rows, 30 days
    // give 34 / 5 = 6.
    const int rows = (static_cast<int>(days.size()) + kColumns - 1) / kColumns;
    const Size view = mGrid->getContentSize();
    // Seven rows need 125 * 7 + 10 = 885. The height never falls below the view's, so a short
    // month still starts at the top edge.
    const float height = std::max(kPitch * rows + 10, view.height);
    // Must be asked before the children are removed. Only the first fill jumps to the top; a
    // refresh does not.
    const bool first = mGrid->getInnerContainer()->getChildren().empty();
    mGrid->getInnerContainer()->removeAllChildren();
    mGrid->setInnerContainerSize({view.width, height});
    if (first) mGrid->jumpToTop();

    for (int position = 0; position < std::ssize(days); ++position) {
        const LayerSignParam& day = days[position];
        UIToolHeader* cell = day.templateId > 0 ? createItemIcon({day.templateId, day.amount}) : nullptr;
        // A day without an icon leaves a gap, since row and column come from the position and not
        // from the cells added.
        if (!cell) continue;
        const int row = position / kColumns, column = position % kColumns;
        cell->setAnchorPoint({0, 0});
        // Heights count from the bottom, hence the subtraction. Position 7 is row 1, column 2: x =
        // 125 * 2 + 25 = 275, and with a height of 885, y = 885 - 115 - 125 = 645.
        cell->setPosition(kPitch * column + 25, height - 115 - kPitch * row);
        cell->setName(format("icon%d", position));
        if (day.hasVipBonus()) addVipBadge(cell, day);
        showState(cell, day.stat);
        bindButton(cell, [this, position] { onDayClicked(position, this); });
        mGrid->addChild(cell);
    }
    scrollToToday(rows);
}

// Takes the last day that has come and scrolls only when it differs from the one remembered in
// `mToday`, so a reload on the same day leaves the view alone.
void LayerSign::scrollToToday(int rows) {
    int today = 0;
    for (const LayerSignParam& day : LayerSignModel::getInstance()->getDayList())
        if (day.hasCome()) today = day.day;
    // Whoever makes up an earlier day wants to see his stamp there.
    if (std::exchange(mToday, today) == today) return;
    // Days count from 1. Day 15 gives row 2 and stays there; day 16 gives row 3 and is moved on to
    // 4, so later days scroll one row further.
    int row = (today - 1) / kColumns;
    if (row >= 3) ++row;
    mGrid->scrollToPercentVertical(100 * share(row, rows), 0.5f);
}

// Does nothing when the day is unknown or has no cell, as with a day whose icon could not be made.
void LayerSign::changSignPanelListItem(int position) {
    const LayerSignParam* day = LayerSignModel::getInstance()->getDay(position);
    auto* cell =
        dynamic_cast<UIToolHeader*>(mGrid->getInnerContainer()->getChildByName(format("icon%d", position)));
    if (day && cell) showState(cell, day->stat);
}

void LayerSign::setGetHeroInfo() {
    const LayerSignModel* model = LayerSignModel::getInstance();
    const int heroId = model->getShowHeroId();
    const RowData* row = DataManager::getInstance()->searchToolById(heroId);
    if (!row) return;
    auto* panel = getRoot()->need<Widget>("Img_Hero");
    setText(panel, "Lab_Name", row->getStringData("itemName"));
    setText(panel, "Lab_TipsGet", model->getShowHeroAmount());

    // Exactly one of the three pictures shows: owned wins over any count of fragments, and
    // otherwise the count decides. With 30 of 80 it is `Img_Recruit`, from 80 on `Img_Get`.
    const bool owned = HeroModel::getInstance()->searchHeroByTemplateId(heroId);
    const int chips = ToolModel::getInstance()->searchHeroDebrisNum(heroId);
    const int needed = ToolModel::getInstance()->searchHeroDebrisMaxNum(heroId);
    setShown(panel, "Img_Have", owned);
    setShown(panel, "Img_Recruit", !owned && chips < needed);
    setShown(panel, "Img_Get", !owned && chips >= needed);
    setText(panel, "Lab_Count", format("(%d/%d)", chips, needed));

    auto* stage = panel->need<Widget>("Pnl_Hero");
    // This method runs for each loaded list; the named figure is kept so that a second one is not
    // laid over it.
    if (stage->getChildByName("pSkelFighter")) return;
    auto* figure = SpineAnimation::createFighterWithResId(row->getIntData("resId"));
    figure->setPosition(stage->getContentSize().width / 2, 0);
    figure->setAnimation(0, "wait", true);
    stage->addChild(figure, 1, "pSkelFighter");
}

void LayerSign::showPopReward() {
    const SignResult& result = LayerSignModel::getInstance()->getResult();
    std::vector<PopRewardItem> rewards;
    for (const auto& [id, count] : result.gains)
        rewards.push_back(PopRewardItem_Tool(count, id));
    if (result.addgold > 0) rewards.push_back(PopRewardItem_Gold(result.addgold));
    // `coinGain` is a difference and may be zero or negative; then no coin entry is shown.
    if (result.coinGain > 0) rewards.push_back(PopRewardItem_Coin(result.coinGain));
    if (rewards.empty()) return;
    // `petId` is copied because `result` refers into the model, where the next reply overwrites it
    // before the popup may have called back.
    PopReward::show(std::move(rewards), [petId = result.petId](PopReward*, PopRewardEventType) {
        if (petId > 0) showPopup(LayerGetCard::create(petId, false, 1, nullptr));
    });
}
