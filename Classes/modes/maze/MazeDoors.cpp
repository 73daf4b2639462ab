#include "ui/Screens.h"

void Screens::enterMaze() {
    notYetOpen();
}

void Screens::pushMaze() {
    notYetOpen();
}

void Screens::tellMazeOfFight(bool) {
    notYetOpen();
}

void Screens::returnToMaze() {
    notYetOpen();
    enterCity();
}
