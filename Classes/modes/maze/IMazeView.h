/// What the maze's controller tells the window. A `result` is 1 for a success.
#pragma once

#include "modes/maze/MazeRecords.h"

class IMazeView {
public:
    virtual void onGetAllMazesResult(const int& result) = 0;
    virtual void onRandomRoadResult(const int& result) = 0;
    virtual void onOpenBoxResult(const int& boxId) = 0;
    virtual void onOpenUnCompleteBoxResult(const int& boxId) = 0;
    virtual void onOpenBoxEndResult() = 0;
    virtual void onRewardResult(_Maze_ReWard_Show reward) = 0;
    virtual void onRewardOpenCardResult(ChoosedItemReward card) = 0;
    /// Drops the event and goes back to the road.
    virtual void gotoFirst() = 0;

protected:
    ~IMazeView() = default;
};
