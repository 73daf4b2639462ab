/// An opened treasure box: ten cards, of which the player turns some for free and more for gold.
#pragma once

#include <array>

#include "Utils/ItemCount.h"
#include "modes/maze/MazeDraw.h"
#include "modes/maze/MazeRecords.h"
#include "ui/kit/PopupLayer.h"

class MazeCardPanel : public PopupLayer {
public:
    /// All cards lie face down.
    static MazeCardPanel* create(int boxId) { return engine::create<MazeCardPanel>(boxId); }
    bool init(int boxId);

    /// A new box: shows all prizes for a moment, and shuffles them.
    void showPrizes();
    /// One that was left unfinished.
    void showDrawn(const std::vector<ChoosedItem>& cards);
    void showResult(const ChoosedItemReward& card);

private:
    using PopupLayer::init;
    static constexpr int kCards = 10;

    struct Card {
        engine::Widget* back = nullptr;
        engine::Widget* face = nullptr;
    };

    void setChooseCardFreeCount(int drawsUsed);
    void onChooseCard(int pos);
    void baozangClose();
    /// Null for a place that there isn't.
    const Card* putPrize(int pos, ItemCount prize);
    void shuffle();

    std::array<Card, kCards> mCards;
    int mBoxId = 0;
    MazeDraw mNextDraw;
    int mDrawPrice = 0;  ///< of the draw that was asked for
    bool mCardsBusy = false;
};
