/// The ways from the city to the star sign and the star camps, for tours and tests.
#pragma once

#include "maincity/LevelUpController.h"
#include "player/Tour.h"

inline void openStarSign(Tour& tour) {
    tour.tap("btn_yingxiong");
    tour.expect("SV_yingxiong");
    tour.pass(1);  // the cards arrive
    tour.tap("燕北归");
    tour.tap("Button_xingxiu");
}

inline void openStarCamps(Tour& tour) {
    tour.tap("btn_duiwu");
    tour.tap("Button_xingpan");
    tour.expect("Button_Astrolabe");
}

/// Lets the game celebrate the level that the role was started with.
inline void celebrateLevel(Tour& tour, int level) {
    LevelUpController::getInstance()->confirmLevelUp(level);
    LevelUpController::getInstance()->checkLevelUp(nullptr);
    tour.backToCity();
}
