#include "battle/FightController.h"

#include <json/value.h>

#include <algorithm>
#include <utility>

#include "battle/FightModel.h"
#include "battle/ISettlementUI.h"
#include "battle/tagSettlementInfo.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/SocketCommunicator.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "item/ToolModel.h"
#include "lineup/FormationModel.h"
#include "maincity/MainCityLoadingScene.h"

namespace {

void send(int command, const Json::Value& body) {
    SocketCommunicator::getInstance()->sendMessage(command, json::write(body).c_str());
}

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
    Json::Value body;
    body["guankaId"] = id;
    body["flag"] = lineup->isFormationChanged();
    body["petIdList"] = Json::arrayValue;
    for (int heroId : cells)
        body["petIdList"].append(heroId);
    body["maxCombo"] = lineup->calcMaxCombo(combo);
    send(command, body);
}

/// Merges the heroes and items that a battle changed.
void mergePossessions(const Json::Value& changes, std::vector<tagTOOL_New_INFO>* gains = nullptr) {
    ToolModel::getInstance()->updateToolJsonData(json::get(changes, "itemList"), nullptr, gains);
    HeroModel::getInstance()->updateData(json::get(changes, "petList"));
}

}  // namespace

FightController* FightController::sInstance = nullptr;

FightController* FightController::getInstance() {
    if (!sInstance) sInstance = new FightController;
    return sInstance;
}

void FightController::destroyInstance() {
    delete std::exchange(sInstance, nullptr);
}

FightController::FightController() {
    SocketCommunicator::getInstance()->addListener(this);
}

FightController::~FightController() {
    SocketCommunicator::getInstance()->removeListener(this);
}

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
    Json::Value body;
    body["enemyOrderNum"] = enemyOrderNum;
    body["myOrderNum"] = myOrderNum;
    body["enemyId"] = enemyId;
    send(14010, body);
}

void FightController::sendCommonFightMsg(int fightId) {
    Json::Value body;
    body["fightId"] = fightId;
    send(14040, body);
}

void FightController::sendRobFightMsg(int enemyId) {
    Json::Value body;
    body["enemyId"] = enemyId;
    send(14043, body);
}

void FightController::sendTrailFightMsg(int hardLevel) {
    Json::Value body;
    body["hardLevel"] = hardLevel;
    send(14035, body);
}

void FightController::sendBossFightMsg(int bossId) {
    Json::Value body;
    body["bossId"] = bossId;
    send(17002, body);
}

void FightController::handleSettlement(FIGHT_TYPE type, int id, int stars, ISettlementUI* scene) {
    mScene = scene;
    FightModel* model = FightModel::getInstance();
    Json::Value body;
    switch (type) {
        case FIGHT_BARRIER:
        case FIGHT_LOVE:
        case FIGHT_TOWER:
            body["guankaId"] = id;
            body["flag"] = stars;
            return send(type == FIGHT_TOWER ? 14016 : 14003, body);
        case FIGHT_ACTIVITY:
            body["guankaId"] = id;
            body["flag"] = stars;
            body["totalDam"] = model->getTotalDamage();
            return send(14062, body);
        case FIGHT_PVP:
            body["flag"] = stars;
            return send(14011, body);
        case FIGHT_TRAIL:
            body["succFlag"] = stars;
            body["nuqi"] = model->getSp(SIDE_MINE);
            body["petList"] = remainingHp(model->getHeroList());
            body["enemyList"] = remainingHp(model->getMonsterList());
            return send(14036, body);
        default:
            return;
    }
}

void FightController::setBossFightSettlement(int succFlag, int bossId, int totalDam) {
    Json::Value body;
    body["succFlag"] = succFlag;
    body["bossId"] = bossId;
    body["totalDam"] = totalDam;
    send(17003, body);
}

void FightController::onRecvMessage(int command, const char* json) {
    switch (command) {
        case 14002:
        case 14010:
        case 14015:
        case 14035:
        case 14040:
        case 14043:
        case 14061:
        case 17002:
            return parseFightData(json);
        case 14003:
        case 14016:
        case 14062:
            return parseSettlementConfirm(json);
        case 14011:
            return parsePvpSettlementConfirm(json);
        case 14036:
            return parseTrailSettlement(json);
        case 14044:
            return parseRobSettlement(json);
    }
}

void FightController::parseFightData(const char* json) {
    Json::Value root;
    if (!json::parse(json, root)) return;
    if (throwException(root)) {
        engine::Director::getInstance().popToRootScene();
        engine::Director::getInstance().replaceScene(MainCityLoadingScene::create());
        return;
    }
    const Json::Value& data = json::get(root, "data");
    HeroModel::getInstance()->updateData(json::get(data, "petList"));
    const Json::Value& fight = json::get(data, "fightInfo");
    parseHeroList(json::get(fight, "petsInfo"));
    praseMonsterList(json::get(fight, "monstersInfo"));
    parseAssistList(json::get(fight, "assitsInfo"));
    FightModel* model = FightModel::getInstance();
    model->setSkipFlag(json::getInt(fight, "skipFlag"));
    model->getObservable().notifyObservers(nullptr);
}

void FightController::parseSettlementConfirm(const char* json) {
    if (!mScene) return;
    tagSettlementInfo info;
    Json::Value root;
    // A reply that can't be read must not keep the player in the battle.
    if (!json::parse(json, root)) return confirm(info);
    if (throwException(root)) return;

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

    mergePossessions(data);
    MainModel* player = MainModel::getInstance();
    if (json::has(data, "starNum")) player->getMainParam().starNum = json::getInt(data, "starNum");
    player->updateData(data);
    confirm(info);
}

void FightController::parsePvpSettlementConfirm(const char* json) {
    Json::Value root;
    if (!json::parse(json, root) || throwException(root) || !mScene) return;
    const Json::Value& data = json::get(root, "data");
    const Json::Value& changes = json::get(data, "changeInfo");
    tagSettlementInfo info;
    info.getCoin = getGain(data, "getCoin");
    info.getExp = getGain(data, "getExp");
    std::vector<tagTOOL_New_INFO> gains;
    mergePossessions(changes, &gains);
    for (auto& item : gains)
        info.itemList[item.templateId] += item.amount;
    MainModel::getInstance()->updateData(changes);
    confirm(info);
}

void FightController::parseTrailSettlement(const char* json) {
    Json::Value root;
    if (!json::parse(json, root) || throwException(root)) return;
    const Json::Value& data = json::get(root, "data");
    MainModel* player = MainModel::getInstance();
    const int coinBefore = player->getMainParam().coin;
    player->updateData(data);
    tagSettlementInfo info;
    info.getCoin = clampToInt(int64_t{player->getMainParam().coin} - coinBefore);
    info.getScore = json::getInt(data, "getScore");
    confirm(info);
}

void FightController::parseRobSettlement(const char* json) {
    Json::Value root;
    if (!json::parse(json, root) || throwException(root)) return;
    const Json::Value& data = json::get(root, "data");
    tagSettlementInfo info;
    MainModel::getInstance()->updateData(data);
    if (json::getInt(data, "flag") > 0) {
        mergePossessions(data);
        info.getCoin = getGain(data, "getCoin");
        info.getExp = getGain(data, "getExp");
        info.robbed = json::getInt(data, "robflag") > 0;
        if (int fragment = json::getInt(data, "fragId"); fragment > 0)
            info.itemList[fragment] = json::getInt(data, "fragAmount");
    }
    confirm(info);
}

void FightController::confirm(const tagSettlementInfo& info) {
    if (ISettlementUI* scene = std::exchange(mScene, nullptr)) scene->onSettlementConfirmed(info);
}
