/*
 * Fills the tooltip's layout with a skill's kind, name and description. setSkill reads them from
 * the skill's row and hands them to setTipsContent, which can also be called directly with other
 * texts. The kind picks both the word shown and the colour, from one table.
 */
#include "ui/icons/SkillTips.h"

#include "Utils/DisplayConstants.h"
#include "core/tables/DataManager.h"
#include "ui/Kit.h"
#include "ui/text/SimpleRichText.h"

using namespace engine;

namespace {

struct Kind {
    const char* word;
    Rgb color;
};
constexpr Kind kKinds[] = {
    {"普攻", {231, 219, 169}},   {"奥义", {240, 119, 184}},   {"追打技", {244, 188, 234}},
    {"状态技", {182, 225, 243}}, {"锁定技", {174, 231, 169}},
};

bool isKind(int kind) {
    return kind >= 1 && kind <= std::ssize(kKinds);
}

}  // namespace

Rgb SkillTips::getKindColor(int kind) {
    return isKind(kind) ? kKinds[kind - 1].color : kQualityWhite;
}

bool SkillTips::init() {
    mRoot = LayoutReader::need("Image/UICommon/SkillTips.ExportJson");
    placeMiddle(mRoot, {0, 0});
    addChild(mRoot);
    return true;
}

void SkillTips::setSkill(int skillId, bool mirrored) {
    if (RowData* skill = DataManager::getInstance()->searchSkillById(skillId))
        setTipsContent(skill->getIntData("sklTyp"), skill->getStringData("name"),
                       skill->getStringData("capTxt"), mirrored);
}

void SkillTips::setTipsContent(int kind, const std::string& name, const std::string& description,
                               bool mirrored) {
    // Checked before anything is written, so a bad kind leaves the earlier content whole and the
    // index into kKinds stays in range.
    if (!isKind(kind)) return;
    auto* kindText = mRoot->need<Text>("name_0");
    auto* nameText = mRoot->need<Text>("name");
    auto* descriptionText = mRoot->need<Text>("desc");
    kindText->setString(kKinds[kind - 1].word);
    kindText->setTextColor(getKindColor(kind));
    nameText->setString(name);
    nameText->setTextColor(getKindColor(kind));
    SimpleRichText::putOn(descriptionText, {-100, 40}, description, 20, kQualityWhite);

    mRoot->need<Widget>("Image_23")->setRotationSkew({0, mirrored ? 180.0f : 0.0f});
    // Moves the texts by the difference from the last shift, so repeated calls do not add up: the
    // first mirrored call moves them by 13, a second by 0, and an unmirrored one by -13.
    float before = std::exchange(mShift, mirrored ? 13 : 0);
    for (Text* text : {kindText, nameText, descriptionText})
        text->setPositionX(text->getPositionX() + mShift - before);
}
