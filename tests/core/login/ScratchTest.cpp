/*
 * Plays four places in the city where the server leaves a request without an answer: a maze card,
 * a guild activity, a card draw and an application to a guild. Each test prepares the account with
 * start, walks to the screen, silences one command and then taps what sends it. Afterwards it
 * prints what the screen shows, saves pictures under /tmp and ends with checkAccount. The printed
 * values and the pictures are for a person to read, as no assertion compares them.
 */
#include "support/InCity.h"
#include "core/net/SocketCommunicator.h"
#include "ui/Screens.h"
#include "player/AccountCheck.h"
using ScratchTest = InCity;
TEST_F(ScratchTest, MazeFlip) {
    start({"maze?event=203", "maze?map=1&pieces=3"});
    Screens::enterMaze(); expect("这里便是幻境么？"); tap("Img_talkBg");
    tap("Pnl_go");
    expect("Btn_box");
    expectThat("the rewards have gone", [&] {
        // The condition also acts: as long as a reward is showing it taps beside it, and it holds
        // only once none is left.
        if (sees("PopReward")) player().tap(engine::Vec2{20, 360});
        return !sees("PopReward");
    });
    tap("Btn_box"); tap("Btn_OK");
    expect("Pnl_free"); pass(5);
    // The text is copied before the tap, so that the free count can be printed next to the one
    // shown after the lost answer.
    std::string before = textOf("Pnl_free/Lab_num");
    control("fault?command=14028&way=silent");
    tapInVain("Img_card1");
    pass(1);
    std::printf("free before %s, after: free seen %d %s gold seen %d\n", before.c_str(), sees("Pnl_free"), sees("Pnl_free") ? textOf("Pnl_free/Lab_num").c_str() : "", sees("Pnl_gold"));
    player().rehearseDrawing();
    player().savePicture("/tmp/maze.png");
    checkAccount(*this);
}
TEST_F(ScratchTest, GuildDraw) {
    start({"set?gold=1000"});
    enterBuilding(BUILDING_GUILD);
    tap("Btn_Activity"); tap("Btn_Enter");
    expect("Btn_Dragon"); tap("Btn_Dragon"); pass(4);
    expect("Img_Free");
    control("fault?command=30018&way=silent");
    tapInVain("Pnl_Item2/Btn_Cloud");
    pass(1);
    std::printf("free %d gold %d cloud2 %d\n", sees("Img_Free"), sees("Img_Gold"), sees("Pnl_Item2/Btn_Cloud"));
    player().savePicture("/tmp/guild.png");
    checkAccount(*this);
}
TEST_F(ScratchTest, DrawOneThenTen) {
    start({"set?gold=50000"});
    enterBuilding(BUILDING_CARD_DRAW);
    tap("img_tiangang");
    control("fault?command=10011&way=silent");
    // The single draw gets no answer, and the draw of ten is tapped straight after it. The line
    // printed below tells which of the two results the screen shows.
    tapInVain("btn_kaiyici");
    tap("btn_kaishici");
    pass(3);
    std::printf("ten cards %d, one %d\n", sees("img_10"), sees("imgCard"));
    player().savePicture("/tmp/draw.png");
    pass(5);
    player().savePicture("/tmp/draw2.png");
    checkAccount(*this);
}
TEST_F(ScratchTest, Admission) {
    start({"guildless", "set?level=60"});
    enterBuilding(BUILDING_GUILD);
    expectText("Lab_Page", "1/2");
    // More commands can be silenced by adding their numbers to this list.
    for (int command : {30003}) control("fault?command=" + std::to_string(command) + "&way=silent");
    tapInVain("group2/Btn_Apply");
    pass(2);
    player().savePicture("/tmp/adm.png");
    std::printf("bangpai %d\n", role().bangpaiId);
    checkAccount(*this);
}
