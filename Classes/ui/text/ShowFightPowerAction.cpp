/*
 * Plays a short animation from one number to another and then removes itself. Both numbers become
 * strings of equal length, and one label is made for each character of the old one. A scheduled
 * step turns all labels on together for about half a second; then the new string is put in, the
 * number swells and shrinks, and the whole node rises and fades.
 */
#include "ui/text/ShowFightPowerAction.h"

#include <cstdlib>

#include "Utils/DisplayConstants.h"
#include "Utils/DisplayUtils.h"
#include "Utils/ResourceUtils.h"
#include "engine/scene/Actions.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"

namespace {

const std::string kRoll = "ShowFightPowerAction::roll";
// A fixed step from digit to digit, so the row keeps its places while the characters change.
constexpr float kDigitWidth = 23;

engine::Picture* picture(const char* file) {
    return engine::Picture::create(ResourceUtils::getIconGlobalPath(file));
}

}  // namespace

ShowFightPowerAction* ShowFightPowerAction::create(int oldPower, int newPower) {
    if (oldPower == newPower) return nullptr;
    auto* action = new ShowFightPowerAction;
    return engine::handOver(action, action->initWithPower(oldPower, newPower));
}

// Division rounds towards zero, so negative numbers end the loop too: -120 gives 3.
int ShowFightPowerAction::getNumLength(int number) {
    int length = 0;
    for (; number != 0; number /= 10)
        ++length;
    return length;
}

// Expects two different numbers, which create() has made sure of. 950 and 1200 become "0950" and
// "1200", so that one index means the same place in both strings.
bool ShowFightPowerAction::initWithPower(int oldPower, int newPower) {
    int length = std::max(getNumLength(oldPower), getNumLength(newPower));
    // The wider type lets std::abs take even the smallest int, whose positive counterpart doesn't
    // fit an int.
    for (auto [power, digits] : {std::pair{oldPower, &mOld}, std::pair{newPower, &mNew}}) {
        *digits = std::to_string(std::abs(static_cast<int64_t>(power)));
        // The min keeps the unsigned subtraction from wrapping round below zero.
        digits->insert(0, length - std::min<size_t>(length, digits->size()), '0');
    }

    auto* back = picture("img_zhandouli2.png");
    back->setPosition(back->getContentSize().middle());
    setContentSize(back->getContentSize());
    addChild(back);

    // Has to come before the change is placed, since that reads the position and width of
    // mNumbers. Four digits are 92 wide, so the change is put 92 + 100 + 10 = 202 to the right of
    // the number's position.
    makeNumbers();
    auto* change = makeChange(newPower - oldPower, getContentSize().height);
    change->setPosition(
        mNumbers->getPosition() +
        engine::Vec2{mNumbers->getContentSize().width + change->getContentSize().width / 2 + 10, 0});
    addChild(change);
    schedule(kRoll, [this](float seconds) { roll(seconds); }, {.interval = 0.05f});
    return true;
}

// The sign of the difference shows only in the arrow and the colours; the text is its absolute
// value.
engine::Node* ShowFightPowerAction::makeChange(int difference, float height) {
    bool rises = difference > 0;
    auto* change = engine::Node::create();
    change->setContentSize({200, height});
    change->setAnchorPoint({0, 0.5f});

    auto* arrow = picture(rises ? "img_up.png" : "img_down.png");
    arrow->setAnchorPoint({0, 0.5f});
    arrow->setPosition(10, height / 2);
    change->addChild(arrow);

    auto* text = engine::Text::create(std::to_string(std::abs(difference)), kCommonFont, 30);
    text->setName("difference");
    text->setAnchorPoint({0, 0.5f});
    text->setPosition(arrow->getPosition() + engine::Vec2{arrow->getContentSize().width / 2 + 10, 0});
    text->setTextColor(rises ? engine::Rgb{86, 255, 63} : engine::Rgb{255, 55, 55});
    setTextAddStroke(text, rises ? engine::Rgb{43, 75, 19} : engine::Rgb{90, 35, 25}, 3);
    change->addChild(text);
    return change;
}

// The labels belong to mNumbers as children; mDigits only points to them, leftmost first, in the
// order of the strings' characters.
void ShowFightPowerAction::makeNumbers() {
    mNumbers = engine::Node::create();
    mNumbers->setContentSize({kDigitWidth * static_cast<float>(mOld.size()), 0});
    mNumbers->setAnchorPoint({0, 0.5f});
    mNumbers->setPosition(getContentSize().middle());
    addChild(mNumbers, 1);
    for (size_t i = 0; i < mOld.size(); ++i) {
        auto* digit = engine::Text::create(mOld.substr(i, 1), kCommonFont, 30);
        digit->setAnchorPoint({0, 0.5f});
        digit->setPosition(5 + kDigitWidth * static_cast<float>(i), 0);
        digit->setTextColor({232, 222, 181});
        mNumbers->addChild(digit);
        mDigits.push_back(digit);
    }
}

// Each step moves every digit on by one, 9 back to 0, whatever the new number is; the true digits
// come only with showResult().
void ShowFightPowerAction::roll(float seconds) {
    mRolled += seconds;
    if (mRolled > 0.5f) return showResult();
    for (auto* digit : mDigits)
        digit->setString(std::string(1, digit->getString() == "9" ? '0' : digit->getString()[0] + 1));
}

// Stops the rolling first, or a later step would turn the final digits on again.
void ShowFightPowerAction::showResult() {
    unschedule(kRoll);
    for (size_t i = 0; i < mDigits.size(); ++i) {
        mDigits[i]->setString(mNew.substr(i, 1));
        setTextAddStroke(mDigits[i], {125, 63, 28}, 3);
    }
    using namespace engine;
    // Scaling runs on the number alone, 0.2 seconds each way; its last step starts the one-second
    // farewell on the whole node, arrow included.
    mNumbers->runAction(
        sequence({easeSineOut(scaleTo(0.2f, 2)), easeSineIn(scaleTo(0.2f, 1)), call([this] {
                      runAction(sequence({together({fadeOut(1), moveBy(1, {0, 100})}), removeSelf()}));
                  })}));
}
