/// The world boss screen: four bosses in a row while the event is open, else the last one's best and a countdown.
#pragma once

#include <array>

#include "campaign/boss/BossRecords.h"
#include "core/ClockCountdown.h"
#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "ui/kit/AccountView.h"

namespace engine {
class Widget;
}
class SpineAnimation;

class BossLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    enum eTimeFormat { kHoursMinutesSeconds = 0, kMinutesSeconds = 1 };

    static BossLayer* create() { return engine::create<BossLayer>(); }
    bool init() override;
    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

    static std::string formatTime(int seconds, eTimeFormat format);

private:
    /// Where one boss stands.
    struct bossInfo {
        // Both pointers start null and the struct frees neither, so clearing or overwriting a
        // place does not remove what it pointed to.
        engine::Widget* panel = nullptr;
        SpineAnimation* figure = nullptr;
        int bossId = 0;  // whose figure it is
    };

    void initUI();
    void updateMainView();
    void updateUnactivatedView();
    void updateActivityView();
    void updateBossPanel(int index);
    void initBossSpine(bossInfo& place, int bossId, float scale);
    void updateInspireView();
    void updateRedDots();
    void showBossKilledView();

    void showRemaining(int seconds);
    void showCoolDown(int seconds);
    void updateBySec(int remaining);
    void showEnded();

    void fight(int index);
    void inspire();
    void clearCoolTime();
    void showRanking();
    void showRewards();
    /// −1 when no more can be bought.
    int getInspirePrice() const;

    engine::Widget* mClosed = nullptr;
    engine::Widget* mOpen = nullptr;
    // Four fixed places, whereas BossState::bossList is as long as the last reply made it. An
    // index that is valid here can lie past the end there, in which case BossModel::findBoss gives
    // null.
    std::array<bossInfo, 4> mBosses;
    std::vector<int> mInspirePrices;
    int mClearPrice = 0;
    // Both countdown callbacks capture this, so the layer must stay at the same address for as
    // long as either can still call back. This one reports through updateBySec, the cool-down one
    // straight to showCoolDown.
    ClockCountdown mRemaining{[this](int seconds) { updateBySec(seconds); }};
    ClockCountdown mCoolDown{[this](int seconds) { showCoolDown(seconds); }};
    bool mEnded = false;
    bool mFirstInspire = true;
    bool mHasRanking = false;
};
