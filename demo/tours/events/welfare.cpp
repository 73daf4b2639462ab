/*
 * Goes through the welfare hall's activities, claiming, buying and looking at rankings. An
 * activity is opened by the caption after "proItme@", and a task by the words in its row after
 * "Btn_Get@". Where goods pop up they are tapped away before the next step, which claim does for
 * the task rows.
 */
#include "player/Tour.h"

namespace {

/// Claims the task in the row with these words.
void claim(Tour& tour, const std::string& words) {
    tour.tap("Btn_Get@" + words);
    tour.expect("PopReward");
    tour.pass(2);
    tour.tapEmptySpace();
    // Waits until the popup has gone, so that the next claim can't mistake it for its own.
    tour.expectNo("PopReward");
}

}  // namespace

TOUR(welfare, seven_days) {
    start();
    tap("btn_fulidating");
    expectText("Lab_Count", "3天");
    picture("seven_days");
    claim(*this, "累计登录3天");
    expectText("Lab_RoleName", "哪吒");
    picture("new_hero", 2);
    backToCity();
}

TOUR(welfare, purchases) {
    start();
    tap("btn_fulidating");
    tap("proItme@VIP特惠");
    tap("Gift_3/CheckBox");
    expectText("Lab_VipPrice", "200");
    picture("vip_gift");
    tap("Btn_Buy");
    expect("haveBuy");
    expectNo("Gift_3/hongdiantishi");
    pass(2);
    tapEmptySpace();

    tap("proItme@理财通");
    picture("plan");
    tap("Btn_Buy");
    expect("购买成功");
    tap("layer0/icon");
    expect("PopReward");
    pass(2);
    tapEmptySpace();
    picture("plan_bought");

    tap("proItme@全民福利");
    claim(*this, "购买人数达到5");
    picture("nation");
    backToCity();
}

TOUR(welfare, offers) {
    start();
    tap("btn_fulidating");
    tap("proItme@超值月卡");
    tap("Btn_Buy1");
    // The card is paid for in the store, so the tour has to come back from there before it can
    // check the days left.
    tap("Panel_rmb1/Button_rmb");
    tap("Btn_StorePay");
    expect("Panel_rmb1/Label_days");
    tap("back");
    expectText("Lab_Time", "剩余29天");
    expect("ImgState_1");
    picture("cards", 2.5f);

    tap("proItme@战力排行");
    expectText("Lab_MyRank", "1");
    picture("contest");
    scrollTo("ListView", "31~100");
    picture("contest_brackets");

    tap("proItme@超级伙伴");
    expectNo("4|4/dian");
    picture("super_friend");
    tap("Btn_Vip10");
    expect("每日可购买体力13次");
    backToCity();
}

TOUR(welfare, common) {
    start();
    tap("btn_fulidating");
    // Each row names the activity to open, the task to claim in it and the picture to take.
    const struct {
        const char *activity, *task, *picture;
    } visits[] = {{"每日俸禄", "主角达到1级", "daily_pay"},
                  {"名将收集", "拥有花木兰", "heroes"},
                  {"每日征战", "今日通关1次", "daily_fights"},
                  {"累计充值", "累计充值60金币", "recharged"},
                  {"单笔充值", "单笔充值300金币", "one_payment"}};
    for (const auto& visit : visits) {
        // The std::string is needed because + can't join two character pointers.
        tap(std::string("proItme@") + visit.activity);
        claim(*this, visit.task);
        picture(visit.picture);
    }
    expectNo("11|12/dian");
    backToCity();
}
