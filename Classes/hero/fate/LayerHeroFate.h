/// The fate screen: the player places heroes from a strip into the slots around the protagonist, binds them,
/// and rolls for better bonuses.
#pragma once

#include <array>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "hero/fate/FateSlots.h"
#include "hero/fate/HeroFateController.h"
#include "ui/kit/AccountView.h"

namespace engine {
class ScrollView;
class Widget;
}  // namespace engine
struct FateItemInfo;
class UIToolHeader;

class LayerHeroFate : public engine::Layer, public Observer, public HasPlaces {
public:
    static LayerHeroFate* create() { return engine::create<LayerHeroFate>(); }
    bool init() override;
    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override { return {mSelectedSlot}; }
    void goTo(const std::vector<int>& place) override { select(place[0]); }

private:
    // What a slot holds when it holds no hero.
    static constexpr int kLocked = -100, kEmpty = -99;
    static constexpr int kNoSlot = -1;

    struct Slot {
        engine::Widget* panel = nullptr;
        engine::Widget* bonus = nullptr;
        UIToolHeader* icon = nullptr;
        int heroId = kEmpty;
        /// A hero from the strip may take it, also from one who was only placed. A VIP slot that was found
        /// with such a hero in it keeps him.
        bool isFree = true;
    };

    enum class Buttons { None, Bind, Refresh, RefreshOrReplace };

    // LayerHeroFate.cpp: what is seen.
    void initUI();
    void initHeroList();
    void showFateMark(int heroId);
    void moveStrip(int cells);
    void showFates();
    /// By the model's entry for it.
    void showSlot(int slot);
    void showBonus(int slot, const FateItemInfo& fate, bool rolled = false);
    void select(int slot, bool popsButton = false);
    void showButtons(Buttons buttons, bool pops = false);
    void playTiedFatesLineAni(int slot);
    void playTiedFatesHeartAni(int slot);

    // LayerHeroFateDeeds.cpp: what the player does, and what comes of it.
    void onBtnHeroClicked(int heroId);
    /// The first slot that a hero from the strip may take, or `kNoSlot`.
    int getFatesSpacepos(const FateSlots& open) const;
    void onBtnFateClicked(int slot);
    void cancelSelectedHeroIcon();
    void onBtnRemoveFates(int slot);
    void onBtnTiedFates();
    void onBtnRefreshFates();
    void onBtnRefreshReplace();
    void onBtnBack();
    /// True when the player is asked about a better roll: what he wanted to do is not done.
    bool checkNeedReplaceFate();
    void discardRoll(int slot);
    void applyReply(int command, const FateItemInfo& fate);

    int getSelectedHeroId() const { return mSelectedSlot == kNoSlot ? kEmpty : mSlots[mSelectedSlot].heroId; }

    engine::Widget* mBoard = nullptr;
    engine::ScrollView* mStrip = nullptr;
    std::array<Slot, FateSlots::kCount> mSlots;
    int mSelectedSlot = kNoSlot;
};
