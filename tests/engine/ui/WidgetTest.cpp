// What all widgets share, and the small ones: buttons, texts, boxes, switches, sliders.
#include "engine/base/Log.h"
#include "engine/input/TextInput.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/DigitText.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Picture.h"
#include "engine/ui/SliderControl.h"
#include "engine/ui/Switch.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextBox.h"
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

// Adds nothing to the fixture and only gives the tests their name. Most of them play touches and
// then compare the log, where a widget's name is followed by + when the finger comes down, . when
// it moves, - when it is lifted on the widget and x when that press is lost. takeLog() empties the
// log as it reads it, so each comparison covers only what came since the one before.
class WidgetTest : public WidgetFixture {};

TEST_F(WidgetTest, SaysWhereTheFingerWasLifted) {
    auto* button = add<Button>("a", {200, 200});
    finger(Phase::Began, {160, 160});
    EXPECT_TRUE(button->isHighlighted());
    // The move is still reported to the button where the finger went down, though it is off the
    // button and the highlight is gone. Lifted out there, it counts as "x".
    finger(Phase::Moved, {300, 300});
    EXPECT_FALSE(button->isHighlighted());
    finger(Phase::Ended, {300, 300});
    EXPECT_EQ(takeLog(), "a+a.ax");
    tap({240, 240});
    tap({260, 240});
    EXPECT_EQ(takeLog(), "a+a-");
}

// The button's middle is at (200, 150) on the stage and it sticks out of the panel on the right. A
// tap at 230 hits only the part outside, one at 180 hits button, panel and the widget below. The
// panel takes no touches itself, so it never shows in the log.
TEST_F(WidgetTest, TouchedOnlyWhereItCanBeSeenAndIsEnabled) {
    auto* below = add<Widget>("below", {150, 150});
    auto* panel = add<Panel>("panel", {100, 100});
    auto* button = add<Button>("b", {100, 50}, panel);
    panel->setTouchEnabled(false);

    tap({230, 150});
    EXPECT_EQ(takeLog(), "b+b-") << "a panel that doesn't clip shows all of the button";
    panel->setClippingEnabled(true);
    tap({230, 150});
    EXPECT_EQ(takeLog(), "");
    tap({180, 150});
    EXPECT_EQ(takeLog(), "b+b-");

    button->setSwallowTouches(false);
    tap({180, 150});
    // A touch that isn't swallowed goes on to the widget below, and both hear each phase, the
    // upper one first.
    EXPECT_EQ(takeLog(), "b+below+b-below-");
    panel->setEnabled(false);
    tap({180, 150});
    EXPECT_EQ(takeLog(), "below+below-") << "disabled with all below it";
    below->setVisible(false);
    tap({180, 150});
    EXPECT_EQ(takeLog(), "");
}

// One tap sends two events. Finger down runs the first handler, which replaces itself while
// running and still needs its local string; finger up runs the second, which takes its own widget
// off the scene and then reads the widget's name. Both the old handler and the sender have to live
// until the call returns.
TEST_F(WidgetTest, ListenerMayReplaceItselfAndEndItsWidget) {
    auto* button = add<Button>("a", {200, 200});
    button->addTouchEventListener([this](Widget* sender, TouchEventType) {
        std::string kept = "first";  // lives in the running handler
        sender->addTouchEventListener([this](Widget* sender, TouchEventType) {
            log += "second";
            sender->getParent()->removeAllChildren();
            log += sender->getName();
        });
        log += kept;
    });
    tap({200, 200});
    EXPECT_EQ(takeLog(), "firstseconda");
    EXPECT_TRUE(scene->getChildren().empty());
}

// Writes a letter for each change of look, so that a test can read their order. It holds the
// string by reference, so the string has to outlive the button. The constructor is private;
// create() passes the result of init() on to handOver().
class LoudButton : public Button {
public:
    static LoudButton* create(std::string& log) {
        auto* button = new LoudButton(log);
        return handOver(button, button->init());
    }

protected:
    void onPressStateChangedToNormal() override { mLog += "n"; }
    void onPressStateChangedToPressed() override { mLog += "p"; }
    void onPressStateChangedToDisabled() override { mLog += "d"; }

private:
    explicit LoudButton(std::string& log) : mLog(log) {}
    std::string& mLog;
};

TEST_F(WidgetTest, LookFollowsBrightAndHighlightedButNotEnabled) {
    auto* button = LoudButton::create(log);
    button->setEnabled(false);
    EXPECT_EQ(takeLog(), "");
    button->setHighlighted(true);
    button->setBright(false);
    button->setHighlighted(false);
    button->setBright(true);
    // One letter for each of the four calls: pressed, then disabled as soon as it isn't bright.
    // Letting go of the highlight while it is dull asks for the disabled look again, and bright
    // brings back normal. setEnabled(false) above wrote nothing.
    EXPECT_EQ(takeLog(), "pddn");
    EXPECT_FALSE(button->isEnabled());
}

TEST_F(WidgetTest, FindsByNameAtAnyDepth) {
    Own<Panel> root = Panel::create();
    root->setName("root");
    // A plain node between two panels: the search has to pass through what isn't a widget.
    auto* between = Node::create();
    root->addChild(between);
    auto* inner = Panel::create();
    between->addChild(inner, 0, "inner");
    auto* text = Text::create();
    inner->addChild(text, 0, "twice");
    auto* button = Button::create();
    inner->addChild(button, 0, "twice");

    EXPECT_EQ(root->find("twice"), text);
    // findChild() looks at direct children only; find() goes all the way down and gives the first
    // of two with the same name.
    EXPECT_EQ(root->findChild("twice"), nullptr);
    EXPECT_EQ(inner->findChild("twice"), text);
    EXPECT_EQ(root->find("none"), nullptr);
    EXPECT_EQ(root->need<Button>("twice"), button) << "of two with one name, the one of the kind asked for";

    std::string errors;
    setLogSink([&](const std::string& line) { errors += line + "\n"; });
    // need() never gives null here. For a missing name, or one of another kind, it logs a line and
    // returns an object that can be used like the real one.
    auto* missing = root->need<Text>("Lab_Gone");
    auto* wrong = root->need<LoadingBar>("inner");
    // The second request for the same missing name returns the same object and logs nothing, so
    // three failed requests make two lines.
    EXPECT_EQ(root->need<Text>("Lab_Gone"), missing);
    // The sink refers to the local string, so it has to be taken off before the test ends.
    setLogSink({});
    missing->setString("harmless");
    wrong->setPercent(50);
    EXPECT_NE(errors.find("root has no text Lab_Gone\n"), std::string::npos) << errors;
    EXPECT_NE(errors.find("root has no bar inner: it is a panel\n"), std::string::npos) << errors;
    EXPECT_EQ(std::count(errors.begin(), errors.end(), '\n'), 2) << errors;
    frame();
    EXPECT_EQ(missing->getString(), "harmless") << "it lives as long as the screen";
}

TEST_F(WidgetTest, CloneHasAllThatTheTemplateHas) {
    auto* item = add<Panel>("item", {30, 40});
    item->setVisible(false);
    item->setRotationSkew({180, 0});
    auto* label = Text::create("hello", "", 30);
    label->setTextColor({1, 2, 3});
    item->addChild(label, 3, "label");
    auto* button = Button::create();
    button->setTitleText("go");
    button->setBright(false);
    label->addChild(button, 0, "button");

    Widget* copy = item->clone();
    EXPECT_EQ(copy->getParent(), nullptr);
    EXPECT_EQ(copy->getPosition(), (Vec2{30, 40}));
    EXPECT_EQ(copy->getRotationSkew(), (Vec2{180, 0}));
    EXPECT_FALSE(copy->isVisible());
    auto* copiedLabel = copy->need<Text>("label");
    EXPECT_EQ(copiedLabel->getString(), "hello");
    EXPECT_EQ(copiedLabel->getTextColor(), (Rgb{1, 2, 3}));
    EXPECT_EQ(copiedLabel->getZOrder(), 3);
    EXPECT_EQ(copiedLabel->getContentSize(), label->getContentSize());
    EXPECT_EQ(copy->need<Button>("button")->getTitleText(), "go");
    EXPECT_FALSE(copy->need<Button>("button")->isBright());

    copy->setVisible(true);
    copy->setPosition(300, 300);
    copy->setRotationSkew({0, 0});
    scene->addChild(copy);
    tap({310, 390});
    // The copy has the touch listener too and logs under the name of its template. Only the copy
    // can answer, since the template is still invisible.
    EXPECT_EQ(takeLog(), "item+item-");
}

TEST_F(WidgetTest, MarginPushesAwayFromThePlaceAndBack) {
    auto* panel = add<Panel>("p", {100, 50});
    panel->setMargin({.left = 450, .top = 10, .right = 0, .bottom = 0});
    // 100 + 450 to the right and 50 − 10 down.
    EXPECT_EQ(panel->getPosition(), (Vec2{550, 40}));
    panel->setPosition(100, 40);  // where an entrance ends
    panel->setMargin({});
    // An empty margin leads back to the place from before the margin. It isn't worked out from the
    // position set in between: 100 − 450 would give −350.
    EXPECT_EQ(panel->getPosition(), (Vec2{100, 50}));
}

// No frame passes in this test: the size has to be right as soon as the string or the fixed size
// changes.
TEST_F(WidgetTest, TextKnowsItsSizeAtOnce) {
    auto* text = Text::create("你好", "", 20);
    Size two = text->getContentSize();
    EXPECT_GT(two.width, 30);
    text->setString("你好你好");
    EXPECT_GT(text->getContentSize().width, two.width * 1.8f);
    text->setContentSize({300, 0});
    EXPECT_EQ(text->getContentSize().width, 300);
    text->setString("你好\xE4\xBD");  // cut inside a character
    // An empty size ends the fixed width, so the text measures itself again. The cut character
    // must not cost the two whole ones before it their width.
    text->setContentSize({});
    EXPECT_GE(text->getContentSize().width, two.width);
}

TEST_F(WidgetTest, CheckBoxAndSwitchSpeakOnlyOfThePlayer) {
    auto* box = add<CheckBox>("", {200, 200});
    auto* toggle = add<Switch>("", {400, 200});
    // Takes away the fixture's touch listener, so that the log holds only the widgets' own events.
    // The casts give the list one type.
    for (Widget* widget : {static_cast<Widget*>(box), static_cast<Widget*>(toggle)})
        widget->addTouchEventListener(nullptr);
    box->addEventListener([this](CheckBox* sender, bool selected) {
        EXPECT_EQ(sender->isSelected(), selected);
        log += selected ? "[x]" : "[ ]";
    });
    toggle->addEventListener([this](Switch* sender, bool on) {
        EXPECT_EQ(sender->isOn(), on);
        log += on ? "on" : "off";
    });
    box->setSelected(true);
    toggle->setOn(true);
    // Setting the state from code is silent; only taps and drags speak.
    EXPECT_EQ(takeLog(), "");
    tap({200, 200});
    tap({200, 200});
    // The box was selected by code, so the first tap clears it.
    EXPECT_EQ(takeLog(), "[ ][x]");
    tap({400, 200});
    tap({400, 200});
    EXPECT_EQ(takeLog(), "offon");
    drag({400, 200}, {-95, 0});
    EXPECT_EQ(takeLog(), "off");
    // It is off since the drag before. Pushing it further that way changes nothing, so nothing is
    // told.
    drag({400, 200}, {-40, 0});
    EXPECT_EQ(takeLog(), "") << "pushed to where it is already";
}

TEST_F(WidgetTest, SliderStaysInItsAllowedRange) {
    auto* slider = add<SliderControl>("", {200, 200});
    slider->setAllowedRange(0.15f, 0.85f);
    EXPECT_FLOAT_EQ(slider->getValue(), 0.15f);
    slider->addEventListener(
        [this](SliderControl*, float value) { log += std::to_string(std::lround(value * 100)) + " "; });
    slider->addTouchEventListener(nullptr);
    drag({200, 200}, {90, 0}, 3);
    // Three steps of 30 from the middle: 50, 80, then 110 held at 85. The last step would be 140,
    // also held at 85, and an unchanged value isn't told again.
    EXPECT_EQ(takeLog(), "50 80 85 ") << "the finger may leave it";
    EXPECT_EQ(slider->getThumbPosition(), (Vec2{85, 50}));
    slider->setValue(slider->getMinimumAllowedValue());
    // Unlike the check box and the switch, the slider does tell of a value set from code.
    EXPECT_EQ(takeLog(), "15 ");
}

TEST_F(WidgetTest, TextBoxIsTypedInto) {
    auto* name = add<TextBox>("", {200, 200});
    auto* other = add<TextBox>("", {400, 200});
    for (TextBox* box : {name, other}) {
        box->addTouchEventListener(nullptr);
        box->addEventListener([this, box, name](TextBox*, TextBoxEvent event) {
            // The event's number picks its sign: + when typing starts, . for a change, - when
            // typing ends, ! for Return.
            log += (box == name ? "n" : "o") + std::string(1, "+.-!"[static_cast<int>(event)]);
        });
    }
    name->setMaxLength(3);
    name->setString("abcd");
    EXPECT_EQ(name->getString(), "abc");
    name->setString("");
    TextInput::type("nobody hears");
    EXPECT_EQ(takeLog(), "");

    tap({200, 200});
    EXPECT_TRUE(name->isTyping());
    TextInput::type("你");
    TextInput::type("好a\n");
    TextInput::type("more");
    // The limit counts characters, not bytes: this is three characters in seven bytes. "more"
    // finds the box full and raises no event, and the line break neither gets into the text nor
    // ends the typing.
    EXPECT_EQ(name->getString(), "你好a");
    TextInput::press(TextInput::Key::Backspace);
    TextInput::press(TextInput::Key::Backspace);
    EXPECT_EQ(name->getString(), "你");
    EXPECT_EQ(takeLog(), "n+n.n.n.n.");

    tap({400, 200});
    EXPECT_EQ(takeLog(), "n-o+") << "the keyboard goes over to the other box";
    TextInput::press(TextInput::Key::Return);
    // Typing ends first, then Return is told.
    EXPECT_EQ(takeLog(), "o-o!");
    tap({400, 200});
    tap({600, 400});
    EXPECT_EQ(takeLog(), "o+o-") << "a tap elsewhere ends it";
    tap({400, 200});
    other->removeFromParent();
    // Leaving the scene ends the typing just as a tap elsewhere does, and closes the keyboard.
    EXPECT_EQ(takeLog(), "o+o-");
    EXPECT_FALSE(TextInput::isOpen());
}

TEST_F(WidgetTest, DigitsTakeTheRoomOfTheirCells) {
    auto* digits = DigitText::create("1205", "", {26, 31});
    // The size comes from the cells alone: 4 × 26 = 104 wide, 31 high.
    EXPECT_EQ(digits->getContentSize(), (Size{104, 31}));
    digits->setString("7");
    EXPECT_EQ(digits->getContentSize(), (Size{26, 31}));
}

}  // namespace
