/// The sweep dialog: starts a sweep of the selected barrier, lists its results as they come, and offers another.
#pragma once

#include <functional>
#include <vector>

#include "campaign/CampaignRecords.h"
#include "core/Observer.h"
#include "engine/scene/Layer.h"

namespace engine {
class ScrollView;
class Widget;
}  // namespace engine
class LayerBarrier;

class LayerSweep : public engine::Layer, public Observer {
public:
    using Start = std::function<void(int count, int payWithGold)>;

    /// Settles with the player how many of so many sweeps can be had and how they are paid, or offers him what
    /// he lacks. `start` may be called much later, while the page stands, or never.
    static void prepare(int times, LayerBarrier* page, const Start& start);

    /// A child of the page. `times` is what the player asked for, `count` what the first run gives him.
    static LayerSweep* create(LayerBarrier* page, int times, int count, int payWithGold) {
        return engine::create<LayerSweep>(page, times, count, payWithGold);
    }
    bool init(LayerBarrier* page, int times, int count, int payWithGold);
    void onEnter() override;
    void updateSelf(void* param) override;

private:
    using Layer::init;
    void sweepAgain();
    void close();
    void updateSweepState(bool sweeping);
    void addRows(const std::vector<tagSweepSettlement>& results);
    void showStock();

    LayerBarrier* mPage = nullptr;
    engine::Widget* mRoot = nullptr;
    engine::ScrollView* mResults = nullptr;
    int mTimes = 1;
    int mCount = 1;
    int mPayWithGold = 0;
    bool mFirstEnter = true;
};
