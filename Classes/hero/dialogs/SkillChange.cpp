/*
 * Compares the skill columns of two advance rows; an old id below 1 means Opened, so 0 becoming
 * 305 opens skill 305.
 */
#include "hero/dialogs/SkillChange.h"

#include "core/tables/RowData.h"

SkillChange getSkillUpdateParam(const RowData& before, const RowData& after) {
    SkillChange change;
    for (const char* column : {"atkID", "a_sklID", "p1_sklID", "p2_sklID", "p3_sklID"}) {
        const int old = before.getIntData(column), now = after.getIntData(column);
        if (old != now) change = {old < 1 ? SkillChange::Opened : SkillChange::Strengthened, now};
    }
    return change;
}
