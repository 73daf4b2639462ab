// The interface kit's common actions and small widgets, touched by fingers.
#include "Utils/SchedulerController.h"
#include "engine/scene/Actions.h"
#include "engine/system/Files.h"
#include "engine/ui/Picture.h"
#include "engine/ui/SliderControl.h"
#include "engine/ui/Text.h"
#include "support/TempFolder.h"
#include "support/WidgetFixture.h"
#include "ui/controls/CustomScrollBar.h"
#include "ui/controls/EditBoxEx.h"
#include "ui/controls/QuantitySlideBar.h"
#include "ui/kit/ActionCreator.h"
#include "ui/text/RollNumGroup.h"
#include "ui/text/ShowFightPowerAction.h"

using namespace engine;

namespace {

class SmallWidgetsTest : public WidgetFixture {
protected:
    // The cards all start at one place, so any spread seen later comes from the card flow. A card
    // reaches 100 points to the right of its position, which decides which ones a tap can hit.
    std::vector<Node*> addCards(int count) {
        std::vector<Node*> cards;
        for (int i = 0; i < count; ++i) {
            cards.push_back(Node::create());
            cards.back()->setContentSize({100, 100});
            cards.back()->setPosition(200, 50);
            scene->addChild(cards.back(), 3);
        }
        return cards;
    }
    std::string placesOf(const std::vector<Node*>& cards) {
        std::string places;
        for (Node* card : cards)
            places += std::to_string(std::lround(card->getPositionX())) + " ";
        return places;
    }
};

// A dialog grows to full size whatever its scale was, while a button returns to its own.
TEST_F(SmallWidgetsTest, EntrancesEndAtTheirScale) {
    auto* dialog = add<Widget>("dialog", {300, 300});
    auto* button = add<Widget>("button", {300, 300});
    dialog->setScale(0.5f);
    button->setScale(0.5f);
    int done = 0;
    ActionCreator::runCommDlgAction(dialog, [&] { ++done; });
    ActionCreator::runCommBtnAction(button, nullptr);
    EXPECT_EQ(dialog->getScale(), 0);
    frames(0.08);
    // The button is caught in the middle of its first entrance. If its scale at that moment were
    // taken for its own, it would end at a wrong size.
    ActionCreator::runCommBtnAction(button, [&] { ++done; });
    frames(0.3);
    EXPECT_EQ(dialog->getScale(), 1);
    EXPECT_EQ(button->getScale(), 0.5f) << "also when it is asked for again on the way";
    EXPECT_EQ(done, 2);
}

TEST_F(SmallWidgetsTest, CardsMoveAsideForTheChosenOne) {
    auto cards = addCards(5);
    ActionCreator::runCommCardFlow(cards, 30, 100, [&](Node*, TouchEventType type, int index) {
        // The letter tells the phase by its number: + for began, . for moved, - for ended and x
        // for cancelled.
        log += std::to_string(index) + "+.-x"[static_cast<int>(type)];
    });
    EXPECT_EQ(placesOf(cards), "200 230 260 290 320 ");
    // At 265 the tap lies on the cards at 200, 230 and 260. The last of them is on top, so index 2
    // answers.
    tap({265, 100});
    EXPECT_EQ(takeLog(), "2+2-") << "later cards lie over earlier ones";
    frames(0.1);
    // The card after the chosen one goes to 260 + 100 = 360 first. The next follows to 390, again
    // 30 further on, but hasn't started yet.
    EXPECT_EQ(placesOf(cards), "200 230 260 360 320 ") << "one after another";
    frames(0.12);
    EXPECT_EQ(placesOf(cards), "200 230 260 360 390 ");

    tap({205, 100});
    frames(0.04);
    // The last card covers 390 to 490. Choosing it leaves no card to move aside, so the row closes
    // although the others are still on their way apart.
    tap({480, 100});  // the last card, before the others have arrived
    frames(1);
    EXPECT_EQ(placesOf(cards), "200 230 260 290 320 ");

    auto single = addCards(1);
    ActionCreator::runCommCardFlow(single, 30, 100, nullptr);
    EXPECT_TRUE(single[0]->getTouchListeners().empty());
}

TEST_F(SmallWidgetsTest, CardsMayGoWhileOthersMove) {
    auto cards = addCards(4);
    ActionCreator::runCommCardFlow(cards, 30, 100, nullptr);
    tap({205, 100});
    // The flow still has this card to move. It must cope with its absence and bring the rest to
    // their places.
    cards[3]->removeFromParent();
    frames(1);
    EXPECT_EQ(cards[1]->getPositionX(), 300);
}

TEST_F(SmallWidgetsTest, ThumbStaysInsideItsTrack) {
    auto* bar = CustomScrollBar::create();
    scene->addChild(bar);
    bar->initScrollBar(200);
    // The thumb is found by its order among the children, so a part added before it in the bar
    // shifts this index.
    Node* thumb = bar->getChildren()[4];
    struct Case {
        float length, percent, middle;
    };
    // Half of a track of 200 makes a thumb of 100, whose middle runs from 150 at the top to 50 at
    // the bottom. Percentages outside 0 to 100 stop at the ends. A length of 2 is cut to the whole
    // track, which leaves the middle at 100.
    for (auto& [length, percent, middle] : {Case{0.5f, 0, 150},
                                            {0.5f, -5, 150},
                                            {0.5f, 50, 100},
                                            {0.5f, 100, 50},
                                            {0.5f, 150, 50},
                                            {2, 30, 100}}) {
        bar->setScrollBarLengthPercent(length);
        bar->setScrollBarPercentY(percent);
        EXPECT_NEAR(thumb->getPositionY(), middle, 0.01) << length << " " << percent;
    }
}

TEST_F(SmallWidgetsTest, EditBoxTakesTheFieldsPlace) {
    EXPECT_EQ(EditBoxEx::create(nullptr), nullptr);
    auto* field = TextBox::create({200, 40});
    field->setPosition(400, 300);
    field->setAnchorPoint({0, 0.5f});
    field->setPasswordEnabled(true);
    field->setMaxLength(6);
    field->setFontSize(31);
    field->setTextColor({1, 2, 3});
    auto* box = EditBoxEx::create(field);
    EXPECT_EQ(box->getBoundingBox(), field->getBoundingBox());
    EXPECT_TRUE(box->isPasswordEnabled());
    EXPECT_EQ(box->getMaxLength(), 6);
    EXPECT_EQ(box->getFontSize(), 31);
    EXPECT_EQ(box->getTextColor(), (Rgb{1, 2, 3}));
    EXPECT_EQ(box->getReturnKey(), ReturnKey::Done);
    // The old field stays in existence but neither shows nor takes touches, or it would compete
    // with the box lying over it.
    EXPECT_FALSE(field->isVisible());
    EXPECT_FALSE(field->isEnabled());
}

TEST_F(SmallWidgetsTest, SliderCountsFromOneToTheMaximum) {
    auto* bar = QuantitySlideBar::create();
    scene->addChild(bar);
    auto* slider = static_cast<SliderControl*>(bar->getChildByTag(101));
    auto* total = Text::create();
    for (int max : {1, 2, 10, 99, 12345}) {
        bar->setMaxQuantity(max);
        EXPECT_EQ(bar->getCurrentQuantity(), 1);
        bar->selectMaxValue(nullptr, TouchEventType::Ended);
        EXPECT_EQ(bar->getCurrentQuantity(), max);
        slider->setValue(0.8499f);
        // The top is reached a little before the slider's end. The tolerance leaves small maximums
        // exact, as it is below one, and allows about 12 at 12345.
        EXPECT_NEAR(bar->getCurrentQuantity(), max, max * 1e-3);
    }
    bar->setMaxQuantity(10);
    bar->initDivisorText(total, 500000000);
    slider->setValue(0.5f + 0.01f);
    EXPECT_EQ(bar->getCurrentQuantity(), 6);
    // 6 times 500000000 doesn't fit into 32 bits with a sign, so the total needs a wider type.
    EXPECT_EQ(total->getString(), "3000000000");
    // Even with nothing to choose from, the quantity stays at 1 and never falls to 0.
    bar->setMaxQuantity(0);
    EXPECT_EQ(bar->getCurrentQuantity(), 1);
}

TEST_F(SmallWidgetsTest, RollingDigitsStopOnTheirNumber) {
    // A strip of ten digits, 130 points each.
    TempFolder folder;
    std::string bmp = "BM";
    // The rest of a BMP header, written as 32-bit words of a little-endian machine: a picture 1
    // wide and 1300 high with 24 bits per pixel. Each row of three bytes is padded to four, which
    // makes 5200 bytes of pixels after the 54 of the header.
    for (uint32_t number : {54 + 5200, 0, 54, 40, 1, 1300, 1 | 24 << 16, 0, 5200, 0, 0, 0, 0})
        bmp.append(reinterpret_cast<char*>(&number), 4);
    folder.write("Image/Icon/global/img_number2.png", bmp + std::string(5200, 'x'));
    Files::setSearchPaths({folder.path()});

    for (bool up : {false, true}) {
        auto* layer = Layer::create();
        scene->addChild(layer);
        auto* group = RollNumGroup::createWithGameLayer(layer, 3);
        group->setPosition({600, 300});
        std::vector<RollNum*> digits;
        // The group puts its digits into the layer, not into itself, so they are picked out from
        // among the layer's children.
        for (auto& child : layer->getChildren())
            if (auto* digit = dynamic_cast<RollNum*>(child.get())) digits.push_back(digit);
        for (auto* digit : digits)
            digit->setMoveUp(up);
        group->setRun();
        frames(3);
        group->setStop(407);
        // The digit showing is the distance its strip has moved down, in digits: 910 / 130 = 7. A
        // strip outside the range from 0 to -1300 isn't the one in view, and -1 means that none
        // is.
        auto placeOf = [](Node* digit) {
            for (auto& strip : digit->getChildren())
                if (strip->getPositionY() <= 0 && strip->getPositionY() > -1300)
                    return -strip->getPositionY() / 130;
            return -1.0f;
        };
        frames(10);
        // The first digit is the units, with the higher ones to its left. 407 therefore reads 7,
        // 0, 4 here.
        EXPECT_EQ(digits[0]->getPositionX(), 600);
        EXPECT_EQ(digits[2]->getPositionX(), 410);
        EXPECT_NEAR(placeOf(digits[0]), 7, 1e-3);
        EXPECT_NEAR(placeOf(digits[1]), 0, 1e-3);
        EXPECT_NEAR(placeOf(digits[2]), 4, 1e-3);
        // Stopping on a new number works from a standstill too, without another setRun.
        group->setStop(182);
        frames(10);
        EXPECT_NEAR(placeOf(digits[0]), 2, 1e-3);
        EXPECT_NEAR(placeOf(digits[1]), 8, 1e-3);
        EXPECT_NEAR(placeOf(digits[2]), 1, 1e-3);
        // The layer goes first; the digits' last words find nobody.
        group->setRun();
        layer->removeFromParent();
    }
}

TEST_F(SmallWidgetsTest, FightPowerRollsFromTheOldToTheNewNumber) {
    EXPECT_EQ(ShowFightPowerAction::create(1000, 1000), nullptr);
    // Held weakly, since the action removes itself from the scene when it is done and the last
    // check asks whether it has gone.
    Weak<ShowFightPowerAction> action = ShowFightPowerAction::create(95, 1203);
    scene->addChild(action.get());
    std::string shown;
    std::function<void(Node&)> read = [&](Node& node) {
        if (auto* text = dynamic_cast<Text*>(&node)) {
            shown += text->getString();
            return;  // an outline repeats it below
        }
        for (auto& child : node.getChildren())
            read(*child);
    };
    read(*action.get());
    // The old number is padded to the four digits of the new one, "0095", and the gain of 1203 -
    // 95 = 1108 follows it. Only the first part rolls.
    EXPECT_EQ(shown, "00951108");
    frames(0.7);
    shown.clear();
    read(*action.get());
    EXPECT_EQ(shown, "12031108");
    frames(2);
    EXPECT_FALSE(action);
}

TEST_F(SmallWidgetsTest, PauseFreezesWhatRanAndOnlyThat) {
    auto* frozen = Node::create();
    auto* spared = Node::create();
    auto* later = Node::create();
    for (Node* node : {frozen, spared, later})
        scene->addChild(node);
    auto move = [](Node* node) { node->runAction(moveBy(10, {1000, 0})); };
    auto places = [&] {
        std::string all;
        for (Node* node : {frozen, spared, later})
            all += std::to_string(std::lround(node->getPositionX())) + " ";
        return all;
    };
    move(frozen);
    move(spared);
    frame();
    // The node named here keeps moving, and a null in the list does no harm. What starts after
    // this call isn't paused either.
    SchedulerController::getInstance()->pauseAllTargets(0.16f, {spared, nullptr});
    move(later);
    frames(0.1);
    // The speed is 100 points a second. The frozen node has only its first frame's 2 points, while
    // the other two moved on for 0.1 s.
    EXPECT_EQ(places(), "2 12 10 ");
    // This one spares nobody, so all three stand still. The first pause would have ended 0.06 s
    // from now, yet 0.1 s later nothing has moved.
    SchedulerController::getInstance()->pauseAllTargets(0.16f);
    frames(0.1);
    EXPECT_EQ(places(), "2 12 10 ") << "the second pause starts the time anew";
    frames(0.3);
    EXPECT_GT(frozen->getPositionX(), 15) << "and resumes all of them";
    // After the resumption all go at the same speed, so the lead of about 10 points gained during
    // the first pause remains.
    EXPECT_NEAR(frozen->getPositionX() + 10, later->getPositionX(), 2);
    EXPECT_NEAR(frozen->getPositionX() + 10, spared->getPositionX(), 1);
}

}  // namespace
