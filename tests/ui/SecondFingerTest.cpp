// Two fingers on two buttons of one screen: the second one finds nothing to change and nothing to repeat.
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "player/CardDrawSteps.h"
#include "player/Sight.h"
#include "player/StarSteps.h"
#include "support/InCity.h"

namespace {

using Phase = engine::TouchDispatcher::Phase;

// One row of the table below. The functions are plain pointers, which suffices as their lambdas
// capture nothing. The expected body is a whole JSON text, or, if item is set, only its beginning:
// the id is known no sooner than the game runs.
struct Play {
    const char* name;
    void (*open)(Tour&);
    const char *first, *second;
    const char* confirm;  // what the first may have to be followed by
    int command;
    const char* body;
    int (*item)() = nullptr;  // whose own id ends the body
};

// GoogleTest finds this by its name and argument and shows the play's name in a failure, not the
// bytes of the struct.
void PrintTo(const Play& play, std::ostream* out) {
    *out << play.name;
}

class SecondFingerTest : public InCity {
protected:
    /// Both are lifted in one frame.
    void pressBoth(const std::string& first, const std::string& second) {
        // Both places are measured before either finger goes down, since the first press may
        // already change what is on the screen.
        const engine::Vec2 places[] = {sight::middleOf(need(first)), sight::middleOf(need(second))};
        // Both fingers go down before either is lifted, so both buttons have been touched when the
        // first one acts.
        for (Phase phase : {Phase::Began, Phase::Ended}) {
            for (int finger : {0, 1})
                engine::Director::getInstance().getTouches().add(phase, finger, places[finger]);
            pass(0.1f);
        }
    }
};

class SecondFingerPlayTest : public SecondFingerTest, public testing::WithParamInterface<Play> {};

TEST_P(SecondFingerPlayTest, ChangesAndRepeatsNothing) {
    const Play& play = GetParam();
    start({"set?gold=90000&score=90000"});
    play.open(*this);
    pass(1);
    // The id is read before the touch because the sale takes the item out of the backpack. For an
    // id of 5 the sale's body would end in "itemId":5}.
    const std::string body = play.body + (play.item ? std::to_string(play.item()) + "}" : "");
    pressBoth(play.first, play.second);
    if (play.confirm) tap(play.confirm);
    expectThat("the request", [&] { return timesSent(play.command) > 0; });
    // A second request might come late, so the count is taken a second after the first one was
    // seen.
    pass(1);
    EXPECT_EQ(timesSent(play.command), 1);
    // The body shows whose request it was. For the sweeps it must say "times":1, which belongs to
    // the first button and not to the tenfold one.
    EXPECT_EQ(server().lastBody(play.command), body);
}

// In each row the second button would, if it were heard, send the same command again or change
// what the first one is about. Names become part of the test names, so they may hold only letters,
// digits and underscores.
const Play kPlays[] = {
    {"purchase",
     [](Tour& tour) {
         tour.enterBuilding(BUILDING_MARKET);
         tour.tap("Btn_zahuo");
         tour.expect("Btn_Item@回气散");
     },
     "Btn_Item@回气散", "Btn_Item@玄铁", "Btn_Buy", 12020, R"({"pos":1,"storeTyp":3})"},
    {"sale",
     [](Tour& tour) {
         tour.tap("btn_beibao");
         tour.tap("Cb_equ");
         tour.tap("Tool_12004");
         tour.expect("突破灵石");
     },
     "Btn_sell", "Tool_12117", "Btn_makesure", 12016, R"({"amount":1,"itemId":)",
     [] { return ToolModel::getInstance()->GetToolInfoBytemplateId(12004)->id; }},
    {"degrade",
     [](Tour& tour) {
         tour.tap("btn_yingxiong");
         tour.pass(1);
         tour.tap("燕北归");
         tour.tap("Image_wuqi/Button_kuang");
         tour.tap("CheckBox_Page_CL");
         tour.tap("Btn_CL");
     },
     "Btn_CL_Degrade", "Pnl_Equip_1/UIToolHeader", "Btn_Confirm", 12013, R"({"itemId":)",
     [] { return HeroModel::getInstance()->getMainHero()->weapon; }},
    {"draw",
     [](Tour& tour) {
         tour.enterBuilding(BUILDING_CARD_DRAW);
         tour.tap("img_tiangang");
     },
     "btn_kaiyici", "btn_kaishici", nullptr, 10011, R"({"buyType":2,"times":1})"},
    {"stones",
     [](Tour& tour) {
         openStarCamps(tour);
         tour.tap("BPanel_Hero_1/Button_Astrolabe");
         tour.tap("Button_Jewel");
         tour.tap("Panel_Hero_3/Button_Hero");
         tour.tap("Button_Buy");
     },
     "Stone_1/Button_Buy", "Stone_4/Button_Buy", nullptr, 10015,
     R"({"heroId":41003,"starId":1,"stoneId":410030351})"},
    {"star_boxes",
     [](Tour& tour) {
         tour.enterBuilding(BUILDING_CAMPAIGN);
         tour.expect("Chapter_10006");
         tour.pass(1.2f);
         tour.tapOver("Chapter_10006");
     },
     "Btn_Box_1", "Btn_Box_2", nullptr, 14004, R"({"starIndex":1,"zhangjieId":10006})"},
    {"sweeps",
     [](Tour& tour) {
         tour.enterBuilding(BUILDING_CAMPAIGN);
         tour.tap("Btn_1");
         tour.pass(1);
         tour.tapOver("Chapter_10001");
     },
     "Btn_Sweep1", "Btn_Sweep10", nullptr, 14005, R"({"flag":0,"guankaId":101001,"times":1})"},
};

INSTANTIATE_TEST_SUITE_P(Plays, SecondFingerPlayTest, testing::ValuesIn(kPlays),
                         [](auto& play) { return std::string(play.param.name); });

TEST_F(SecondFingerTest, OpensNoBuildingBesideAnotherScreen) {
    start();
    // A button of the city and a building's title are pressed together. Only the screen of the
    // first may open.
    pressBoth("btn_chongzhianniu", "b7_title");
    pass(1);
    expect("Button_chongzhi");
}

}  // namespace
