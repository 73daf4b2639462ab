// The smithy as it is played: what its pages promise arrives, and what can't be done isn't sent.
#include "core/MainModel.h"
#include "engine/anim/ArmatureData.h"
#include "engine/system/Files.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/SmithyModel.h"
#include "support/InCity.h"
#include "support/TempFolder.h"
#include "ui/Screens.h"

namespace {

// Plays the smithy screen with taps against a server that the tests steer by commands. A test
// opens the screen for one of the main hero's items, waits for its panel, and then compares the
// labels, the client's models and the number of requests sent. 12002 goes out for strengthening,
// 12005 for advancing and 12004 for tempering. hero and purse return references to live data, so a
// value from before a tap has to be copied first.
class SmithyTest : public InCity {
protected:
    static const HeroParam& hero() { return *HeroModel::getInstance()->getMainHero(); }
    static int held(int templateId) { return ToolModel::getInstance()->searchNumByTemplateId(templateId); }
    static const tagMainParam& purse() { return MainModel::getInstance()->getMainParam(); }

    void open(int itemId, EQUIP_ITEM_TYPE part) {
        Screens::pushSmithy(hero().id, itemId, part);
        expect("Pnl_Smithy");
    }
};

TEST_F(SmithyTest, TheWearerGainsWhatThePagesPromise) {
    start();
    const int helmet = hero().head;
    open(helmet, EQUIP_HEAD);
    // The hero's other bonuses may raise the gain by a share, but never lessen it.
    auto expectGain = [&](const char* button, const char* thenSeen) {
        // Waits for the page, since the promise must be read before the tap that fulfils it.
        expect(button);
        const int promised = std::stoi(textOf("Lab_Attr_Add_1")),
                  value = std::stoi(textOf("Lab_Attr_Value_1"));
        const int before = hero().pdd;
        tap(button);
        expect(thenSeen);
        expectText("Lab_Attr_Value_1", std::to_string(value + promised));
        EXPECT_GT(promised, 0);
        EXPECT_GE(hero().pdd - before, promised);
        expectText("Lab_PD", std::to_string(hero().pdd));
    };
    const int coin = purse().coin, iron = held(12013);
    expectGain("Btn_JJ", "Btn_QH_1");
    EXPECT_EQ(coin - purse().coin, 9000);
    EXPECT_EQ(iron - held(12013), 15);

    // Purse and label are read before the tap. The coins go only when the answer comes, so the
    // check below waits for them.
    const int before = purse().coin, cost = std::stoi(textOf("Lab_X1_Cost"));
    tap("Btn_QH_1");
    expectThat("the price paid", [&] { return before - purse().coin == cost; });

    tap("CheckBox_Page_CL");
    expectGain("Btn_CL", "百炼战盔");
}

TEST_F(SmithyTest, NeverLaysInMoreUnitsThanAreHeld) {
    start({"give?id=12031&amount=-197", "give?id=12032&amount=-999", "give?id=12033&amount=-999"});
    open(hero().warhorse, EQUIP_HORSE);
    // Three units of 12031 are left and bring 100 each. Two fillings in a row, further down, must
    // stop at the same 300.
    tap("Btn_QH_Auto_Add");
    expect("300/950");
    tap("Slot_1/Btn_Remove");
    expect("200/950");
    tap("Btn_QH_Auto_Add");
    tap("Btn_QH_Auto_Add");
    expect("300/950");

    // All three are ticked in the picker, so tapping them empties the slots.
    tap("Slot_4/Btn_Add");
    for (const char* unit : {"Btn_Res#1", "Btn_Res#2", "Btn_Res#3"})
        tap(unit);
    tap("Btn_Close");
    expectText("Lab_Exp", "0/950");

    tap("Btn_QH_Auto_Add");
    // The laid units are used up and the slots emptied. With no food left, the slot's button then
    // leads to where it can be got.
    tap("Btn_QH_HorseBook");
    expectNo("Btn_Remove");
    EXPECT_EQ(held(12031), 0);
    tap("Slot_1/Btn_Add");
    expect("Pnl_EquipSource/青草料");
}

TEST_F(SmithyTest, TakesFourUnitsAndFreesThemAfterARefusal) {
    start();
    open(hero().warhorse, EQUIP_HORSE);
    tap("Slot_1/Btn_Add");
    // Four slots take four units, so the fifth tap is refused.
    for (int unit = 1; unit <= 5; ++unit)
        tap("Btn_Res#" + std::to_string(unit));
    expect("最多选择4个道具");
    tap("Btn_Confirm");
    // The food goes after it was laid in, so the feeding is refused. The units stay in the slots
    // and can still be taken out: four make 400, less one is 300.
    control("give?id=12031&amount=-999");
    tap("Btn_QH_HorseBook");
    expect("青草料不足");
    if (sees("Btn_OK")) tap("Btn_OK");
    tap("Slot_2/Btn_Remove");
    expect("300/950");
}

TEST_F(SmithyTest, SendsNothingThatThePlayerCannotPay) {
    start({"set?coin=0&gold=0&score=0", "give?id=12021&amount=-999"});
    open(hero().warbook, EQUIP_BOOK);
    tap("Btn_JJ");
    // The first button opened a window that offers gold for the missing material; this one, inside
    // it, confirms.
    tap("Img_JJ_Gold_Bg_1/Btn_JJ");
    expect("金币不足");
    tap("Btn_Close");
    tap("CheckBox_Page_CL");
    tap("Btn_CL");
    expect("材料不足");
    tap("CheckBox_Page_QH");
    tap("Pnl_Equip_3/UIToolHeader");
    tap("Btn_QH_N");
    expect("祈福一次");
    for (int command : {12002, 12004, 12005})
        EXPECT_EQ(timesSent(command), 0) << command;
}

TEST_F(SmithyTest, SilverBoughtOverTheWindowCountsAtOnce) {
    start({"set?coin=0"});
    open(hero().weapon, EQUIP_WEAPON);
    // There is no dot without coins, and buying them must bring it while the smithy stays open.
    expectNo("CheckBox_Page_QH/img_flag_red_dot");
    tap("Btn_QH_1");
    tap("UiBuyCoin/Btn_Buy");
    expect("CheckBox_Page_QH/img_flag_red_dot");
}

TEST_F(SmithyTest, GoldStandsInForTheMissingMaterials) {
    start({"give?id=12011&amount=-183"});
    ASSERT_EQ(held(12011), 17);
    open(hero().head, EQUIP_HEAD);
    // All 17 held are used up, and gold pays just for the rest.
    const int gold = purse().gold;
    tap("Btn_JJ");
    expectText("Lab_Number", "15");
    tap("Img_JJ_Gold_Bg_1/Btn_JJ");
    expect("Btn_QH_1");
    EXPECT_EQ(gold - purse().gold, 15);
    EXPECT_EQ(held(12011), 0);
}

TEST_F(SmithyTest, APageWhoseAnswerWasLostAsksForTheNextPriceWhereThePlayerStood) {
    start();
    open(hero().head, EQUIP_HEAD);
    tap("Pnl_Equip_3/UIToolHeader");
    const std::string price = textOf("Lab_X1_Cost");
    // With silent the server does the work but its answer doesn't come. The page must still get to
    // level 31 and the price that follows.
    control("fault?command=12002&way=silent");
    tapInVain("Btn_QH_1");
    expectText("Lab_Lv_Pre", "31");
    EXPECT_NE(textOf("Lab_X1_Cost"), price);

    tap("CheckBox_Page_CL");
    expect("200/5");
    // Five stones are gone and the next step asks for ten, although the answer was lost.
    control("fault?command=12004&way=silent");
    tapInVain("Btn_CL");
    expect("195/10");
}

TEST_F(SmithyTest, EachStrengtheningCountsAndPaysWhatIsShown) {
    start();
    open(hero().weapon, EQUIP_WEAPON);
    pass(1);
    for (int tapped = 1; tapped <= 5; ++tapped) {
        const int before = purse().coin, price = std::stoi(textOf("Lab_X1_Cost"));
        tapFast("Btn_QH_1", 1, 0.2f);
        expectThat("the answer", [&] { return purse().coin < before; });
        EXPECT_EQ(before - purse().coin, price);
        EXPECT_EQ(timesSent(12002), tapped);
        EXPECT_LE(sight::findAll("Floating").size(), 3u) << "what one brings at most; more would cover them";
        const int level = ToolModel::getInstance()->GetToolInfo(hero().weapon)->advLvl;
        if (tapped > 1) EXPECT_EQ(textOf("Lab_Lv_Pre"), std::to_string(level));
    }
}

TEST_F(SmithyTest, AHastyFingerTakesOneStepOnly) {
    start();
    open(hero().head, EQUIP_HEAD);
    // Several quick taps may send exactly one request. The two seconds before them keep the
    // previous step out of the result.
    const auto step = [this](const char* button, int command, float pace, int taps = 2) {
        const int before = timesSent(command);
        pass(2);
        tapFast(button, taps, pace);
        EXPECT_EQ(timesSent(command), before + 1) << button << " at " << pace;
    };
    step("Btn_JJ", 12005, 0.3f, 6);  // and then lies the strengthening there
    EXPECT_EQ(timesSent(12002), 0);
    pass(2);
    tap("Pnl_Equip_3/UIToolHeader");
    pass(2);
    // Asks the model, so the loop ends where strengthening is no longer possible and the next tap
    // meets the advance.
    while (SmithyModel::getInstance()->isEquQHValid(hero().weapon) == 0)
        tapFast("Btn_QH_1", 1, 0.3f);
    tapFast("Btn_QH_1", 1, 0.1f);
    EXPECT_TRUE(sees("Btn_JJ")) << "who taps on is led to the next advance at once";
    tapFast("Btn_JJ", 5, 0.3f);
    EXPECT_EQ(timesSent(12005), 1) << "he has had another piece's";
    const int strengthened = timesSent(12002);
    step("Btn_JJ", 12005, 0.3f, 6);
    EXPECT_EQ(timesSent(12002), strengthened) << "he has had it before the advance";
    tap("CheckBox_Page_CL");
    for (float pace : {0.2f, 0.3f, 0.45f})  // 5 stones, 10, 15
        step("Btn_CL", 12004, pace);

    pass(2);
    // Three temperings are counted so far. The stalled server makes the fourth slow, and the taps
    // during and after the wait must not start a fifth.
    setReplyPatience(0);
    control("stall");
    tapFast("Btn_CL", 3, 0.3f);
    control("resume");
    tapFast("Btn_CL", 2, 0.2f);
    EXPECT_EQ(timesSent(12004), 4) << "the answer was slow";
}

TEST_F(SmithyTest, GoesOnWithoutItsArmatures) {
    start();
    TempFolder broken;
    for (const std::string name : {"Aniqianghua", "AniJinjie", "Ani_CuiLianTeXiao_XG"}) {
        // Empty files of the same names, put first in the search paths, hide the real ones. The
        // cache is cleared so that nothing loaded earlier is used instead.
        broken.write("Image/" + name + "/" + name + ".ExportJson", "");
        missingOnPurpose(name);
    }
    const std::vector<std::string> assets = engine::Files::getSearchPaths();
    std::vector<std::string> paths = assets;
    paths.insert(paths.begin(), broken.path());
    engine::Files::setSearchPaths(paths);
    engine::ArmatureCache::removeAll();

    open(hero().head, EQUIP_HEAD);
    tap("Btn_JJ");
    tap("Btn_QH_1");
    tap("Btn_QH_1");
    tap("CheckBox_Page_CL");
    tap("Btn_CL");
    expect("百炼战盔");
    EXPECT_EQ(timesSent(12002), 2);
    // Shows that the broken file was really the one in use.
    EXPECT_EQ(engine::ArmatureCache::find("Aniqianghua"), nullptr);
    engine::Files::setSearchPaths(assets);
}

}  // namespace
