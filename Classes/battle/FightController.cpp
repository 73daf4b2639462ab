#include "battle/FightController.h"

#include <json/value.h>

#include <algorithm>
#include <initializer_list>
#include <utility>

#include "affection/LoveModel.h"
#include "battle/ISettlementUI.h"
#include "battle/rules/FightModel.h"
#include "battle/tagSettlementInfo.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/net/AbstractCommunicator.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"
#include "item/backpack/ToolModel.h"
#include "lineup/formation/FormationModel.h"
#include "maincity/MainCityLoadingScene.h"
#include "modes/arena/PvpModel.h"
#include "modes/plunder/RobController.h"
#include "modes/plunder/RobModel.h"
#include "modes/tower/TowerModel.h"

namespace {

constexpr int kStageSettlements[] = {14003, 14016, 14062};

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

/// A fight that the player enters with his own line-up.
void sendWithLineup(int command, int id) {
    FormationModel* lineup = FormationModel::getInstance();
    std::vector<int> cells;
    lineup->getFormation(cells, false);
    if (cells.empty()) lineup->getFormation(cells, false);  // the first call has only loaded it
    tagCombo_Skill_Param combo;
    sendRequest(command, {{"guankaId", id},
                          {"flag", lineup->isFormationChanged()},
                          {"petIdList", jsonArray(cells)},
                          {"maxCombo", lineup->calcMaxCombo(combo)}});
}

}  // namespace

void FightController::sendPVEFightMsg(int stageId) {
    sendWithLineup(14002, stageId);
}

void FightController::sendActivityFightMsg(int id) {
    sendWithLineup(14061, id);
}

void FightController::sendTowerFightMsg(int floorId) {
    sendWithLineup(14015, floorId);
}

void FightController::sendPVPFightMsg(int enemyOrderNum, int myOrderNum, int enemyId) {
    sendRequest(14010, {{"enemyOrderNum", enemyOrderNum}, {"myOrderNum", myOrderNum}, {"enemyId", enemyId}});
}

void FightController::sendCommonFightMsg(int fightId) {
    sendRequest(14040, {{"fightId", fightId}});
}

void FightController::sendRobFightMsg(int enemyId) {
    sendRequest(14043, {{"enemyId", enemyId}});
}

void FightController::sendTrailFightMsg(int hardLevel) {
    sendRequest(14035, {{"hardLevel", hardLevel}});
}

void FightController::sendBossFightMsg(int bossId) {
    sendRequest(17002, {{"bossId", bossId}});
}

void FightController::handleSettlement(FIGHT_TYPE type, int id, int stars, ISettlementUI* scene) {
    mScene = scene;
    FightModel* model = FightModel::getInstance();
    switch (type) {
        case FIGHT_BARRIER:
        case FIGHT_LOVE:
            return sendRequest(14003, {{"guankaId", id}, {"flag", stars}});
        case FIGHT_TOWER:
            return sendRequest(14016, {{"guankaId", id}, {"flag", stars}});
        case FIGHT_ACTIVITY:
            return sendRequest(14062,
                               {{"guankaId", id}, {"flag", stars}, {"totalDam", model->getTotalDamage()}});
        case FIGHT_PVP:
            return sendRequest(14011, {{"flag", stars}});
        case FIGHT_ROB:
            return sendRequest(14044, {{"fightId", RobModel::getInstance()->fightId}, {"succflag", stars}});
        case FIGHT_TRAIL: {
            Json::Value body;
            body["succFlag"] = stars;
            body["nuqi"] = model->getSp(SIDE_MINE);
            body["petList"] = remainingHp(model->getHeroList());
            body["enemyList"] = remainingHp(model->getMonsterList());
            return sendRequest(14036, body);
        }
        default:
            return;
    }
}

void FightController::setBossFightSettlement(int succFlag, int bossId, int totalDam) {
    sendRequest(17003, {{"succFlag", succFlag}, {"bossId", bossId}, {"totalDam", totalDam}});
}

FightController::FightController() {
    const auto backToCity = [](const Json::Value&) {
        engine::Director::getInstance().popToRootScene();
        engine::Director::getInstance().replaceScene(MainCityLoadingScene::create());
    };
    for (int command : {14002, 14010, 14015, 14035, 14040, 14043, 14061, 17002})
        route(command, &FightController::parseFightData, backToCity);
    for (int command : kStageSettlements)
        routeUnchecked(command, &FightController::parseSettlementConfirm);
    route(14011, &FightController::parsePvpSettlementConfirm);
    route(14036, &FightController::parseTrailSettlement);
    route(14044, &FightController::parseRobSettlement);
}

void FightController::onRecvMessage(int command, const char* json) {
    // A reply that can't be read must not keep the player in the battle.
    if (std::ranges::count(kStageSettlements, command) && !AbstractCommunicator::read(json))
        return confirm({});
    GameServerListener::onRecvMessage(command, json);
}

void FightController::parseFightData(const Json::Value& data) {
    HeroModel::getInstance()->updateData(json::get(data, "petList"));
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
    if (!mScene || throwException(root)) return;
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
    info.completion = FightModel::getInstance()->getCompletionPercent();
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

void FightController::parsePvpSettlementConfirm(const Json::Value& data) {
    if (mScene) {
        const Json::Value& changes = json::get(data, "changeInfo");
        tagSettlementInfo info;
        info.getCoin = getGain(data, "getCoin");
        info.getExp = getGain(data, "getExp");
        std::vector<tagTOOL_New_INFO> gains;
        ToolModel::getInstance()->updateToolJsonData(json::get(changes, "itemList"), nullptr, &gains);
        for (auto& item : gains)
            info.itemList[item.templateId] += item.amount;
        mergeChanges(changes, {Change::Player, Change::Heroes});
        confirm(info);
    }
    PvpModel::getInstance()->parsepvpSetMentAccountsData(data);
}

void FightController::parseTrailSettlement(const Json::Value& data) {
    MainModel* player = MainModel::getInstance();
    const int coinBefore = player->getMainParam().coin;
    player->updateData(data);
    tagSettlementInfo info;
    info.getCoin = clampToInt(int64_t{player->getMainParam().coin} - coinBefore);
    info.getScore = json::getInt(data, "getScore");
    confirm(info);

    TowerModel* tower = TowerModel::getInstance();
    tower->setBuffTriggered(json::has(data, "eventTyp") && json::getInt(data, "eventTyp") != -1);
    tower->offeredBuffs.clear();
    for (auto& buff : json::getArray(data, "buffList"))
        tower->offeredBuffs.emplace_back(json::getInt(buff, "id"), json::getInt(buff, "cost"));
}

void FightController::parseRobSettlement(const Json::Value& data) {
    RobController::getInstance()->startRestTimer(json::getInt(data, "avoidtime"));
    MainModel* player = MainModel::getInstance();
    tagSettlementInfo info;
    if (json::getInt(data, "flag") > 0) {
        player->updateData(data);
        mergeChanges(data, {Change::Heroes, Change::Items});
        info.getCoin = getGain(data, "getCoin");
        info.getExp = getGain(data, "getExp");
        info.robbed = json::getInt(data, "robflag") > 0;
        if (int fragment = json::getInt(data, "fragId"); fragment > 0)
            info.itemList[fragment] = json::getInt(data, "fragAmount");
    } else if (json::has(data, "energy")) {
        player->setEnergy(json::getInt(data, "energy"));
        player->notifyObservers(nullptr);
    }
    confirm(info);
}

void FightController::confirm(const tagSettlementInfo& info) {
    if (ISettlementUI* scene = std::exchange(mScene, nullptr)) scene->onSettlementConfirmed(info);
}
