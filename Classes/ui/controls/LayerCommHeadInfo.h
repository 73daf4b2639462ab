/// The bar along the top of most screens: the way back, the screen's title and up to three of the player's
/// resources, which it keeps up to date.
///     LayerCommHeadInfo::addTo(this, HEAD_INFO_BACKPACK, [] { Screens::enterCity(); });
#pragma once

#include <functional>
#include <vector>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"

namespace engine {
class Text;
}
struct BarCounter;

/// Chooses the title and the counters.
enum HEAD_INFO_TYPE : int {
    HEAD_INFO_ARENA = 0,
    HEAD_INFO_AFFECTION = 1,
    HEAD_INFO_CARD_DRAW = 2,
    HEAD_INFO_SMITHY = 3,
    HEAD_INFO_STAR_CAMP = 4,
    HEAD_INFO_STAR_SIGN = 5,
    HEAD_INFO_HERO_FATE = 6,
    HEAD_INFO_PLUNDER = 7,
    HEAD_INFO_ACTIVITY_DUNGEON = 8,
    HEAD_INFO_TOWER_HUB = 9,
    HEAD_INFO_TOWER = 10,
    HEAD_INFO_TRIAL = 11,
    HEAD_INFO_BACKPACK = 12,
    HEAD_INFO_TACTICS = 13,
    HEAD_INFO_FORMATION = 14,
    HEAD_INFO_MAZE = 15,
    HEAD_INFO_REFINERY = 16,
    HEAD_INFO_GUILD = 17,
    HEAD_INFO_CHAPTER = 18,
    HEAD_INFO_VIP = 19,
    HEAD_INFO_TIMED_ACTIVITIES = 20,
    HEAD_INFO_WORLD_BOSS = 21,
    HEAD_INFO_CARNIVAL = 22,
    HEAD_INFO_RANKING = 23,
    HEAD_INFO_WELFARE = 24,
    HEAD_INFO_TALENT = 25,
    HEAD_INFO_ARTIFACT = 26,
    HEAD_INFO_STAR_STONE = 27,
    HEAD_INFO_STAR_CAMP_PAGE = 28,
    HEAD_INFO_MARKET = 29,
    HEAD_INFO_LIMIT_TIME_HERO = 30,
    HEAD_INFO_GUILD_ACTIVITY = 31,
};

class LayerCommHeadInfo : public engine::Layer, public Observer {
public:
    /// `onBack` hears every phase of a touch on the back button; without it there is no such button.
    static LayerCommHeadInfo* create(engine::Widget::TouchHandler onBack, HEAD_INFO_TYPE type);
    /// Adds a bar whose back button clicks and acts as all buttons do.
    static LayerCommHeadInfo* addTo(Node* screen, HEAD_INFO_TYPE type, std::function<void()> onBack,
                                    int zOrder = 0);
    bool init(engine::Widget::TouchHandler onBack, HEAD_INFO_TYPE type);

    /// Pops the counters that have changed. For changes that no observed model tells of.
    void updateInfo();
    void updateSelf(void* param) override;
    void onEnter() override;
    void onExit() override;

private:
    using Layer::init;

    struct Slot {
        const BarCounter* counter;
        engine::Text* label;
        int shown;
        bool swelling = false;  ///< the new value is written when the label is at its largest
    };

    void setInfo(HEAD_INFO_TYPE type);
    void pop(Slot& slot);

    engine::Widget* mRoot = nullptr;
    std::vector<Slot> mSlots;
};
