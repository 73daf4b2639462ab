/// The treasure hunt: the player walks over a covered board, and the server tells what each step meets.
#pragma once

#include "affection/SlidingWidget.h"
#include "core/Observer.h"
#include "engine/scene/Layer.h"

class LoveTreasureLayer : public engine::Layer, public Observer {
public:
    static LoveTreasureLayer* create(int mapId, int petId) {
        return engine::create<LoveTreasureLayer>(mapId, petId);
    }
    bool init(int mapId, int petId);
    void updateSelf(void* param) override;

private:
    using Layer::init;

    void addLattice();
    void setLatticeInfo(bool revealAll);
    void setLatticeItemByData(int cell, bool revealAll);
    void setStepCount();

    void onCell(int cell);
    void onMoved();
    void playResult();
    void showplayReward();

    /// The hero steps forward and says a line of this column of "LOVE_TREASURE.d".
    void setDuiBai(const std::string& column);
    void closeDuiBai();

    void askToLeave();
    void leave();

    engine::Widget* mRoot = nullptr;
    std::vector<engine::Widget*> mCells;
    SlidingWidget mSpeaker;
    SlidingWidget mTalkBox;
    int mMapId = 0;
    int mPetId = 0;
    bool mAwaitsMove = false;
    bool mGameOver = false;
    bool mCanLeave = true;
};
