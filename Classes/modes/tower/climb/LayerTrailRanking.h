/// Who has come farthest in the tower or the trial. It is unseen until the list has come.
#pragma once

#include "core/Observer.h"
#include "modes/tower/TowerRecords.h"
#include "ui/kit/PopupLayer.h"

class LazyList;

class LayerTrailRanking : public PopupLayer, public Observer {
public:
    static LayerTrailRanking* create(TOWER_TYPE mode) { return engine::create<LayerTrailRanking>(mode); }
    bool init(TOWER_TYPE mode);
    void updateSelf(void* param) override;

private:
    using PopupLayer::init;

    void fillRankNode(engine::Widget* node, const tagRankingData& player);
    /// Shows that player's line-up.
    void onRankingNodeClicked(size_t index);

    LazyList* mList = nullptr;
    std::vector<tagRankingData> mRows;
};
