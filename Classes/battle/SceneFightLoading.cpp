/*
 * Sets up the stage of the wanted battle in the battle model, waits for the model to notify its
 * observers, then loads pictures and changes to the battle. init() stores the type and id,
 * subscribes to the model and starts the frame update. The notification starts the loading, which
 * queues what the model's fighters, skills and backgrounds need. The loader's callback merely sets
 * a flag; update() reads that flag and does the scene change. queueImages() is static and takes
 * its input from the battle model, so it needs no loading scene to run.
 */
#include "battle/SceneFightLoading.h"

#include <set>

#include "Utils/DisplayConstants.h"
#include "Utils/ResourceLoader.h"
#include "Utils/ResourceUtils.h"
#include "battle/FightController.h"
#include "battle/SceneFight.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/skills/ActiveSkill.h"
#include "battle/rules/skills/NormalSkill.h"
#include "battle/rules/skills/RushSkill.h"
#include "battle/rules/skills/TriggerSkill.h"
#include "battle/stage/BattleArmature.h"
#include "battle/stage/fighter/UIBuff.h"
#include "battle/stage/fighter/UIFighterDamage.h"
#include "core/tables/DataManager.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Director.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"
#include "ui/pages/LayerLoading.h"

using namespace engine;

namespace {

/// The rows of "SYSTEM.d" that name the background of battles without a row in "BARRIER.d".
constexpr std::pair<FIGHT_TYPE, int> kBackgroundRows[] = {
    {FIGHT_PVP, 10053}, {FIGHT_ROB, 10054}, {FIGHT_TRAIL, 10055}, {FIGHT_LOVE, 10092}, {FIGHT_BOSS, 10098}};

/// "7.png", "72.png", "73.png" and so on, as far as they exist.
void queueSkeleton(const std::string& folder, int resId) {
    // The call in the loop's condition does the queueing, so the body stays empty. The first page
    // that is turned down ends the loop, which means a gap in the page numbers cuts off the pages
    // behind it.
    const std::string name = folder + std::to_string(resId);
    for (int page = 1; ResourceLoader::getInstance()->addAsyncImageRes(
             name + (page > 1 ? std::to_string(page) : "") + ".png");
         ++page) {
    }
}

void addFighterResPath(int resId) {
    ResourceLoader::getInstance()->addAsyncImageRes(ResourceUtils::getHeroCompleteCardPath(resId));
    queueSkeleton(ResourceUtils::getFighterSkeletonPath(resId), resId);
}

void addSkillResPath(int resId) {
    queueSkeleton(ResourceUtils::getSkillSkeletonPath(resId), resId);
}

void addFighterAndSkillRes() {
    const FightModel* model = FightModel::getInstance();
    // Fighters often share a figure or an effect, within a side and across sides. The sets collect
    // each id once, so its pages are queued once.
    std::set<int> figures, effects;
    auto addEffect = [&effects](const tagSKILL_EFFECT& effect) {
        effects.insert({effect.preResId, effect.actResId});
    };
    for (const auto* list : {&model->getHeroList(), &model->getMonsterList(), &model->getAssistList()}) {
        for (const auto& fighter : *list) {
            figures.insert(fighter->getResID());
            AbstractSkill* const skills[] = {fighter->getNormalSkill(), fighter->getActiveSkill(),
                                             fighter->getRushSkill(), fighter->getTriggerSkill()};
            for (AbstractSkill* skill : skills) {
                // A fighter need not have all four kinds of skill, and the missing ones come as
                // null.
                if (!skill) continue;
                addEffect(*skill->getSkillEffectParam());
                const RowData* row = DataManager::getInstance()->searchSkillById(skill->getSkillID());
                for (const char* column : {"mBufID", "sBufID"})
                    UIBuff::preload(row->getIntData(column));
            }
            // The normal skill carries a second effect that the base class doesn't offer, so the
            // loop above can't reach it.
            if (const NormalSkill* normal = fighter->getNormalSkill()) addEffect(normal->getControlEffect());
        }
    }
    for (int figure : figures)
        addFighterResPath(figure);
    for (int effect : effects)
        addSkillResPath(effect);
}

/// What first shows in the middle of an attack, where decoding it would hold a frame up.
void queueFlashes() {
    // A set again, since bones of different armatures may name the same picture.
    std::set<std::string> pictures = {"Image/Fight/line_black.png", "Image/Fight/line_white.png"};
    for (const char* name : {"AniBeforeManuskl2", "AniP3Flag", "AniComboCF", "AnicomboEnemy", "AniComBoBuff",
                             "AniSkilltips", "Anibianshen"}) {
        const ArmatureData* armature = ArmatureCache::load(getBattleArmaturePath(name));
        if (!armature) continue;
        for (const auto& bone : armature->bones)
            pictures.insert(bone.pictures.begin(), bone.pictures.end());
    }
    for (const std::string& picture : pictures)
        ResourceLoader::getInstance()->addAsyncImageRes(picture);
    // Small ones aren't worth a frame each.
    UIFighterDamage::preload();
    // The names are std::string because + can't join a literal and a character pointer.
    for (const std::string name : {"aa3", "jump", "xiangong", "lianzhan"})
        TextureCache::load("Image/Fight/" + name + ".png");
}

void addBgResPath(int id) {
    // Ids of zero or below mean that there is no background, so queueImages() can pass both ids on
    // unchecked.
    if (id <= 0) return;
    for (const char* picture : {kPictureB2, kPictureB1, kPictureF2, kPictureF1, kPictureF3})
        ResourceLoader::getInstance()->addAsyncImageRes(ResourceUtils::getFightBgPath(id) + picture);
}

}  // namespace

bool SceneFightLoading::init(FIGHT_TYPE type, int id) {
    mFightType = type;
    mFightId = id;
    // Reads the type and the id, so both must be stored before this call.
    initFightType();
    FightModel::getInstance()->getObservable().addObserver(this);
    addChild(LayerLoading::create());
    scheduleUpdate();
    return true;
}

SceneFightLoading::~SceneFightLoading() {
    // A scene that dies in the middle of its loading takes the loader with it, and the rest of the
    // queue too. Before the start or after the end the loader is left alone.
    if (mLoading && !mLoaded) ResourceLoader::destroyInstance();
}

void SceneFightLoading::initFightType() {
    FightModel* model = FightModel::getInstance();
    model->resetStage();
    // These types take just a background from the system table and return at once; they get no
    // winning condition and no second background from here.
    for (auto [type, row] : kBackgroundRows)
        if (type == mFightType)
            return model->setBgResId(DataManager::getInstance()->getSystemNumber(row, -1));

    const RowData* stage = DataManager::getInstance()->searchBarrierById(mFightId);
    // Without a row the model stays as resetStage() left it.
    if (!stage) return;
    model->setBgResId(stage->getIntData("bgId"));
    model->setWinCondAndCount(stage->getIntData("winCon"), stage->getIntData("amount"));
    // Only these two types can change their background during the battle.
    if (mFightType == FIGHT_BARRIER || mFightType == FIGHT_GUIDE)
        model->setBgChange(stage->getIntData("newBgId"), stage->getIntData("condition"),
                           stage->getIntData("sceneRound"));
}

void SceneFightLoading::onEnter() {
    TextureCache::removeUnused();
}

void SceneFightLoading::queueImages() {
    // The fighters must be in the model by now, as their lists decide what is queued. That is why
    // loading begins with the notification and not in init().
    addFighterAndSkillRes();
    ResourceLoader* loader = ResourceLoader::getInstance();
    for (const char* sheets :
         {"UInewfight", "AniBeforeManuskl2", "AniP3Flag", "AniComboCF0", "AnicomboEnemy", "AniComBoBuff"})
        loader->addAsyncUIRes(sheets);
    queueFlashes();
    addBgResPath(FightModel::getInstance()->getBgResId());
    addBgResPath(FightModel::getInstance()->getNewBgId());
}

void SceneFightLoading::startAsyncLoading() {
    // Tells the destructor that the loader is at work for this scene.
    mLoading = true;
    queueImages();
    // The loader may finish after the scene is gone, so the callback holds it weakly and checks
    // before it writes.
    ResourceLoader::getInstance()->startAsyncLoading([self = Weak(this)] {
        if (self) self->mLoaded = true;
    });
}

void SceneFightLoading::update(float) {
    // A player whose account was taken over would fight on without knowing.
    if (CustomPop::standsOn(*this)) return;

    if (mLoaded) {
        // Stops the update first, so that no later frame can replace the scene a second time.
        unscheduleUpdate();
        Director::getInstance().replaceScene(SceneFight::create(mFightType, mFightId));
    } else if (FightController::exists() && FightController::getInstance()->isGivenUp()) {
        // There is no control here: a player who gives up on the reply must be led out.
        unscheduleUpdate();
        // The fight is closed before the scenes are popped and the city is loaded.
        FightController::getInstance()->leaveFight();
        Director::getInstance().popToRootScene();
        Screens::enterCityLoading();
    }
}
