#include "engine/scene/Director.h"
#include "modes/maze/MazeController.h"
#include "modes/maze/MazeModel.h"
#include "modes/maze/SceneMaze.h"
#include "ui/Screens.h"

using engine::Director;

void Screens::enterMaze() {
    Director::getInstance().replaceScene(SceneMaze::create(false));
}

void Screens::pushMaze() {
    Director::getInstance().pushScene(SceneMaze::create(true));
}

void Screens::tellMazeOfFight(bool won) {
    MazeController::getInstance()->onFightOver(won);
}

void Screens::returnToMaze() {
    MazeModel::getInstance()->clearMazEvent();
    enterMaze();
}
