/// Feeds a hero experience: a tap uses one item, a finger that stays uses one after another. The hero screen's
/// controller applies the replies.
#pragma once

#include <optional>
#include <vector>

#include "core/Observer.h"
#include "engine/ui/Widget.h"
#include "hero/dialogs/ExpPreview.h"
#include "ui/kit/PopupLayer.h"

class UIToolHeader;

class LayerHeroLevel : public PopupLayer, public Observer {
public:
    static LayerHeroLevel* create(int heroId) { return engine::create<LayerHeroLevel>(heroId); }
    bool init(int heroId);
    void updateSelf(void* param) override;

private:
    using PopupLayer::init;

    /// The finger that is on an item.
    struct Press {
        UIToolHeader* icon;
        ExpPreview preview;
        int itemExp;
        int ownedCount;
        int pendingCount = 0;
        bool isLong = false;
    };

    void updateUI();
    void showProgress(int level, int exp, int need);

    void onExpItemClicked(UIToolHeader* icon, engine::TouchEventType type);
    void press(UIToolHeader* icon);
    void judgeLongPressed();
    void onLongPressed();
    void lift(bool isTap);

    int mHeroId = 0;
    std::vector<UIToolHeader*> mIcons;
    std::optional<Press> mPress;
};
