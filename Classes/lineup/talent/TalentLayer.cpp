/*
 * Shows the candidates of TalentModel and keeps their ticks in step with the skills that the
 * protagonist has. A tap moves the tick at once and sends a request through TalentController. The
 * event after the reply leads to updateSkill, which sets the ticks again from the hero's data, so
 * that a refused choice falls back. Boxes, skills and slots are tied together in mCandidates,
 * which init must fill before the ticks are set.
 */
#include "lineup/talent/TalentLayer.h"

#include "Utils/ResourceUtils.h"
#include "core/net/Requests.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "ui/Kit.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/text/SimpleRichText.h"

using namespace engine;

namespace {

constexpr int kGuide = 10005;
constexpr int kCandidates = 3;
constexpr char kAwaitReply[] = "TalentLayer::awaitReply";

/// By TALENT_SKILL_TYPE.
constexpr struct {
    // A number from 1 is appended to it: CheckBox_aoyi2 is the second candidate for the ultimate.
    const char* prefix;
    // The hero's field with the skill chosen for this slot, so that one loop can read all five.
    int HeroParam::*skill;
} kSlots[] = {
    {"CheckBox_aoyi", &HeroParam::a_sklID},       {"CheckBox_pugong", &HeroParam::atkID},
    {"CheckBox_beidong1-", &HeroParam::p1_sklID}, {"CheckBox_beidong2-", &HeroParam::p2_sklID},
    {"CheckBox_beidong3-", &HeroParam::p3_sklID},
};

}  // namespace

bool TalentLayer::init() {
    TalentController::getInstance();  // hears the replies from now on
    if (!Layer::init()) return false;
    // Locks are judged by this level for as long as the screen is open.
    mLevel = HeroModel::getInstance()->getMainHeroLevel();
    mRoot = loadLayout(this, "Image/UIheroGift/UIheroGift.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_TALENT, [] { ScreenScene::goBack(true); });
    initSkillDesUI();
    for (auto slot : {TALENT_ULTIMATE, TALENT_ATTACK, TALENT_PASSIVE_1, TALENT_PASSIVE_2, TALENT_PASSIVE_3})
        initSkillList(slot);
    updateSkill();
    // Must follow updateSkill, because the tick tells which ultimate is chosen. That one is
    // described first; if none is ticked, the left panel keeps what the layout holds.
    for (const TalentSkillUI& candidate : mCandidates)
        if (candidate.slot == TALENT_ULTIMATE && candidate.checkBox->isSelected()) showTips(candidate);
    showEnterAni();
    HeroModel::getInstance()->addObserver(this);
    return true;
}

void TalentLayer::initSkillDesUI() {
    Widget* field = mRoot->need("Image_xinxidi2");
    mDescription = SimpleRichText::create();
    mDescription->setContentSize({280, 200});
    placeMiddle(mDescription, field->getContentSize().middle() + Vec2{0, 60});
    field->addChild(mDescription);
}

void TalentLayer::initSkillList(TALENT_SKILL_TYPE slot) {
    TalentModel* model = TalentModel::getInstance();
    const std::vector<TalentSkillData>& skills = *model->getSkillData();
    for (int index = 0; index < kCandidates; ++index) {
        auto* box = mRoot->need<CheckBox>(format("%s%d", kSlots[slot].prefix, index + 1));
        box->setTouchEnabled(false);  // the tick follows the rules, not the finger
        auto skill = std::ranges::find_if(skills, [&](const TalentSkillData& skill) {
            return skill.typeId == model->getSkillTypeId(slot) && skill.index == index;
        });
        // A box without a matching skill gets no click handler and no candidate. The place handed
        // on counts through the model's whole list, not within the slot.
        if (skill != skills.end()) addCandidate(box, slot, static_cast<int>(skill - skills.begin()));
    }
}

void TalentLayer::addCandidate(CheckBox* box, TALENT_SKILL_TYPE slot, int place) {
    TalentModel* model = TalentModel::getInstance();
    const TalentSkillData skill = model->getSkillData()->at(place);
    const bool locked = mLevel < skill.openLevel;
    setPicture(box, "img_jineng", ResourceUtils::getSmallIconPath(skill.resId));
    setText(box, "lab_jinengming", skill.name);
    setShown(box, "img_zhezhao", locked);
    setText(box, "lab_jiesuodengji", locked ? format("%d级解锁", skill.openLevel) : "");
    // Marks a skill that has opened since the recorded level. With level 18 recorded and 20
    // reached, a skill that opens at 20 is marked, and one that opened at 15 is not. Clearing the
    // model's flag keeps the mark from coming back when the screen is opened again.
    if (!locked && skill.isNew && mLevel > model->getRecordMainHeroLv()) {
        setShown(box, "Image_xinkaiqi", true);
        model->setSkillNewOpenState(place);
    }
    // The handler keeps an index, not a reference, because the vector may move its elements as it
    // grows. The size before push_back is the index that this candidate is about to get.
    bindButton(box->need("Pnl_click"), [this, i = mCandidates.size()] { onSkillSelected(mCandidates[i]); });
    mCandidates.push_back({skill, slot, box, box->need("Image_xuanzhong")});
}

void TalentLayer::showEnterAni() {
    slideIn(mRoot->need("Panel_left"), {-450, 0}, 0.5f);
    slideIn(mRoot->need("Panel_right"), {450, 0}, 0.5f,
            [] { GuideManager::getInstance()->startGuide(kGuide); });
}

void TalentLayer::updateSelf(void* param) {
    const int event = eventOf(param).id;
    if (event == TalentController::kReplaceSkill || event < 0)
        updateSkill();  // or all heroes were loaded anew
}

void TalentLayer::updateSkill() {
    // Ends the wait begun in onSkillSelected. The waiting timer calls this method as well and so
    // stops itself.
    unschedule(kAwaitReply);
    const HeroParam* hero = HeroModel::getInstance()->getMainHero();
    for (const TalentSkillUI& candidate : mCandidates) {
        // Without a main hero, every box is left unticked.
        const bool chosen = hero && hero->*kSlots[candidate.slot].skill == candidate.skill.skillId;
        candidate.checkBox->setSelected(chosen);
    }
}

void TalentLayer::onSkillSelected(const TalentSkillUI& tapped) {
    showTips(tapped);
    // A locked skill, or one already chosen, is only described; no request goes out.
    if (mLevel < tapped.skill.openLevel || tapped.checkBox->isSelected()) return;
    // Moves the tick within the tapped slot before the server has answered. Addresses can be
    // compared because `tapped` is itself an element of mCandidates.
    for (const TalentSkillUI& candidate : mCandidates)
        if (candidate.slot == tapped.slot) candidate.checkBox->setSelected(&candidate == &tapped);
    TalentController::sendReplaceSkillMsg(tapped.skill.typeId, tapped.skill.skillId);
    // A request that the player gives up after its time-out brings no event, and the tick must go back.
    schedule(kAwaitReply, [this](float) {
        // With no request pending any more, the hero's data decides again. If no reply changed it,
        // the earlier skill gets its tick back.
        if (!isRequestPending(TalentController::kReplaceSkill)) updateSkill();
    });
}

void TalentLayer::showTips(const TalentSkillUI& candidate) {
    // Exactly one candidate carries the mark, across all slots, since there is one panel for the
    // description.
    for (const TalentSkillUI& other : mCandidates)
        other.selMark->setVisible(&other == &candidate);

    const TalentSkillData& skill = candidate.skill;
    Widget* panel = mRoot->need("Panel_left");
    setPicture(panel, "img_jineng", ResourceUtils::getSmallIconPath(skill.resId));
    // The thousands of the type stand for the sex and are cut off: 1002 and 2002 both show
    // p2_sklID.png.
    setPicture(panel, "Img_skillType", format("Image/UIheroGift/image/p%d_sklID.png", skill.typeId % 1000));
    setText(panel, "Label_jinengming", skill.name);
    mDescription->setString(skill.capTxt, 26, {255, 255, 255});
    mDescription->setVisible(!skill.capTxt.empty());
    // The cooldown panel is shown for the ultimate alone; the labels are filled for any slot.
    setShown(panel, "Pnl_CD", candidate.slot == TALENT_ULTIMATE);
    setText(panel, "Label_CD", skill.skl_cd);
    setText(panel, "Label_jingchangCD", skill.ini_cd);
    setText(panel, "Label_nuqi", skill.sp);
}
