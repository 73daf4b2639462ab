/// What the screens of the heroes show alike, in widgets that their layouts name alike.
#pragma once

#include <string>
#include <vector>

#include "hero/HeroModel.h"

namespace engine {
class Widget;
}
class SkillIcon;

/// One of a hero's four amounts, with its names in layouts and tables.
struct HeroAttribute {
    const char* label;
    const char* name;
    const char* column;        ///< of "HERO_ADVANCED.d"
    const char* growthColumn;  ///< of "HERO_STAR.d"
    int HeroParam::*value;
    int HeroParam::*growth;
    float HeroBaseAttriParam::*before;

    /// Where it is shown several times, the labels are numbered from 1.
    std::string labelNo(int number) const { return std::string(label) + "_" + std::to_string(number); }
};

inline constexpr HeroAttribute kHeroAttributes[] = {
    {"Label_gongji", "攻击", "atk", "groAtk", &HeroParam::atk, &HeroParam::groAtk, &HeroBaseAttriParam::atk},
    {"Label_xueliang", "血量", "hp", "groHp", &HeroParam::hp, &HeroParam::groHp, &HeroBaseAttriParam::hp},
    {"Label_wufang", "物防", "pdd", "groPdd", &HeroParam::pdd, &HeroParam::groPdd, &HeroBaseAttriParam::pdd},
    {"Label_fafang", "法防", "mdd", "groMdd", &HeroParam::mdd, &HeroParam::groMdd, &HeroBaseAttriParam::mdd},
};

/// The row's pictures are numbered against the order in which they are lit.
engine::Widget* getStarImage(engine::Widget* row, int slot);
void showStars(engine::Widget* row, int stars);

/// Physical or magic: the picture "Image_gongji" alone, with its caption "Label_gongji", or both for a growth.
void showAttackIcon(engine::Widget* panel, int atkTyp);
void showAttackCaption(engine::Widget* panel, int atkTyp);
void showAttackGrowthCaption(engine::Widget* panel, int atkTyp);

/// An unknown job leaves the picture as it is; an unknown class hides it.
void showJobIcon(engine::Widget* root, const std::string& name, int jobType);
void showClassIcon(engine::Widget* root, const std::string& name, int tagTyp);

/// In place of what the holder had. Null for a skill without a row.
SkillIcon* putSkillIcon(engine::Widget* holder, int skillId);

/// The arrows beside the four amounts.
std::vector<engine::Widget*> getArrows(engine::Widget* panel);

inline constexpr char kAuraArmature[] = "Image/AniCharaparticle/AniCharaparticle.ExportJson";
/// What that armature plays behind or in front of a hero of this quality; empty for nothing.
std::string getAuraMovement(int quality, bool inFront);
