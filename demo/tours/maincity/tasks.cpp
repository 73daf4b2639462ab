/*
 * Finishes a daily task by buying something, claims it, and then claims an achievement.
 */
#include "player/Tour.h"

TOUR(windows, tasks) {
    start({"set?gold=1000"});
    tap("btn_renwu");
    expect("Task_106/Image_lingjiangli");
    picture("daily");
    tap("Task_103/Button_qianwang");
    tap("Btn_Buy");
    tap("Btn_Close");

    tap("btn_renwu");
    expectText("Task_103/Label_jindukuohao1", "(1/1)");
    tap("Task_103");
    // A claimed task leaves the list.
    expectNo("Task_103");
    picture("reward", 2);
    tapEmptySpace();

    tap("Image_chengjiu_2");
    expect("初试身手");
    expectNo("剿灭山贼");
    picture("achievements");
    tap("Task_1");
    // The next achievement appears only once the one before it is claimed.
    expect("剿灭山贼");
    backToCity();
}
