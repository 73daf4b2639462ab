/*
 * Turns buff changes into marks on the fighter's view. Additions are handled before removals, and
 * a lasting mark is found by buff type, not by id, so several buffs of one type share it.
 */
#include "battle/stage/fighter/UIBuffDelegate.h"

#include "battle/rules/Fighter.h"
#include "battle/stage/fighter/UIBuff.h"
#include "battle/stage/fighter/UIFighter.h"

void UIBuffDelegate::updateBuff(const BuffUpdateParam& update) {
    for (const BuffInfo& buff : update.added) {
        if (buff.constancyEffectResId > 0 && !isUIBuffExist(buff.bufTyp))
            if (UIBuff* mark = addMark(buff, false)) mMarks.push_back(mark);
        // Not kept in mMarks: it removes itself once played, and a kept pointer would outlive it.
        if (buff.onceEffectResId > 0) addMark(buff, true);
    }
    const Fighter* fighter = mView.getFighterData(false);
    for (const BuffInfo& buff : update.removed) {
        UIBuff* mark = isUIBuffExist(buff.bufTyp);
        // When one of two buffs of a type ends, the mark stays while the rules still hold the
        // other. Without fighter data it goes.
        if (!mark || (fighter && fighter->hasBuff(BUFF_TYPE(buff.bufTyp)))) continue;
        std::erase(mMarks, mark);
        mark->removeFromParent();
    }
}

UIBuff* UIBuffDelegate::addMark(const BuffInfo& buff, bool once) {
    const bool mirror = (once ? buff.onceFlip : buff.circleFlip) && mView.getSide() == SIDE_MINE;
    const int resId = once ? buff.onceEffectResId : buff.constancyEffectResId;
    UIBuff* mark = UIBuff::create(buff.buffID, buff.bufTyp, resId, once, mirror);
    if (mark) mView.addChild(mark, 5);
    return mark;
}

void UIBuffDelegate::removeAllBuff() {
    for (UIBuff* mark : std::exchange(mMarks, {}))
        mark->removeFromParent();
}

UIBuff* UIBuffDelegate::isUIBuffExist(int type) const {
    for (UIBuff* mark : mMarks)
        if (mark->getBuffType() == type) return mark;
    return nullptr;
}
