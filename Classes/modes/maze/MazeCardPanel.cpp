#include "modes/maze/MazeCardPanel.h"

#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Actions.h"
#include "modes/maze/MazeController.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/icons/UICardPrize.h"
#include "ui/kit/ActionCreator.h"

using namespace engine;

namespace {

constexpr float kCardScale = 0.5f;
constexpr float kTurning = 0.4f;
constexpr float kLooking = 2.0f;
constexpr float kShuffling = 1.0f;

void turnOver(Widget* from, Widget* to) {
    from->runAction(
        together({scaleTo(kTurning, -kCardScale, kCardScale), sequence({delay(kTurning / 2), hide()})}));
    to->setScaleX(0);
    to->runAction(together({scaleTo(kTurning, kCardScale), sequence({delay(kTurning / 2), show()})}));
}

}  // namespace

bool MazeCardPanel::init(int boxId) {
    if (!initPopup("Image/UIMaze/UIMaze_Choose.ExportJson")) return false;
    mBoxId = boxId;
    Widget* root = getRoot();
    std::vector<Widget*> backs;
    for (int pos = 0; pos < kCards; ++pos) {
        const std::string name = format("Img_card%d", pos + 1);
        mCards[pos] = {root->need(name), root->need(name + "_0")};
        mCards[pos].face->setVisible(false);
        bindButton(mCards[pos].back, [this, pos] { onChooseCard(pos); });
        backs.push_back(mCards[pos].back);
    }
    setDeliberate(backs, [this] { return mNextDraw.price; });
    setShown(root, "Pnl_tips", false);
    bindButtons(root, {{"Btn_close", [this] { baozangClose(); }},
                       {"Btn_quxiao", [root] { setShown(root, "Pnl_tips", false); }},
                       {"Btn_queren", [root] {
                            setShown(root, "Pnl_tips", false);
                            MazeController::getInstance()->onOpenBoxEnd();
                        }}});
    setChooseCardFreeCount(0);
    return true;
}

void MazeCardPanel::setChooseCardFreeCount(int drawsUsed) {
    mNextDraw = MazeDraw::after(drawsUsed, DataManager::getInstance()->searchMazeBoxById(mBoxId));
    setShown(getRoot(), "Pnl_free", mNextDraw.kind == MazeDraw::Free);
    setShown(getRoot(), "Pnl_gold", mNextDraw.kind == MazeDraw::Paid);
    setShown(getRoot(), "Lab_up", mNextDraw.kind == MazeDraw::None);
    setText(getRoot()->need("Pnl_free"), "Lab_num", mNextDraw.freeLeft);
    setText(getRoot()->need("Pnl_gold"), "Lab_num", mNextDraw.price);
}

const MazeCardPanel::Card* MazeCardPanel::putPrize(int pos, ItemCount prize) {
    if (pos < 0 || pos >= kCards) return nullptr;
    auto* picture = UICardPrize::create(prize.id);
    picture->setCardCount(prize.count);
    picture->setCardName(getItemName(prize.id));
    putInto(mCards[pos].face, picture);
    return &mCards[pos];
}

void MazeCardPanel::showPrizes() {
    const RowData* box = DataManager::getInstance()->searchMazeBoxById(mBoxId);
    if (!box) return;
    const ItemCounts prizes = parseItemCounts(box->getStringData("boxItem"));
    for (int pos = 0; pos < kCards; ++pos) {
        if (pos < std::ssize(prizes)) putPrize(pos, prizes[pos]);
        turnOver(mCards[pos].back, mCards[pos].face);
    }
    auto turnDown = [this] {
        for (const Card& card : mCards)
            turnOver(card.face, card.back);
    };
    mCardsBusy = true;
    runAction(
        sequence({delay(kTurning + kLooking), call(turnDown), delay(kTurning), call([this] { shuffle(); }),
                  delay(kShuffling), call([this] { mCardsBusy = false; })}));
}

void MazeCardPanel::shuffle() {
    const Vec2 middle = getRoot()->need("Pnl_draw")->getContentSize().middle();
    for (const Card& card : mCards)
        card.back->runAction(sequence(
            {delay(0.2f), moveTo(0.4f, middle), delay(0.2f), moveTo(0.2f, card.back->getPosition())}));
}

void MazeCardPanel::showDrawn(const std::vector<ChoosedItem>& cards) {
    setChooseCardFreeCount(static_cast<int>(cards.size()));
    for (const ChoosedItem& drawn : cards)
        if (const Card* card = putPrize(drawn.pos, {drawn.id, drawn.count})) {
            card->back->setVisible(false);
            card->face->setVisible(true);
        }
}

void MazeCardPanel::onChooseCard(int pos) {
    // One at a time: the price of a second one isn't known yet.
    if (mCardsBusy || mNextDraw.kind == MazeDraw::None || isRequestPending(MazeController::kOpenMapBox))
        return;
    if (!checkGold(mNextDraw.price)) return;
    mDrawPrice = mNextDraw.price;
    MazeController::getInstance()->onOpenMapBox(mBoxId, pos);
}

void MazeCardPanel::showResult(const ChoosedItemReward& drawn) {
    if (const int price = std::exchange(mDrawPrice, 0); price >= 1)
        TalkingData::onPurchase("开藏宝图抽奖", 1, price);
    setChooseCardFreeCount(drawn.openCount);
    if (const Card* card = putPrize(drawn.pos, {drawn.drawItemId, drawn.drawItemCount})) {
        card->back->setTouchEnabled(false);
        turnOver(card->back, card->face);
    }
}

void MazeCardPanel::baozangClose() {
    if (mNextDraw.kind != MazeDraw::Free) return MazeController::getInstance()->onOpenBoxEnd();
    setShown(getRoot(), "Pnl_tips", true);
    ActionCreator::runCommDlgAction(getRoot()->need("Pnl_tips/img_tips"), nullptr);
}
