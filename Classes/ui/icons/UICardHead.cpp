/*
 * Draws a hero's card from the table row of his template and, where the player has him, from his
 * HeroParam. updataUi reads both and rebuilds picture, name, stars, class mark and skill slots.
 * What a slot shows is first worked out as a Slot, by one of two readers, and then kept in mSlots
 * by setSkill. Presses go through selectSkill, which looks up the kept slot and opens or closes
 * the panel, so the slots must be filled before a skill is selected.
 */
#include "ui/icons/UICardHead.h"

#include "Utils/ResourceUtils.h"
#include "Utils/SoundUtils.h"
#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/CheckBox.h"
#include "hero/HeroModel.h"
#include "ui/Kit.h"
#include "ui/icons/CardAnchor.h"
#include "ui/icons/ItemIcons.h"
#include "ui/icons/SkillTips.h"
#include "ui/text/SimpleRichText.h"

using namespace engine;

namespace {

constexpr int kNoSlot = -1;
constexpr char kPictureName[] = "HeroPicture";

// Ties a slot's column in the character table to the field that holds the hero's own skill id, so
// that one index reads either. The name also serves as the file name of the panel's title picture.
struct SkillColumn {
    const char* name;
    int HeroParam::*ofHero;
};
constexpr SkillColumn kSkillColumns[] = {
    {"atkID", &HeroParam::atkID},       {"a_sklID", &HeroParam::a_sklID},
    {"p1_sklID", &HeroParam::p1_sklID}, {"p2_sklID", &HeroParam::p2_sklID},
    {"p3_sklID", &HeroParam::p3_sklID},
};
/// The protagonist's first talent, by his sex.
constexpr int kFirstTalent[] = {1001, 2001};
constexpr const char* kClassMarks[] = {"img_shuxing0_fang.png", "img_shuxing0_gong.png",
                                       "img_shuxing0_fu.png", "img_shuxing0_xian.png"};

/// -1 when the cell's list is too short.
int entryOf(const RowData* row, const char* column, size_t index) {
    // Stays empty without a row, so a null row gives -1 as well.
    std::vector<int> list;
    if (row) StringFormat::parseCsvStringVec(row->getStringData(column), list);
    return index < list.size() ? list[index] : -1;
}

std::string describeQualityCondition(int quality) {
    constexpr const char* kFromGreen[] = {"绿", "蓝", "紫", "橙", "红"};
    // Quality 2 is the first entry. The clamp keeps the index in range: 1 reads as green, and 7 as
    // red.
    return std::string("品质达到") + kFromGreen[std::clamp(quality, 2, 6) - 2] + "色时开启";
}

}  // namespace

bool UICardHead::init(int templateId, bool showOwned, bool showTemplateName) {
    mTemplateId = templateId;
    mShowOwned = showOwned;
    mShowTemplateName = showTemplateName;
    mRoot = LayoutReader::need("Image/UICommon/UIxianshiCard.ExportJson");
    setContentSize(mRoot->getContentSize());
    addChild(mRoot);

    mPanel = mRoot->need<Widget>("skill_desc");
    for (Widget* closer : {mRoot->need<Widget>("mask"), mPanel})
        closer->addTouchEventListener([this](Widget*, TouchEventType type) {
            // The sound belongs to closing an open panel, so a touch with the panel hidden makes
            // none.
            if (type == TouchEventType::Began && mPanel->isVisible())
                SoundUtils::playSoundEffect(kClickSound);
            if (type == TouchEventType::Ended) selectSkill(kNoSlot);
        });
    for (int slot = 0; slot < kSlots; ++slot)
        getSkillButton(slot)->addEventListener([this, slot](CheckBox*, bool selected) {
            SoundUtils::playSoundEffect(kClickSound);
            // Pressing the selected skill again reports false and so closes the panel.
            selectSkill(selected ? slot : kNoSlot);
        });
    // Needs mRoot and mPanel, both set above.
    updataUi();
    return true;
}

Picture* UICardHead::getStarImgByStarLevel(int star) const {
    return mRoot->need<Picture>("Img_Star" + std::to_string(star));
}

Picture* UICardHead::getSkillImgBySkillType(int type) const {
    return mRoot->need<Picture>("skill_" + std::to_string(type));
}

Widget* UICardHead::getFace() const {
    return mRoot->need<Widget>("Image_6");
}

CheckBox* UICardHead::getSkillButton(int slot) const {
    return mRoot->need<CheckBox>("Img_skill_boder" + std::to_string(slot + 1));
}

void UICardHead::updataUi() {
    const RowData* base = DataManager::getInstance()->searchCharacterById(mTemplateId);
    const HeroParam* hero = HeroModel::getInstance()->searchHeroByTemplateId(mTemplateId);
    showPicture();
    showName(base, hero);

    // The hero's own stars if wanted and he is there, otherwise those of the table, and 0 without
    // a row.
    int stars = mShowOwned && hero ? hero->stars : base ? base->getIntData("stars") : 0;
    for (int star = 1; star <= kMaxHeroStars; ++star)
        getStarImgByStarLevel(star)->setVisible(star <= stars);

    setShown(mRoot, "Img_Type", base);
    int job = base ? base->getIntData("jobType") : 0;
    // Outside 1 to 4 the mark keeps the picture it had.
    if (job >= 1 && job <= std::ssize(kClassMarks))
        setPicture(mRoot, "Img_Type", ResourceUtils::getIconJobPath(kClassMarks[job - 1]));

    for (int slot = 0; slot < kSlots; ++slot)
        setSkill(slot,
                 hero && hero->isMainHero() ? readProtagonistSlot(slot, *hero) : readSlot(slot, base, hero));
    // The panel may still describe a skill from before the refill, so it is closed.
    selectSkill(kNoSlot);
}

void UICardHead::showPicture() {
    Widget* face = getFace();
    // The name belongs to the clipping node, so the picture inside goes with it. This comes before
    // the early return, so that a hero without an item row does not keep an old picture.
    face->removeChild(face->getChildByName(kPictureName));
    RowData* item = DataManager::getInstance()->searchToolById(mTemplateId);
    if (!item) return;

    auto* picture = Sprite::create(ResourceUtils::getHeroCompleteCardPath(item->getIntData("resId")));
    picture->setAnchorPoint(getCardAnchor(mTemplateId));
    // Counted inside the clipping node, and therefore scaled along with it.
    picture->setPosition(0, -120);

    // The stencil lies exactly on the card's back, so the layout says where the hero stands and how large.
    auto* back = mRoot->need<Widget>("img_back");
    auto* stencil = Sprite::create("Image/Icon/global/zise_di.png");
    stencil->setAnchorPoint(back->getAnchorPoint());
    auto* clip = ClippingNode::create(stencil);
    clip->setAlphaThreshold(0);
    clip->setPosition(back->getPosition());
    clip->setScale(back->getScale());
    clip->addChild(picture);
    face->addChild(clip, 1, kPictureName);
}

void UICardHead::showName(const RowData* base, const HeroParam* hero) {
    auto* label = mRoot->need<Text>("Lab_RoleName");
    if (hero && !mShowTemplateName) {
        label->setString(hero->getAdvName());
        setHeroNameColor(label, hero->qua);
    } else if (base) {
        label->setString(base->getStringData("name"));
        setHeroNameColor(label, base->getIntData("qua"));
    }
    // Comes after setHeroNameColor, which sets an outline of its own.
    setTextAddStroke(label, {130, 43, 43}, 2);
}

UICardHead::Slot UICardHead::readSlot(int slot, const RowData* base, const HeroParam* hero) const {
    Slot skill;
    // Both ids start from the table. Only skillId may change below, so the icon stays that of the
    // template while the panel describes the hero's own skill.
    skill.iconSkillId = skill.skillId = base ? base->getIntData(kSkillColumns[slot].name) : -1;
    if (!hero) return skill;
    int ownSkillId = hero->*kSkillColumns[slot].ofHero;
    // An own id without a row is passed over, which leaves the template's skill in place.
    if (mShowOwned && DataManager::getInstance()->searchSkillById(ownSkillId)) skill.skillId = ownSkillId;
    int opensAt = entryOf(base, "open", slot);
    // A missing entry is -1 and counts as open. With opensAt 4 and a hero of quality 3 the slot is
    // locked and its condition names purple (紫).
    if (opensAt >= 1 && opensAt > hero->qua) {
        // The veil is only for the owned view; the condition is told in either.
        skill.veiled = mShowOwned;
        skill.condition = describeQualityCondition(opensAt);
    }
    return skill;
}

UICardHead::Slot UICardHead::readProtagonistSlot(int slot, const HeroParam& hero) const {
    Slot skill;
    // Both ids are still -1 here.
    if (hero.sexTyp < 0 || hero.sexTyp >= std::ssize(kFirstTalent)) return skill;
    skill.skillId = hero.*kSkillColumns[slot].ofHero;
    if (skill.skillId < 0) {  // a talent that he has yet to learn
        // Talent ids run on from the first by slot: sex 1 and slot 2 give 2003.
        RowData* talent = DataManager::getInstance()->searchTalentSkillById(kFirstTalent[hero.sexTyp] + slot);
        skill.skillId = entryOf(talent, "skillId", 0);
        skill.veiled = mShowOwned;
        // A level of 30 reads "(30级激活)"; without a level the condition stays empty and the panel
        // hides its line.
        if (int level = entryOf(talent, "openLevel", 0); level >= 1)
            skill.condition = "(" + std::to_string(level) + "级激活)";
    }
    skill.iconSkillId = skill.skillId;
    return skill;
}

void UICardHead::setSkill(int slot, Slot skill) {
    RowData* row = DataManager::getInstance()->searchSkillById(skill.iconSkillId);
    Picture* icon = getSkillImgBySkillType(slot + 1);
    icon->setVisible(row);
    if (row) icon->loadTexture(ResourceUtils::getSmallIconPath(row->getIntData("resId")));
    setShown(getSkillButton(slot), "zhe", skill.veiled);
    // Last, because the move empties what the lines above still read.
    mSlots[slot] = std::move(skill);
}

void UICardHead::selectSkill(int slot) {
    // Null for no slot as well as for an id without a row; both end with nothing selected and the
    // panel hidden. Testing for kNoSlot first keeps -1 from being used as an index.
    RowData* skill =
        slot == kNoSlot ? nullptr : DataManager::getInstance()->searchSkillById(mSlots[slot].skillId);
    // Sets every button, so that at most one stays selected, and a pressed slot without a skill is
    // switched off again.
    for (int other = 0; other < kSlots; ++other)
        getSkillButton(other)->setSelected(skill && other == slot);
    mPanel->setVisible(skill);
    if (skill) showSkillPanel(slot, *skill);
}

void UICardHead::showSkillPanel(int slot, const RowData& skill) {
    setPicture(mPanel, "img_name",
               ResourceUtils::getIconGlobalPath(std::string(kSkillColumns[slot].name) + ".png"));
    setText(mPanel, "name", skill.getStringData("name"));
    // Slots count from 0 and kinds from 1.
    mPanel->need<Text>("name")->setTextColor(SkillTips::getKindColor(slot + 1));
    SimpleRichText::putOn(mPanel->need<Widget>("desc"), {-150, 30}, skill.getStringData("capTxt"), 22,
                          {175, 143, 125});
    setText(mPanel, "active", mSlots[slot].condition);
    setShown(mPanel, "active", !mSlots[slot].condition.empty());
    // The first pair gives the list its type, which the plain braces after it rely on. A negative
    // number in the table hides its label.
    for (auto [name, column] : {std::pair{"CD", "skl_cd"}, {"CD2", "ini_cd"}, {"cost", "sp"}}) {
        auto* label = mPanel->need<Widget>(name);
        label->setVisible(skill.getIntData(column) >= 0);
        setText(label, "text", skill.getIntData(column));
    }
}
