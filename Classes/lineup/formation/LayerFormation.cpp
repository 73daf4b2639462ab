/*
 * Joins the field, the hero list, the skills and the combo panel into one screen and redraws them
 * from model events. init builds the parts, observes three models and then asks for the line-up;
 * later changes arrive through updateSelf. The ways out pass through beginLeaving, which lets one
 * of them through for each stay on stage, until onEnter opens it again. Where the line-up must be
 * saved first, the next step waits in mAfterUpload until onUploaded runs it.
 */
#include "lineup/formation/LayerFormation.h"

#include "Utils/ResourceLoader.h"
#include "Utils/SoundUtils.h"
#include "battle/FightController.h"
#include "campaign/dungeon/ActivityModel.h"
#include "engine/anim/Armature.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "lineup/formation/ComboPanel.h"
#include "lineup/formation/FormationController.h"
#include "lineup/formation/FormationModel.h"
#include "lineup/tactics/ModelTactics.h"
#include "lineup/tactics/TacticsController.h"
#include "lineup/talent/TalentController.h"
#include "modes/tower/TowerModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"

using namespace engine;

namespace {

constexpr int kCityGuide = 10048;
constexpr int kTrailGuide = 10045;
constexpr int kBarrierGuide = 10004;
// The number of name labels in the layout, Lab_Name_1 to Lab_Name_5; refreshActivityHeroList pads
// or cuts the dungeon's heroes to it.
constexpr int kActivityHeroes = 5;

FormationModel& model() {
    return *FormationModel::getInstance();
}

FormationController& controller() {
    return *FormationController::getInstance();
}

// Success must be filtered out here: getFormationErrorMsg has no case for FORMATION_OK and would
// call it an unknown error.
void tell(int result) {
    if (result != FORMATION_OK) CustomTips::show(LayerFormation::getFormationErrorMsg(result));
}

void setHeroNameBright(Text* label, bool bright) {
    label->setTextColor(bright ? Rgb{255, 222, 0} : Rgb{161, 161, 161});
    label->setOutline(bright ? Rgb{56, 47, 0} : Rgb{58, 58, 58}, 3);
}

}  // namespace

const char* LayerFormation::getFormationErrorMsg(int code) {
    switch (code) {
        case FORMATION_MAIN_HERO:
            return "主角不能下阵";
        case FORMATION_FULL:
            return "上阵英雄数量已达上限";
        case FORMATION_NO_HERO:
            return "请选择一个英雄来操作";
        case FORMATION_DEAD:
            return "所选择英雄已阵亡";
        case FORMATION_EMPTY:
            return "请选择上阵英雄";
        default:
            return "未知错误";
    }
}

// --- building

bool LayerFormation::init(Formation_Mode mode) {
    if (!Layer::init()) return false;
    mMode = mode;
    if (mode == FORMATION_BARRIER) mCampaign = CampaignVisit::current();
    if (mode == FORMATION_ACTIVITY) {
        mDungeon = DungeonVisit::current();
        ActivityModel::getInstance()->getActivityHeroList(mDungeonHeroes);
    }
    // The order matters: event handlers use mField, mHeroList and mSkills, so the parts must exist
    // before the screen observes, and it must observe before it asks for the line-up, or it could
    // miss the answer.
    initUI();
    model().addObserver(this);
    ModelTactics::getInstance()->addObserver(this);
    HeroModel::getInstance()->addObserver(this);
    loadFormation();
    return true;
}

LayerFormation::~LayerFormation() {
    // Counted from the constructor, so a screen whose init failed balances too. The controller is
    // shared by all living line-up screens and goes with the last one.
    if (--mLiving == 0) FormationController::releaseInstance();
    // A trial's line-up ends with its screen. If the model is in another mode by now, the line-up
    // belongs to another screen and must stay.
    if (mMode == FORMATION_TRAIL && model().getFormationMode() == FORMATION_TRAIL) {
        model().setFormationMode(FORMATION_CITY);
        model().setFormation({});
    }
}

void LayerFormation::initUI() {
    mRoot = loadLayout(this, "Image/UIFormation/UIFormation.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(
        this, HEAD_INFO_FORMATION, [this] { onBack(); }, 9);
    // The three parts look up their widgets in the loaded layout, which is why they are optionals
    // filled here and not in the constructor.
    mField.emplace(mRoot, mMode, tell);
    mSkills.emplace(mRoot);
    mHeroList.emplace(mRoot, mMode, [this](int heroId) {
        // Taps on the list count only after the entrance animation, which sets mReady at its end.
        if (mReady) tell(controller().selectHero(heroId));
    });
    setShown(mRoot, "Img_Battle", mMode != FORMATION_TRAIL);
    setShown(mRoot, "Lab_Num_Tips", mMode == FORMATION_TRAIL);

    auto through = [this](FUNCTION_TYPE gate, void (*enter)()) {
        return [this, gate, enter] {
            // The gate is asked first. If beginLeaving came before it, a function that isn't open
            // would leave mLeaving set and the screen without a way out.
            if (!GuideManager::getInstance()->isFunctionOpen(gate, true) || !beginLeaving()) return;
            enter();
            // From the tactics he goes on to plunder, where the server takes the line-up that it has.
            if (mMode != FORMATION_TRAIL) upload();
        };
    };
    bindButtons(mRoot, {{"Btn_Edit_Skill", through(FUNCTION_TALENT, Screens::pushTalent)},
                        {"Btn_Zhenfa", through(FUNCTION_TACTICS, Screens::pushTactics)},
                        {"Btn_Combo", [this] { setComboPanelOpen(mRoot, true); }},
                        {"Btn_Close_Combo", [this] { setComboPanelOpen(mRoot, false); }}});
    // City and PvP have no battle to start from here, so their button stays without a handler.
    if (mMode != FORMATION_CITY && mMode != FORMATION_PVP) initFightButton();
}

void LayerFormation::initFightButton() {
    Widget* button = mRoot->need("Btn_Challenge");
    button->setVisible(true);
    bindButton(
        button, [this] { onFight(); }, "");
    Armature* glow = Armature::load("Image/AniBtnFight/fight.ExportJson");
    glow->setPosition(button->getPosition());
    glow->play("Animation1", Armature::Loop::Forever);
    button->getParent()->addChild(glow);
}

void LayerFormation::loadFormation() {
    // The mode goes first: switching to the trial empties the line-up, which mustn't happen to one
    // that was just asked for.
    model().setFormationMode(mMode);
    controller().handleFormation();
}

// --- entering and leaving the stage

void LayerFormation::onEnter() {
    // While this screen was covered, another may have chosen a different campaign, dungeon or
    // tower. The visit is put back before anything reads it.
    if (mMode == FORMATION_BARRIER) mCampaign.restore();
    if (mMode == FORMATION_ACTIVITY) mDungeon.restore();
    if (mMode == FORMATION_TOWER || mMode == FORMATION_TRAIL) mTower.restore();
    mLeaving = false;
    // Another line-up screen has had the model meanwhile, and a trial's leaves it empty.
    if (model().getFormationMode() != mMode || (!mFirstEntry && !model().isLoaded())) loadFormation();

    if (std::exchange(mFirstEntry, false)) {
        playEnterAnimation();
        SoundUtils::playSoundEffect("quanping");
        if (mMode == FORMATION_CITY) SoundUtils::playSoundMusic("main_2");
    } else {
        // The entrance isn't played again, so the guide, which otherwise starts at its end, is
        // scheduled here. Tactics and battle power may have changed on the page that lay on top.
        scheduleOnce("LayerBarrier::onEnter", [this](float) { startGuide(); });
        updateTacticsData();
        updateCounts(model().getFcTeam());
    }
}

void LayerFormation::onExit() {
    // A drag or a pressed skill may not get its closing touch once the screen is off stage, so
    // both are ended here.
    mField->cancelTouch();
    mSkills->removeTip();
    ResourceLoader::removeUIResource("UIFormation");
    if (mMode == FORMATION_CITY) SoundUtils::playSoundMusic("main_1");
}

void LayerFormation::playEnterAnimation() {
    const Vec2 left{-450, 0};
    // The hero list slides longest, 0.3 against 0.2 and 0.1 seconds, so its end is the end of the
    // whole entrance.
    slideIn(mRoot->need("Img_Hero_List_Bg"), left, 0.3f, [this] {
        mReady = true;
        startGuide();
    });
    for (const char* name : {"Img_Skill_Title", "Img_Line", "Btn_Edit_Skill"})
        slideIn(mRoot->need(name), left, 0.2f);
    slideIn(mRoot->need("Pnl_Skill"), left, 0.1f);
}

void LayerFormation::startGuide() {
    if (mMode == FORMATION_CITY) GuideManager::getInstance()->startGuide(kCityGuide);
    if (mMode == FORMATION_TRAIL) GuideManager::getInstance()->startGuide(kTrailGuide);
    if (mMode == FORMATION_BARRIER) GuideManager::getInstance()->startGuide(kBarrierGuide);
}

// --- what the models tell

void LayerFormation::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    // The sender is checked before the id, since FM_ numbers mean something only in events of the
    // line-up model.
    if (event.sender == &model())
        onFormationEvent(event);
    else if (event.sender == ModelTactics::getInstance())
        updateTacticsData();
    else if (event.id == TalentController::kReplaceSkill || event.id < 0)  // or all heroes were loaded anew
        updateTalents();
}

void LayerFormation::onFormationEvent(const ObserverParam& event) {
    switch (event.id) {
        case FM_FORMATION:
            // A whole new line-up: old figures and cards go first, then the shared code below sets
            // up the field from the event.
            mField->clear();
            mHeroList->forgetCards();
            updateTacticsData();
            [[fallthrough]];
        case FM_ON_FIELD:
        case FM_OFF_FIELD: {
            const auto& formation = *event.data.as<const tagUI_FORMATION_PARAM>();
            // The list goes by cell, so for a single arrival or departure the blank entries of the
            // other cells, with heroId −1, pass through here as well.
            for (const tagUI_HERO_LIST_PARAM& hero : formation.heroes)
                event.id == FM_OFF_FIELD ? mField->procHeroOffField(hero) : mField->procHeroOnField(hero);
            return updateCounts(formation.fightPower);
        }
        case FM_HERO_LIST:
            mHeroList->updateHeroList(*event.data.as<const std::vector<tagUI_HERO_LIST_PARAM>>());
            // The marks depend on who stands on the field and sit on the cards, so they are set
            // again after each change of the list.
            return refreshActivityHeroList();
        case FM_SWAP: {
            const auto& swap = *event.data.as<const tagUI_SWAP_FORMATION_PARAM>();
            mField->procHeroSwap(swap);
            return updateCounts(swap.fightPower);
        }
        case FM_SELECTED:
            return refreshCurSelected(model().getSelectedHero(), model().getSelectedPos());
        case FM_SKILL_INFO:
            updateSkillTitle();
            return mSkills->updateSkillInfo(*event.data.as<const std::vector<tagFORMATION_SKILL_PARAM>>());
        case FM_COMBO:
            return updateComboPanel(mRoot, *event.data.as<const tagCombo_Skill_Param>());
        case FM_UPLOADED:
            return onUploaded(*event.data.as<const bool>());
    }
}

void LayerFormation::updateCounts(int fightPower) {
    setText(mRoot, "Lab_Fc", fightPower);
    setText(mRoot, "Lab_Hero_Count", format("%d/5", model().getHeroOnFieldCount()));
}

void LayerFormation::refreshCurSelected(int heroId, HERO_POS cell) {
    mField->refreshCurSelected(cell);
    mHeroList->updateSelected(heroId);
    const HeroParam* hero = HeroModel::getInstance()->searchHeroById(heroId);
    // Only the protagonist's skills can be edited. The button also hides when no hero is found for
    // the selection.
    setShown(mRoot, "Btn_Edit_Skill", hero && hero->isMainHero());
}

void LayerFormation::updateSkillTitle() {
    const HeroParam* hero = HeroModel::getInstance()->searchHeroById(model().getSelectedHero());
    if (!hero) return;
    const char* title = hero->isMainHero() ? "img_zhujuejinengxiangqing.png" : "img_jinengxiangqing.png";
    setPicture(mRoot, "Img_Skill_Title", getFormationIconPath(title));
}

void LayerFormation::updateTalents() {
    model().updateSkillInfo(model().getSelectedHero());
    model().updateCombo();
    // Another skill can change the rush states, so the selected hero's parameters are built afresh
    // and given to his figure and his card; other heroes aren't redrawn.
    tagUI_HERO_LIST_PARAM hero;
    model().constructUIHeroParam(model().getSelectedHero(), hero);
    mField->updateHeroCombo(hero);
    mHeroList->updateCombo(hero);
    updateCounts(model().getFcTeam());
}

void LayerFormation::updateTacticsData() {
    const ModelTactics* tactics = ModelTactics::getInstance();
    // Until the server has sent the tactics the labels stay as they are; an event from
    // ModelTactics leads back here.
    if (!tactics->isInittedFromSvr()) return TacticsController::getInstance()->sendGetTacticsListMsg();
    setText(mRoot, "Lab_Front_Level", format("%d级", tactics->getCurRowData(ROW_FRONT)->level));
    setText(mRoot, "Lab_Middle_Level", format("%d级", tactics->getCurRowData(ROW_MIDDLE)->level));
    setText(mRoot, "Lab_Back_Level", format("%d级", tactics->getCurRowData(ROW_BACK)->level));
    setText(mRoot, "Lab_Addition", tactics->getCurUsingTacticsAttribute());
}

void LayerFormation::refreshActivityHeroList() {
    // Filled in activity mode only, so the other modes stop here.
    if (mDungeonHeroes.empty()) return;
    auto wanted = mDungeonHeroes;
    setShown(mRoot, "Img_Battle", false);
    setShown(mRoot, "Pnl_Activity_Hero_list", true);

    std::vector<int> standing;
    for (HERO_POS cell = 0; cell < kFormationCells; ++cell) {
        const HeroParam* hero = HeroModel::getInstance()->searchHeroById(model().getHeroAtPos(cell));
        if (hero && std::ranges::count(wanted, hero->templateId, &std::pair<int, std::string>::first))
            standing.push_back(hero->templateId);
    }
    // Padding comes after the matching above, so −1 never gets into standing. With heroes 7 and 9
    // wanted and 9 on the field, standing is {9}: label 2 is bright, label 1 grey, and labels 3 to
    // 5 are blank.
    wanted.resize(kActivityHeroes, {-1, ""});
    for (int i = 0; i < kActivityHeroes; ++i) {
        auto* label = mRoot->need<Text>(format("Lab_Name_%d", i + 1));
        label->setString(wanted[i].second);
        setHeroNameBright(label, std::ranges::count(standing, wanted[i].first) > 0);
    }
    mHeroList->updateActivityFlag(std::move(standing));
}

// --- the ways out

void LayerFormation::onBack() {
    // A trial's edits aren't saved on the way back; the destructor empties the line-up.
    if (mMode == FORMATION_TRAIL) return close();
    upload([this] { close(); });
}

void LayerFormation::onFight() {
    if (!mReady) return;
    SoundUtils::playSoundEffect("zhandou");
    switch (mMode) {
        case FORMATION_TOWER: {
            const int floorId = TowerModel::towerFloor2Id(TowerModel::getInstance()->towerInfo.curFloor);
            if (leaveForFight(FIGHT_TOWER, floorId))
                FightController::getInstance()->sendTowerFightMsg(floorId);
            return;
        }
        case FORMATION_TRAIL:
            if (!ensureUpToDate()) return;  // its floors are the day's
            if (const int result = controller().checkTrailFormation()) return tell(result);
            // The trial waits for the server to accept the line-up, and fightTrial then runs from
            // onUploaded. The other battles start without this round trip.
            return tell(upload([this] { fightTrial(); }));
        case FORMATION_BARRIER:
            if (leaveForFight(FIGHT_BARRIER, mCampaign.barrierId))
                FightController::getInstance()->sendPVEFightMsg(mCampaign.barrierId);
            return;
        case FORMATION_ACTIVITY:
            if (leaveForFight(FIGHT_ACTIVITY, mDungeon.barrierId))
                FightController::getInstance()->sendActivityFightMsg(mDungeon.barrierId);
            return;
        // These modes get no fight button; the cases keep the switch complete.
        case FORMATION_CITY:
        case FORMATION_PVP:
            return;
    }
}

int LayerFormation::upload(std::function<void()> next) {
    // Stored before sending, so that it is in place when the answer comes. Each call replaces the
    // step that waited: a visit to the tactics after a tap on back drops the pending close.
    mAfterUpload = std::move(next);
    return controller().handleFormationLocal();
}

void LayerFormation::onUploaded(bool accepted) {
    // Every living line-up screen hears the answer. One that is covered, or already leaving, must
    // not act on it.
    if (!isOnStage() || mLeaving) return;
    if (!accepted) {
        return CustomPop::show("保存阵型失败，请重新登陆",
                               [screen = Weak<LayerFormation>(this)](auto*, auto) {
                                   if (screen) screen->close();
                               });
    }
    // Taken out before it is called, so it runs once, and a step that uploads again can store its
    // own.
    if (const auto next = std::exchange(mAfterUpload, nullptr)) next();
}

void LayerFormation::fightTrial() {
    TowerModel* trial = TowerModel::getInstance();
    if (leaveForFight(FIGHT_TRAIL, trial->getTrailCurFloor()))
        FightController::getInstance()->sendTrailFightMsg(trial->selectedHardLevel);
}

void LayerFormation::close() {
    if (beginLeaving()) ScreenScene::goBack(mMode != FORMATION_CITY);
}

bool LayerFormation::leaveForFight(FIGHT_TYPE type, int id) {
    // Checked before the pop: a second tap would otherwise remove the scene beneath as well.
    if (!beginLeaving()) return false;
    Director::getInstance().popScene();
    Screens::enterFight(type, id);
    return true;
}

bool LayerFormation::beginLeaving() {
    // exchange returns the old value: the first call finds false and gives true, later ones give
    // false until onEnter resets it.
    return !std::exchange(mLeaving, true);
}
