// When a draw waits for the player: what the red dots of the city's inn and market follow.
#include "core/LocalTimer.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "shop/draw/TakeCardController.h"
#include "shop/draw/TakeCardModel.h"
#include "shop/market/ShopController.h"
#include "shop/market/ShopModel.h"
#include "support/Possessions.h"

namespace {

constexpr int kNow = 1700000000;

// The fixture puts the clock under the test's hand, so time moves only where a test steps it, and
// it observes both models, so their event numbers can be read with takeEvents(). Answers are
// handed straight to the controllers.
class FreeDrawTest : public Possessions {
protected:
    FreeDrawTest() {
        engine::Clock::takeByHand(kNow);
        LocalTimer::getInstance()->startTimer(kNow);
        TakeCardModel::getInstance()->addObserver(this);
        ShopModel::getInstance()->addObserver(this);
    }
    ~FreeDrawTest() override {
        ShopModel::getInstance()->removeObserver(this);
        engine::Clock::letRun();
    }

    // Feeds one made-up answer 10010 to the controller, which fills both countdowns and the count
    // of free coin draws at once.
    void draws(int coinSeconds, int freeCount, int goldSeconds) {
        answer(TakeCardController::getInstance(), 10010,
               R"({"coindraw":{"seconds":)" + std::to_string(coinSeconds) + R"(,"freecount":)" +
                   std::to_string(freeCount) + R"(},"golddraw":{"seconds":)" + std::to_string(goldSeconds) +
                   "}}");
    }
    // Steps second by second with a frame after each, so whatever ticks with the frames sees each
    // second; one single step would be a leap, as in the background case below.
    void pass(int seconds) {
        for (int i = 0; i < seconds; ++i) {
            engine::Clock::step(1);
            engine::Director::getInstance().frame(false);
        }
    }

    TakeCardModel* cards = TakeCardModel::getInstance();
    ShopModel* shop = ShopModel::getInstance();
};

using Events = std::vector<int>;

// The coin draw needs both a finished countdown and a free draw left, so 0 s with 0 left isn't
// free. The gold draw needs only its countdown at 0, as the last case shows. Event 3 comes before
// 0 only when something is free.
TEST_F(FreeDrawTest, ACardIsFreeWhenItsCountdownIsOver) {
    const struct {
        int coinSeconds, freeCount, goldSeconds, free;
        Events events;
    } cases[] = {
        {0, 3, 3600, 1, {3, 0}},
        {0, 0, 3600, 0, {0}},
        {60, 3, 3600, 0, {0}},
        {60, 0, 0, 1, {3, 0}},
    };
    EXPECT_EQ(cards->getloaded(), 0);
    for (const auto& one : cases) {
        draws(one.coinSeconds, one.freeCount, one.goldSeconds);
        EXPECT_EQ(cards->gethaveFreeTakeCard(), one.free);
        EXPECT_EQ(takeEvents(), one.events);
    }
    EXPECT_EQ(cards->getloaded(), 1);
}

TEST_F(FreeDrawTest, TheSecondAfterTheLastTellsOfAFreeCard) {
    // Three ticks bring 3 s down to 0, and each sends just event 2. The free card is told by the
    // fourth tick, the first that finds the countdown already at 0.
    draws(3, 2, 100);
    takeEvents();
    for (int i = 0; i < 3; ++i)
        cards->timeTick(1);
    EXPECT_EQ(takeEvents(), (Events{2, 2, 2}));
    EXPECT_EQ(cards->getcoinCardSeconds(), 0);
    cards->timeTick(1);
    EXPECT_EQ(takeEvents(), (Events{3, 2}));
    EXPECT_EQ(cards->gethaveFreeTakeCard(), 1);
}

TEST_F(FreeDrawTest, TheGoldCardBecomesFreeByItself) {
    // With no free coin draws left, only the gold countdown can make a card free. After 4 of 5 s
    // it isn't; 7 s in all cover the end and the extra second that tells of it.
    draws(0, 0, 5);
    pass(4);
    EXPECT_EQ(cards->gethaveFreeTakeCard(), 0);
    pass(3);
    EXPECT_EQ(cards->gethaveFreeTakeCard(), 1);

    // A new answer takes the free card back, as both countdowns start again.
    draws(20, 0, 100);
    EXPECT_EQ(cards->gethaveFreeTakeCard(), 0);
    // The leap of 500 s passes both countdowns without a frame between, yet two seconds of frames
    // must be enough to catch up: the time left follows the clock, not the number of ticks.
    engine::Clock::step(500);  // the game was in the background
    pass(2);
    EXPECT_EQ(cards->getcoinCardSeconds(), 0);
    EXPECT_EQ(cards->gethaveFreeTakeCard(), 1);
}

TEST_F(FreeDrawTest, TheMarketsBoxTellsOnceItIsFree) {
    // In this answer "freecount" works as the seconds until the box is free: with 5 the flag is
    // still down, and after 7 s it is up.
    answer(ShopController::getInstance(), 10024, R"({"freecount":5})");
    EXPECT_FALSE(shop->getIsShowFlag());
    EXPECT_EQ(takeEvents(), Events{4});
    pass(7);
    EXPECT_TRUE(shop->getIsShowFlag());
    EXPECT_EQ(takeEvents(), Events{10087});

    // With 0 the box is free at once, without a tick, and 10087 goes out before 4.
    answer(ShopController::getInstance(), 10024, R"({"freecount":0})");
    EXPECT_TRUE(shop->getIsFree());
    EXPECT_EQ(takeEvents(), (Events{10087, 4}));
}

}  // namespace
