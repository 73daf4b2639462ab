// The head-up display, the level-up popup and the rippling picture.
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/draw/RadialProgress.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "maincity/LevelUpController.h"
#include "maincity/RippleSprite.h"
#include "maincity/levelup/LayerLevelUp.h"
#include "support/InCity.h"

namespace {

// Changes the main hero or the main parameters directly and then reads the widgets back by name.
// The tests of the ring and the corner go through become(), those of the popup through
// celebrate(), whose callback counts in mClosed; the ripple needs neither and draws into Corners.
class DisplayTest : public InCity {
protected:
    // The observers are told last, so that they find a level and an experience that belong
    // together.
    void become(int level, int exp = 0) {
        HeroParam* hero = HeroModel::getInstance()->getMainHero();
        hero->level = level;
        hero->exp = exp;
        HeroModel::getInstance()->notifyObservers(nullptr);
    }
    // The order matters: the level is confirmed while the power still has its old value, then the
    // 20 are added, and then the popup is asked for. A role that starts with 500 thus sees 500 and
    // 520. The result tells whether there was a level to show.
    bool celebrate(int level) {
        LevelUpController::getInstance()->confirmLevelUp(level);
        MainModel::getInstance()->getMainParam().power += 20;
        return LevelUpController::getInstance()->checkLevelUp([this] { ++mClosed; });
    }
    int mClosed = 0;
};

/// Keeps the corners of the triangles that it is given.
struct Corners : engine::Renderer {
    std::vector<engine::Vertex> all;

    void drawTriangles(const engine::Paint&, const engine::Vertex* vertices, int count, const uint16_t*,
                       int) override {
        // Replaces what the last call left, so that an index means the same corner in two draws of
        // one picture.
        all.assign(vertices, vertices + count);
    }
    void drawPicture(const engine::Paint&, engine::Rect, const engine::Transform&, engine::Tint,
                     engine::Rect) override {}
    void beginClip(bool, float) override {}
    void endClipShape() override {}
    void endClip() override {}
    void beginClipRect(engine::Rect, const engine::Transform&) override {}
    void endClipRect() override {}
};

}  // namespace

TEST_F(DisplayTest, TheRingFollowsTheExperienceAlsoWhereTheTableEnds) {
    startFresh();
    DataManager::getInstance()->getTable("HERO_EXP.d")->loadText("id,expRequired\n1,200\n2,0\n");
    auto& ring = dynamic_cast<engine::RadialProgress&>(need("exp_ring"));
    // The ring runs from 13 to 66 percent: 100 of 200 gives 13 + 0.5 * 53 = 39.5. Level 2 requires
    // 0 and level 3 has no row; both must show a full ring instead of dividing by nothing.
    for (auto [level, exp, percent] : {std::tuple{1, 0, 13.0f}, {1, 100, 39.5f}, {2, 0, 66}, {3, 0, 66}}) {
        become(level, exp);
        EXPECT_FLOAT_EQ(ring.getPercent(), percent) << level;
        expectText("atl_dengji", std::to_string(level));
    }
}

TEST_F(DisplayTest, TheCornerShowsTheBossToThoseWhoMayFightHimElseTheNextFunction) {
    startFresh();
    // The boss needs both the flag and the level: at 1 he is awake, yet the function of level 2 is
    // announced; at 9 he displaces the one of level 10. At 99 nothing is left to announce.
    const std::tuple<int, bool, const char*> cases[] = {{1, true, "2级开放"},
                                                        {9, true, "活动进行中"},
                                                        {9, false, "10级开放"},
                                                        {99, false, ""},
                                                        {99, true, "活动进行中"}};
    for (auto [level, bossIsAwake, words] : cases) {
        MainModel::getInstance()->bossOpenFlag = bossIsAwake;
        become(level);
        // A hidden label counts as an empty text, which is what level 99 without the boss expects.
        EXPECT_EQ(sees("Lab_open") ? textOf("Lab_open") : "", words) << level;
    }
}

TEST_F(DisplayTest, PromisesFunctionsAtTheLevelsThatOpenThem) {
    startFresh();
    DataManager* tables = DataManager::getInstance();
    // With an empty table the loop below would pass without checking anything.
    ASSERT_FALSE(tables->getDTOpenFunction()->getTableData().empty());
    for (const auto& [id, row] : tables->getDTOpenFunction()->getTableData()) {
        // The function's number follows the first four characters of the icon's name.
        const int function = std::stoi(row.getStringData("icon").substr(4)), level = row.getIntData("level");
        EXPECT_EQ(tables->searchFunctionLevelById(function)->getIntData("avlLv"), level) << function;
        // Asserted, because the next line dereferences the row.
        ASSERT_TRUE(tables->searchLevelUpGuide(level));
        EXPECT_EQ(tables->searchLevelUpGuide(level)->getIntData("leftIcon"), function);
    }
}

TEST_F(DisplayTest, TheSidePanelIgnoresATapWhileItSlidesAndItsButtonsHaveGates) {
    startFresh();
    engine::Node& panel = *need("Panel_clip").getChildByName("Panel_Move");
    tap("btn_duiwu");
    pass(0.1f);
    // Comes a tenth of a second after the first tap, in the middle of the slide. Were it obeyed,
    // the panel would turn back and not come to rest at 0.
    tapFast("btn_duiwu", 1, 0.1f);
    pass(1);
    EXPECT_EQ(panel.getPositionX(), 0);
    tap("Button_shenqi");
    expect("15级");
    EXPECT_TRUE(isInCity());
    tap("btn_duiwu");
    pass(1);
    EXPECT_EQ(panel.getPositionX(), panel.getContentSize().width);
}

TEST_F(DisplayTest, ALevelUpIsShownOnceAndCallsBackOnce) {
    start({"set?power=500"});
    // No level is confirmed yet. Had this callback run, the count below would be 2 and not 1.
    EXPECT_FALSE(LevelUpController::getInstance()->checkLevelUp([this] { ++mClosed; }));
    ASSERT_TRUE(celebrate(9));
    // The first check has used up the confirmed level, so the same level-up is not shown again.
    EXPECT_FALSE(LevelUpController::getInstance()->checkLevelUp(nullptr));
    expectText("Lab_tili1", "500");
    expectText("Lab_tili2", "520");
    expectText("Lab_Next_Lv", "10");
    auto* popup = dynamic_cast<LayerLevelUp*>(need("UILevelup").getParent());
    popup->jumpScene();
    // The second call meets a popup that is already closing and must not run the callback again.
    popup->jumpScene();
    expectNo("Lab_tili1");
    EXPECT_EQ(mClosed, 1);

    celebrate(50);
    expect("Lab_tili1");
    EXPECT_FALSE(sees("Img_New") || sees("Img_Next"));
    expect("img_dianjipingmu");
    tapEmptySpace();
    expectNo("Lab_tili1");
    EXPECT_EQ(mClosed, 2);
}

TEST_F(DisplayTest, TheNewFunctionsButtonLeadsToTheCityWithoutCallingBack) {
    start();
    // An empty scene on top, so that the button has to find its way to the city from elsewhere.
    engine::Director::getInstance().pushScene(engine::Scene::create());
    pass(0.1f);
    celebrate(15);
    expect("Img_New");
    EXPECT_FALSE(sees("Img_Next")) << "nothing opens later";
    tap("Btn_New");
    expect("btn_beibao");
    // Leaving by this button drops the callback, unlike the ways of closing in the test before.
    EXPECT_EQ(mClosed, 0);
}

TEST_F(DisplayTest, ARippleSpreadsWithinThePictureAndDies) {
    startFresh();
    const engine::Own<RippleSprite> water = RippleSprite::create("Image/Look/glow.png");
    Corners calm, now;
    // The picture at rest, drawn before there is a ripple, is what the later draws are compared
    // with.
    water->draw(calm, {}, {});
    // Counts the corners whose place in the texture differs from the calm picture. Those that
    // moved must lie off the left and top edges and still read from within the texture, 0 to 1
    // both ways.
    auto moved = [&] {
        water->draw(now, {}, {});
        int count = 0;
        for (size_t i = 0; i < now.all.size(); ++i) {
            const engine::Vertex& corner = now.all[i];
            if (corner.u == calm.all[i].u && corner.v == calm.all[i].v) continue;
            ++count;
            EXPECT_TRUE(corner.x > 0 && corner.y > 0) << "the edge stays";
            EXPECT_TRUE(corner.u >= 0 && corner.u <= 1 && corner.v >= 0 && corner.v <= 1);
        }
        return count;
    };
    water->addRipple({10, 10}, RIPPLE_TYPE_WATER, 20);
    water->update(0.4f);
    EXPECT_EQ(moved(), 0);
    water->update(0.4f);
    water->update(0.4f);
    // Seen after 1.2 seconds, but neither after 0.4 nor after 1.6.
    EXPECT_GT(moved(), 10);
    water->update(0.4f);
    EXPECT_EQ(moved(), 0);
}
