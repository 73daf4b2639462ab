/// The ways through the tower and the trial that tours and tests share.
#pragma once

#include "player/Tour.h"

namespace tower {

inline void enterChooser(Tour& tour) {
    tour.enterBuilding(BUILDING_TOWER);
}

inline void enterTower(Tour& tour) {
    enterChooser(tour);
    tour.tap("Btn_Enter_Tower");
}

inline void enterTrial(Tour& tour) {
    enterChooser(tour);
    tour.tap("Btn_Enter_Trail");
}

/// From the line-up, through a battle that is skipped, back to the mode's page.
inline void fight(Tour& tour) {
    tour.expect("Btn_Challenge");
    tour.pass(0.5f);  // the line-up is deaf while it slides in
    tour.tap("Btn_Challenge");
    tour.fightUntil("btn_tiaoguo");
    tour.tap("btn_tiaoguo");
    tour.fightUntil("img_dianjipingmu");
    tour.tapEmptySpace();
}

}  // namespace tower
