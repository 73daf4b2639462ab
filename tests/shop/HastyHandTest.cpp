// The draws and shops under a finger that taps on at one place: it pays for what could be read there, and no more.
#include "player/CardDrawSteps.h"
#include "support/InCity.h"

namespace {

constexpr int kCards = 10011, kBox = 10019, kEvent = 10027, kGoods = 12019, kBuy = 12020, kExchange = 12012;

// The helpers open a screen and return only when the thing to be tapped or its price can be seen,
// so the taps that follow meet a page that is ready.
class HastyHandTest : public InCity {
protected:
    void openBox() {
        enterBuilding(BUILDING_MARKET);
        expect("Img_Free");
    }
    void openCard() {
        enterBuilding(BUILDING_CARD_DRAW);
        expect("img_tiangang/Label_cost");
    }
    void openEvent() {
        tap("btn_xianshishenjiang");
        expectText("Label_danchou", "200");
    }
};

// Each row opens a page, rests for a second and then taps one button at a steady pace. What counts
// is how many requests went out and how much gold is gone, whatever became of the other taps.
TEST_F(HastyHandTest, PaysOnceForWhatItCouldRead) {
    const struct {
        const char* what;
        std::function<void()> open;
        const char* button;
        // Here sent includes requests made by open() itself, and gold is the total spent, not the
        // price of one tap.
        int command, taps, sent, gold;
    } kCases[] = {
        {"the card turns over, and a draw lies there", [&] { openCard(); }, "img_tiangang/Label_cost", kCards,
         16, 0, 0},
        {"the last ticket is followed by gold",
         [&] {
             // The draw tapped here counts as the first of the two sent. One more goes without
             // gold, and the rest of the 16 taps must stop before the draw that would cost some.
             openCard();
             tap("img_tiangang");
             tap("btn_kaiyici");
             watchCards(*this, "imgCard");
         },
         "btn_kaiyici", kCards, 16, 2, 0},
        {"the results of the box offer more",
         [&] {
             // The first draw is the free one of the day and the second takes the only ticket. A
             // third would cost gold, which nobody could have read before tapping.
             openBox();
             tap("Btn_Once");
             expect("Pnl_Once/Lab_Item1");
         },
         "Btn_Once", kBox, 16, 2, 0},
        {"one draw of the event", [&] { openEvent(); }, "Btn_one", kEvent, 16, 1, 200},
        {"ten draws of the event", [&] { openEvent(); }, "Btn_ten", kEvent, 16, 1, 1800},
        {"fresh goods are dearer each time",
         [&] {
             // Opening the tab sends the first list request and a refresh the second. The first
             // refresh costs 20 gold; the second tap must not buy the next one at its higher
             // price.
             enterBuilding(BUILDING_MARKET);
             tap("Btn_zahuo");
             expect("item_0");
         },
         "Btn_Refresh", kGoods, 2, 2, 20},
    };
    // Sixteen taps last about 0.6 s at the quick pace and nearly 5 s at the slow one, so a guard
    // that only blocks for a moment would fail at the second.
    for (const auto& [what, open, button, command, taps, sent, gold] : kCases)
        for (float pace : {0.04f, 0.3f}) {
            SCOPED_TRACE(std::string(what) + ", every " + std::to_string(pace) + " s");
            // Taking 999 and giving 1 leaves exactly one of each item, whatever the role had
            // before. The states are set back for each round, and the event's free draw is marked
            // as used so that its price applies from the first tap.
            start({"set?gold=9000&goldshopNum=0", R"(state?module=draws {"role":{},"today":{}})",
                   R"(state?module=market {"role":{}})",
                   R"(state?module=limited {"today":{"drewFree":true}})", "give?id=10052&amount=-999",
                   "give?id=10052&amount=1", "give?id=10062&amount=-999", "give?id=10062&amount=1",
                   "dice?seed=7"});
            // Counted before open(), which is why its own requests appear in the expected numbers.
            const int before = timesSent(command);
            open();
            pass(1);
            tapFast(button, taps, pace);
            EXPECT_EQ(timesSent(command) - before, sent);
            EXPECT_EQ(role().gold, 9000 - gold);
        }
}

/// The cards of ten draws, a hero's first.
std::string heroAndPills() {
    // One hero and nine pills make up ten cards. The hero comes first, so he covers the page while
    // the others are still to be turned.
    std::string cards = R"({"id":41001,"amount":1,"count2":12})";
    for (int i = 0; i < 9; ++i)
        cards += R"(,{"id":10011,"amount":2})";
    return R"({"newItemList":[)" + cards + "]}";
}

TEST_F(HastyHandTest, TapsAHeroAwayAndPaysForNothingThatHeCovered) {
    // Without the free draw, each further request would cost gold.
    start({"set?gold=9000", R"(state?module=limited {"today":{"drewFree":true}})"});
    openEvent();
    // The reply has to be laid ready before the tap that asks for it.
    nextReply(kEvent, heroAndPills());
    tap("Btn_ten");
    expect("Img_jixu");
    // These taps fall where the draw button lies while the hero and the turning cards are in the
    // way. They may move the show along until the tenth card is seen, but the count of requests
    // has to stay at 1.
    while (!sees("img_10/UICardPrize"))
        tapFast("btn_kaishici", 1, 0.3f);
    EXPECT_EQ(timesSent(kEvent), 1);
    // Six taps in about 1.8 s give just one more draw: the first is taken, the others are not.
    tapFast("btn_kaishici", 6, 0.3f);
    EXPECT_EQ(timesSent(kEvent), 2) << "ten more for as much need no rest, only to be there";
}

TEST_F(HastyHandTest, SeesTheLastCardBeforeMoreTicketsGo) {
    // With 100 tickets nothing but the wait for the cards holds the next draw back.
    start({"give?id=10062&amount=100"});
    openCard();
    tap("img_tiangang");
    tap("btn_kaishici");
    // Returns as the last card comes up. The first tap after it must not draw, the second may.
    watchCards(*this, "img_10");
    tapFast("btn_kaishici", 1, 0.5f);
    EXPECT_EQ(timesSent(kCards), 1);
    tapFast("btn_kaishici", 1, 0.5f);
    EXPECT_EQ(timesSent(kCards), 2);
}

// The opposite of the other tests: four goods are bought quickly, with eight taps 0.3 s apart that
// go to the goods and the buy button in turn. A guard against hasty taps must swallow none of
// them.
TEST_F(HastyHandTest, BuysOneThingAfterAnother) {
    start({"set?gold=9000&coin=9000000"});
    enterBuilding(BUILDING_MARKET);
    tap("Btn_zahuo");
    expect("item_7");
    pass(0.3f);
    // A single tap with its pace, so the rest between two different targets stays at 0.3 s.
    const auto tapNext = [this](const std::string& thing) { tapFast(thing, 1, 0.3f); };
    for (const char* item : {"item_0", "item_3", "item_4", "item_7"}) {
        tapNext(std::string(item) + "/Btn_Item");
        tapNext("Btn_Buy");
    }
    EXPECT_EQ(timesSent(kBuy), 4);
}

/// He waits to see what his tap did, and taps there again.
TEST_F(HastyHandTest, GetsNothingElseWhenItIsCalm) {
    // Here the pace is slow enough for the player to see the result, so no guard against haste can
    // help: after the first tap, the place itself must offer nothing that pays.
    const struct {
        const char* what;
        std::function<void()> open;
        const char* button;
        int command, gold;
    } kCases[] = {
        {"a free draw", [&] { enterBuilding(BUILDING_CARD_DRAW); }, "img_disha/Label_cost", kCards, 0},
        {"the grocery",
         [&] {
             enterBuilding(BUILDING_MARKET);
             tap("Btn_zahuo");
             tap("item_0/Btn_Item");
         },
         "Btn_Buy", kBuy, 20},
        {"the shards' exchange",
         [&] {
             enterBuilding(BUILDING_MARKET);
             tap("Btn_Exchange");
             tap("item_0/Btn_Item");
         },
         "Btn_Buy", kBuy, 0},
        {"the furnace's shop",
         [&] {
             enterBuilding(BUILDING_REFINERY);
             tap("Button_Shop_1");
             tap("item_0/Btn_Item");
         },
         "Btn_Buy", kExchange, 0},
    };
    for (const auto& [what, open, button, command, gold] : kCases) {
        SCOPED_TRACE(what);
        // The draws and the market begin afresh, and item 10063 is taken away completely, so it
        // can't pay for a second draw unnoticed.
        start({"set?gold=9000&coin=900000", R"(state?module=draws {"role":{},"today":{}})",
               R"(state?module=market {"role":{}})", "give?id=10063&amount=-999"});
        const int before = timesSent(command);
        open();
        pass(1);
        // Three taps spread over more than two seconds, of which only the first may send the
        // command.
        tapFast(button, 3, 0.9f);
        EXPECT_EQ(timesSent(command) - before, 1);
        EXPECT_EQ(role().gold, 9000 - gold);
        // None of the rows costs silver, so a changed sum would mean that something else was
        // bought.
        EXPECT_EQ(role().coin, 900000);
    }
}

}  // namespace
