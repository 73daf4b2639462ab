#include "battle/FightController.h"

#include <json/value.h>

#include <algorithm>
#include <utility>

#include "affection/LoveModel.h"
#include "battle/ISettlementUI.h"
#include "battle/rules/FightModel.h"
#include "battle/tagSettlementInfo.h"
#include "campaign/ChapterModel.h"
#include "campaign/boss/BossModel.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/net/AbstractCommunicator.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"
#include "item/backpack/ToolModel.h"
#include "lineup/formation/FormationModel.h"
#include "modes/arena/PvpModel.h"
#include "modes/plunder/RobController.h"
#include "modes/plunder/RobModel.h"
#include "modes/tower/TowerModel.h"
#include "ui/Screens.h"

namespace {

constexpr int kStageFight = 14002, kStageSettlement = 14003;
constexpr int kPvpFight = 14010, kPvpSettlement = 14011;
constexpr int kTowerFight = 14015, kTowerSettlement = 14016;
constexpr int kTrailFight = 14035, kTrailSettlement = 14036;
constexpr int kCommonFight = 14040;
constexpr int kRobFight = 14043, kRobSettlement = 14044;
constexpr int kActivityFight = 14061, kActivitySettlement = 14062;
constexpr int kBossFight = 17002, kBossSettlement = 17003;

constexpr int kStageSettlements[] = {kStageSettlement, kTowerSettlement, kActivitySettlement};

/// What the trial's next battle starts with.
Json::Value remainingHp(const FightModel::Fighters& fighters) {
    Json::Value list(Json::arrayValue);
    for (auto& fighter : fighters) {
        Json::Value entry;
        entry["petId"] = fighter->getHeroID();
        entry["hp"] = static_cast<double>(fighter->getHp());
        list.append(entry);
    }
    return list;
}

int getGain(const Json::Value& data, const char* name) {
    return std::max(json::getInt(data, name), 0);
}

/// The request for a fight that the player enters with his own line-up.
Json::Value withLineup(int id) {
    FormationModel* lineup = FormationModel::getInstance();
    std::vector<int> cells;
    lineup->getFormation(cells, false);
    if (cells.empty()) lineup->getFormation(cells, false);  // the first call has only loaded it
    tagCombo_Skill_Param combo;
    return jsonObject({{"guankaId", id},
                       {"flag", lineup->isFormationChanged()},
                       {"petIdList", jsonArray(cells)},
                       {"maxCombo", lineup->calcMaxCombo(combo)}});
}

/// Back to the city, where the player reads why there is no fight.
void leaveRefusedFight(const Json::Value& root) {
    Screens::retreatToCity(json::getString(root, "msg"));
}

bool isRefusal(const Json::Value& root) {
    return json::getInt(root, "result") != 1;
}

}  // namespace

FightController::FightController() {
    for (int command : {kStageFight, kPvpFight, kTowerFight, kTrailFight, kCommonFight, kRobFight,
                        kActivityFight, kBossFight})
        routeUnchecked(command, &FightController::parseFightData);
    for (int command : kStageSettlements)
        routeSettlement(command, &FightController::parseSettlementConfirm);
    routeSettlement(kPvpSettlement, &FightController::parsePvpSettlementConfirm);
    routeSettlement(kTrailSettlement, &FightController::parseTrailSettlement);
    routeSettlement(kRobSettlement, &FightController::parseRobSettlement);
    routeSettlement(kBossSettlement, &FightController::parseBossSettlement);
    neverRepeat({kPvpFight});  // each takes one of the day's challenges
}

// --- requests

void FightController::sendPVEFightMsg(int stageId) {
    requestFight(kStageFight, withLineup(stageId));
}

void FightController::sendActivityFightMsg(int id) {
    requestFight(kActivityFight, withLineup(id));
}

void FightController::sendTowerFightMsg(int floorId) {
    requestFight(kTowerFight, withLineup(floorId));
}

void FightController::sendPVPFightMsg(int enemyOrderNum, int myOrderNum, int enemyId) {
    requestFight(
        kPvpFight,
        jsonObject({{"enemyOrderNum", enemyOrderNum}, {"myOrderNum", myOrderNum}, {"enemyId", enemyId}}));
}

void FightController::sendCommonFightMsg(int fightId) {
    requestFight(kCommonFight, jsonObject({{"fightId", fightId}}));
}

void FightController::sendRobFightMsg(int enemyId) {
    requestFight(kRobFight, jsonObject({{"enemyId", enemyId}}));
}

void FightController::sendTrailFightMsg(int hardLevel) {
    requestFight(kTrailFight, jsonObject({{"hardLevel", hardLevel}}));
}

void FightController::sendBossFightMsg(int bossId) {
    requestFight(kBossFight, jsonObject({{"bossId", bossId}}));
}

void FightController::requestFight(int command, const Json::Value& body) {
    mScene = nullptr;
    mFightRequested = true;
    request(command, body);
}

void FightController::request(int command, const Json::Value& body) {
    mUnanswered = command;
    sendRequest(command, body);
}

void FightController::handleSettlement(FIGHT_TYPE type, int id, int stars, ISettlementUI* scene) {
    mScene = scene;
    mStage = {};
    if (type == FIGHT_BARRIER) mStage = {id, stars};
    const FightModel* model = FightModel::getInstance();
    const int damage = model->getTotalDamage();
    switch (type) {
        case FIGHT_BARRIER:
        case FIGHT_LOVE:
            return request(kStageSettlement, jsonObject({{"guankaId", id}, {"flag", stars}}));
        case FIGHT_TOWER:
            return request(kTowerSettlement, jsonObject({{"guankaId", id}, {"flag", stars}}));
        case FIGHT_ACTIVITY:
            return request(kActivitySettlement,
                           jsonObject({{"guankaId", id}, {"flag", stars}, {"totalDam", damage}}));
        case FIGHT_PVP:
            return request(kPvpSettlement, jsonObject({{"flag", stars}}));
        case FIGHT_ROB:
            return request(kRobSettlement,
                           jsonObject({{"fightId", RobModel::getInstance()->fightId}, {"succflag", stars}}));
        case FIGHT_TRAIL:
            return request(kTrailSettlement,
                           jsonObject({{"succFlag", stars},
                                       {"nuqi", model->getSp(SIDE_MINE)},
                                       {"petList", remainingHp(model->getHeroList())},
                                       {"enemyList", remainingHp(model->getMonsterList())}}));
        case FIGHT_BOSS:
            return setBossFightSettlement(stars, id, damage);
        default:
            return;
    }
}

void FightController::setBossFightSettlement(int succFlag, int bossId, int totalDam) {
    request(kBossSettlement,
            jsonObject({{"succFlag", succFlag}, {"bossId", bossId}, {"totalDam", totalDam}}));
}

void FightController::leaveFight() {
    mScene = nullptr;
    mFightRequested = false;
    mLeftBehind = std::exchange(mUnanswered, 0);
}

bool FightController::isGivenUp() const {
    return mUnanswered != 0 && !isRequestPending(mUnanswered);
}

// --- replies

void FightController::onRecvMessage(int command, const char* json) {
    // A stage's reply that can't be read still shows the player how the battle ended.
    if (mScene && std::ranges::count(kStageSettlements, command) && !AbstractCommunicator::read(json)) {
        mUnanswered = 0;
        return confirm({});
    }
    GameServerListener::onRecvMessage(command, json);
}

void FightController::routeSettlement(int command, void (FightController::*parse)(const Json::Value&)) {
    routeUnchecked(command, [this, command, parse](const Json::Value& root) {
        if (!mScene && std::exchange(mLeftBehind, 0) != command) return;
        if (mScene) mUnanswered = 0;
        if (!isRefusal(root)) return (this->*parse)(root);
        if (mScene) std::exchange(mScene, nullptr)->onSettlementRefused(json::getString(root, "msg"));
    });
}

void FightController::parseFightData(const Json::Value& root) {
    const Json::Value& data = json::get(root, "data");
    if (!isRefusal(root)) HeroModel::getInstance()->updateData(json::get(data, "petList"));
    // A request that was sent again is answered twice, the second time in the middle of the battle.
    if (!std::exchange(mFightRequested, false)) return;
    mUnanswered = 0;
    if (isRefusal(root)) return leaveRefusedFight(root);
    const Json::Value& fight = json::get(data, "fightInfo");
    parseHeroList(json::get(fight, "petsInfo"));
    praseMonsterList(json::get(fight, "monstersInfo"));
    parseAssistList(json::get(fight, "assitsInfo"));
    FightModel* model = FightModel::getInstance();
    model->setSkipFlag(json::getInt(fight, "skipFlag"));
    if (json::has(data, "lessCount")) PvpModel::getInstance()->lessCount = json::getInt(data, "lessCount");
    model->getObservable().notifyObservers(nullptr);
}

void FightController::parseSettlementConfirm(const Json::Value& root) {
    tagSettlementInfo info;
    const Json::Value& data = json::get(root, "data");
    info.power = json::getInt(data, "power");
    info.energy = json::getInt(data, "energy");
    info.gold = json::getInt(data, "gold");
    info.coin = json::getInt(data, "coin");
    info.getCoin = getGain(data, "getCoin");
    info.getExp = getGain(data, "getExp");
    info.pkgsize = json::getInt(data, "pkgsize");
    info.pkgUsesize = json::getInt(data, "pkgUsesize");
    if (mScene) info.completion = FightModel::getInstance()->getCompletionPercent();
    for (auto& item : json::getArray(data, "getItemList"))
        info.itemList[json::getInt(item, "id")] = json::getInt(item, "amount");
    const Json::Value& rewards = json::getArray(root, "rewards");
    for (unsigned i = 0; i < rewards.size() && i < info.rewards.size(); ++i)
        info.rewards[i] = json::toInt(rewards[i]);

    LoveModel::getInstance()->addNewPetId(json::getInt(data, "qingyuanPetId"), true);
    mergeChanges(data, {Change::Items, Change::Heroes});
    MainModel* player = MainModel::getInstance();
    if (json::has(data, "starNum")) player->getMainParam().starNum = json::getInt(data, "starNum");
    player->updateData(data);
    confirm(info);
}

void FightController::parsePvpSettlementConfirm(const Json::Value& root) {
    const Json::Value& data = json::get(root, "data");
    const Json::Value& changes = json::get(data, "changeInfo");
    tagSettlementInfo info;
    info.getCoin = getGain(data, "getCoin");
    info.getExp = getGain(data, "getExp");
    std::vector<tagTOOL_New_INFO> gains;
    ToolModel::getInstance()->updateToolJsonData(json::get(changes, "itemList"), nullptr, &gains);
    for (auto& item : gains)
        info.itemList[item.templateId] += item.amount;
    // Heroes first: a new level notes the stamina that the player had before its gift.
    mergeChanges(changes, {Change::Heroes, Change::Player});
    confirm(info);
    PvpModel::getInstance()->parsepvpSetMentAccountsData(data);
}

void FightController::parseTrailSettlement(const Json::Value& root) {
    const Json::Value& data = json::get(root, "data");
    MainModel* player = MainModel::getInstance();
    const int coinBefore = player->getMainParam().coin;
    player->updateData(data);
    tagSettlementInfo info;
    info.getCoin = clampToInt(int64_t{player->getMainParam().coin} - coinBefore);
    info.getScore = json::getInt(data, "getScore");
    // The offer that follows may heal these wounds, before the line-up has asked for them.
    if (mScene)
        for (auto& fighter : FightModel::getInstance()->getHeroList())
            if (HeroParam* hero = HeroModel::getInstance()->searchHeroById(fighter->getHeroID()))
                hero->trialHp = clampToInt(fighter->getHp());
    confirm(info);

    TowerModel* tower = TowerModel::getInstance();
    tower->setBuffTriggered(json::has(data, "eventTyp") && json::getInt(data, "eventTyp") != -1);
    tower->offeredBuffs.clear();
    for (auto& buff : json::getArray(data, "buffList"))
        tower->offeredBuffs.emplace_back(json::getInt(buff, "id"), json::getInt(buff, "cost"));
}

void FightController::parseRobSettlement(const Json::Value& root) {
    const Json::Value& data = json::get(root, "data");
    RobController::getInstance()->startRestTimer(json::getInt(data, "avoidtime"));
    MainModel* player = MainModel::getInstance();
    tagSettlementInfo info;
    // A new level notes what the player has then: the battle's energy is paid, the level's gift hasn't come.
    if (json::has(data, "energy")) player->setEnergy(json::getInt(data, "energy"));
    if (json::getInt(data, "flag") > 0) {
        mergeChanges(data, {Change::Heroes, Change::Player, Change::Items});
        info.getCoin = getGain(data, "getCoin");
        info.getExp = getGain(data, "getExp");
        info.robbed = json::getInt(data, "robflag") > 0;
        if (int fragment = json::getInt(data, "fragId"); fragment > 0)
            info.itemList[fragment] = json::getInt(data, "fragAmount");
    } else {
        player->notifyObservers(nullptr);
    }
    confirm(info);
}

void FightController::parseBossSettlement(const Json::Value& root) {
    // There is no screen of the outcome: the boss's own shows what the battle has changed.
    if (std::exchange(mScene, nullptr)) Screens::enterBoss();
    const Json::Value& data = json::get(root, "data");
    if (json::getInt(data, "endflag") == 1)
        BossModel::getInstance()->parseEndLastFightToScene(data);
    else
        BossModel::getInstance()->updateAfterFight(data);
}

void FightController::confirm(const tagSettlementInfo& info) {
    const auto [stageId, stars] = std::exchange(mStage, {});
    if (stageId != -1) ChapterModel::getInstance()->updateFightRecordFromBarrier(stageId, stars, 1);
    if (ISettlementUI* scene = std::exchange(mScene, nullptr)) scene->onSettlementConfirmed(info);
}
