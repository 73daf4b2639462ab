/*
 * Claims and deletes a single letter, then does the same with all the rest at once.
 */
#include "player/Tour.h"

TOUR(windows, mail) {
    start({"set?gold=0"});
    tap("btn_youjian");
    expect("Button_youjianjichu");
    picture("mails");
    scrollTo("List_Mails", "欢迎来到江湖");
    tap("Button_youjianjichu@欢迎来到江湖");
    picture("mail");
    tap("Button_lingqu");
    // The purse started at 0, so all 100 came from the letter.
    expectText("lab_jinbi2", "100");
    pass(2);
    tapEmptySpace();
    tap("Btn_delete");
    expect("邮件删除成功");
    expectNo("欢迎来到江湖");

    tap("Button_yijianlingqu");
    expectNo("Image_fujian");
    pass(2);
    tapEmptySpace();
    tap("Button_yijianshanchu");
    // No letter may be left over.
    expectText("Label_shuliang", "0/100");
    picture("no-mail", 2.2f);
    backToCity();
}
