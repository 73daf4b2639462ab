// The line-up screen under the fingers of a player: edits, the round trip that saves them, and its modes.
#include "core/JsonRead.h"
#include "core/net/Requests.h"
#include "engine/scene/Director.h"
#include "engine/ui/CheckBox.h"
#include "hero/HeroModel.h"
#include "lineup/formation/FormationController.h"
#include "lineup/formation/FormationModel.h"
#include "modes/tower/TowerModel.h"
#include "player/Sight.h"
#include "support/InCity.h"
#include "support/readJson.h"
#include "ui/Screens.h"

namespace {

using engine::Vec2;
using Phase = engine::TouchDispatcher::Phase;

// The seasoned role's line-up has the protagonist in the middle and four companions in the corners.
constexpr int kProtagonist = 41099, kInCell2 = 41001, kBenched = 41006;
// Takes the figure in cell 2 to cell 5.
constexpr Vec2 kOneColumnBack{-150, 0};

// Plays the line-up screen with taps and bare fingers, and compares the figures shown, the cells
// in FormationModel and the requests that reached the server. 10003 uploads the line-up; the tests
// count it to see that an edit is saved once and that leaving without one sends nothing. Heroes
// are named by templateId, which idOf and cellOf turn into the id of the hero held.
class FormationScreenTest : public InCity {
protected:
    void open() {
        start();
        tap("btn_zhenxing");
        expect("16级");
        // Lets the entrance finish before the first touch.
        pass(0.5f);
    }

    static int idOf(int templateId) {
        return HeroModel::getInstance()->searchHeroByTemplateId(templateId)->id;
    }
    static HERO_POS cellOf(int templateId) {
        return FormationModel::getInstance()->getPosOfHero(idOf(templateId));
    }
    static int longestCombo() {
        tagCombo_Skill_Param chain;
        const int length = FormationModel::getInstance()->calcMaxCombo(chain);
        EXPECT_GT(length, 0);
        return length;
    }
    static std::string figure(int templateId) { return "Figure_" + std::to_string(templateId); }
    static engine::Scene* scene() { return engine::Director::getInstance().getRunningScene(); }

    // Adds a bare touch at a place; unlike tap it doesn't look for a thing by name. Different ids
    // are different fingers.
    void finger(Phase phase, Vec2 place, int id = 0) {
        engine::Director::getInstance().getTouches().add(phase, id, place);
    }

    Json::Value lastSent(int command) {
        Json::Value body;
        // The answer is wrapped to make one object, the last match wins, and the body is itself
        // JSON in a string, so it is read a second time.
        const Json::Value received = readJson("{\"all\":" + control("received") + "}");
        for (const Json::Value& request : received["all"])
            if (request["command"] == command) body = request["body"];
        return readJson(body.asString());
    }

    /// The next 14032 brings the protagonist wounded, a stranger, and a dead companion on the bench.
    void prepareTrial() {
        Json::Value reply = readJson(R"({"result":1,"data":{"nuqi":0,"matrix":[987654,-1,-1,-1,0],"petList":[
            {"battlePower":700.9,"fullHp":1000,"hp":400},{"battlePower":50,"fullHp":1000,"hp":0}]}})");
        // The ids are known only once the heroes are loaded. The stranger, 987654, stays in cell 0
        // and the protagonist goes to 4. With 400 of 1000 hp he is wounded; the companion's 0
        // means dead.
        reply["data"]["matrix"][4] = reply["data"]["petList"][0]["petId"] = idOf(kProtagonist);
        reply["data"]["petList"][1]["petId"] = idOf(kInCell2);
        control("reply?command=14032", json::write(reply));
    }
};

TEST_F(FormationScreenTest, AFingerOnAFigureTapsDragsOrDoesNothing) {
    open();
    // The rows build on one another: the figure starts in cell 2, gets to 5 by 75 steps of -2,
    // returns by the drag after a rest and leaves again by the slow drag. After 0.4 seconds of
    // holding, a tremble of five units does nothing; without the rest it still counts as a tap,
    // which takes the hero off, so that row must be last.
    const struct {
        const char* what;
        float rest;
        Vec2 step;
        int steps;
        Phase end;
        HERO_POS cell;
        bool slowly = false;
    } cases[] = {
        {"held still", 0.4f, {}, 0, Phase::Ended, 2},
        {"held, with a tremble", 0.4f, {1, 0}, 5, Phase::Ended, 2},
        {"a tap cut off", 0, {}, 0, Phase::Cancelled, 2},
        {"a drag cut off", 0, {-2, 0}, 75, Phase::Cancelled, 2},
        {"a drop off the field", 0, {2, 0}, 90, Phase::Ended, 2},
        {"a drop on the clear corner of the next cell's picture", 0, {-1.24f, -0.6f}, 50, Phase::Ended, 2},
        {"a drag onto an empty cell", 0, {-2, 0}, 75, Phase::Ended, 5},
        {"a drag after a rest", 0.4f, {2, 0}, 75, Phase::Ended, 2},
        {"a slow drag", 0, {-2, 0}, 75, Phase::Ended, 5, true},
        {"a trembling tap", 0, {1, 0}, 5, Phase::Ended, kNoCell},
    };
    const Vec2 home = need(figure(kInCell2)).getPosition();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // Found anew each time, since an earlier row may have moved the figure.
        Vec2 place = sight::middleOf(need(figure(kInCell2)));
        finger(Phase::Began, place);
        pass(c.rest + Player::kFrame);
        for (int i = 0; i < c.steps; ++i) {
            finger(Phase::Moved, place += c.step);
            // A frame between the moves lets each be handled by itself; otherwise they come all at
            // once.
            if (c.slowly) pass(Player::kFrame);
        }
        finger(c.end, place);
        pass(0.3f);
        EXPECT_EQ(cellOf(kInCell2), c.cell);
        EXPECT_EQ(need(figure(kProtagonist)).getColor(), engine::Rgb{});
        if (c.cell == 2) EXPECT_EQ(need(figure(kInCell2)).getPosition(), home);
    }
    EXPECT_FALSE(sees(figure(kInCell2)));
}

TEST_F(FormationScreenTest, EditsAreSavedOnLeavingAndNothingElseIsSent) {
    open();
    tap(figure(kProtagonist));
    expect("主角不能下阵");
    tap("Card_41006");
    expect("上阵英雄数量已达上限");
    tap("back");
    tap("btn_zhenxing");
    EXPECT_EQ(timesSent(10003), 0);

    const Vec2 middle = need(figure(kProtagonist)).getPosition(),
               corner = need(figure(kInCell2)).getPosition();
    // A drop on an occupied cell swaps the two.
    dragBy(figure(kInCell2), middle - corner);
    pass(0.2f);
    EXPECT_EQ(need(figure(kProtagonist)).getPosition(), corner);
    tap(figure(kInCell2));
    // The names of the places count from 1, so this is cell 5.
    tap("Img_Pos_6");
    tap("Card_41006");
    tap("back");
    expect("btn_zhenxing");
    EXPECT_EQ(timesSent(10003), 1);
    EXPECT_EQ(lastSent(10003)["maxCombo"].asInt(), longestCombo());

    // After a new login the cells come from the server and not from what the client remembered.
    restart();
    tap("btn_zhenxing");
    expect(figure(kBenched));
    EXPECT_EQ(cellOf(kProtagonist), 2);
    EXPECT_EQ(cellOf(kBenched), 5);
    EXPECT_EQ(cellOf(kInCell2), kNoCell);
}

TEST_F(FormationScreenTest, FromTheLineUpThePlayerGoesToPlunderWithWhomHeSees) {
    open();
    tap(figure(kInCell2));
    tap("Btn_Zhenfa");
    tap("Button_lueduo");
    // Leaving for another page uploads the edit too, and the way back must not send it again.
    expectThat("the server's word on the hero",
               [] { return HeroModel::getInstance()->searchHeroByTemplateId(kInCell2)->battleflag == 0; });
    for (const char* page : {"Button_lueduo", "Btn_Zhenfa", "btn_zhenxing"}) {
        tap("back");
        expect(page);
    }
    EXPECT_EQ(timesSent(10003), 1);
}

TEST_F(FormationScreenTest, WhoIsBackFromAnotherPageBeforeTheUploadIsAnsweredStays) {
    open();
    const auto visitWhileTheServerHangs = [this](const char* page) {
        tap(figure(kProtagonist));  // the talents are his
        // The server stops before the page is tapped, so the upload is still open when the player
        // returns. Its answer then reaches a screen that he is using again and must not close it.
        control("stall");
        setReplyPatience(0);
        tap(page);
        tap("back");
        expect("Lab_Hero_Count");
        control("resume");
        setReplyPatience(10);
        pass(1);
    };
    tap(figure(kInCell2));
    visitWhileTheServerHangs("Btn_Zhenfa");
    ASSERT_TRUE(sees("Lab_Hero_Count"));
    // Puts the hero back, so that the second visit too has an edit to upload.
    tap("Card_41001");
    visitWhileTheServerHangs("Btn_Edit_Skill");
    ASSERT_TRUE(sees("Lab_Hero_Count"));
    EXPECT_EQ(timesSent(10003), 2);

    tap(figure(kInCell2));
    // A refusal, unlike a late success, does send him back to the city.
    control("fault?command=10003&way=refused");
    visitWhileTheServerHangs("Btn_Zhenfa");
    EXPECT_TRUE(sees("保存阵型失败，请重新登陆"));
    tap("Btn_OK");
    expect("btn_zhenxing");
}

TEST_F(FormationScreenTest, ThePowerShownWhileEditingIsWhatTheServerCounts) {
    open();
    dragBy(figure(kInCell2), kOneColumnBack);
    pass(0.2f);
    EXPECT_EQ(cellOf(kInCell2), 5);
    auto expectTruth = [this] {
        // Remembers the power shown after the edit; once uploaded and opened again, the screen
        // must show the same.
        const std::string shown = textOf("Lab_Fc");
        tap("back");
        tap("btn_zhenxing");
        expectText("Lab_Fc", shown);
        pass(0.5f);
    };
    expectTruth();
    tap(figure(kInCell2));
    tap("Card_41006");
    expect(figure(kBenched));
    expectTruth();
}

TEST_F(FormationScreenTest, OfTwoScreensOnlyTheUpperClosesAndTheLowerGoesOn) {
    open();
    // Owning the lower scene keeps its address from being used for another, so the comparison
    // below can't be fooled.
    const engine::Own<engine::Scene> lower = scene();
    Screens::pushFormation(FORMATION_PVP);
    pass(0.5f);
    dragBy(figure(kInCell2), kOneColumnBack);
    tap("back");
    expectThat("the lower screen", [&] { return scene() == lower; });
    EXPECT_EQ(FormationModel::getInstance()->getFormationMode(), FORMATION_CITY);
    // The lower screen must take over the new place without keeping a second figure.
    EXPECT_EQ(sight::findAll(figure(kInCell2)).size(), 1u);
    EXPECT_EQ(cellOf(kInCell2), 5);

    tap(figure(kInCell2));
    expectText("Lab_Hero_Count", "4/5");
    tap("back");
    expect("btn_zhenxing");
    EXPECT_EQ(timesSent(10003), 2);
}

TEST_F(FormationScreenTest, UndoingInTheLowerScreenWhatTheUpperSavedIsSaved) {
    start();
    for (int screen : {1, 2}) {
        Screens::pushFormation(FORMATION_PVP);
        pass(0.5f);
        if (screen == 2) tap(figure(kInCell2));
    }
    tap("back");
    expectText("Lab_Hero_Count", "4/5");
    // This restores the line-up that the lower screen opened with, yet the server holds the one
    // without him, so it has to be uploaded.
    tap("Card_41001");
    expectText("Lab_Hero_Count", "5/5");
    tap("back");
    expect("btn_zhenxing");
    EXPECT_EQ(timesSent(10003), 2);
}

TEST_F(FormationScreenTest, AScreenThatReplacesAnotherStillHearsItsUpload) {
    open();
    Screens::enterFormation();
    pass(0.5f);
    tap(figure(kInCell2));
    control("fault?command=10003&way=refused");
    // The refusal comes when the screen is already being left, and must still be heard.
    tap("back");
    expect("保存阵型失败，请重新登陆");
    backToCity();
    EXPECT_FALSE(FormationController::exists());
}

TEST_F(FormationScreenTest, TwoFingersOnTheFightButtonStartOneBattle) {
    start();
    // The battle's request stays unanswered, so no battle covers the screen while the requests are
    // counted.
    control("silence?command=14015");
    TowerModel::getInstance()->towerInfo.curFloor = 7;
    Screens::pushFormation(FORMATION_TOWER);
    pass(0.1f);
    const Vec2 button = sight::middleOf(need("Btn_Challenge"));
    player().tap(button);
    ASSERT_TRUE(sees("Btn_Challenge")) << "not before the entrance is over";

    pass(3);  // bare fingers wait for nothing
    for (Phase phase : {Phase::Began, Phase::Ended})
        for (int id : {0, 1})
            finger(phase, button, id);
    ASSERT_TRUE(player().waitUntil([&] { return timesSent(14015) > 0; }, 5)) << sight::describe();
    pass(0.5f);
    EXPECT_EQ(timesSent(14015), 1);
    // 200000 and the floor, 7.
    EXPECT_EQ(lastSent(14015)["guankaId"], 200007);
}

// One way to the line-up before a battle: the building, the taps from there and the command that
// starts the fight.
struct WayToBattle {
    const char* name;
    Building building;
    std::vector<std::string> taps;
    int command;
};

class FormationBattleTest : public FormationScreenTest, public testing::WithParamInterface<WayToBattle> {};

TEST_P(FormationBattleTest, AnEditGoesWithTheBattleAndStays) {
    start();
    enterBuilding(GetParam().building);
    for (const std::string& thing : GetParam().taps)
        tap(thing);
    expect("Btn_Challenge");
    pass(0.5f);
    tap(figure(kInCell2));
    tap("Btn_Challenge");
    expectThat("the server's word on the hero",
               [] { return HeroModel::getInstance()->searchHeroByTemplateId(kInCell2)->battleflag == 0; });
    // The emptied cell goes as -1 in the battle's own request, so no separate upload is sent.
    EXPECT_EQ(lastSent(GetParam().command)["petIdList"][2], -1);
    EXPECT_EQ(timesSent(10003), 0);
}

INSTANTIATE_TEST_SUITE_P(
    Modes, FormationBattleTest,
    testing::Values(
        WayToBattle{"Tower", BUILDING_TOWER, {"Btn_Enter_Tower", "Target_10"}, 14015},
        WayToBattle{"Campaign", BUILDING_CAMPAIGN, {"Btn_1", "Chapter_10001", "Btn_Fight"}, 14002},
        WayToBattle{
            "Dungeon", BUILDING_DUNGEONS, {"Activity_1", "Btn_Enter", "Difficulty_1/Btn_Frame"}, 14061}),
    [](const auto& way) { return way.param.name; });

TEST_F(FormationScreenTest, TheTrialHasItsOwnRulesAndLeavesNothingBehind) {
    open();
    const std::string power = textOf("Lab_Fc");
    prepareTrial();
    Screens::pushFormation(FORMATION_TRAIL);
    // 700.9 is cut to 700, and the stranger isn't counted among the heroes.
    expectText("Lab_Fc", "700");
    expectText("Lab_Hero_Count", "1/5");
    pass(0.5f);
    tap("Card_41001");
    expect("所选择英雄已阵亡");
    // Here the protagonist may be taken off, which the city's line-up refuses. Nobody is left
    // then, and the fight can't start.
    tap(figure(kProtagonist));
    tap("Btn_Challenge");
    expect("请选择上阵英雄");
    tap("back");
    expectText("Lab_Fc", power);
    expectText("Lab_Hero_Count", "5/5");
    EXPECT_EQ(timesSent(14033), 0);

    // The prepared reply was for the next request only, so the second visit needs its own.
    prepareTrial();
    control("reply?command=14033", R"({"result":1,"data":{}})");
    control("silence?command=14035");
    Screens::pushFormation(FORMATION_TRAIL);
    expectText("Lab_Fc", "700");
    pass(0.5f);
    // Taken before the tap, while the model still holds the trial's line-up.
    const int combo = longestCombo();
    tap("Btn_Challenge");
    ASSERT_TRUE(player().waitUntil([&] { return timesSent(14035) > 0; }));
    EXPECT_EQ(timesSent(14033), 1);
    EXPECT_EQ(lastSent(14033)["maxCombo"].asInt(), combo);
    pass(0.1f);
    // The city's line-up counts again, although the trial was left by way of a battle.
    EXPECT_EQ(std::to_string(FormationModel::getInstance()->getFcTeam()), power);
}

using TalentScreenTest = FormationScreenTest;

TEST_F(TalentScreenTest, TheTickFollowsWhatTheServerHolds) {
    start({"set?level=25"});
    auto ticked = [&](const char* name) { return static_cast<engine::CheckBox&>(need(name)).isSelected(); };
    Screens::pushTalent();
    tap("CheckBox_beidong1-3/Pnl_click");
    tap("CheckBox_beidong1-1/Pnl_click");
    EXPECT_EQ(timesSent(10018), 0) << "one is locked, the other chosen already";

    control("fault?command=10018&way=refused");
    tap("CheckBox_beidong1-2/Pnl_click");
    expectThat("the old tick",
               [&] { return ticked("CheckBox_beidong1-1") && !ticked("CheckBox_beidong1-2"); });

    restart();
    Screens::pushTalent();
    const int attack = HeroModel::getInstance()->getMainHero()->atk;
    tap("CheckBox_beidong2-2/Pnl_click");
    // Skill and attack are read after a new login, so they show what the server has stored.
    restart();
    EXPECT_EQ(HeroModel::getInstance()->getMainHero()->p2_sklID, 21042);
    EXPECT_GT(HeroModel::getInstance()->getMainHero()->atk, attack);
}

TEST_F(TalentScreenTest, TheLastOneTappedIsDescribed) {
    start();
    Screens::pushTalent();
    expectText("Label_jinengming", "横扫千军");
    tap("CheckBox_pugong2/Pnl_click");
    // Waits until the answer is in, since it must not turn the description back to another skill.
    expectThat("the server's word", [this] { return timesSent(10018) == 1 && !isRequestPending(10018); });
    expectText("Label_jinengming", "旋风腿");
}

TEST_F(TalentScreenTest, AChoiceThatIsGivenUpIsTickedAsTheServerHasIt) {
    start({"set?level=25"});
    auto ticked = [&](const char* name) { return static_cast<engine::CheckBox&>(need(name)).isSelected(); };
    tap("btn_zhenxing");
    tap("Btn_Edit_Skill");
    // Lost, the request changes nothing on the server and the old tick returns. Silent, it is
    // carried out and only the answer fails, so the new tick is right.
    control("fault?command=10018&way=lost");
    tapInVain("CheckBox_aoyi2/Pnl_click");
    expectThat("the old tick", [&] { return ticked("CheckBox_aoyi1") && !ticked("CheckBox_aoyi2"); });
    control("fault?command=10018&way=silent");
    tapInVain("CheckBox_aoyi2/Pnl_click");
    expectThat("the new tick", [&] { return !ticked("CheckBox_aoyi1") && ticked("CheckBox_aoyi2"); });
    tap("back");
    press("Btn_Skill2");
    expect("山河动");
}

TEST_F(TalentScreenTest, WhatOpenedSinceTheLoginIsMarkedOnce) {
    start({"set?level=25"});
    // Level 25 at login and 26 now opens one more choice. The first visit marks it, and the second
    // must not.
    HeroModel::getInstance()->getMainHero()->level = 26;
    for (size_t marks : {1, 0}) {
        Screens::pushTalent();
        expect("CheckBox_aoyi1");
        EXPECT_EQ(sight::findAll("Image_xinkaiqi").size(), marks);
        backToCity();
    }
}

}  // namespace
