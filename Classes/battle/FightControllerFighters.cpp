// The fighters of a fight's reply.
#include "battle/FightController.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"
#include "core/JsonRead.h"
#include "engine/base/Log.h"

namespace {

/// Hands over the fighters in the order of the list. One without a cell of its own could neither act nor be
/// hit, and its side would never be beaten: it is left out.
template <class Add>
void parseFighters(const Json::Value& list, E_SIDE side, Add add) {
    // Marks the cells already given out in this list. The first fighter to name a cell keeps it:
    // with positions 0, 2, 2 the third fighter is logged and dropped, while the first two are
    // added.
    bool taken[kFightCells] = {};
    for (auto& data : list) {
        Fighter* fighter = Fighter::create();
        fighter->setSide(side);
        FightController::parseFighter(data, fighter);
        int cell = fighter->getPos();
        // The range is tested before the array is read, so a position outside the field never
        // becomes an index.
        if (cell < 0 || cell >= kFightCells || taken[cell]) {
            engine::logError("battle", "fighter %d has no cell of its own: %d", fighter->getHeroID(), cell);
            continue;
        }
        taken[cell] = true;
        add(fighter);
    }
}

float getFloat(const Json::Value& data, const char* name) {
    return static_cast<float>(json::getDouble(data, name));
}

}  // namespace

void FightController::parseHeroList(const Json::Value& petsInfo) {
    FightModel* model = FightModel::getInstance();
    // The old list and the energy are replaced even if the reply holds no fighters, so nothing of
    // an earlier battle stays behind.
    model->clearHero();
    model->setSp(SIDE_MINE, json::getInt(petsInfo, "nuqi"));
    parseFighters(json::getArray(petsInfo, "petList"), SIDE_MINE,
                  [model](Fighter* fighter) { model->addHero(fighter); });
}

void FightController::praseMonsterList(const Json::Value& monstersInfo) {
    FightModel* model = FightModel::getInstance();
    model->clearMonster();
    model->setSp(SIDE_ENEMY, json::getInt(monstersInfo, "nuqi"));
    parseFighters(json::getArray(monstersInfo, "monsterList"), SIDE_ENEMY,
                  [model](Fighter* fighter) { model->addMonster(fighter); });
}

void FightController::parseAssistList(const Json::Value& assitsInfo) {
    FightModel* model = FightModel::getInstance();
    model->clearAssist();
    // A side that is neither of the two becomes -1. The plan is still stored, which overwrites the
    // one of the battle before, but no assist is read for it.
    int side = json::getInt(assitsInfo, "iff");
    if (side != SIDE_MINE && side != SIDE_ENEMY) side = -1;
    int round = json::getInt(assitsInfo, "monsterRound");
    model->setAssistPlan(side, round);
    // Past this line the side is one of the two enum values, so the cast below is sound, and the
    // round is at least 1.
    if (side < 0 || round < 1) return;
    parseFighters(json::getArray(assitsInfo, "assitList"), E_SIDE(side),
                  [model](Fighter* fighter) { model->addAssist(fighter); });
}

void FightController::parseFighter(const Json::Value& data, Fighter* fighter) {
    fighter->setHeroID(json::getInt(data, "id"));
    fighter->setResID(json::getInt(data, "resID"));
    // The position is taken as it comes; parseFighters checks it once this method has returned,
    // and only then adds the fighter.
    fighter->setPos(json::getInt(data, "pos"));
    fighter->setName(json::getString(data, "name").c_str());
    FighterAttr attr;
    attr.tagTyp = json::getInt(data, "tagTyp");
    attr.atkTyp = json::getInt(data, "atkTyp");
    attr.jobTyp = json::getInt(data, "jobTyp");
    attr.sexTyp = json::getInt(data, "sexTyp");
    attr.pdd = json::getInt(data, "pdd");
    attr.atk = json::getInt(data, "atk");
    attr.mdd = json::getInt(data, "mdd");
    attr.criPrb = getFloat(data, "criPrb");
    attr.criCoe = getFloat(data, "criCoe");
    attr.ctrPrb = getFloat(data, "ctrPrb");
    attr.miss = getFloat(data, "miss");
    attr.hit = getFloat(data, "hit");
    attr.criRes = getFloat(data, "criRes");
    attr.damCoe = getFloat(data, "damCoe");
    attr.damRes = getFloat(data, "damRes");
    fighter->setAttr(attr);
    // Both health values are read with 64 bits, unlike the attributes above, which are plain int
    // or float.
    fighter->initHp(json::getInt64(data, "hp"), json::getInt64(data, "curHp"));
    fighter->setNormalSkill(json::getInt(data, "atkID"));
    fighter->setActiveSkill(json::getInt(data, "a_sklID"));
    fighter->setRushSkill(json::getInt(data, "p1_sklID"));
    fighter->setTriggerSkill(json::getInt(data, "p3_sklID"));
}
