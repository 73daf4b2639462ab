/// The popup of what the player has just received: four rewards a page, and a tap for every page.
///
///     PopReward::showItems(readItemCounts(data["items"], "id", "num"), [=] { goOn(); });
///     PopReward::show({PopRewardItem_Gold(50), PopRewardItem_Tool(3, itemId)});
#pragma once

#include <functional>
#include <vector>

#include "engine/scene/ColorLayer.h"
#include "ui/popups/PopRewardItem.h"

namespace engine {
class Picture;
class Widget;
}  // namespace engine

enum class PopRewardEventType { Closed = 1 };

class PopReward : public engine::ColorLayer {
public:
    /// Called once, when the last page is tapped away; never when the popup goes with its scene.
    using Callback = std::function<void(PopReward* sender, PopRewardEventType event)>;

    static void show(std::vector<PopRewardItem> items, Callback callback = nullptr);
    /// From item ids, the currencies among them.
    static void showItems(const ItemCounts& items, std::function<void()> onClosed = nullptr);
    /// For a page or window that goes on when it's closed. What was won is shown to its end, also when that has gone.
    static void showItems(const ItemCounts& items, engine::Node* listener, std::function<void()> onClosed);
    /// The popup, on the running scene already; null when there is no scene to stand on.
    static PopReward* create(std::vector<PopRewardItem> items, Callback callback);

    void onEnter() override;
    void update(float) override;

private:
    using ColorLayer::init;
    bool init(std::vector<PopRewardItem> items, Callback callback);

    void showTitle();
    void showPanel();
    void showPage();
    void showItemAnimation(int place, int pageCount);
    void showTouchContinue();
    void onTap();

    std::vector<PopRewardItem> mItems;
    Callback mCallback;
    engine::Widget* mRoot = nullptr;
    engine::Picture* mPanel = nullptr;
    engine::Widget* mItemsArea = nullptr;
    engine::Picture* mTouchContinue = nullptr;
    int mCurrentIndex = 0;  ///< the next item to appear
};
