/// The ways through the arena and the plunder that tours and tests share.
#pragma once

#include "player/Tour.h"
#include "ui/Screens.h"

namespace duels {

inline void enterArena(Tour& tour) {
    tour.enterBuilding(BUILDING_ARENA);
    tour.expect("Image_name_di");
    tour.pass(0.4f);  // the board slides in
}

/// As a task's button does: the city has none of its own.
inline void enterPlunder(Tour& tour) {
    Screens::enterRob();
    tour.expect("Img_Tool");
}

/// On the server, the seasoned role's protagonist stands alone and at the first level: he loses every battle.
inline void weaken(Tour& tour) {
    tour.control("hero?template=41099&level=1");
    for (const char* companion : {"41001", "41002", "41003", "41004"})
        tour.control(std::string("hero?battleflag=0&template=") + companion);
}

/// Skips the battle that has been started, and leaves its result.
inline void fight(Tour& tour) {
    tour.fightUntil("btn_tiaoguo");
    tour.tap("btn_tiaoguo");
    tour.fightUntil("img_dianjipingmu");
    tour.tapEmptySpace();
}

}  // namespace duels
