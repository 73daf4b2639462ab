/*
 * Sets up battles from the data tables, in the JSON that FightController's parsers otherwise take
 * from elsewhere. A line-up becomes a list of fighters, the lists fill a new FightModel, and
 * enter() then creates the scene over it. The tables have to be loaded before any of this.
 */
#include "player/Skirmish.h"

#include <cstdlib>
#include <random>

#include "battle/FightController.h"
#include "battle/SceneFight.h"
#include "battle/rules/FightModel.h"
#include "core/tables/DataManager.h"
#include "engine/draw/Decoders.h"
#include "engine/scene/Director.h"

namespace {

constexpr int kFirstProtagonist = 41098;  // their skills are chosen, not in their rows
constexpr int kFirstMonster = 51001, kLastMonster = 51011;

// The index in the side becomes the fighter's position, so gaps stay: nobody in cell 0 and a
// monster in cell 1 give one fighter with "pos" 1. An id that neither table knows is left out.
Json::Value makeFighters(const Skirmish& skirmish, const Skirmish::Side& side, float strength) {
    DataManager* tables = DataManager::getInstance();
    Json::Value fighters(Json::arrayValue);
    for (size_t cell = 0; cell < side.size(); ++cell) {
        const RowData* hero = tables->searchCharacterById(side[cell]);
        const RowData* row = hero ? hero : tables->searchMonsterById(side[cell]);
        if (!row) continue;
        // Cut to a whole number: 1001 at a toughness of 0.4 gives 400. The fighter starts with all
        // of it.
        const auto hp = static_cast<int>(row->getFloatData("hp") * skirmish.toughness);
        // A hero's id serves as its resID too, while a monster's row names its own.
        Json::Value fighter = jsonObject({{"id", side[cell]},
                                          {"resID", hero ? side[cell] : row->getIntData("resID")},
                                          {"pos", static_cast<int>(cell)},
                                          {"name", row->getStringData("name")},
                                          {"hp", hp},
                                          {"curHp", hp},
                                          {"atk", static_cast<int>(row->getFloatData("atk") * strength)},
                                          {"criPrb", 0.2},
                                          {"criCoe", 1.5},
                                          {"ctrPrb", skirmish.control},
                                          {"miss", 0.06},
                                          {"hit", 1}});
        for (const char* key : {"tagTyp", "atkTyp", "pdd", "mdd", "atkID", "a_sklID", "p1_sklID", "p3_sklID"})
            fighter[key] = row->getIntData(key);
        fighters.append(fighter);
    }
    return fighters;
}

}  // namespace

// The same seed gives the same skirmish only while the tables and the order of the rolls stay as
// they are.
Skirmish Skirmish::random(unsigned seed, int most) {
    std::vector<int> everybody;
    for (const auto& [id, row] : DataManager::getInstance()->getDTCharacter()->getTableData())
        if (id < kFirstProtagonist) everybody.push_back(id);
    for (int id = kFirstMonster; id <= kLastMonster; ++id)
        everybody.push_back(id);

    std::mt19937 dice(seed);
    // Two rolls may hit the same cell, and the later fighter replaces the earlier. A count of 5
    // thus fills between one and five cells, if there are that many.
    auto lineUp = [&](int count) {
        Side side(kFightCells);
        for (int i = 0; i < count; ++i)
            side[dice() % kFightCells] = everybody[dice() % everybody.size()];
        return side;
    };
    // The fields are evaluated in this order, each taking its rolls from the same dice; moving one
    // changes what every seed gives. There are 0 to 2 assists, and fields 1 to 6.
    return {.ours = lineUp(most),
            .theirs = lineUp(most),
            .assists = lineUp(static_cast<int>(dice() % 3)),
            .assistSide = E_SIDE(dice() % 2),
            .field = static_cast<int>(dice() % 6) + 1,
            .toughness = 0.4f};
}

// The old model has to go first, since the field and the lists are written into the new one. Only
// our side gets ourStrength.
void Skirmish::setUp() const {
    FightModel::destroyInstance();
    FightModel::getInstance()->setBgResId(field);
    FightController::parseHeroList(jsonObject({{"petList", makeFighters(*this, ours, ourStrength)}}));
    FightController::praseMonsterList(jsonObject({{"monsterList", makeFighters(*this, theirs, 1)}}));
    FightController::parseAssistList(jsonObject({{"iff", static_cast<int>(assistSide)},
                                                 {"monsterRound", assistRound},
                                                 {"assitList", makeFighters(*this, assists, 1)}}));
}

SceneFight* Skirmish::enter(FIGHT_TYPE type, int id) const {
    setUp();
    SceneFight* scene = SceneFight::create(type, id);
    // In place of the loading scene, which a real battle comes by.
    engine::Decoders::getInstance().waitUntilIdle(std::chrono::seconds(10));
    // Seeded after the waiting, so that numbers drawn until here don't shift those drawn
    // afterwards.
    srand48(1);
    engine::Director::getInstance().replaceScene(scene);
    return scene;
}
