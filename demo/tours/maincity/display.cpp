// The head-up display, and what it and the resource bar open.

#include "core/MainModel.h"
#include "engine/scene/Director.h"
#include "maincity/LevelUpController.h"
#include "maincity/MainCityScene.h"
#include "maincity/RippleSprite.h"
#include "maincity/display/MainInfoLayer.h"
#include "player/Tour.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/popups/LayerGameRules.h"

namespace {

/// The model of a full screen, under a bar of this kind.
void pushScreen(HEAD_INFO_TYPE kind) {
    // The kind is captured by value, so the function stays valid after pushScreen() has returned.
    const auto makeLayer = [kind] {
        auto* layer = engine::Layer::create();
        loadLayout(layer, "Image/Look/Screen.ExportJson");
        LayerCommHeadInfo::addTo(layer, kind, [] { ScreenScene::goBack(true); });
        return layer;
    };
    engine::Director::getInstance().pushScene(ScreenScene::create(makeLayer));
}

}  // namespace

TOUR(display, newcomer) {
    startFresh({"hero?template=41099&exp=80"});
    expect("2级开放");
    picture("city");
    tap("Btn_newFunc");
    expect("点亮星宿");
    picture("next-function");
    tap("Btn_Close");
    tap("btn_duiwu");
    picture("side-panel");
    tap("Button_zhenfa");
    // The formation is still closed to a newcomer, so the tap must not lead to another screen.
    expectThat("he stays in the city", [this] { return isInCity(); });
}

TOUR(display, purchases) {
    // Every amount is fixed here, because the sums below are worked out from them. With no VIP
    // level, stamina can be bought twice.
    start({"set?vipLevel=0&gold=1000&coin=0&power=200&energy=100"});
    tap("img_tili_tiao");
    picture("stamina");
    tap("Btn_OK");
    expectText("Lab_Count1", "(1/2)");
    tap("Btn_OK");
    expectText("Lab_Count1", "(0/2)");
    // Two purchases of 60 on top of 200.
    expect("320/");
    tap("Btn_OK");
    // The third attempt buys nothing and offers a higher VIP level instead.
    expect("增加购买至3次");
    picture("used-up");
    tap("Btn_Vip_Cancel");
    tap("Btn_Cancel");

    tap("img_jinli_tiao");
    picture("energy");
    tap("Btn_OK");
    expect("110/");
    tap("Btn_Close");

    tap("img_yinbi_tiao");
    tap("Btn_Buy");
    expectText("lab_yinbi2", "20000");
    picture("prayer");
    tap("Btn_Multi_Buy");
    expectText("Lab_Multi_Gold", "80");
    picture("prayers");
    tap("Btn_Multi_OK");
    // Four more prayers of 20000 each on top of the first: 20000 + 80000.
    expectText("lab_yinbi2", "100000");
    // Of the 1000 gold, 240 is gone: 80 for these prayers and 160 for the purchases before them.
    expectText("lab_jinbi2", "760");
    backToCity();
}

TOUR(display, bar) {
    start({"set?gold=500"});
    pushScreen(HEAD_INFO_MAZE);
    picture("maze");
    tap("Button_add_energy");
    picture("action-points");
    tap("Btn_OK");
    expectText("Label_gold_2", "480");
    tap("Btn_Close");
    showPopup(LayerGameRules::create(RULES_TOWER));
    expect("地底试炼");
    picture("rules");
    tap("Btn_Close");
    tap("back");
    // The bar's own back button has to lead to the city again.
    expect("btn_beibao");
    pushScreen(HEAD_INFO_REFINERY);
    picture("refinery");
    backToCity();
}

TOUR(display, levelUp) {
    start();
    for (int level : {4, 12}) {
        LevelUpController::getInstance()->confirmLevelUp(level);
        // The assignment raises the model's stamina and yields the new value, which goes to the
        // server too. Without that the two would disagree about it. It comes between confirming
        // the level and the check that brings up the window.
        const int power = MainModel::getInstance()->getMainParam().power += 20;
        server().control("set?power=" + std::to_string(power));
        LevelUpController::getInstance()->checkLevelUp(nullptr);
        picture(format("level-%d", level), 1.7f);
        tap("Btn_New");
        expectNo("Lab_tili2");
    }
    backToCity();
}

TOUR(display, effects) {
    start();
    auto* water = RippleSprite::create("Image/Look/bg_dusk.jpg");
    // Without this the engine wouldn't call the sprite's update() each frame, and the ripples
    // would stand still.
    water->scheduleUpdate();
    show(water, {640, 360});
    // The two taps lie 340 to either side of the sprite's middle at 640, so both ripples fit in
    // one picture.
    tapAt({300, 340});
    tapAt({980, 340});
    picture("ripples", 0.7f);
    // Taken away first, or it would cover the city in the next picture.
    water->removeFromParent();

    // If another scene is running, the cast gives null and the blur is left out.
    if (auto* city = dynamic_cast<MainCityScene*>(engine::Director::getInstance().getRunningScene()))
        city->getDisplay()->getBlurScreenShot();
    picture("blurred");
}
