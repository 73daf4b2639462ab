// A short run of the restless player; `./test --restless` has the long ones.
#include "player/Restless.h"
#include "support/InCity.h"

namespace {

using RestlessPlayerTest = InCity;

TEST_F(RestlessPlayerTest, BreaksNothingAsANewcomer) {
    startFresh();
    Restless restless(*this, 7);
    restless.play(120);
    // Without a lower bound, a run that broke nothing because it got nowhere would pass too.
    EXPECT_GT(restless.getScreens().size(), 10u);
}

TEST_F(RestlessPlayerTest, BreaksNothingBehindTheGates) {
    start();
    Restless restless(*this, 7);
    restless.play(240);
    EXPECT_GT(restless.getScreens().size(), 20u);
}

// The five taps follow one another from the logo on, and play then gets just 0.01, so the city
// must be reached almost at once.
TEST_F(RestlessPlayerTest, TakesAClosedServerForNoDeadEnd) {
    startAtLogo();
    for (const char* thing : {"Button_guanbi", "Btn_Zone", "001区-010区", "桃花渡口", "Btn_Enter"})
        tap(thing);
    Restless(*this, 7).play(0.01f);
    EXPECT_TRUE(isInCity());
}

}  // namespace
