/// The treasure wheel: six items, won one after the other for a rising price, and new ones for another.
#pragma once

#include <functional>
#include <optional>

#include "core/Observer.h"
#include "modes/tower/TowerRecords.h"
#include "ui/kit/PopupLayer.h"

class TreasureNode;

class LayerTreasure : public PopupLayer, public Observer {
public:
    static LayerTreasure* create(const std::function<void()>& onClosed) {
        return engine::create<LayerTreasure>(onClosed);
    }
    bool init(const std::function<void()>& onClosed);
    void updateSelf(void* param) override;

private:
    using PopupLayer::init;

    void showContents(const TreasureContents& contents);
    void showPrices();
    void refresh();
    void openTreasure();
    /// Both buttons are deaf until `comeToRest`.
    void awaitReply();
    void pollResult();
    void spinStep();
    void givePrize(TreasureNode* node);
    void comeToRest();

    std::vector<TreasureNode*> mNodes;  ///< in the order of their item ids
    engine::Own<engine::Node> mHighlight;
    size_t mLit = 0;  ///< the node that the highlight is on
    std::optional<ItemCount> mResult;
};
