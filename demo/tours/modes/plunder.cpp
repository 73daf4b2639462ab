/*
 * Plunders chips from other players, composes tools from them, and guards them with a truce. The
 * last tour draws the tool icon by itself, without a window around it. Chance is taken out by
 * seeding the number of misses, so that the expected chip is sure to come.
 */
#include "modes/plunder/UIToolRob.h"
#include "player/ArenaSteps.h"

using namespace duels;

namespace {
/// His next plunder can't miss.
constexpr char kDueForLuck[] = R"(state?module=plunder {"role": {"misses": 99}})";
}  // namespace

TOUR(plunder, once) {
    start({kDueForLuck});
    tap("btn_zhenxing");
    tap("Btn_Zhenfa");
    tap("Button_lueduo");
    tap("Tool_12111");
    tap("Btn_Compose");
    // Composing has to fail while a chip is missing; the plunder below then supplies it.
    expect("碎片不足");
    tap("Chip_16013");
    expect("Btn_Rob10");
    picture("opponents", 2);
    tap("Btn_Rob#3");
    fight(*this);
    expectText("Chip_16013", "1");
    tap("Btn_Compose");
    expectText("Lab_Amount", "拥有201件");
    picture("composed");
    tap("Btn_Detail_Close");
    // Composing used up the chip won a moment ago, while the finished tools went up to 201.
    expectText("Chip_16013", "0");
    tap("back");
    expect("Button_lueduo");
    backToCity();
}

TOUR(plunder, ten) {
    start({R"(state?module=plunder {"role": {"misses": 11}})"});
    enterPlunder(*this);
    tap("Tool_12117");
    picture("chips");
    tap("Chip_16073");
    tap("Btn_Change");
    tap("Btn_Rob10#1");
    expectText("Lab_Chip", "连环残图·叁");
    picture("ten");
    tap("Btn_Finish");
    expectText("Chip_16073", "1");

    // Another player robs the role while the window is open, and the chip's count has to follow
    // without reopening it.
    control("raid?chip=16072");
    expectText("Chip_16072", "0");
    tap("Chip_16072");
    expect("Btn_Rob10");
    tap("Btn_Rob_Close");
    tap("Btn_Record");
    expect("抢走");
    expect("一统江湖");
    picture("record");
    backToCity();
}

TOUR(plunder, truce) {
    start();
    enterPlunder(*this);
    tap("Btn_Rest");
    expectText("Label_word_1", "是否使用一个");
    picture("truce");
    tap("Btn_OK");
    expectText("Lab_Rest_Num", "199");
    // The last digit is left out because the clock is running: anything from 03:59:50 to 03:59:59
    // will do.
    expect("03:59:5");

    tap("Tool_12112");
    picture("in-truce");
    tap("Btn_RapidCompose");
    expectText("Lab_Amount", "拥有203件");
    backToCity();
}

TOUR(plunder, icon) {
    start();
    enterPlunder(*this);
    for (bool gray : {false, true}) {
        auto* icon = UIToolRob::create("Image/Icon/global/bg_purple.png");
        icon->setStarsNum(4, gray);
        // Set a second time to show that old stars are replaced: four grow to six on the coloured
        // icon and shrink to two on the gray one.
        icon->setStarsNum(gray ? 2 : 6, gray);
        icon->setAdvLvl(3);
        icon->setGray(gray);
        // The two icons share out the remaining setters: a title and plain number on one, a label
        // icon, extended number and level on the other.
        if (gray) {
            icon->setTitle("残图");
            icon->setNum(7);
        } else {
            icon->setLableIcon(0);
            icon->setNumEx(12);
            icon->setLvl(5);
        }
        // Placed side by side, so one picture holds both.
        show(icon, {gray ? 810.f : 380.f, 450});
    }
    expect("+3");
    picture("icon");
}
