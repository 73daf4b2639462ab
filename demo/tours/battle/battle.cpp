/*
 * Stages battles and pictures their telling moments, from the entry to the loot. A tour either
 * sends the stage's request through FightController or lines up a Skirmish and enters it, then
 * waits for named nodes and captions in the order the battle shows them. The results tour cuts the
 * battle short and hands SceneFight a settlement of its own making.
 */
#include "battle/FightController.h"
#include "battle/SceneFight.h"
#include "battle/tagSettlementInfo.h"
#include "campaign/dungeon/ActivityModel.h"
#include "core/CLocalData.h"
#include "player/Skirmish.h"
#include "player/Tour.h"
#include "ui/Screens.h"

namespace {

constexpr int kStage = 101003;

}  // namespace

TOUR(battle, victory) {
    start();
    Screens::enterFight(FIGHT_BARRIER, kStage);
    FightController::getInstance()->sendPVEFightMsg(kStage);
    fightUntil("btn_taopao");
    picture("entry", 0.9f);
    fightUntil("AniCountingStars");
    picture("stars", 0.7f);
    fightUntil("img_dianjipingmu");
    picture("loot", 0.3f);
    tapEmptySpace();
    backToCity();
}

TOUR(battle, skills) {
    start();
    setPatience(120);
    // A 0 leaves its place empty, so an id's position in the list counts: 41018 stands third among
    // the assists and 41006 ninth.
    Skirmish{.ours = {41001, 41002, 0, 0, 41003, 41004, 41005},
             .theirs = {51001, 51006, 51005, 51002, 0, 51004},
             .assists = {0, 0, 41018, 0, 0, 0, 0, 0, 41006},
             .toughness = 3,
             .control = 1}
        .enter(FIGHT_BARRIER, kStage);
    expect("Panel_cankao");
    picture("buffs", 0.3f);
    expect("Panel_leftcombo/Hits");
    picture("hit", 0.06f);
    expect("ControlState");
    picture("control_state", 0.3f);
    expect("追星箭");
    expect("Blink");
    picture("combo", 0.04f);
    expectText("Atl_shuzi_huihe", "2");
    picture("assists", 1.6f);
    expect("Skill_6");
    // Held down, not tapped, so that the skill's description is still up when the picture is
    // taken.
    press("Skill_0/Button_skill");
    picture("skill_told", 0.1f);
    release();
    expect("Card");
    picture("card", 0.4f);
    expect("泰山压顶");
    expect("Harm");
    picture("close_up", 0.1f);
    tap("btn_taopao");
    picture("escape", 0.1f);
    tap("Btn_OK");
    backToCity();
}

TOUR(battle, defeat) {
    start();
    setPatience(120);
    CLocalData::getInstance()->setBoolForKeyValue(CLocalData::BattleAuto, true);
    Skirmish{.ours = {0, 41012, 0, 41010, 0, 41019},
             .theirs = {51008, 0, 51009, 0, 51011},
             .field = 2,
             .toughness = 1.3f,
             .control = 0}
        .enter(FIGHT_BARRIER, kStage);
    expect("真龙现世");
    picture("transformation", 0.2f);
    expectNo("真龙现世");
    expect("万钧雷霆");
    expect("Harm");
    picture("second_form", 0.06f);
    pass(2);
    picture("states", 1);
    fightUntil("img_dianjipingmu");
    picture("shortcuts", 0.1f);
    tapEmptySpace();
    backToCity();
}

/// What the other kinds of battle add to the result. Their requests belong to their modules' tours.
TOUR(battle, results) {
    start();
    ActivityModel::getInstance()->setCurActivityType(ACTIVITY_COIN);
    // One settlement serves every row, lost battles too, so the pictures differ only by type,
    // outcome and field.
    tagSettlementInfo gains;
    gains.getCoin = 48000;
    gains.getExp = 1200;
    gains.getScore = 150;
    gains.completion = 100;
    gains.robbed = true;
    const struct {
        const char* name;
        FIGHT_TYPE type;
        bool won;
        int field;
    } results[] = {{"dungeon", FIGHT_ACTIVITY, true, 2},    {"plunder", FIGHT_ROB, true, 3},
                   {"trial", FIGHT_TRAIL, true, 6},         {"treasure", FIGHT_LOVE, true, 1},
                   {"treasure-lost", FIGHT_LOVE, false, 1}, {"tower-lost", FIGHT_TOWER, false, 4}};
    for (const auto& result : results) {
        // Strength decides the outcome: a row with won = true fights at 1000, and "tower-lost"
        // fights at 0.
        const Skirmish skirmish{.ours = {41001, 0, 41002, 0, 41004},
                                .theirs = {51001, 0, 0, 0, 0, 51006},
                                .field = result.field,
                                .ourStrength = result.won ? 1000.f : 0};
        SceneFight* scene = skirmish.enter(result.type, kStage);
        scene->setSkip(true);
        expect("Image_di_nuqi");
        expectNo("Image_di_nuqi");  // the winners cheer
        // The scene's own ending is taken off the schedule first; otherwise it could still fire
        // beside the settlement that is handed over on the next line.
        scene->unschedule("callBackFightEnd");
        scene->onSettlementConfirmed(gains);
        expect("img_dianjipingmu");
        picture(result.name, 0.3f);
        Screens::enterCity();
        pass(0.1f);
    }
}

TOUR(battle, fields) {
    start();
    for (int field : {3, 4, 5, 6}) {
        // The field number is also random's argument, so each field gets its own call. Setting
        // field afterwards makes it hold whatever random has chosen.
        Skirmish skirmish = Skirmish::random(static_cast<unsigned>(field));
        skirmish.field = field;
        skirmish.enter(FIGHT_BARRIER, kStage);
        picture("field", 7);
        Screens::enterCity();
        pass(0.1f);
    }
}
