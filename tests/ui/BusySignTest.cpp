// A player who waits for the server sees that the game is busy.
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

using BusySignTest = InCity;

constexpr char kSign[] = "LayerWaiting";

TEST_F(BusySignTest, StandsOnTheSceneThatAwaitsItsFirstData) {
    start();
    const std::pair<const char*, void (*)()> kScreens[] = {{"arena", Screens::enterPvp},
                                                           {"maze", Screens::enterMaze},
                                                           {"dungeons", Screens::enterActivity},
                                                           {"world boss", Screens::enterBoss}};
    for (auto [name, enter] : kScreens) {
        SCOPED_TRACE(name);
        control("stall");
        setReplyPatience(0);
        enter();
        pass(2);
        EXPECT_TRUE(sees(kSign));
        control("resume");
        setReplyPatience(10);
        expectNo(kSign);
        backToCity();
    }
}

}  // namespace
