/// The floors of a mode as the player sees them: two blocks that slide on, so that the current floor always stands
/// at the same height.
#pragma once

#include <deque>

#include "modes/tower/floors/TowerFloor.h"

class FloorLadder : public engine::Node {
public:
    /// It shows the floor that the model knows from before, if that is not the first: after a won battle the
    /// server's next floor then slides in.
    bool init(TOWER_TYPE mode, TowerFloor::OnTarget onTarget);

    /// The server has told the current floor.
    void follow();
    /// The player has gone on by one floor.
    void scrollFloor();
    /// Builds the blocks anew, at the current floor.
    void initFloor();
    /// Until the server tells the floor again, without the toast of a finished mode.
    void forgetFloor() { mShownFloor = kNone; }

private:
    using Node::init;
    static constexpr int kNone = 0;

    /// From one block to the next.
    float getBlockStep() const;
    void addBlock(int firstFloor, float y);
    /// Adds the block that follows the last one, if there is one.
    void addNextBlock();
    void reCreateFloor();
    void updateBlocks();

    TOWER_TYPE mMode = TOWER_TOWER;
    TowerFloor::OnTarget mOnTarget;
    std::deque<TowerFloor*> mBlocks;
    int mShownFloor = kNone;
    int mBlockLastFloor = 0;
    bool mLastBlockReached = false;
};
