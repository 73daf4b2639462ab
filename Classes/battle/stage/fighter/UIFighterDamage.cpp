/*
 * Builds the pop-up from a table that gives each result state a word picture, a strip of digits,
 * or both. init() sets the parts in a row and sizes the node to them. Once the node is on screen,
 * the animation runs and the node removes itself at its end. preload() builds its paths with the
 * same helpers, so the names agree.
 */
#include "battle/stage/fighter/UIFighterDamage.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"
#include "engine/ui/DigitText.h"

using namespace engine;

namespace {

struct Look {
    RESULT_STATE state;
    const char* word;
    const char* digits;
};

constexpr Look kLooks[] = {
    {RESULT_HIT, nullptr, "harm"},
    {RESULT_DODGE, "dodge", nullptr},
    {RESULT_CRITICAL, "critical", "critical"},
    {RESULT_RESTRAINT, "restriction", "restriction"},
    {RESULT_BLEED, "bleed", "bleed"},
    {RESULT_BLOOD, "cure2", "cure"},
    {RESULT_POISON, "poisoning", "poisoning"},
    {RESULT_HEAL, "cure", "cure"},
    {RESULT_IMMUNE, "immune", nullptr},
};

const std::string kFolder = "Image/Fight/harm/";
constexpr Size kDigit{28, 47};
constexpr float kGap = 5;

std::string wordPicture(const Look& look) {
    return kFolder + "img_zi_" + look.word + ".png";
}

std::string digitsPicture(const Look& look) {
    return kFolder + "img_" + look.digits + "_number.png";
}

}  // namespace

void UIFighterDamage::preload() {
    for (const Look& look : kLooks) {
        if (look.word) TextureCache::load(wordPicture(look));
        if (look.digits) TextureCache::load(digitsPicture(look));
    }
}

bool UIFighterDamage::init(int value, RESULT_STATE state) {
    setPosition(0, 155);
    setAnchorPoint({0.5f, 0.5f});
    if (state == RESULT_CRITICAL || state == RESULT_RESTRAINT) mPeakScale = 2;
    const auto* look = std::find_if(std::begin(kLooks), std::end(kLooks),
                                    [state](const Look& each) { return each.state == state; });
    // An unlisted state leaves the node empty but valid.
    if (look == std::end(kLooks)) return true;

    // Starting at -5 puts the first part at 0. A word 60 wide moves right to 60, and the digits
    // begin at 65.
    float right = -kGap;
    auto append = [&](Node* part) {
        part->setAnchorPoint({0, 0});
        part->setPosition(right + kGap, (kDigit.height - part->getContentSize().height) / 2);
        right += kGap + part->getContentSize().width;
        addChild(part);
    };
    if (look->word) append(Sprite::create(wordPicture(*look)));
    if (look->digits) {
        // Widened before abs(), since the smallest int has no positive counterpart in int.
        const std::string amount = std::to_string(std::abs(int64_t{value}));
        append(DigitText::create(amount, digitsPicture(*look), kDigit));
    }
    setContentSize({right, kDigit.height});
    return true;
}

void UIFighterDamage::onEnterTransitionDidFinish() {
    // Takes 0.9 seconds in all: 0.1 + 0.05 + 0.35 + 0.4.
    runAction(sequence({scaleTo(0.1f, mPeakScale), scaleTo(0.05f, 1), delay(0.35f),
                        together({moveBy(0.4f, {0, 120}), fadeOut(0.4f)}), removeSelf()}));
}
