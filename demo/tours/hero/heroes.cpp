/*
 * Plays through the hero screens as a player would and checks what they show: the gallery, a
 * recruited hero's card, and the windows for levels, awakening, stars, equipment and fates. Each
 * tour prepares its own state through start(), enters by openGallery() and leaves by backToCity().
 * The figures expected in a tour follow from the state it starts with and the taps before them, so
 * the steps can't be reordered freely.
 */
#include "player/Tour.h"

namespace {

// Leaves the tour on the hero list, so a caller can tap a hero by name straight away. The list has
// to be there before the extra pass of time.
void openGallery(Tour& tour) {
    tour.tap("btn_yingxiong");
    tour.expect("SV_yingxiong");
    tour.pass(1);
}

/// Empty space closes it, but only when it says so.
void closeResult(Tour& tour) {
    // The prompt must be up before the tap, and its absence afterwards proves that the tap was
    // taken.
    tour.expect("Image_dianji");
    tour.tapEmptySpace();
    tour.expectNo("Image_dianji");
}

}  // namespace

TOUR(heroes, gallery) {
    start();
    openGallery(*this);
    picture("gallery");
    tap("Panel_fuzhu");
    // This hero belongs to the first page, so his absence shows that the page has really changed.
    expectNo("后羿");
    expect("20/40");
    picture("supporters");
    tap("女娲");
    expectText("Label_daojuming", "女娲碎片");
    // The same 20 that stood before the slash in 20/40 on the card.
    expectText("Label_shuliang", "20");
    picture("info");
    tap("Button_huoqutujing");
    backToCity();
}

TOUR(heroes, recruiting) {
    start();
    openGallery(*this);
    tap("哪吒");
    expect("Img_jixu");
    picture("recruited");
    tap("Img_jixu");
    // The first tap on the name recruits him and the second opens his card, so the result between
    // them has to be closed first.
    tap("哪吒");
    expectText("Label_mingzi", "哪吒");
    expectText("Panel_yingxionganniu/Label_jindu", "160/40");
    backToCity();
}

TOUR(heroes, levels) {
    start({"hero?template=41011&level=1"});
    openGallery(*this);
    tap("嫦娥");
    picture("card");
    tap("Button_shuxing");
    expectText("ScrollView_shuxing/Label_gongji", "法攻成长");
    picture("attributes");
    tap("Button_shengji");
    tap("Panel_daju_2/UIToolHeader");
    expectText("UILevelUp/Label_dengji", "3/60");
    expectText("AtlasLabel_shuzi_1", "200");
    hold("Panel_daju_4/UIToolHeader", 1);
    // stoi stops at the slash, so "12/60" is read as 12. A lower bound is enough here, since the
    // level reached depends on how long the hold lasts.
    expectThat("he has risen", [&] { return std::stoi(textOf("UILevelUp/Label_dengji")) > 10; });
    picture("levels");
    backToCity();
}

TOUR(heroes, advancing) {
    start({"hero?template=41002&advLvl=1"});
    openGallery(*this);
    tap("花木兰");
    tap("Panel_yingxionganniu/Button_juexing");
    expectText("Label_juexingfenshu", "0/2");
    picture("advance");
    tap("Panel_grow/Button_juexing");
    expectText("Label_mingzi", "花木兰·良+1");
    picture("break");
    tap("Button_tupo");
    // The name moves from 良+1 to 精, a new quality, which is why a skill is announced as well.
    expectText("Label_mingzi2", "花木兰·精");
    expectText("Label_jineng", "体魄强健");
    expect("Image_jinengkaiqi");
    picture("broken_through", 2.5f);
    closeResult(*this);
    backToCity();
}

TOUR(heroes, stars) {
    start();
    openGallery(*this);
    tap("后羿");
    tap("Panel_yingxionganniu/Button_shengxing");
    expectText("Panel_growstar/Label_jindu", "200/40");
    picture("stars");
    tap("Panel_wangneng/UIToolHeader");
    tap("Button_duihuan10");
    // Trading ten almighty chips adds ten to the hero's own: 200 becomes 210.
    expectText("Panel_wanneng/Label_jindu", "210/40");
    picture("almighty_chips");
    tap("Button_Close");
    tap("Panel_growstar/Button_shengxing");
    expect("Panel_starsUp");
    picture("new_star", 2);
    closeResult(*this);
    // The star took the 40 chips it asked for, 210 - 40 = 170, and the next one asks for 80.
    expectText("Panel_growstar/Label_jindu", "170/80");
    backToCity();
}

TOUR(heroes, equipment) {
    start();
    openGallery(*this);
    tap("钟馗");
    tap("Image_wuqi/Button_kuang");
    expect("拥有");
    picture("put_on");
    tap("Btn_Wear");
    expectNo("Btn_Wear");
    // The mark for something wearable has to go along with the button, once the weapon is on.
    expectNo("Image_wuqi/Image_kechuandai");
    picture("worn");
    scrollTo("ScrollView_liebiao", "Hero_41099");
    tap("Hero_41099");
    expect("Button_tianfu");
    picture("protagonist");
    tap("Image_wuqi/Button_kuang");
    pass(1);
    backToCity();
}

TOUR(heroes, fates) {
    start({"set?level=14&vipLevel=3"});
    openGallery(*this);
    tap("燕北归");
    tap("Button_yuanfen");
    expectText("Image_shuoming1/Label_shuxing", "+3%");
    tap("Hero_41005");
    picture("fate_placed");
    tap("Button_jieyuan");
    expect("Image_shuoming3");
    picture("fate_bound", 2);

    tap("Slot_1");
    tap("Button_shuaxin");
    expect("Button_tihuan");
    // The roll isn't known beforehand, so its text is kept from the screen and compared again once
    // the replacement is accepted.
    const std::string rolled = textOf("Image_shuoming1/Label_shuxing");
    picture("fate_rolled");
    tap("Button_tihuan");
    expectNo("Button_tihuan");
    expectText("Image_shuoming1/Label_shuxing", rolled);

    tap("Button_jiechuyuanfen");
    expect("是否确认解除缘分?");
    picture("fate_release");
    tap("Btn_OK");
    expect("Button_jieyuan");
    expectNo("Image_shuoming1");
    backToCity();
}

TOUR(heroes, limits) {
    // One hero is put at the top of both ladders and the other near the bottom, while item 12004
    // is cut down to one, fewer than a step needs.
    start({"hero?template=41003&level=60&advLvl=10&stars=6", "hero?template=41002&level=5",
           "give?id=12004&amount=-199"});
    openGallery(*this);
    tap("后羿");
    tap("Panel_yingxionganniu/Button_juexing");
    expect("已觉醒到最高品质");
    picture("top_step");
    tap("Panel_yingxionganniu/Button_shengxing");
    expect("Image_manxing");
    picture("top_star");
    scrollTo("ScrollView_liebiao", "Hero_41002");
    tap("Hero_41002");
    tap("Panel_yingxionganniu/Button_juexing");
    // One left of the four needed, so the plus sign leads to the places that give more.
    expect("1/4");
    picture("lacking");
    tap("ICON_PLUS");
    expect("Btn_Source_7");
    picture("sources");
    backToCity();
}
