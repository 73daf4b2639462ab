// The kit's icons, cards and popups, each put over the city.
#include "Utils/ResourceUtils.h"
#include "engine/scene/ColorLayer.h"
#include "player/Tour.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/icons/SkillIcon.h"
#include "ui/icons/UICardHead.h"
#include "ui/icons/UICardPrize.h"
#include "ui/popups/GeneralBuy.h"
#include "ui/popups/LayerCommFormation.h"
#include "ui/popups/LayerGetCard.h"
#include "ui/popups/LayerLoveNewHero.h"
#include "ui/popups/PopReward.h"
#include "ui/text/RollNumGroup.h"

namespace {

// Lays an opaque sheet over the city, so that pictures show nothing of what is behind it, and
// hands it back to put things on.
engine::ColorLayer* showTable(Tour& tour) {
    auto* table = engine::ColorLayer::create({58, 22, 16}, 255);
    tour.show(table);
    return table;
}

// Returns the thing in its own type, so callers can go on with its setters in the same expression.
// The name is what `tap` and `press` look for.
template <class T>
T* lay(engine::Node* table, T* thing, engine::Vec2 place, const std::string& name = "") {
    thing->setPosition(place);
    table->addChild(thing, 0, name);
    return thing;
}

}  // namespace

TOUR(icons, marks) {
    start();
    auto* table = showTable(*this);
    int laid = 0;
    // Fills rows of 8 from the left, 126 apart, with each further row 140 lower. The tenth icon
    // comes with `laid` at 9, which is column 1 of row 1, so it lies at {326, 430}. The order of
    // the calls is thus the order on the table.
    auto next = [&](UIToolHeader* icon, const std::string& name = "") {
        engine::Vec2 place{200.0f + laid % 8 * 126, 570.0f - laid / 8 * 140};
        ++laid;
        return lay(table, icon, place, name);
    };
    auto item = [&](int id) { return next(UIToolHeader::create(id)); };
    auto hero = [&](int id, int advance, int stars, int level = 0) {
        return next(createHeroIcon(id, id, advance, stars, level));
    };

    // The id in the name lets the press further down find the icon of 10013.
    for (ItemCount reward : {ItemCount{10021, 1}, {10011, 25}, {11002, 250000}, {10013, 999}, {10014, 3}})
        next(createItemIcon(reward), "Item_" + std::to_string(reward.id));
    item(30304)->setIconQua(6);
    next(createItemIcon({42003, 30}));
    next(createItemIcon({15001, 2}));

    hero(41001, 0, 1, 5);
    hero(41002, 2, 3, 28);
    hero(41003, 6, 6, 100);
    hero(41004, 1, 2)->setLvlWithoutBg(36);
    hero(41005, 0, 2)->setBlood(60);
    hero(41006, 0, 0)->setDiedFlag(true);
    hero(41007, 0, 0)->showTianMingFlag(true);
    hero(41008, 0, 0)->setTiedFateIconFlag(true);

    item(30302)->setJJLvl(2, 3);
    item(30203)->setEquipStars(3);
    item(30504)->setCLLevel(5);
    item(12002)->setCurNumAndNeedNum(12, 150);
    item(30102)->setAdvFlag(true);
    item(30604)->showEquipEffe();
    item(13002)->setRedDot(true);
    item(13001)->setRedIconFlag(true);

    item(14002)->setMaskFlag(true, true);
    item(14001)->lock(true);
    item(10052)->setSelected(true);
    item(30503)->setGray(true);
    item(10062)->setTitle("招募");
    UIToolHeader* slot = next(UIToolHeader::create());
    slot->setBottomNum("可装备");
    slot->setAddCornerIcon(true);
    picture("icons");

    // The tooltip stays just as long as the press, so the picture is taken before the release.
    press("Item_10013");
    expect("高级经验丹");
    picture("tooltip", 0);
    release();
    expectNo("高级经验丹");
}

TOUR(icons, cards) {
    start();
    auto* table = showTable(*this);
    lay(table, UICardHead::create(41003, false, false), {120, 130}, "Card");
    // The three cards stand side by side at x 500, 725 and 950.
    float x = 500;
    for (ItemCount prize : {ItemCount{41002, 1}, {42006, 10}, {12002, 5}}) {
        auto* card = lay(table, UICardPrize::create(prize.id), {x, 330});
        card->setCardCount(prize.count);
        card->setCardName(getItemName(prize.id));
        x += 225;
    }
    lay(table, SkillIcon::create(10032), {800, 130}, "Skill")->setShowTips(true);
    auto* digits = RollNumGroup::createWithGameLayer(table, 2);
    digits->setPosition({1050, 100});
    // Rolling starts first and is then given 58 to stop at, so the picture has to wait for the
    // digits to come to rest.
    digits->setRun();
    digits->setStop(58);
    picture("cards", 7);

    tap("Card/Img_skill_boder2");
    expect("冷却");
    press("Skill/Btn_Frame");
    expect("tipSkill/奥义");
    picture("skills", 0);
    release();
}

// Each popup has to be gone before the next is put up: the first two share Pnl_hero and Img_jixu,
// and a leftover one could answer for its successor.
TOUR(icons, newHero) {
    start();
    show(LayerGetCard::create(41002, false, 0, nullptr));
    picture("new-hero-arrives", 0.9f);
    expect("Img_jixu");
    picture("new-hero", 1.2f);
    tap("Img_jixu");
    expectNo("Pnl_hero");

    show(LayerGetCard::create(41011, true, 30, nullptr));
    expect("将自动转化为30个碎片");
    picture("hero-again", 0.1f);
    tap("Img_jixu");
    expectNo("Pnl_hero");

    show(LayerLoveNewHero::create(41006));
    expect("Img_fanhui");
    picture("affection-unlocked", 0.1f);
    tapEmptySpace();
    expectNo("Lab_jueseming");
}

TOUR(icons, popups) {
    start();
    // Seven rewards are more than the popup shows at once. The first tap brings the rest, among
    // them 黄金令, and the second closes it.
    PopReward::showItems(parseItemCounts("11001,50|11002,120000|42003,5|30304,1|11010,800|11003,40|12003,2"));
    expect("PopRewardContinue");
    picture("rewards-1", 0.4f);
    tapEmptySpace();
    expect("黄金令");
    picture("rewards-2");
    tapEmptySpace();
    expectNo("PopReward");

    // The nine entries of `matrixIds` are places in order; empty braces leave one free, so five
    // heroes stand here.
    show(LayerCommFormation::create(
        {.resID = 41098,
         .name = "江南听雨客",
         .group = "烟雨楼",
         .level = 42,
         .atk = 38650,
         .vipLevel = 6,
         .matrixIds = {
             {4100102, 3}, {}, {4101204, 5}, {}, {4109803, 4}, {}, {4100301, 2}, {4100700, 1}, {}}}));
    picture("other-line-up");
    tap("Button_close");

    show(GeneralBuy::create(20, 15, nullptr));
    tap("btn_jia10");
    // The count starts at 1 and the button adds 10: 11 times the price of 15 is 165.
    expectText("lab_jinbi", "165");
    picture("quantity");
    tap("btn_quxiao");
    expectNo("lab_jinbi");

    show(CustomGoldTips::create());
    picture("short-of-gold");
    tap("btn_kaolv");
}
