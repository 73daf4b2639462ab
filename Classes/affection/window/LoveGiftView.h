/// The affection window's list of gifts: a tap gives one, a held button one after another.
#pragma once

#include <optional>

#include "affection/window/LoveHeroView.h"

namespace engine {
class ScrollView;
}

class LoveGiftView {
public:
    LoveGiftView(LoveStage& stage, LoveHeroView& hero);

    void initGiftList();
    void enterGift();
    void exitGift();
    /// Forgets the finger on a gift without sending anything.
    void stopGiving();

    /// The counts of all rows; their order stays.
    void updataGiftList();
    void onGiftSent();
    void onGiftBought();

    engine::ScrollView* getList() const;

private:
    struct Press {
        int giftId;
        int petId;
        bool holdRepeating = false;
        int count = 0;
    };

    /// Remembers it as the effect of the gift's class.
    int getGiftToHeroGoodWill(int itemId);
    void addGiftList();
    void updataGiftListItemById(int giftId);
    void onGiftSend(engine::TouchEventType type, int giftId);
    void onAddGiftSendCount();
    void onGiftBuyBtn(int giftId);

    LoveStage& mStage;
    LoveHeroView& mHero;
    SlidingWidget mBoard;
    std::array<int, 3> mClassEffects{};  ///< good, ordinary, bad
    std::optional<Press> mPress;
    int mSendCount = 0;
    ItemCount mBought;
};
