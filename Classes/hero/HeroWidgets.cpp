/*
 * Fills the widgets that several hero screens share, finding them by the names in their layouts.
 * Types and qualities count from 1 and are turned into indexes of small picture or name tables,
 * with a range check before the job, class and aura tables are read.
 */
#include "hero/HeroWidgets.h"

#include "Utils/ResourceUtils.h"
#include "ui/Kit.h"
#include "ui/icons/SkillIcon.h"

using namespace engine;

namespace {

constexpr int kPhysical = 1;

}  // namespace

// Slot 0, the first to be lit, is the picture with the highest number: with six stars slot 0 gives
// Image_star_5_5 and slot 5 gives Image_star_0_0.
Widget* getStarImage(Widget* row, int slot) {
    const int number = kMaxHeroStars - 1 - slot;
    return row->need(format("Image_star_%d_%d", number, number));
}

void showStars(Widget* row, int stars) {
    for (int slot = 0; slot < kMaxHeroStars; ++slot)
        getStarImage(row, slot)->setVisible(slot < stars);
}

void showAttackIcon(Widget* panel, int atkTyp) {
    setPicture(panel, "Image_gongji",
               ResourceUtils::getIconGlobalPath(atkTyp == kPhysical ? "img_gongji.png" : "img_fagong.png"));
}

void showAttackCaption(Widget* panel, int atkTyp) {
    setText(panel, "Label_gongji", atkTyp == kPhysical ? "物攻" : "法攻");
    showAttackIcon(panel, atkTyp);
}

void showAttackGrowthCaption(Widget* panel, int atkTyp) {
    setText(panel, "Label_gongji", atkTyp == kPhysical ? "物攻成长" : "法攻成长");
    setPicture(panel, "Image_gongji",
               ResourceUtils::getIconGlobalPath(atkTyp == kPhysical ? "img_gongji2.png" : "img_fagong2.png"));
}

void showJobIcon(Widget* root, const std::string& name, int jobType) {
    constexpr const char* kIcons[] = {"img_shuxing1_fang.png", "img_shuxing1_gong.png", "img_shuxing1_fu.png",
                                      "img_shuxing1_xian.png"};
    if (jobType >= 1 && jobType <= std::ssize(kIcons))
        setPicture(root, name, ResourceUtils::getIconJobPath(kIcons[jobType - 1]));
}

void showClassIcon(Widget* root, const std::string& name, int tagTyp) {
    // In the order of tagTyp, which the numbers in the file names don't follow: 2 takes the
    // picture with 33.
    constexpr const char* kIcons[] = {"img_shuxing11_li.png", "img_shuxing33_zhi.png",
                                      "img_shuxing22_min.png"};
    const bool known = tagTyp >= 1 && tagTyp <= std::ssize(kIcons);
    setShown(root, name, known);
    if (known) setPicture(root, name, ResourceUtils::getIconGlobalPath(kIcons[tagTyp - 1]));
}

SkillIcon* putSkillIcon(Widget* holder, int skillId) {
    SkillIcon* icon = SkillIcon::create(skillId);
    putInto(holder, icon);
    if (icon) icon->setPosition(holder->getContentSize().middle());  // it is drawn around its position
    return icon;
}

std::vector<Widget*> getArrows(Widget* panel) {
    std::vector<Widget*> arrows;
    // The count follows kHeroAttributes, so a layout needs one arrow for each entry, and the arrow
    // at index 0 is Image_up1.
    for (int number = 1; number <= std::ssize(kHeroAttributes); ++number)
        arrows.push_back(panel->need(format("Image_up%d", number)));
    return arrows;
}

std::string getAuraMovement(int quality, bool inFront) {
    constexpr const char* kColors[] = {"white", "green", "blue", "purple", "orange", "red"};
    constexpr int kFirstQualityInFront = 3;
    // The front has no movement below quality 3: quality 2 gives "green_back" behind and nothing
    // in front, quality 3 gives "blue_back" and "blue_front". Above 6 both are empty.
    if (quality < (inFront ? kFirstQualityInFront : 1) || quality > std::ssize(kColors)) return "";
    return std::string(kColors[quality - 1]) + (inFront ? "_front" : "_back");
}
