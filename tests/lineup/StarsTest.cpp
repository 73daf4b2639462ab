// The star sign and the star camp: their rules on tables of the test's own, their screens on the demo server.
#include "core/MainModel.h"
#include "engine/system/Settings.h"
#include "engine/ui/LoadingBar.h"
#include "hero/HeroModel.h"
#include "lineup/camp/StarsCampController.h"
#include "lineup/camp/StarsCampModel.h"
#include "lineup/starsign/StarSignRules.h"
#include "lineup/starsign/StarsSuModel.h"
#include "player/Sight.h"
#include "player/StarSteps.h"
#include "support/InCity.h"
#include "support/Possessions.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

class StarSignRulesTest : public Possessions {
protected:
    StarSignRulesTest() {
        // The rows carry the edge cases: star 2 has a starPoint of 0, star 5 a needStar of 0, hp
        // stays the same from star 1 to 2, and the rank changes from star 3 to 4.
        load("STAR.d",
             "id,name,stars,position,needStar,starPoint,hp,atk,hit\n"
             "1,角,1,1,40,3,2.9,0,0\n2,角,1,2,50,0,2.9,25,0.015\n3,角,1,3,30,3,9,25,0.015\n"
             "4,亢,2,4,20,3,9,25,0.015\n5,亢,2,5,0,3,9,25,0.015\n");
    }
};

TEST_F(StarSignRulesTest, WritesGainsTotalsHintsAndPrices) {
    // Gains are differences from the star before: hp stays at 2.9 and is left out, atk goes from 0
    // to 25, and hit from 0 to 0.015, written as a percentage.
    const std::vector<StarGain> gains = getStarGains(2);
    ASSERT_EQ(gains.size(), 2u);
    EXPECT_EQ(getStarAttributeName(gains[0].attribute) + gains[0].text, "物理攻击+25");
    EXPECT_EQ(gains[1].text, "+1.50%");
    MainModel::getInstance()->getMainParam().sex = 1;
    EXPECT_EQ(getStarAttributeName(gains[0].attribute), "法术攻击");
    // Totals are those of the star before the given one: for 1 there is none yet, for 2 they are
    // star 1's. Its hp of 2.9 is cut to 2, not rounded.
    EXPECT_EQ(getAttributeData(1, 0), "0");
    EXPECT_EQ(getAttributeData(2, 0), "2");
    EXPECT_EQ(getAttributeData(2, 3), "0");
    EXPECT_EQ(getAttributeData(2, 4), "0.00%");

    EXPECT_EQ(getRankHint(1), "升星需要突破至亢");
    EXPECT_EQ(getRankHint(2), "") << "the chain ends before the next rank";
    EXPECT_EQ(getRankHint(6), "已达到最高星级");

    // Star 3 needs 30 points and 7 are there: 23 * 2000 / 3 = 15333, cut down. For star 2 the
    // starPoint of 0 counts as 1, so the price is 50 * 2,000,000,000, which needs more than 32
    // bits.
    EXPECT_EQ(getOneKeyPrice({.sId = 3, .curPoint = 7, .coinCost = 2000}), 15333);
    EXPECT_EQ(getOneKeyPrice({.sId = 2, .coinCost = 2'000'000'000}), 100'000'000'000) << "its divisor is 0";
}

TEST_F(StarSignRulesTest, PlansTheWayOfTheBar) {
    using enum ProgressCause;
    // Each info holds the old star, the new star, the old points and the new points. A full bar
    // takes 0.5 seconds and shorter ways their share. Old points are measured by the new star's
    // need: 35 of 50 starts at 70, and 35 of 20 is held at 100. A need of 0 counts as a full bar.
    const struct {
        StarsSuInfo info;
        ProgressCause cause;
        const char* legs;
    } cases[] = {
        {{1, 1, 10, 10}, FirstDraw, "0-25 in 0.125; "},
        {{1, 1, 10, 16}, Astrology, "25-40 in 0.075; "},
        {{1, 2, 35, 4}, Astrology, "70-100 in 0.15, lit; 0-8 in 0.04; "},
        {{1, 2, 0, 0}, BreakOut, "0-0 in 0, lit; 0-0 in 0; "},
        // The old star held more points than the new one needs.
        {{1, 4, 35, 5},
         Astrology,
         "100-100 in 0, lit; 0-100 in 0.5, lit; 0-100 in 0.5, lit; 0-25 in 0.125; "},
        {{5, 5, 0, 3}, FirstDraw, "0-100 in 0.5; "},
    };
    for (const auto& [info, cause, expected] : cases) {
        std::ostringstream legs;
        for (const ProgressLeg& leg : planProgress(info, cause))
            legs << leg.from << "-" << leg.to << " in " << leg.seconds << (leg.lightsStar ? ", lit; " : "; ");
        EXPECT_EQ(legs.str(), expected);
    }
    // Here each star counts with its own need, unlike the bar: 5 points were missing on star 1,
    // and 4 more make 9. Over three stars it is 5 + 50 + 30 + 5 = 90.
    EXPECT_EQ(getPointsWon({1, 2, 35, 4}), 9);
    EXPECT_EQ(getPointsWon({1, 4, 35, 5}), 90);
}

using StarCampModelTest = Possessions;

TEST_F(StarCampModelTest, SumsTheStonesThatItKnows) {
    load("STAR_HERO.d", "id,level,hero1,hero2\n1,10,7,8\n2,20,7,8\n");
    load("STAR_STONE.d", "id,atk,hp,pdd,mdd\n71,100,20,0,0\n81,33,0,10,0\n");
    load("STONE_BUFF.d", "id,value\n1,0.25\n2,0.1\n");
    StarsCampModel* model = StarsCampModel::getInstance();
    // Stone 71 gets 1 + 0.25 + 0.1: atk 135 and hp 27. Stone 81 gets only 0.1, because 999 is
    // unknown, 0 adds nothing and the fifth entry isn't counted: atk 36.3 becomes 36, pdd 11. Camp
    // 99 and stone 999 have no rows and are dropped.
    answer(StarsCampController::getInstance(), 10014, R"({"starId":3,"starList":[
        {"starId":1,"stoneId1":71,"buffList1":[1,2],"stoneId2":81,"buffList2":[999,0,0,2,1],"stoneId3":999},
        {"starId":99},{"starId":2}]})");
    EXPECT_EQ(model->getAllStarCampInfo().size(), 2u);
    EXPECT_EQ(model->getCleckWZ(), 0);
    EXPECT_EQ(model->getSelectedCamp().totals, (StoneNumbers{135 + 36, 27, 11, 0}));
    EXPECT_EQ(model->getOndeHeroInfoByWz(0).starBuffId, 2);
    EXPECT_FALSE(model->getOndeHeroInfoByWz(2).hasStone());

    // A reply without any list must clear the earlier camps, and the getters must still answer,
    // with page 0 and an empty hero.
    answer(StarsCampController::getInstance(), 10014, "{}");
    EXPECT_EQ(model->getYeShu(), 0);
    EXPECT_EQ(model->getSelectedHero().templateId, 0);
}

using StarsTest = InCity;

int silver() {
    return MainModel::getInstance()->getMainParam().coin;
}

TEST_F(StarsTest, ALitStarCostsWhatWasAskedAndRaisesTheProtagonist) {
    start({"set?coin=25100"});
    openStarSign(*this);
    // Read before the purchase, as the base for the rise that is checked below.
    const int hp = HeroModel::getInstance()->getMainHero()->hp;
    tap("Button_Onekey");
    tap("Btn_OK");
    expectText("Astrology_ball_desc", "物理攻击");
    EXPECT_EQ(silver(), 100);
    EXPECT_GE(HeroModel::getInstance()->getMainHero()->hp, hp + 100);

    // The 100 that are left can't pay for another star: the way to more silver opens, and the
    // count of 10013 stays at one.
    tap("Button_Onekey");
    tap("Btn_OK");
    expect("祈");
    EXPECT_EQ(timesSent(10013), 1);
}

TEST_F(StarsTest, ThreeStarsAtOnceAreReplayedAndALaterReplyHasTheLastWord) {
    start({R"(state?module=starSign {"role":{"sId":1,"curPoint":5}})"});
    openStarSign(*this);
    expectText("Astrology_percent", "5/10");
    // Lets the first drawing of the bar finish, so the timing below starts from a bar at rest.
    pass(1);
    auto& bar = dynamic_cast<engine::LoadingBar&>(need("ProgressBar_11"));
    const auto reply = [](const char* data) {
        StarsSuModel::getInstance()->parseAstrologyAndBreakOut(readJson(data));
    };
    // The gain is 5 points to fill star 1, 10 each for the next two, and 3 on the fourth: 28.
    reply(R"({"sId":4,"curPoint":3,"criPrb":5})");
    expect("baoji/+28");
    // The bar starts at half, so the stars light after 0.25, 0.75 and 1.25 seconds. The looks at
    // 0.4, 0.9 and 1.4 fall between them and find one more gain line each time.
    for (size_t lit = 1; lit <= 3; ++lit) {
        pass(lit == 1 ? 0.4f : 0.5f);
        EXPECT_EQ(sight::findAll("UINewstarAtrrChange").size(), lit);
    }
    pass(0.5f);
    EXPECT_EQ(bar.getPercent(), 30);
    expectText("Astrology_percent", "3/10");

    // The second reply arrives while the first is still being drawn. The bar must end at 6 of 10,
    // not at the 1 of 10 that the first was heading for.
    reply(R"({"sId":7,"curPoint":1})");
    reply(R"({"sId":7,"curPoint":6})");
    pass(2);
    EXPECT_EQ(bar.getPercent(), 60);
}

TEST_F(StarsTest, ABreakThroughTellsEachGainOnce) {
    start({R"(state?module=starSign {"role":{"sId":8}})"});
    openStarSign(*this);
    tap("Button_chongpo");
    expect("UINewstarAtrrChange");
    // Long enough for every line to have come up, so a line that was told twice would show in the
    // count.
    pass(0.7f);
    EXPECT_EQ(sight::findAll("UINewstarAtrrChange").size(), getStarGains(8).size());
}

TEST_F(StarsTest, NoGainLiesOverAnother) {
    start({R"(state?module=starSign {"role":{"sId":8}})"});
    openStarSign(*this);
    tap("Button_chongpo");
    expect("UINewstarAtrrChange");
    size_t most = 0;
    // Goes frame by frame until the last line is gone, since an overlap could last for a single
    // frame. The second line's lower edge must lie at or above the first one's top.
    for (auto lines = sight::findAll("UINewstarAtrrChange"); !lines.empty();
         player().frame(), lines = sight::findAll("UINewstarAtrrChange")) {
        most = std::max(most, lines.size());
        const auto areaOf = [&](size_t line) {
            return sight::areaOf(*dynamic_cast<engine::Widget&>(*lines[line]).need("Lab_gongji"));
        };
        if (lines.size() == 2) ASSERT_GE(areaOf(1).y, areaOf(0).top());
    }
    // Proves that two lines did stand together, without which the check in the loop would have
    // tested nothing.
    EXPECT_EQ(most, 2u);

    // Of five quick taps three are sent; with the breakthrough before them that makes four. Their
    // pop-ups replace one another instead of piling up.
    tapFast("Button_zhanxing", 5, 0.2f);
    EXPECT_EQ(timesSent(10013), 4);
    EXPECT_EQ(need("baoji").getChildren().size(), 1u);
}

TEST_F(StarsTest, TooFewCampaignStarsLeadToTheCampaign) {
    start({R"(state?module=starSign {"role":{"sId":8}})", R"(state?module=campaign {"role":null})"});
    openStarSign(*this);
    expectText("star_count", "0/9");
    tap("Button_chongpo");
    tap("Btn_OK");
    expect("Chapter_10001");
    EXPECT_EQ(timesSent(10013), 0);
}

TEST_F(StarsTest, OffTheChainNothingIsRedrawnOrSent) {
    start();
    openStarSign(*this);
    expectText("Lab_rank", "心宿");
    // Star 9999 isn't in the chain, so the whole reply is passed over: the free count on the
    // screen stays at 3 and doesn't become 1.
    StarsSuModel::getInstance()->parseAstrologyAndBreakOut(readJson(R"({"sId":9999,"freeCount":1})"));
    // The finger is held down while looking, because a tip might be gone once it is released.
    press("Img_star6");
    EXPECT_FALSE(sees("tips"));
    release();
    tap("Button_zhanxing");
    tap("Button_Onekey");
    EXPECT_FALSE(sees("Btn_OK"));
    expectText("freeCount", "免费次数：3");
    EXPECT_EQ(timesSent(10013), 0);
}

TEST_F(StarsTest, WithoutCampsThereIsNothingToEnterAndTheNextListIsShownOnce) {
    start();
    server().control("fault?command=10014&way=empty");
    tap("btn_duiwu");
    tap("Button_xingpan");
    // Looks the button up anew on every call, as the screen may have been rebuilt in between.
    auto mayEnter = [this] { return static_cast<engine::Widget&>(need("Button_Jewel")).isBright(); };
    EXPECT_FALSE(mayEnter());
    EXPECT_EQ(timesSent(10014), 1);
    EXPECT_FALSE(sees("Button_Astrolabe"));
    EXPECT_FALSE(sees("Button_Right"));

    // The list arrives twice, and the camps must not be doubled by it. Five camps take two pages,
    // so a doubled list would still leave a Button_Right on the second page.
    for (int i = 0; i < 2; ++i) {
        StarsCampController::getInstance()->sendGetStarsCampInfo();
        tap(i == 0 ? "BPanel_Hero_2/Button_Astrolabe" : "BPanel_Hero_3/Button_Astrolabe");
    }
    EXPECT_TRUE(mayEnter());
    tap("Button_Right");
    expect("BPanel_Hero_5");
    EXPECT_FALSE(mayEnter()) << "the chosen camp isn't in view";
    EXPECT_FALSE(sees("Button_Right")) << "five camps fill two pages";
}

TEST_F(StarsTest, ANewCampIsAnnouncedOnceAndMarksItsHeroes) {
    start({"set?level=50"});
    celebrateLevel(*this, 50);
    openStarCamps(*this);
    // The fallback of -1 tells a flag that was written and used up from one that was never set.
    EXPECT_EQ(engine::Settings::getInt("isopencamp", -1), 0);
    tap("Button_Jewel");
    expectText("Label_Hero_1", "刑天");
    // Five marks, one for each hero of the camp. Opening a hero's popup takes away his mark alone.
    EXPECT_EQ(sight::findAll("mail_flg").size(), 5u);
    tap("Panel_Hero_1/Button_Hero");
    tap("Button_Close");
    EXPECT_EQ(sight::findAll("mail_flg").size(), 4u);
    tap("back");
    expect("BPanel_Hero_1");
    EXPECT_FALSE(sees("Image_New"));
}

TEST_F(StarsTest, AStoneWhoseInlayFailedIsKeptAndCanBeSetLater) {
    start({"set?coin=5000&gold=99"});
    const int hp = HeroModel::getInstance()->searchHeroByTemplateId(41003)->hp;
    openStarCamps(*this);
    tap("Button_Jewel");
    tap("Panel_Hero_3/Button_Hero");
    tap("Button_Buy");
    // The purchase goes through and takes all 5000, while the inlay that follows it is refused.
    // The stone must remain owned, so that it can be set later without paying again.
    server().control("fault?command=10017&way=refused");
    tap("Stone_1/Button_Buy");
    tap("Btn_OK");
    EXPECT_EQ(silver(), 0);
    tap("back");
    expectText("Label_Jewel", "未镶嵌星石");
    tap("Button_Change");
    tap("Stone_1/Button_Set");
    expect("Stone_1/Image_Setting");
    // The stone's own 60 and a fifth of it from the buff make 72.
    EXPECT_GE(HeroModel::getInstance()->searchHeroByTemplateId(41003)->hp, hp + 72) << "60 and a fifth";

    // This stone costs gold, and 99 is too little. The refusal comes before anything is sent, so
    // 10015 still counts one.
    tap("Stone_4/Button_Buy");
    expect("金币不足");
    EXPECT_EQ(timesSent(10015), 1);
}

TEST_F(StarsTest, StonesWhoseAnswersWereLostAreShownAsTheyAre) {
    start();
    openStarCamps(*this);
    tap("BPanel_Hero_2/Button_Astrolabe");
    tap("Button_Jewel");
    tap("Panel_Hero_3/Button_Hero");
    tap("Button_Buy");
    tap("Button_Jewel_Wood");
    // The answer to the purchase never comes, yet the screen must end up offering Button_Set; the
    // same is then asked of the inlay. A button that still offered the purchase would let the
    // player pay twice.
    control("fault?command=10015&way=silent");
    tapInVain("Stone_2/Button_Buy");
    expect("Stone_2/Button_Set");
    control("fault?command=10017&way=silent");
    tapInVain("Stone_2/Button_Set");
    expect("Stone_2/Image_Setting");
    // The name is taken from the shop, so the popup and the camp are compared with what was really
    // set.
    const std::string stone = textOf("Page_2/Stone_2/Label_Titel");
    tap("back");
    expectText("Label_Jewel", stone);  // on the hero's popup
    tap("Button_Close");
    expectText("Label_Jewel_3", stone);
}

TEST_F(StarsTest, AHastyFingerReadsForNothingAndThenAtOnePrice) {
    start({"set?coin=100000"});
    openStarSign(*this);
    pass(1);
    // Eight taps send three readings, all of them free. Of the next five, taps one, three and five
    // count, at 2500 each: 7500 in all, with no rise in price.
    tapFast("Button_zhanxing", 8, 0.2f);
    EXPECT_EQ(silver(), 100000);
    EXPECT_EQ(timesSent(10013), 3);
    pass(1);
    tapFast("Button_zhanxing", 5, 0.2f);
    EXPECT_EQ(silver(), 100000 - 3 * 2500) << "the second of a double click is free";
}

TEST_F(StarsTest, AStoneThatComesLateIsItsHeros) {
    start({"set?coin=9000"});
    openStarCamps(*this);
    tap("Button_Jewel");
    tap("Panel_Hero_3/Button_Hero");
    tap("Button_Buy");
    // With no patience the next tap returns at once, although the stalled server can't answer it.
    // The usual patience comes back before the server resumes.
    setReplyPatience(0);
    control("stall");
    tap("Stone_1/Button_Buy");
    LayerWaiting::hideWaiting();  // as it does by itself in the end
    tap("back");
    tap("Button_Close");
    tap("Panel_Hero_4/Button_Hero");
    tap("Button_Buy");
    // Hero 4's shop must be open before the answer is let through, or the late stone would not
    // meet another hero's screen.
    expect("Stone_1/Button_Buy");
    setReplyPatience(10);
    control("resume");
    // The falling silver is the sign that the late answer has been booked. Only after it do the
    // checks for a wrong message or a wrong button mean anything.
    expectThat("the stone is paid", [] { return silver() < 9000; });
    pass(0.5f);
    EXPECT_FALSE(sees("星石与英雄不符"));
    EXPECT_TRUE(sees("Stone_1/Button_Buy")) << "this hero has none";
    tap("back");
    tap("Button_Close");
    // Back at hero 3, the stone is there to be set without a second purchase.
    tap("Panel_Hero_3/Button_Hero");
    tap("Button_Change");
    tap("Stone_1/Button_Set");
    expect("Stone_1/Image_Setting");
}

}  // namespace
