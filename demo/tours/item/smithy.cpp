/*
 * Works on equipment in the smithy: strengthening, feeding, advancing and tempering, and finding
 * the materials for them. enterSmithy() opens it on the weapon, and tours that need another piece
 * pick it from there. The materials are cut to small numbers beforehand, so that what each step
 * takes and leaves can be read off the screen.
 */
#include "player/Tour.h"

namespace {

/// On the protagonist's weapon.
void enterSmithy(Tour& tour) {
    tour.tap("btn_yingxiong");
    tour.pass(1);
    tour.tap("燕北归");
    tour.tap("Image_wuqi/Button_kuang");
    tour.expect("Btn_QH_1");
}

}  // namespace

TOUR(smithy, strengthening) {
    start();
    enterSmithy(*this);
    expectText("Lab_Lv_Pre", "30");
    picture("weapon");
    tap("Btn_QH_1");
    picture("strengthened", 0.7f);
    expectThat("a higher level", [&] { return std::stoi(textOf("Lab_Lv_Pre")) > 30; });
    tap("Btn_QH_N");
    // The first step gave at least 31, so five more make at least 36.
    expectThat("five more", [&] { return std::stoi(textOf("Lab_Lv_Pre")) > 35; });
    backToCity();
}

TOUR(smithy, feeding) {
    start({"give?id=12031&amount=-197", "give?id=12032&amount=-196"});
    enterSmithy(*this);
    tap("Pnl_Equip_5/UIToolHeader");
    tap("Btn_QH_HorseBook");
    expect("缺少材料");
    tap("Slot_1/Btn_Add");
    tap("Btn_Res#1");
    tap("Btn_Res#4");
    picture("picker", 2);
    tap("Btn_Confirm");
    // The two picks are only a forecast here; nothing has been fed yet.
    expect("500/950");
    picture("horse");
    tap("Btn_QH_HorseBook");
    // The slots are empty again, yet 500 remains, now as experience the piece has. It falls short
    // of 950, so there is no new level.
    expectNo("Btn_Remove");
    expect("500/950");

    tap("Btn_QH_Auto_Add");
    expect("1500/950");
    tap("Btn_QH_HorseBook");
    expectText("Lab_Lv_Pre", "31");
    // 1500 - 950 = 550 is carried over into level 31, which needs 980.
    expect("550/980");
    backToCity();
}

TOUR(smithy, advancing) {
    start({"set?score=0"});
    enterSmithy(*this);
    tap("Pnl_Equip_1/UIToolHeader");
    picture("advance");
    tap("Btn_JJ");
    picture("advanced", 0.7f);
    expectText("Lab_MAXLV", "(最高80)");
    expectText("Lab_Lv_Pre", "54");

    tap("Pnl_Equip_6/UIToolHeader");
    expect("0/1200");
    picture("points");
    tap("Btn_JJ");
    // With no points at all, this piece can still be advanced for gold.
    expectText("Lab_Number", "240");
    picture("for_gold");
    tap("Img_JJ_Gold_Bg_1/Btn_JJ");
    expectText("Lab_MAXLV", "(最高60)");
    // The 240 gold comes off the purse: 49760 + 240 = 50000.
    expect("49760");
    backToCity();
}

TOUR(smithy, tempering) {
    start({"give?id=12021&amount=-193"});
    enterSmithy(*this);
    tap("CheckBox_Page_CL");
    expect("淬炼可激活天命");
    tap("Btn_CL");
    expect("已激活天命");
    // Seven were there and five went into the first temper, so 2 remain against the 10 for the
    // next.
    expect("2/10");
    picture("temper");
    tap("Material_12021");
    picture("sources");
    tap("Btn_Close");

    tap("Btn_CL_Degrade");
    picture("degrade");
    tap("Btn_Confirm");
    // Degrading hands the five back, 2 + 5 = 7, and the price is that of the first temper again.
    expect("7/5");
    expect("49980");
    backToCity();
}

TOUR(smithy, sources) {
    start({"give?id=12011&amount=-999"});
    enterSmithy(*this);
    tap("Pnl_Equip_1/UIToolHeader");
    tap("Material_12011");
    picture("barriers");
    tap("Btn_Source_7#1");
    expect("Btn_Fight");
    tap("Btn_Back");
    // Coming back from the barrier has to land on the same piece, still without material.
    expect("0/20");
    backToCity();
}
