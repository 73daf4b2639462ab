// The hero screen, played against the demo server.
#include "Utils/Format.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Director.h"
#include "engine/ui/Widget.h"
#include "hero/HeroModel.h"
#include "hero/detail/LayerHero.h"
#include "hero/dialogs/LayerHeroAdvance.h"
#include "item/smithy/LayerSmithyObserver.h"
#include "player/Sight.h"
#include "support/InCity.h"
#include "ui/Screens.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

constexpr int kHero = 41016;  // on the bench, and without equipment
constexpr int kAdvance = 10007, kFeed = 10016;

class HeroScreenTest : public InCity {
protected:
    static HeroParam& hero() { return *HeroModel::getInstance()->searchHeroByTemplateId(kHero); }

    void open() {
        Screens::pushHero(hero().id);
        expect("Panel_juese");
    }
    void openAdvance() {
        open();
        tap("Panel_yingxionganniu/Button_juexing");
    }
    void closeResult() {
        expect("Image_dianji");
        tapEmptySpace();
        expectNo("Image_dianji");
    }

    /// The screen shows what the server holds, and that is more than the last time.
    void expectStronger() {
        const Json::Value role = server().ask("read");
        for (const Json::Value& held : role["heroes"]) {
            if (held["templateId"] != kHero) continue;
            for (auto [label, key] : {std::pair{"gongji", "atk"},
                                      {"xueliang", "hp"},
                                      {"wufang", "pdd"},
                                      {"fafang", "mdd"},
                                      {"zhandouli", "battlePower"}})
                expectText(format("Image_shuxingdi/Label_%s", label), held[key].asString());
            const int power = held["battlePower"].asInt();
            EXPECT_GT(power, std::exchange(mPower, power));
            return;
        }
        FAIL() << "the server doesn't know him";
    }

private:
    int mPower = 0;
};

TEST_F(HeroScreenTest, ShowsTheServersNumbersAfterEveryKindOfGrowth) {
    start({"hero?template=41016&level=1&advLvl=1"});
    open();
    expectStronger();

    tap("Button_shengji");
    tap("Panel_daju_2/UIToolHeader");
    expectStronger();
    press("Panel_daju_4/UIToolHeader");
    pass(1);
    const std::string level = textOf("UILevelUp/Label_dengji"), exp = textOf("AtlasLabel_shuzi_1");
    release();
    expectThat("the reply", [&] { return format("%d/60", hero().level) == level; });
    EXPECT_EQ(std::to_string(hero().exp), exp);
    expectStronger();
    tapEmptySpace();

    tap("Panel_yingxionganniu/Button_juexing");
    const int promised = hero().atk + std::stoi(textOf("Panel_juexing/Label_gongji_1"));
    tap("Panel_grow/Button_juexing");
    expectStronger();
    EXPECT_EQ(hero().atk, promised);
    tap("Button_tupo");
    expectText("Panel_upQua/Label_gongji_1", std::to_string(promised));
    tapEmptySpace();
    pass(0.2f);
    EXPECT_TRUE(sees("Panel_quaUp")) << "it can't be closed during its show";
    closeResult();
    expectStronger();

    tap("Panel_yingxionganniu/Button_shengxing");
    const int before = hero().atk;
    tap("Panel_growstar/Button_shengxing");
    expect("Panel_starsUp");
    pass(0.3f);
    tapEmptySpace();
    EXPECT_TRUE(sees("Panel_starsUp")) << "nor this one before its stars have come";
    expectText("Label_gongji_3", format("（攻击+%d）", hero().atk - before));
    closeResult();
    expectStronger();

    for (std::string slot : {"wuqi", "yifu", "maozi", "erhuan", "horse", "book"}) {
        tap("Image_" + slot + "/Button_kuang");
        tap("Btn_Wear");
        expectNo("Btn_Wear");
        expectText("Image_" + slot + "/LvText", "1");
        expectStronger();
    }

    tap("Image_wuqi/Button_kuang");
    tap("Btn_QH_N");
    expectThat("a higher level", [&] { return textOf("Lab_Lv_Pre") != "1"; });
    pass(5);
    const std::string strengthened = textOf("Lab_Lv_Pre");
    tap("back");
    expectText("Image_wuqi/LvText", strengthened);
    expectStronger();
}

TEST_F(HeroScreenTest, ALateStarIsCelebratedForItsHero) {
    const struct {
        const char* course;
        std::function<void()> play;
    } kCourses[] = {
        {"another hero is looked at", [this] { tap("Hero_41012"); }},
        {"the screen is another one",
         [this] {
             engine::Director::getInstance().popScene();
             pass(0.2f);
             open();
         }},
    };
    for (const auto& [course, play] : kCourses) {
        SCOPED_TRACE(course);
        start({"hero?template=41016&level=20&stars=1"});
        open();
        tap("Panel_yingxionganniu/Button_shengxing");
        const int before = hero().atk;
        setReplyPatience(0);
        control("stall");
        tap("Panel_growstar/Button_shengxing");
        LayerWaiting::hideWaiting();  // as it does by itself in the end
        play();
        setReplyPatience(10);
        control("resume");
        expect("Panel_starsUp");
        EXPECT_GT(hero().atk, before);
        expectText("Label_gongji_3", format("（攻击+%d）", hero().atk - before));
        closeResult();
    }
}

TEST_F(HeroScreenTest, ButtonsAnswerAgainHoweverABreakThroughEnds) {
    start({"hero?template=41016&level=60&advLvl=2"});
    openAdvance();
    server().control("fault?command=10007&way=refused");
    tap("Button_tupo");
    tap("Btn_OK");

    tap("Button_tupo");
    closeResult();
    tap("Panel_grow/Button_juexing");
    expect("Button_tupo");

    server().control("fault?command=10007&way=silent");
    setReplyPatience(0);
    tap("Button_tupo");
    expectThat("the time-out", [&] { return pass(1), sees("消息超时"); });
    tap("Btn_Cancel");
    setReplyPatience(10);
    tap("Panel_grow/Button_juexing");  // the server had done the unanswered one too
    expectText("Label_juexingfenshu", "1/3");
    EXPECT_EQ(timesSent(kAdvance), 5);
}

TEST_F(HeroScreenTest, AfterALostAnswerThePageStaysWhereItWasAndShowsTheServersNumbers) {
    const std::string stars = "Panel_yingxionganniu/Button_shengxing", chips = "Panel_wangneng/UIToolHeader";
    const struct {
        int command;
        std::vector<std::string> way;
        std::string button, number;
    } kDeeds[] = {
        {10008, {stars}, "Panel_growstar/Button_shengxing", "Panel_growstar/Label_jindu"},
        {10009, {stars, chips}, "Button_duihuan10", "Panel_wanneng/Label_jindu"},
        {kFeed, {"Button_shengji"}, "Panel_daju_4/UIToolHeader", "AtlasLabel_shuzi_1"},
    };
    start({"hero?template=41016&level=20&stars=1"});
    for (const auto& deed : kDeeds) {
        SCOPED_TRACE(deed.command);
        auto go = [&] {
            open();
            for (const std::string& step : deed.way)
                tap(step);
        };
        go();
        const std::string before = textOf(deed.number);
        control(format("fault?command=%d&way=silent", deed.command));
        tapInVain(deed.button);
        expectThat("the page is made anew", [&] { return textOf(deed.number) != before; });
        const std::string shown = textOf(deed.number);
        engine::Director::getInstance().popScene();
        pass(0.2f);
        go();
        EXPECT_EQ(textOf(deed.number), shown);
        engine::Director::getInstance().popScene();
        pass(0.2f);
    }
}

TEST_F(HeroScreenTest, ALostRecruitIsSeenInTheGalleryWhereThePlayerWas) {
    start();
    Screens::enterAllHero();
    tap("Panel_xianshou");
    expectNo("华佗");
    control("fault?command=12009&way=silent");
    tapInVain("哪吒");
    expectNo("Img_recruit");
    EXPECT_FALSE(sees("华佗")) << "it's another tab";
    tap("哪吒");
    expectText("Panel_yingxionganniu/Label_jindu", "160/40");
}

TEST_F(HeroScreenTest, AFingerThatTapsOnPaysNoPriceUnread) {
    const std::string stars = "Panel_yingxionganniu/Button_shengxing", chips = "Panel_wangneng/UIToolHeader";
    const struct {
        int command;
        std::vector<std::string> way;
        std::string button;
        int taps, sent;
    } kDeeds[] = {
        {10008, {stars}, "Panel_growstar/Button_shengxing", 2, 1},
        {kAdvance, {"Panel_yingxionganniu/Button_juexing"}, "Panel_grow/Button_juexing", 2, 1},
        {10009, {stars, chips}, "Button_duihuan10", 5, 5},  // made for repeating
        {kFeed, {"Button_shengji"}, "Panel_daju_1/UIToolHeader", 5, 5},
    };
    for (const auto& deed : kDeeds)
        for (float pace : {0.2f, 0.4f}) {
            SCOPED_TRACE(format("%d every %.1f s", deed.command, pace));
            start({"hero?template=41016&level=20&stars=1&advLvl=1"});
            open();
            for (const std::string& step : deed.way)
                tap(step);
            pass(0.6f);
            const int before = timesSent(deed.command);
            tapFast(deed.button, deed.taps, pace);
            EXPECT_EQ(timesSent(deed.command) - before, deed.sent);
        }
}

TEST_F(HeroScreenTest, ABreakThroughComparesWithTheAmountsBeforeWhateverIsTappedMeanwhile) {
    start({"hero?template=41016&level=60&advLvl=2"});
    openAdvance();
    const int attack = hero().atk;
    tap("Button_tupo");
    tap("Image_wuqi/Button_kuang");  // its light still shines
    expect("Image_dianji");
    expectText("Panel_upQua/Label_gongji_1", std::to_string(attack));
    expectText("Panel_upQua/Label_gongji_2", std::to_string(hero().atk));
    EXPECT_GT(hero().atk, attack);
}

TEST_F(HeroScreenTest, ABreakThroughWithoutMaterialsOrRowsCanBeClosed) {
    start({"hero?template=41016&level=60&advLvl=2"});
    hero().advMats.clear();
    DataManager::getInstance()
        ->getTable("HERO_ADVANCED.d")
        ->loadText("id,value,maxValue\n4101602,1,2\n4101603,0,2\n");
    openAdvance();
    tap("Button_tupo");
    expect("Label_noskill");
    closeResult();

    bool unlocked = false;
    show(LayerHeroAdvance::create(-5, {}, [&] { unlocked = true; }));
    closeResult();
    EXPECT_TRUE(unlocked);
}

TEST_F(HeroScreenTest, SaysWhatAnAdvanceLacksAndAsksNothing) {
    start({"hero?template=41016&level=1&advLvl=1", "set?coin=0"});
    hero().advMats[0].amount = 1000;
    openAdvance();
    tap("Panel_grow/Button_juexing");
    expect("材料不足");
    hero().advMats[0].amount = 1;
    hero().costCoin = 0;
    tap("Panel_grow/Button_juexing");
    expect("英雄等级不足");
    hero().costCoin = 1;
    tap("Panel_grow/Button_juexing");
    expect("Btn_Multi_Buy");
    EXPECT_EQ(timesSent(kAdvance), 0);
}

TEST_F(HeroScreenTest, AHeroAtTheTopOfEverythingOpensAndCanGoAway) {
    start({"hero?template=41016&level=60&advLvl=10&stars=6&exp=0"});
    hero().exp = hero().maxExp - 1;
    openAdvance();
    expectText("Label_juexingfenshu", "进阶到最高级");
    expect("已觉醒到最高品质");
    tap("Button_tupo");
    expect("已觉醒到最高级");

    tap("Panel_yingxionganniu/Button_shengxing");
    expect("Image_manxing");
    tap("Panel_growstar/Button_shengxing");
    expect("已达到最高星级");
    expectNo("已达到最高星级");
    tap("Panel_wangneng/UIToolHeader");
    tap("Button_duihuan10");
    expect("已达到最高星级");
    tap("Panel_wanneng/Button_Close");

    tap("Button_shengji");
    tap("Panel_daju_1/UIToolHeader");
    expect("不能超过主角等级");

    Json::Value gone;
    gone[0]["id"] = hero().id;
    gone[0]["stat"] = "D";
    HeroModel::getInstance()->updateData(gone);
    HeroModel::getInstance()->notify(kFeed);
    hold("Panel_daju_1/UIToolHeader", 1);
    tapEmptySpace();
    tap("Panel_growstar/Button_shengxing");
    EXPECT_EQ(timesSent(kAdvance) + timesSent(10008) + timesSent(10009) + timesSent(kFeed), 0);
}

TEST_F(HeroScreenTest, HoldingUsesWhatIsThereAndIgnoresASecondFinger) {
    start({"give?id=10011&amount=-197"});
    open();
    tap("Button_shengji");
    press("Panel_daju_1/UIToolHeader");
    using Phase = engine::TouchDispatcher::Phase;
    for (Phase phase : {Phase::Began, Phase::Ended}) {
        engine::Director::getInstance().getTouches().add(phase, 1, sight::middleOf(need("Panel_daju_4")));
        pass(0.6f);
    }
    expect("经验道具不足");
    release();
    expectText("Panel_daju_1/ICON_COUNT", "0");
    EXPECT_EQ(timesSent(kFeed), 1);
    EXPECT_EQ(server().lastBody(kFeed),
              format(R"({"itemList":{"amount":3,"id":10011},"petId":%d})", hero().id));
}

TEST_F(HeroScreenTest, LocksSlotsByLevelAndKeepsTheStarPanelFromTheProtagonist) {
    start({"set?level=14"});
    open();
    tap("Image_horse/Button_kuang");
    expect("主角15级时解锁");

    tap("Panel_yingxionganniu/Button_shengxing");
    scrollTo("ScrollView_liebiao", "Hero_41099");
    tap("Hero_41099");
    expect("ScrollView_shuxing");
    expectNo("Panel_growstar");
    expect("Image_horse/ICON_LOCK");
    EXPECT_EQ(timesSent(10012), 1);
}

TEST_F(HeroScreenTest, AButtonHasOneSkillFlashAtMost) {
    start();
    engine::Widget* button = engine::Widget::create();
    LayerHero::addAnimationSkill(button);
    LayerHero::addAnimationSkill(button);
    EXPECT_EQ(button->getChildren().size(), 1u);
    LayerHero::removeAnimationSkill(button);
    EXPECT_TRUE(button->getChildren().empty());
}

TEST_F(HeroScreenTest, TheSummaryCountsUpWhenToldOfTheSmithysClose) {
    start();
    open();
    hero().atk = 1253;
    HeroModel::getInstance()->setBaseAttriParam({.atk = 1000});
    std::vector<std::string> shown{textOf("Image_shuxingdi/Label_gongji")};
    dynamic_cast<LayerSmithyObserver&>(*need("UIArray").getParent()).onLayerSmithyClose();
    for (int frame = 0; frame < 30; ++frame) {
        player().frame();
        if (auto now = textOf("Image_shuxingdi/Label_gongji"); now != shown.back()) shown.push_back(now);
    }
    shown.erase(shown.begin());
    EXPECT_EQ(shown, (std::vector<std::string>{"1111", "1222", "1233", "1243", "1253"}));
}

}  // namespace
