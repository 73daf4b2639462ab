/*
 * Shows a hit count as digits that hang in a bone of an armature and so move with its animation.
 * The counter starts hidden, and each count from 1 upwards plays the animation of its side anew.
 */
#include "battle/hud/UIComboItem.h"

#include "battle/stage/BattleArmature.h"
#include "engine/ui/DigitText.h"

using namespace engine;

bool UIComboItem::init(bool isLeft) {
    mIsLeft = isLeft;
    mDigits = DigitText::create("0", "Image/AniCombo/normal.png", {75, 121});
    mDigits->setPosition(0, isLeft ? -15.0f : 15.0f);
    mDigits->setName("Hits");
    mArmature = loadBattleArmature("AniCombo");
    mArmature->getBone("num")->setDisplay(mDigits);
    addChild(mArmature);
    setVisible(false);
    return true;
}

void UIComboItem::setComboCount(int count) {
    mCount = count;
    setVisible(count >= 1);
    if (count < 1) return;
    mDigits->setString(std::to_string(count));
    mArmature->play(getAnimationName());
}
