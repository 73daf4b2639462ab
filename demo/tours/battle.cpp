/*
 * Plays stage 102003 through to its result, pictures the loot and goes back to the city.
 */
#include "battle/FightController.h"
#include "player/Tour.h"
#include "ui/Screens.h"

TOUR(battle, victory) {
    start();
    Screens::enterFight(FIGHT_BARRIER, 102003);
    FightController::getInstance()->sendPVEFightMsg(102003);
    fightUntil("btn_taopao");
    fightUntil("img_dianjipingmu");
    picture("loot");
    tapEmptySpace();
    backToCity();
}
