/*
 * Checks the countdown twice, on real screens and by itself. The screens are opened through the
 * city fixture, their labels read as seconds, and compared again after time has been skipped. The
 * second test takes the class alone and records every number its callback gets.
 */
#include "core/ClockCountdown.h"

#include <cstdio>

#include "shop/market/SHOP_TYPE.h"
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

using ClockCountdownTest = InCity;

/// Of a text that ends in HH:MM:SS.
int readSeconds(const std::string& text) {
    int hours = 0, minutes = 0, seconds = 0;
    EXPECT_EQ(std::sscanf(text.c_str(), "%d:%d:%d", &hours, &minutes, &seconds), 3) << text;
    return hours * 3600 + minutes * 60 + seconds;
}

TEST_F(ClockCountdownTest, IsRightAfterAStayInTheBackground) {
    start({R"(state?module=tower {"role": {"cleared": 0, "top": 40}})", "boss?open=0&seconds=9000"});
    const struct {
        // Opens the screen; the taps then lead to the place where its countdown shows.
        void (*open)();
        std::vector<const char*> taps;
        const char* label;
    } screens[] = {
        {Screens::enterTower, {"Btn_Enter_Tower", "Btn_Tower_Sweep", "Btn_Sweep_OK"}, "Lab_time_2"},
        {Screens::enterRob, {"Btn_Rest", "Btn_OK"}, "Img_Time/Lab_Time"},
        {Screens::enterBoss, {}, "Layer_NotOpen/Lab_CoolDown"},
        {Screens::enterMarvellousActive, {}, "Mode_4/Lab_CD"},
        {[] { Screens::pushShop(SHOP_PVP); }, {}, "Lab_Time"},
    };
    constexpr int kAway = 900;
    for (const auto& screen : screens) {
        SCOPED_TRACE(screen.label);
        screen.open();
        for (const char* button : screen.taps)
            tap(button);
        expect(screen.label);
        // Lets the countdown write its label before it is read.
        pass(0.5f);
        const int before = readSeconds(textOf(screen.label));
        skipTime(kAway);
        // Between 900 and 902 seconds may be gone, as the frames around the jump can cost a
        // second.
        EXPECT_NEAR(readSeconds(textOf(screen.label)), before - kAway - 1, 1);
        backToCity();
    }
}

TEST_F(ClockCountdownTest, TellsEverySecondOnceAndEndsWithZero) {
    start();
    std::vector<int> told;
    ClockCountdown countdown([&](int seconds) { told.push_back(seconds); });
    countdown.start(3);
    // 3 is told at the start and 2 after one second; the half second left over tells nothing.
    pass(1.5f);
    EXPECT_EQ(told, (std::vector{3, 2}));
    pass(3);
    EXPECT_EQ(told, (std::vector{3, 2, 1, 0}));
    EXPECT_FALSE(countdown.isRunning());
    countdown.start(0);
    pass(0.1f);
    // Starting at zero still tells once, so that a screen can react.
    EXPECT_EQ(told.size(), 5u);
}

}  // namespace
