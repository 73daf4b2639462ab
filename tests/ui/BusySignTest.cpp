// A player who waits for the server sees that the game is busy, whatever scene he is on by then.
#include "support/InCity.h"
#include "ui/Screens.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

using BusySignTest = InCity;

constexpr char kSign[] = "LayerWaiting";

TEST_F(BusySignTest, StandsOnTheNextSceneWhileAReplyIsAwaited) {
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

TEST_F(BusySignTest, NeitherOutlastsTheRequestsNorItsTimeByAChangeOfScenes) {
    start();
    LayerWaiting::showWaiting();
    Screens::enterArtifact();
    pass(1);
    EXPECT_FALSE(sees(kSign)) << "nothing is awaited";

    control("silence?command=14009");
    setReplyPatience(0);
    for (auto enter : {Screens::enterPvp, Screens::enterMaze, Screens::enterActivity}) {
        enter();
        pass(14);
        EXPECT_TRUE(sees(kSign));
    }
    pass(3.5f);
    EXPECT_FALSE(sees(kSign)) << "45 seconds are its limit";
}

}  // namespace
