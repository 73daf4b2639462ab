/// The seven by seven cells of a treasure map, counted row by row from the upper left.
#pragma once

#include <vector>

struct PLAY_MAP_NODE_INFO {
    enum { kHero, kBattle, kBox, kExtraSteps, kTrap, kObstacle, kWalked, kTreasure };
    int event = kHero;
    int flg = 0;  ///< 0 while it is covered
};

class TreasureBoard {
public:
    static constexpr int kSide = 7;
    static constexpr int kCells = kSide * kSide;

    static bool areNeighbours(int cell, int other);

    void setCells(std::vector<PLAY_MAP_NODE_INFO> cells);
    /// Null for one that the server didn't send.
    const PLAY_MAP_NODE_INFO* findCell(int cell) const;
    void setCell(int cell, PLAY_MAP_NODE_INFO node);
    /// 0 on a board without a hero.
    int getHeroCell() const { return mHeroCell; }
    /// Covered ones too.
    int countBoxes() const;

    /// Uncovers the hero's neighbours.
    void CalculationAdjacent();
    /// He stays where he is when the target is no cell.
    void moveStep(int target);

private:
    std::vector<PLAY_MAP_NODE_INFO> mCells;
    int mHeroCell = 0;
};
