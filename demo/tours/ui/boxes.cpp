// What the kit says to the player and shows him while he waits, each put over the city.
#include "modes/arena/PvpModel.h"
#include "player/Tour.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/boxes/LayerWaiting.h"
#include "ui/pages/LayerLoading.h"
#include "ui/pages/LayerPvpLoading.h"
#include "ui/text/ShowFightPowerAction.h"

// Each message is closed or left to vanish before the next one is shown, so that a tap or a check
// can't find an older box's button or text.
TOUR(boxes, telling) {
    start();
    CustomPop::show("背包已满");
    picture("message");
    tap("Btn_OK");
    expectNo("背包已满");

    CustomPop::show(
        "与服务器的连接已经断开，请检查网络设置。重新连接之后，尚未完成的操作会再次发送，是否现在重试？",
        nullptr, CUSTOM_POP_OK_CANCEL_CLOSE);
    picture("question");
    tap("Btn_OK");

    CustomPop::show("金币不足，是否前往充值？", nullptr, CUSTOM_POP_RECHARGE);
    picture("recharge");
    tap("Btn_Cancel");

    CustomTips::show("今日购买次数不足");
    expect("今日购买次数不足");
    picture("toast");
    // Nothing is tapped here: the toast has to vanish by itself.
    expectNo("今日购买次数不足");

    show(ShowFightPowerAction::create(9850, 12400), {380, 330});
    picture("fight-power", 0.7f);
    expectNo("ShowFightPowerAction");
}

TOUR(boxes, waiting) {
    start();
    LayerWaiting::showWaiting();
    picture("busy", 1.5f);
    LayerWaiting::hideWaiting();

    auto* loading = LayerLoading::create();
    show(loading);
    expect("Lab_tips");
    picture("loading", 0.3f);
    // The tour takes down by hand what it put up, so that this layer doesn't cover the next.
    loading->removeFromParent();

    // The layer's `create` takes no opponent, so the model must hold one before it is called.
    PvpModel::getInstance()->curEnemy = {.resID = 41098, .name = "慕容采薇", .atk = 38650};
    auto* versus = LayerPvpLoading::create();
    show(versus);
    expect("Image_vs");
    picture("versus");
    versus->removeFromParent();
}
