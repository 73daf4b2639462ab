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
            tap(place);
            frames(pace);
        }
        return takeLog();
    }

    Panel* root = Panel::create();
    int price = 20;
};

TEST_F(DeliberateTest, WhatComesUnderATappingFingerWaitsForItToRest) {
    Widget* first = addButton("a", kHere);
    Widget* second = addButton("b", kHere);
    setDeliberate({second});
    second->setVisible(false);
    bindButton(first, [&] { log += "a", second->setVisible(true); });
    frames(1);

    for (double pace : {0.1, 0.2, 0.3, 0.4}) {
        EXPECT_EQ(tapOn(kHere, 5, pace), "a") << pace;
        frames(0.5);
        EXPECT_EQ(tapOn(kHere, 3, pace), "bbb") << "it has been read, and counts each tap";
        second->setVisible(false);
        frames(1);
    }
    // A finger that goes there has chosen it.
    second->setPosition(kElsewhere);
    tap(kHere);
    EXPECT_EQ(tapOn(kElsewhere, 2, 0.1), "abb");
}

TEST_F(DeliberateTest, WhatComesLateIsntPaidByASlowerFingerEither) {
    Widget* button = addButton("b", kHere);
    setDeliberate({button});
    button->setVisible(false);
    frames(1);
    tap(kHere);
    frames(0.65);
    button->setVisible(true);
    frames(0.05);
    EXPECT_EQ(tapOn(kHere, 1, 0.7), "");
    EXPECT_EQ(tapOn(kHere, 1, 0.7), "b");
}

TEST_F(DeliberateTest, ADearerPriceIsReadFirst) {
    Widget* button = addButton("b", kHere);
    bindButton(button, [this] { log += std::to_string(price) + " ", price *= 2; });
    setDeliberate({button}, [this] { return price; });
    frames(1);
    EXPECT_EQ(tapOn(kHere, 6, 0.3), "20 ");
    frames(0.5);
    EXPECT_EQ(tapOn(kHere, 6, 0.3), "40 ");
    bindButton(button, [this] { log += std::to_string(price) + " ", price -= 10; });
    frames(0.5);
    EXPECT_EQ(tapOn(kHere, 3, 0.1), "80 70 60 ");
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
    EXPECT_EQ(tapOn(kHere, 4, 0.2), "1212");
}

TEST_F(DeliberateTest, ADearerPriceIsReadOnWhicheverOfItsButtons) {
    setDeliberate({addButton("1", kHere), addButton("2", kElsewhere)},
                  [this] { return log.size() < 2 ? 0 : 10; });
    frames(1);
    for (Vec2 place : {kHere, kElsewhere, kHere, kElsewhere}) {
        tap(place);
        frames(0.3);
    }
    EXPECT_EQ(log, "12");
    frames(0.5);
    tap(kHere);
    EXPECT_EQ(log, "121");
}

TEST_F(DeliberateTest, WhatIsHadAgainAtTheSamePriceIsSeenFirstButNeedsNoRest) {
    bool isRevealing = false;
    Widget* button = addButton("b", kHere);
    bindButton(button, [&] {
        if (!std::exchange(isRevealing, true)) log += "b";
    });
    setDeliberate({button}, [&] { return isRevealing ? 0 : price; });
    frames(1);
    for (double pace : {0.2, 0.4, 0.45}) {
        EXPECT_EQ(tapOn(kHere, 5, pace), "b") << pace;
        isRevealing = false;
        EXPECT_EQ(tapOn(kHere, 1, 0.4), "") << "a double tap pays once";
        frames(0.15);
    }
    EXPECT_EQ(tapOn(kHere, 2, 0.3), "b");
    isRevealing = false;
    price = 30;
    EXPECT_EQ(tapOn(kHere, 6, 0.3), "") << "dearer";
}

TEST_F(DeliberateTest, AWindowThatOpensByItselfWaitsWhereverTheFingerTaps) {
    Widget* window = add<Widget>("window", kHere, root);
    window->setContentSize({400, 400});
    addButton("page", {600, 100});
    Widget* button = addButton("buy", kHere);
    button->removeFromParent(false);
    window->addChild(button);
    button->setPosition(200, 200);
    frames(1);
    for (double pace : {0.2, 0.3, 0.5, 0.7}) {
        tap({600, 100});
        awaitRestingFinger(window, {});
        frames(pace);
        EXPECT_EQ(tapOn(kHere, 4, pace), "page") << pace;
        frames(0.8);
        EXPECT_EQ(tapOn(kHere, 3, 0.1), "buybuybuy");
    }
}

}  // namespace
