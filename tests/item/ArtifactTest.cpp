// Artifacts: what wakes them, what a refine costs, and that what the window promises is what is kept.
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "item/artifact/ArtifactModel.h"
#include "item/backpack/ToolModel.h"
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

constexpr char kFirstIsAwake[] = R"(state?module=artifacts {"role": {"awake": [{"itemId": 11}]}})";

class ArtifactTest : public InCity {
protected:
    void open() {
        Screens::enterArtifact();
        expect("Pnl_List");
    }
    static int stones() {
        return ToolModel::getInstance()->searchNumByTemplateId(ArtifactModel::kRefineStone);
    }
};

TEST_F(ArtifactTest, ABeginnerSeesHisProgressAndCanNeitherWakeNorLookAhead) {
    startFresh();
    open();
    expectText("Pnl_Require/Lab_Progress", "1/15");
    expectText("Pnl_Require_2/Lab_Progress",
               std::to_string(HeroModel::getInstance()->getHeroCount() - 1) + "/10");
    expectText("Pnl_Require_4/Lab_Progress", "0/1");  // a stage, not its id
    tap("Btn_Activation");
    expect("激活条件未达成");
    EXPECT_EQ(timesSent(ARTIFACT_ACTIVE), 0);

    tap("Pnl_Icon_2/Btn_Artifact");
    expect("Pnl_Icon_2/Img_Unknown");
    expectText("Pnl_Require/Lab_Progress", "1/15");
}

TEST_F(ArtifactTest, OnlyASavedRefineStrengthensTheHeroes) {
    start({kFirstIsAwake, "set?gold=500&coin=2000"});
    open();
    const int attack = HeroModel::getInstance()->getMainHero()->atk, held = stones();
    tap("Btn_One");
    tap("Pnl_Icon_2/Btn_Artifact");  // throws the result away
    tap("Pnl_Icon/Btn_Artifact");
    expectText("Pnl_Attribute1/Lab_Value", "");
    tap("Btn_High");
    tap("Btn_Ten");
    expect("Btn_Save");
    EXPECT_EQ(std::tuple(role().coin, role().gold, stones()), std::tuple(0, 300, held - 11));
    EXPECT_EQ(HeroModel::getInstance()->getMainHero()->atk, attack);

    const int gain = std::stoi(textOf("Pnl_Attribute1/Lab_Value"));
    ASSERT_GT(gain, 0);
    tap("Btn_Save");
    expect("Btn_Ten");
    EXPECT_GE(HeroModel::getInstance()->getMainHero()->atk, attack + gain);
    backToCity();
    open();
    expectText("Pnl_Attribute1/Lab_Count", std::to_string(gain) + "/120");
}

TEST_F(ArtifactTest, ARefineIsReadBeforeItIsThrownAwaySavedOrPaidAgain) {
    start({kFirstIsAwake});
    open();
    for (const char* button : {"Btn_One", "Btn_Ten"})
        for (float pace : {0.2f, 0.3f, 0.45f}) {
            const int paid = timesSent(ARTIFACT_REFINE);
            pass(1);
            tapFast(button, 5, pace);
            EXPECT_EQ(timesSent(ARTIFACT_REFINE), paid + 1) << button << " at " << pace;
            EXPECT_EQ(timesSent(ARTIFACT_SAVE), 0);
            tap("Btn_Cancel");
        }
}

TEST_F(ArtifactTest, ARefineWaitsThroughAnotherAccountUntilItIsSaved) {
    start({kFirstIsAwake, "set?gold=500"});
    open();
    tap("Btn_High");
    tap("Btn_Ten");
    const std::string gain = textOf("Pnl_Attribute1/Lab_Value");
    control("set?gold=1000");
    SocketCommunicator::getInstance()->renewAccount(false);
    expectThat("the account", [] { return role().gold == 1000; });
    pass(0.5f);
    expectText("Pnl_Attribute1/Lab_Value", gain);
    expectText("Lab_Cost2", "20");

    control("fault?command=16013&way=silent");
    tapInVain("Btn_Save");
    expect("Btn_Ten");
    expectText("Pnl_Attribute1/Lab_Value", "");
    expectText("Pnl_Attribute1/Lab_Count", gain.substr(1) + "/120");
}

TEST_F(ArtifactTest, RefiningOnEndsAtEveryCap) {
    start({kFirstIsAwake});
    open();
    tap("Btn_High");
    for (int round = 0; round < 10 && !sees("Img_di3"); ++round) {
        tap("Btn_Ten");
        tap("Btn_Save");
        expectNo("Btn_Save");
    }
    expect("Img_di3");
    expectText("Pnl_Attribute5/Lab_Count", "3.00%/3%");
}

TEST_F(ArtifactTest, WhatThePlayerCannotPayIsNotSent) {
    start({kFirstIsAwake, "set?gold=19&coin=1999"});
    open();
    tap("Btn_One");
    expect("银币不足");
    tap("Btn_High");
    tap("Btn_Ten");
    expect("金币不足");
    ToolModel::getInstance()->clearToolInfo();
    tap("Btn_One");
    expect("Pnl_EquipSource");
    EXPECT_EQ(timesSent(ARTIFACT_REFINE), 0);
}

TEST_F(ArtifactTest, RowsFollowATableWithMoreOrFewerThanFive) {
    start();
    DataManager::getInstance()->getDTArtifact()->loadText(
        "id,des,level,heroNum,heroStar,heroAD,barrier,star,atk,hp,pdd,mdd,criPrb,criRes,criCoe,coeRes,miss,"
        "hit,"
        "ctrPrb\n"
        "7,甲|-1|乙,1,1,,1|0,101001,9999,50,100,0,0,0,0,0,0,0.29,0,0\n");
    open();
    expectText("Pnl_Require_2/Lab_Tips", "乙");
    tap("Btn_Activation");
    expect("激活条件未达成");  // the sixth, which has no row

    backToCity();
    nextReply(ARTIFACT_LIST, R"({"artList":[{"itemId":11,"hp":40,"miss":0.05},{"itemId":99}]})");
    open();
    expect("Btn_One");
    nextReply(ARTIFACT_REFINE, R"({"props":{"hp":-3,"miss":0.01}})");
    tap("Btn_One");
    expectText("Pnl_Attribute1/Lab_Value", "--");
    expectText("Pnl_Attribute2/Lab_Value", "-3");
    expectText("Pnl_Attribute3/Lab_Value", "+1.00%");
    expectText("Pnl_Attribute3/Lab_Count", "5.00%/29%");
    EXPECT_FALSE(sees("Pnl_Attribute4"));
}

}  // namespace
