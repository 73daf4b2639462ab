// What costs something under a finger that taps faster than anybody reads.
#include "ui/kit/Deliberate.h"

#include "engine/ui/Panel.h"
#include "support/WidgetFixture.h"
#include "ui/controls/ButtonUtils.h"

using namespace engine;

namespace {

constexpr Vec2 kHere{100, 100}, kElsewhere{300, 100};

class DeliberateTest : public WidgetFixture {
protected:
    DeliberateTest() { scene->addChild(root); }

    Widget* addButton(const std::string& name, Vec2 place) {
        auto* button = add<Widget>(name, place, root);
        button->setContentSize({80, 80});
        bindButton(button, [this, name] { log += name; });
        return button;
    }
    /// So many taps, so many seconds from one to the next.
    std::string tapOn(Vec2 place, int times, double pace) {
        for (int i = 0; i < times; ++i) {
            hastyTap(place);
            frames(pace - 0.04);
        }
        return takeLog();
    }

    Panel* root = Panel::create();
    int price = 20;
};

TEST_F(DeliberateTest, ADoubleClickPaysOnceAndEveryOtherTapCounts) {
    setDeliberate({addButton("b", kHere)});
    frames(1);
    const struct {
        int taps;
        double pace;
        const char* heard;
    } cases[] = {{2, 0.1, "b"}, {2, 0.4, "b"}, {5, 0.2, "bbb"}, {3, 0.6, "bbb"}};
    for (auto& c : cases) {
        EXPECT_EQ(tapOn(kHere, c.taps, c.pace), c.heard) << c.taps << " at " << c.pace;
        frames(1);
    }
}

TEST_F(DeliberateTest, OnlyWhatHeHasntHadWaitsForATappingFingerToRest) {
    Widget *first = addButton("a", kHere), *second = addButton("b", kHere);
    setDeliberate({second});
    second->setVisible(false);
    bindButton(first, [&] { log += "a", first->setVisible(false), second->setVisible(true); });
    frames(1);
    for (double pace : {0.1, 0.2, 0.4}) {
        EXPECT_EQ(tapOn(kHere, 6, pace), "a") << pace;
        frames(0.5);
        EXPECT_EQ(tapOn(kHere, 1, pace), "b");
        first->setVisible(true), second->setVisible(false);
        frames(1);
        EXPECT_EQ(tapOn(kHere, 6, 0.3), "abb") << "had before, it only has to be there again";
        first->setVisible(true), second->setVisible(false);
        setDeliberate({second});
        frames(1);
    }
    // A finger that goes there has chosen it.
    second->setPosition(kElsewhere);
    tapOn(kHere, 1, 0.3);
    EXPECT_EQ(tapOn(kElsewhere, 1, 0.1), "b");
}

TEST_F(DeliberateTest, WhatWasCoveredIsAsNewAsWhatHasCome) {
    Widget *offer = addButton("b", kHere), *cover = addButton("a", kHere);
    setDeliberate({offer});
    bindButton(cover, [&] { log += "a", cover->setVisible(false); });
    frames(1);
    EXPECT_EQ(tapOn(kHere, 6, 0.3), "a");
    frames(0.5);
    EXPECT_EQ(tapOn(kHere, 3, 0.3), "bb");
    cover->setVisible(true);
    frames(1);
    EXPECT_EQ(tapOn(kHere, 5, 0.3), "abb") << "had before";
}

TEST_F(DeliberateTest, APriceThatRisesBehindAWindowIsReadWhenThatHasGone) {
    Widget *button = addButton("b", kHere), *result = addButton("r", kHere);
    result->setVisible(false);
    bindButton(button, [&] { log += "b", price *= 2, result->setVisible(true); });
    bindButton(result, [&] { log += "r", result->setVisible(false); });
    setDeliberate({button}, [this] { return price; });
    frames(1);
    tapOn(kHere, 1, 1);
    EXPECT_EQ(tapOn(kHere, 5, 0.1), "r") << "it has gone for less than half a second";
    EXPECT_EQ(tapOn(kHere, 4, 0.1), "b");
}

TEST_F(DeliberateTest, OtherGoodsOrAnotherKindOfPaymentIsWhatHeHasntHad) {
    int card = 1;
    Widget* button = addButton("b", kHere);
    bindButton(button, [&] { log += card ? "card " : "gold ", card = 0; });
    setDeliberate({button}, [&] { return Offer(card ? 0 : price, card); });
    frames(1);
    EXPECT_EQ(tapOn(kHere, 8, 0.3), "card ");
    frames(0.5);
    EXPECT_EQ(tapOn(kHere, 3, 0.3), "gold gold ");
}

TEST_F(DeliberateTest, ADearerPriceIsReadForHalfASecondHoweverTheFingerTaps) {
    Widget* button = addButton("b", kHere);
    bindButton(button, [this] { log += std::to_string(price) + " ", price *= 2; });
    setDeliberate({button}, [this] { return price; });
    frames(1);
    EXPECT_EQ(tapOn(kHere, 9, 0.1), "20 40 ");
    frames(1);
    EXPECT_EQ(tapOn(kHere, 3, 0.6), "80 160 320 ");
    bindButton(button, [this] { log += std::to_string(price) + " ", price -= 10; });
    frames(1);
    EXPECT_EQ(tapOn(kHere, 3, 0.1), "640 630 ");
}

TEST_F(DeliberateTest, WhatWasPressedBeforeItCouldBeReadIsntPaidWhenTheFingerIsLifted) {
    bool isRevealing = true;
    setDeliberate({addButton("b", kHere)}, [&] { return isRevealing ? -1 : price; });
    const auto pressAndReveal = [&] {
        frames(1);
        director.getTouches().add(Phase::Began, 0, kHere);
        frames(1);
        isRevealing = false;
        finger(Phase::Ended, kHere);
        return takeLog();
    };
    EXPECT_EQ(pressAndReveal(), "");
    EXPECT_EQ(tapOn(kHere, 7, 0.1), "b") << "half a second later it counts";
    isRevealing = true;
    EXPECT_EQ(pressAndReveal(), "");
    frames(0.3);
    EXPECT_EQ(tapOn(kHere, 1, 0.1), "b") << "he knows the price";
}

TEST_F(DeliberateTest, ButtonsThatTakeTurnsAreOne) {
    Widget *one = addButton("1", kHere), *other = addButton("2", kHere);
    const auto change = [=] {
        one->setVisible(!one->isVisible());
        other->setVisible(!one->isVisible());
    };
    other->setVisible(false);
    for (Widget* button : {one, other})
        bindButton(button, [=, this] { log += button->getName(), change(); });
    setDeliberate({one, other});
    frames(1);
    EXPECT_EQ(tapOn(kHere, 7, 0.3), "1212");
}

}  // namespace
