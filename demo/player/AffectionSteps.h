/// The ways through the affection window that tours and tests share.
#pragma once

#include "player/Tour.h"

namespace affection {

/// The seasoned role's best friend, with whom no map is mirrored.
inline constexpr int kMulan = 41002;

inline void visit(Tour& tour, int petId = kMulan) {
    tour.enterBuilding(BUILDING_AFFECTION);
    tour.tap("Hero_" + std::to_string(petId));
}

inline void goBack(Tour& tour) {
    tour.tap("back");
    tour.pass(0.3f);  // the button is deaf while a view leaves
}

inline void takeRewards(Tour& tour) {
    tour.expect("PopRewardContinue");
    tour.tapEmptySpace();
    tour.expectNo("PopRewardContinue");
}

/// From the hero's view onto the board of the first map.
inline void setOut(Tour& tour) {
    tour.tap("Btn_play");
    tour.tap("map1");
    tour.tap("Btn_Go");
    tour.expect("hero_img");
    tour.tapEmptySpace();
}

inline void walk(Tour& tour, std::initializer_list<int> cells) {
    for (int cell : cells)
        tour.tap("Img_gezi" + std::to_string(cell + 1) + "/LatticeItemInfo");
}

}  // namespace affection
