// Item icons, skill icons and cards.
#include "KitStage.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/Picture.h"
#include "hero/HeroModel.h"
#include "support/readJson.h"
#include "ui/controls/AniButton.h"
#include "ui/controls/ButtonSwitch.h"
#include "ui/icons/ItemIcons.h"
#include "ui/icons/SkillIcon.h"
#include "ui/icons/SkillTips.h"
#include "ui/icons/UICardHead.h"
#include "ui/icons/UICardPrize.h"

using namespace engine;

namespace {

constexpr int kPill = 10013, kSword = 30304, kUnknown = 999;

class IconsTest : public KitStage {
protected:
    static bool shows(const std::string& thing, const std::string& file) {
        auto* picture = dynamic_cast<Picture*>(sight::find(thing));
        return picture && picture->getTexture() == TextureCache::load("Image/Icon/global/" + file);
    }
    static int countNumbered(const std::string& name) {
        int count = 0;
        for (int i = 1; i <= 6; ++i)
            count += sees(name + std::to_string(i));
        return count;
    }
};

TEST_F(IconsTest, CountsLevelsAndStarsKeepToTheirRanges) {
    EXPECT_EQ(UIToolHeader::create(kUnknown), nullptr);
    auto* icon = put(UIToolHeader::create(kSword), {300, 300});
    EXPECT_FALSE(icon->isTouchEnabled());
    for (auto [count, shown] :
         {std::pair{0, "0"}, {99999, "99999"}, {250000, "25万"}, {-1, "(none)"}, {7, "7"}}) {
        icon->setNumEx(count);
        EXPECT_EQ(textOf("ICON_COUNT"), shown);
    }
    for (auto [stars, shown] : {std::pair{6, 6}, {2, 2}, {7, 0}, {3, 3}, {0, 0}}) {
        icon->setStarsNum(stars, kStarsAbove);
        EXPECT_EQ(countNumbered("ICON_STAR_"), shown) << stars;
    }
    for (auto [level, shown] : {std::pair{9, 5}, {2, 2}, {-1, 0}}) {
        icon->setCLLevel(level);
        EXPECT_EQ(countNumbered("cl_level_img_"), shown) << level;
    }

    icon->setLvlWithoutBg(5);
    icon->setLvl(12);
    icon->setLvl(0);
    EXPECT_EQ(textOf("ICON_LEVEL"), "12");
    EXPECT_FALSE(sees("LvText"));

    icon->setJJLvl(4, 2);
    icon->setJJLvl(4, 5);
    EXPECT_TRUE(shows("ICON_ADVANCE", "img_juexing_3_2.png"));
    icon->setJJLvl(1, 2);
    EXPECT_FALSE(sees("ICON_ADVANCE"));

    icon->setChipMaskIcon(8, 1);
    EXPECT_TRUE(shows("ICON_CHIP", "btn_kuang_juese_suipian0.png"));
    icon->checkChip(kPill);
    EXPECT_FALSE(sees("ICON_CHIP"));
}

TEST_F(IconsTest, NumbersStayLegibleOnSmallIcons) {
    constexpr float kLeast = 0.8f;
    for (float scale : {1.0f, 0.7f, 0.55f}) {
        SCOPED_TRACE(scale);
        scene->removeAllChildren();
        UIToolHeader* counted = createItemIcon({kPill, 20});
        auto *needed = UIToolHeader::create(kPill), *lacking = UIToolHeader::create(kPill);
        for (UIToolHeader* icon : {counted, needed, lacking})
            icon->setScale(scale);
        put(counted, {300, 300});
        put(needed, {500, 300})->setCurNumAndNeedNum(3, 20);
        put(lacking, {700, 300})->setBottomNum("3/20");
        EXPECT_GE(sight::find("ICON_COUNT_BACK")->getScale() * scale, kLeast);
        EXPECT_GE(sight::find("ICON_NEEDED")->getScale() * scale, kLeast);
        EXPECT_GE(sight::find("ICON_BOTTOM")->getScale() * scale, kLeast);
        counted->setNumEx(1234567);
        EXPECT_LE(counted->find("ICON_COUNT_BACK")->getBoundingBox().width, counted->getContentSize().width);
    }
}

TEST_F(IconsTest, TooltipStaysOnScreenAndLastsAsLongAsTheFingerAndTheIcon) {
    const Vec2 corner{1250, 690};
    auto* icon = put(static_cast<UIToolHeader*>(createItemIcon({kSword, 1})->clone()), corner);
    finger(Phase::Began, corner);
    ASSERT_TRUE(sees("ItemTips/武器"));
    Rect box = sight::find("ItemTips")->getBoundingBox();
    EXPECT_NEAR(box.right(), 1280, 0.1);
    EXPECT_NEAR(box.top(), 720, 0.1);
    finger(Phase::Ended, corner);
    EXPECT_FALSE(sees("ItemTips"));

    icon->setToolId(UIToolHeader::kNoTool);
    finger(Phase::Began, corner);
    EXPECT_FALSE(sees("ItemTips"));
    finger(Phase::Ended, corner);

    icon->setToolId(kPill);
    finger(Phase::Began, corner);
    EXPECT_TRUE(sees("ItemTips/消耗品"));
    icon->removeFromParent();
    EXPECT_FALSE(sees("ItemTips"));
}

TEST_F(IconsTest, ARowFitsItsPlaceLeavesOutUnknownItemsAndIsReplaced) {
    auto* place = put(Node::create());
    place->setContentSize({200, 80});
    auto icons = putItemRow(place, parseItemCounts("10013,2|999,1|30304"), Align::Right, 10);
    ASSERT_EQ(icons.size(), 2u);
    EXPECT_EQ(icons[0]->getNum(), 2);
    EXPECT_NEAR(icons[0]->getBoundingBox().x, 30, 0.1);
    EXPECT_NEAR(icons[1]->getBoundingBox().right(), 200, 0.1);

    icons = putItemRow(
        place, readItemCounts(readJson(R"([{"id":10013,"n":1},7,{"id":10011,"n":1},{"id":10012,"n":1}])"),
                              "id", "n"));
    ASSERT_EQ(place->getChildren().size(), 3u);
    EXPECT_NEAR(icons[0]->getBoundingBox().x, 0, 0.1);
    EXPECT_NEAR(icons[2]->getBoundingBox().right(), 200, 0.1);

    EXPECT_EQ(putItemIcon(place, {kUnknown, 1}), nullptr);
    EXPECT_TRUE(place->getChildren().empty());
}

TEST_F(IconsTest, AGridOfIconsTakesACallForEachPictureNotForEachIcon) {
    for (int i = 0; i < 60; ++i)
        put(createItemIcon({i % 2 ? kPill : kSword, i}), {60.0f + i % 10 * 120, 60.0f + i / 10 * 120});
    director.frame();
    EXPECT_LE(director.getView()->getDrawCalls(), 8);
}

TEST_F(IconsTest, SkillTellsOfItselfWhilePressed) {
    load("SKILL.d", "id,name,sklTyp,resId,capTxt\n1,横扫,2,219001,打一排\n2,怪招,6,219001,无\n");
    EXPECT_EQ(SkillIcon::create(kUnknown), nullptr);
    const Vec2 place{600, 300};
    auto* icon = put(SkillIcon::create(1), place);
    for (bool tips : {true, false}) {
        icon->setShowTips(tips);
        finger(Phase::Began, place);
        EXPECT_EQ(textOf("tipSkill/name_0"), tips ? "奥义" : "(none)");
        finger(Phase::Ended, place);
        EXPECT_FALSE(sees("tipSkill"));
    }

    auto* tips = put(SkillTips::create(), place);
    tips->setSkill(1, false);
    float home = placeOf("name_0").x;
    tips->setSkill(1, true);
    tips->setSkill(1, true);
    EXPECT_EQ(placeOf("name_0").x, home + 13);
    tips->setSkill(1, false);
    tips->setSkill(2, true);
    EXPECT_EQ(placeOf("name_0").x, home);
    EXPECT_EQ(textOf("name"), "横扫");
    EXPECT_EQ(countOf("SkillName"), 1u);
}

class CardTest : public IconsTest {
protected:
    CardTest() {
        load("PET_BASE.d",
             "id,name,sexTyp,jobType,qua,stars,open,atkID,a_sklID,p1_sklID,p2_sklID,p3_sklID\n"
             "41002,花木兰,1,1,2,2,1|2|4|4,1,2,3,3,77\n41099,男主角,0,2,2,1,5|5|5|5|5,1,1,1,1,1\n");
        load("SKILL.d",
             "id,name,resId,capTxt,skl_cd,ini_cd,sp\n1,刺,219001,a,-1,-1,-1\n2,挑,219001,b,3,-1,50\n3,劈,"
             "219001,c,0,0,0\n4,连挑,219001,d,2,-1,50\n");
        load("SKILL_LEAD.d", "id,skillId,openLevel\n1002,2|4,12|24\n1003,3,-1\n1004,-1,5\n");
        load("HERO_ADVANCED.d", "id,qua,name\n4100203,3,花木兰+3\n");
        load("CARD_ACPOINT.d", "id,point\n41002,0.3\n");
        HeroModel::getInstance()->initData(readJson(R"([
            {"id":1,"templateId":41099,"type":1,"atkID":1,"a_sklID":-1,"p1_sklID":-1,"p2_sklID":-1,"p3_sklID":-1},
            {"id":2,"templateId":41002,"advLvl":3,"stars":4,"atkID":1,"a_sklID":4,"p1_sklID":-1}])"));
    }
    static std::string veils() {
        std::string veils;
        for (int slot = 1; slot <= 5; ++slot)
            veils += sees("Img_skill_boder" + std::to_string(slot) + "/zhe") ? 'x' : '-';
        return veils;
    }
};

TEST_F(CardTest, OwnHeroShowsHisStarsLocksAndGrownSkills) {
    auto* card = put(UICardHead::create(41002, true, false), {300, 100});
    card->updataUi();
    EXPECT_EQ(countOf("HeroPicture"), 1u);
    EXPECT_EQ(textOf("Lab_RoleName"), "花木兰+3");
    EXPECT_EQ(countNumbered("Img_Star"), 4);
    EXPECT_EQ(veils(), "--xx-");
    EXPECT_FALSE(sees("skill_5"));

    tapOn("Img_skill_boder2");
    EXPECT_EQ(textOf("skill_desc/name"), "连挑");
    EXPECT_EQ(textOf("cost/text"), "50");
    EXPECT_FALSE(sees("CD2"));
    EXPECT_FALSE(sees("skill_desc/active"));

    tapOn("Img_skill_boder3");
    EXPECT_FALSE(static_cast<CheckBox*>(sight::find("Img_skill_boder2"))->isSelected());
    EXPECT_EQ(textOf("skill_desc/name"), "劈");
    EXPECT_EQ(textOf("skill_desc/active"), "品质达到紫色时开启");

    tapOn("Img_Type");
    EXPECT_FALSE(sees("skill_desc"));
    EXPECT_FALSE(static_cast<CheckBox*>(sight::find("Img_skill_boder3"))->isSelected());

    card->removeFromParent();
    put(UICardHead::create(41002, false, true), {300, 100});
    EXPECT_EQ(textOf("Lab_RoleName"), "花木兰");
    EXPECT_EQ(countNumbered("Img_Star"), 2);
    EXPECT_EQ(veils(), "-----");
}

TEST_F(CardTest, ProtagonistShowsTalentsYetToBeLearned) {
    put(UICardHead::create(41099, true, false), {300, 100});
    EXPECT_EQ(veils(), "-xxxx");
    EXPECT_EQ(countNumbered("skill_"), 3) << "a talent without a skill, and one without a row";
    tapOn("Img_skill_boder2");
    EXPECT_EQ(textOf("skill_desc/active"), "(12级激活)");
    tapOn("Img_skill_boder3");
    EXPECT_EQ(textOf("skill_desc/name"), "劈");
    EXPECT_FALSE(sees("skill_desc/active"));
}

TEST_F(CardTest, PrizesShowWhatTheTablesKnow) {
    struct Case {
        int item, count;
        bool back, chip;
        int stars;
    };
    for (Case c : {Case{41002, 1, true, false, 2},
                   {42002, 2, true, true, 0},
                   {kPill, 5, true, false, 0},
                   {41003, 2, false, false, 0},
                   {kUnknown, 2, false, false, 0}}) {
        SCOPED_TRACE(c.item);
        scene->removeAllChildren();
        put(UICardPrize::create(c.item), {300, 200})->setCardCount(c.count);
        EXPECT_EQ(sees("img_back"), c.back);
        EXPECT_EQ(sees("img_chip"), c.chip);
        EXPECT_EQ(countNumbered("star_"), c.stars);
        if (c.back) EXPECT_LE(sight::find("img_card")->getScale(), 1) << "enlarged, and so not sharp";
        EXPECT_EQ(textOf("count"), c.count < 2 ? "(none)" : "数量：" + std::to_string(c.count));
    }
    put(UICardHead::create(kUnknown, true, false), {600, 100});
    tapOn("Img_skill_boder1");
    EXPECT_FALSE(sees("skill_desc"));
}

TEST_F(IconsTest, AnimatedButtonShrinksUnderTheFingerAndTellsOfClicksOnly) {
    const Vec2 place{300, 300};
    int clicks = 0;
    auto* button = AniButton::create(add<Button>("old", place), "AniZhuangbeiEffe",
                                     [&](Widget*, TouchEventType) { ++clicks; });
    Node* armature = button->getChildByName("AniZhuangbeiEffe");
    finger(Phase::Began, place);
    EXPECT_FLOAT_EQ(armature->getScale(), 0.9f);
    finger(Phase::Ended, place);
    drag(place, {200, 0});
    EXPECT_EQ(armature->getScale(), 1);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(takeLog(), "");
}

TEST_F(IconsTest, SwitchOfReadySpritesShowsTheLabelOfItsState) {
    auto sprite = [](const char* file) { return Sprite::create(std::string("Image/Icon/global/") + file); };
    auto* button = put(engine::create<ButtonSwitch>(), {300, 300});
    ASSERT_TRUE(button->initSprite(sprite("img_duihuan_6.png"), sprite("img_duihuan_3.png"),
                                   sprite("img_duihuan_5.png"), sprite("btn_kaiguan_2.png"), Node::create(),
                                   Node::create()));
    tap({300, 300});
    director.frame();
    EXPECT_TRUE(sees("onLabel"));
    EXPECT_FALSE(sees("offLabel"));
}

}  // namespace
