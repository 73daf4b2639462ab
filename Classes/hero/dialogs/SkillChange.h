/// What an advance did to a hero's skills.
#pragma once

class RowData;

struct SkillChange {
    enum Kind { None, Opened, Strengthened };

    Kind kind = None;
    int skillId = -1;
};

/// From two rows of "HERO_ADVANCED.d"; of several skills that differ, the last.
SkillChange getSkillUpdateParam(const RowData& before, const RowData& after);
