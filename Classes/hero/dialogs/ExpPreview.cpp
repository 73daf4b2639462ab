/*
 * Carries experience across level boundaries by the hero experience table; a missing row counts as
 * a need of 0.
 */
#include "hero/dialogs/ExpPreview.h"

#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"

int ExpPreview::getNeed() const {
    const RowData* row = DataManager::getInstance()->searchHeroExp(level);
    return row ? std::max(0, row->getIntData("heroExp")) : 0;
}

bool ExpPreview::isFull() const {
    return getNeed() == 0 || (level >= highestLevel && exp >= getNeed() - 1);
}

// With needs of 100 and 150, 90 plus 60 becomes 50 in the next level; at the highest level exp
// stops at need - 1.
void ExpPreview::calExp(int gained) {
    exp = clampToInt(int64_t{exp} + gained);
    for (; getNeed() > 0 && exp >= getNeed() && level < highestLevel; ++level)
        exp -= getNeed();
    exp = std::min(exp, std::max(0, getNeed() - 1));
}
