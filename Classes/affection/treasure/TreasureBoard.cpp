#include "affection/treasure/TreasureBoard.h"

#include <algorithm>
#include <cstdlib>

bool TreasureBoard::areNeighbours(int cell, int other) {
    return std::abs(cell / kSide - other / kSide) + std::abs(cell % kSide - other % kSide) == 1;
}

void TreasureBoard::setCells(std::vector<PLAY_MAP_NODE_INFO> cells) {
    mCells = std::move(cells);
    if (mCells.size() > kCells) mCells.resize(kCells);
    mHeroCell = 0;
    for (int cell = 0; cell < std::ssize(mCells); ++cell)
        if (mCells[cell].event == PLAY_MAP_NODE_INFO::kHero) mHeroCell = cell;
}

const PLAY_MAP_NODE_INFO* TreasureBoard::findCell(int cell) const {
    return cell >= 0 && cell < std::ssize(mCells) ? &mCells[cell] : nullptr;
}

void TreasureBoard::setCell(int cell, PLAY_MAP_NODE_INFO node) {
    if (findCell(cell)) mCells[cell] = node;
}

int TreasureBoard::countBoxes() const {
    return static_cast<int>(std::ranges::count(mCells, PLAY_MAP_NODE_INFO::kBox, &PLAY_MAP_NODE_INFO::event));
}

void TreasureBoard::CalculationAdjacent() {
    for (int cell = 0; cell < std::ssize(mCells); ++cell)
        if (areNeighbours(cell, mHeroCell)) mCells[cell].flg = 1;
}

void TreasureBoard::moveStep(int target) {
    if (!findCell(target)) return;
    mCells[mHeroCell].event = PLAY_MAP_NODE_INFO::kWalked;
    mCells[target].event = PLAY_MAP_NODE_INFO::kHero;
    mHeroCell = target;
    CalculationAdjacent();
}
