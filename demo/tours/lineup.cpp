/*
 * Opens the formation through Screens, not a city button, and pictures field, combo and skill.
 */
#include "player/Tour.h"
#include "ui/Screens.h"

TOUR(lineup, editing) {
    start();
    Screens::enterFormation();
    expectText("Lab_Hero_Count", "5/5");
    picture("field");
    tap("Btn_Combo");
    picture("combo");
    press("Btn_Skill2");
    picture("skill");
    release();
    backToCity();
}
