/// Keeps the marks on a fighter's view in step with its buffs: one lasting mark for each type.
#pragma once

#include <vector>

#include "battle/rules/FightTypes.h"

class UIBuff;
class UIFighter;

class UIBuffDelegate {
public:
    explicit UIBuffDelegate(UIFighter& view) : mView(view) {}

    void updateBuff(const BuffUpdateParam& update);
    void removeAllBuff();
    /// The lasting mark of that type, or null.
    UIBuff* isUIBuffExist(int type) const;

private:
    UIBuff* addMark(const BuffInfo& buff, bool once);

    UIFighter& mView;
    std::vector<UIBuff*> mMarks;  // children of the view
};
