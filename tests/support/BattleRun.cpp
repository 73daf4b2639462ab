/*
 * Plays a battle without drawing it and writes its course as text. A setup's CSV rows go into the
 * data tables and the battle model, then a state machine is started that calls back here as the
 * battle proceeds. The callbacks append to one string, and with Stage::Waiting they also hold the
 * machine until the next frame resumes it. play() passes frames until the end callback has come.
 * Built around a scene instead, the class has no machine of its own: it notes the rounds, attacks,
 * side changes and the end, and then hands each of these calls on to the scene.
 */
#include "support/BattleRun.h"

#include <json/value.h>

#include <cstdlib>

#include "battle/FightController.h"
#include "battle/SceneFight.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"
#include "battle/rules/skills/AbstractSkill.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Director.h"

namespace {

// Bounds play(): at 0.02 s a frame, 5000 frames are 100 seconds of battle. A battle still running
// then gives back an unfinished course, which isOver() tells from a finished one.
constexpr int kMostFrames = 5000;

std::string name(int side, int cell) {
    return (side == SIDE_MINE ? "H" : "M") + std::to_string(cell);
}

// Only a gain needs its sign added, since to_string writes the minus itself: 15 gives "+15", -10
// gives "-10" and 0 stays "0".
std::string signedText(int value) {
    return (value > 0 ? "+" : "") + std::to_string(value);
}

// Lists the player's side first, then the enemy's, each in cell order. Empty cells are skipped
// without a mark, so a number's position doesn't tell its cell. Every number brings its own
// leading space.
std::string hpText() {
    std::string text;
    for (E_SIDE side : {SIDE_MINE, SIDE_ENEMY})
        for (int cell = 0; cell < kFightCells; ++cell)
            if (Fighter* fighter = FightModel::getInstance()->getFighter(side, cell))
                text += " " + std::to_string(fighter->getHp());
    return text;
}

std::string harmText(const HarmParam& harm) {
    // Indexed directly by harm.kind, so the order must follow that enum's values. Kind 1 adds no
    // word: a value of -10 in 2 hits on M1 then reads "M1 -10x2".
    static const char* const kKinds[] = {" buff",  "",       " dodge",  " critical", " restraint",
                                         " bleed", " blood", " poison", " heal",     " immune"};
    std::string text = name(harm.side, harm.pos) + " " + signedText(harm.value);
    if (harm.hits) text += "x" + std::to_string(harm.hits);
    return text + kKinds[harm.kind];
}

// Every entry starts with ", " so that it can follow a list of harms directly; onRoundEnd(), which
// has no such list before it, cuts the first comma off. Cells whose update is empty are left out,
// and the result is empty if nothing changed.
std::string buffText(const BuffUpdates (&updates)[2]) {
    std::string text;
    for (int side : {0, 1}) {
        for (auto& [cell, update] : updates[side]) {
            if (update.added.empty() && update.removed.empty()) continue;
            text += ", " + name(side, cell) + " buff";
            for (auto& buff : update.added)
                text += " +" + std::to_string(buff.buffID);
            for (auto& buff : update.removed)
                text += " -" + std::to_string(buff.buffID);
        }
    }
    return text;
}

/// The rows of a CSV text as the objects that a server sends.
Json::Value readFighters(const std::string& csv, int side) {
    // Only the columns named here, and curHp, reach a fighter; any other column of the CSV is
    // ignored. An empty cell takes the default beside its name.
    static const std::pair<const char*, double> kPlain[] = {
        {"id", -1},    {"resID", -1},   {"tagTyp", 1},    {"atkTyp", 1},    {"jobTyp", 0},   {"sexTyp", 0},
        {"atk", 50},   {"pdd", 10},     {"mdd", 10},      {"criPrb", 0},    {"criCoe", 1.5}, {"ctrPrb", -1},
        {"miss", 0},   {"hit", 1},      {"criRes", 0},    {"damCoe", 0},    {"damRes", 1},   {"hp", 1},
        {"atkID", -1}, {"a_sklID", -1}, {"p1_sklID", -1}, {"p3_sklID", -1}, {"pos", 0}};

    DataTable table;
    table.loadText(csv);
    Json::Value fighters(Json::arrayValue);
    for (auto& [id, row] : table.getTableData()) {
        // One CSV can hold both sides, as each call picks out its own.
        if (row.getIntData("side") != side) continue;
        Json::Value fighter;
        for (auto [column, value] : kPlain) {
            std::string cell = row.getStringData(column);
            fighter[column] = cell.empty() ? value : std::strtod(cell.c_str(), nullptr);
        }
        std::string hp = row.getStringData("curHp");
        // Without a value of its own, curHp is the hp that the loop above has just set, so the
        // fighter starts at full health. This has to stay after the loop.
        fighter["curHp"] = hp.empty() ? fighter["hp"] : Json::Value(std::strtod(hp.c_str(), nullptr));
        fighters.append(fighter);
    }
    return fighters;
}

}  // namespace

BattleRun::BattleRun(const BattleSetup& setup, Stage stage) : mStage(stage) {
    DataManager* data = DataManager::getInstance();
    data->getTable("SKILL.d")->loadText(setup.skills);
    data->getTable("BUFF_INFO.d")->loadText(setup.buffs);
    data->getTable("SKILL_EFFECT.d")->loadText(setup.effects);
    data->getTable("MONSTER.d")->loadText(setup.monsters);

    // Drops the model of an earlier battle before the parse calls below fill in the fighters.
    FightModel::destroyInstance();
    Json::Value heroes, monsters, assists;
    heroes["petList"] = readFighters(setup.fighters, SIDE_MINE);
    monsters["monsterList"] = readFighters(setup.fighters, SIDE_ENEMY);
    // The rows are filtered by the same side that is announced here, so an assist row with another
    // "side" is left out.
    assists["iff"] = setup.assistSide;
    assists["monsterRound"] = setup.assistRound;
    assists["assitList"] = readFighters(setup.assists, setup.assistSide);
    FightController::parseHeroList(heroes);
    FightController::praseMonsterList(monsters);
    FightController::parseAssistList(assists);
    FightModel::getInstance()->setWinCondAndCount(setup.winCond, setup.winCount);
    start(setup);
}

// Keeps the model and tables as they are, since only the seed and the mode of the setup are used.
// The fighters must be in the model before this runs.
BattleRun::BattleRun(long seed, bool pvp) {
    BattleSetup setup;
    setup.seed = seed;
    setup.pvp = pvp;
    start(setup);
}

// mMachine stays null here, so play(), frames() and setAutoFight() aren't for this kind of run.
// The stage stays AtOnce, which keeps waitIfAsked() away from the machine as well.
BattleRun::BattleRun(SceneFight& scene) : mScene(&scene) {
    scene.getFSM()->setFightUI(this);
}

void BattleRun::start(const BattleSetup& setup) {
    // Seeded before the machine exists, so that everything it draws from this generator repeats
    // with the seed. The listener is likewise set before start(), so no callback can come too
    // early.
    srand48(setup.seed);
    mMachine = FightStateMachine::create();
    mMachine->setFightUI(this);
    mMachine->setPVP(setup.pvp);
    mMachine->setAutoFight(setup.autoFight);
    mMachine->start();
}

BattleRun::~BattleRun() {
    // A scene's battle isn't ended here; this object was only listening. Otherwise the machine
    // goes first and the model last.
    if (mScene) return;
    mMachine.reset();
    engine::releaseLeftovers();
    FightModel::destroyInstance();
}

const std::string& BattleRun::play() {
    for (int i = 0; i < kMostFrames && !isOver(); ++i)
        frames(1);
    return mCourse;
}

void BattleRun::frames(int count) {
    auto& scheduler = engine::Director::getInstance().getScheduler();
    for (int i = 0; i < count; ++i) {
        // Ends the wait that a callback of an earlier frame may have asked for; without it a
        // Waiting stage would never get past its first call. The fixed step keeps the course
        // independent of real time.
        mMachine->resume();
        scheduler.beginFrame();
        scheduler.tick(0.02f, false);
        engine::releaseLeftovers();
    }
}

void BattleRun::waitIfAsked() {
    if (mStage == Stage::Waiting) mMachine->wait();
}

void BattleRun::onRoundStart(std::vector<AssistFighterInfo>& joined) {
    FightModel* model = FightModel::getInstance();
    mCourse += "round " + std::to_string(model->getRound()) + ": rage " +
               std::to_string(model->getSp(SIDE_MINE)) + "/" + std::to_string(model->getSp(SIDE_ENEMY));
    for (auto& fighter : joined)
        mCourse += ", " + name(fighter.side, fighter.pos) + " joins";
    mCourse += "\n";
    waitIfAsked();
    if (mScene) mScene->onRoundStart(joined);
}

void BattleRun::onAttack(SkillResultParam* result, tagSKILL_EFFECT* effect) {
    mCourse +=
        name(result->attackerSide, result->attackerPos) + " uses " + std::to_string(result->skillID) + ":";
    // Copied rather than added up, so the last attack before the round's end leaves the counts
    // that are reported.
    for (E_SIDE side : {SIDE_MINE, SIDE_ENEMY})
        mHits[side] = FightModel::getInstance()->getHitCount(side);
    const char* separator = " ";
    for (auto& harm : result->harms) {
        mCourse += separator + harmText(harm);
        separator = ", ";
        // The state is read from the model now, not from the harm, so a target hit by two entries
        // shows the same ending on both. Death hides any other state. Each harm must name an
        // occupied cell.
        Fighter* target = FightModel::getInstance()->getFighter(E_SIDE(harm.side), harm.pos);
        if (!target->isAlive()) {
            mCourse += " dead";
        } else if (target->getState()) {
            mCourse += " state " + std::to_string(target->getState());
        }
    }
    // A negative position means that the attacker didn't heal itself.
    if (result->selfHeal.pos >= 0) mCourse += ", " + harmText(result->selfHeal);
    if (result->transformSkin >= 0) mCourse += ", skin " + std::to_string(result->transformSkin);
    mCourse += buffText(result->buffUpdates) + "\n";
    waitIfAsked();
    if (mScene) mScene->onAttack(result, effect);
}

void BattleRun::onChangeSide(E_SIDE side, bool alternating) {
    mCourse +=
        std::string("side ") + (side == SIDE_MINE ? "H" : "M") + (alternating ? " in turn" : "") + "\n";
    waitIfAsked();
    if (mScene) mScene->onChangeSide(side, alternating);
}

void BattleRun::onRoundEnd(RoundParam round) {
    mCourse +=
        "end: hits " + std::to_string(mHits[SIDE_MINE]) + "/" + std::to_string(mHits[SIDE_ENEMY]) + ",";
    // Cleared once written, so a round without any attack reports 0/0 instead of the previous
    // counts.
    mHits[SIDE_MINE] = mHits[SIDE_ENEMY] = 0;
    for (auto& side : round.harms)
        for (auto& [cell, harms] : side)
            for (auto& harm : harms)
                mCourse += " " + harmText(harm) + ",";
    std::string buffs = buffText(round.buffs);
    // Turns ", M3 buff +22" into " M3 buff +22," to fit the harms before it, which end in a comma.
    if (!buffs.empty()) mCourse += buffs.substr(1) + ",";
    mCourse += " HP" + hpText() + "\n";
    waitIfAsked();
    if (mScene) mScene->onRoundEnd(round);
}

void BattleRun::onFightEnd(bool win, int stars) {
    // Makes isOver() true, which stops the loop in play() after the current frame.
    ++mEnds;
    mWon = win;
    mStars = stars;
    mCourse +=
        std::string(win ? "won" : "lost") + " with " + std::to_string(stars) + " stars, HP" + hpText() + "\n";
    waitIfAsked();
    if (mScene) mScene->onFightEnd(win, stars);
}
