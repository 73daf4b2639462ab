/// Celebrates a break-through: the two steps, the amounts before and after, and the skill that it brought. It
/// can be closed only when its show is over.
#pragma once

#include "hero/dialogs/LayerHeroResult.h"

struct HeroBaseAttriParam;
struct SkillChange;

class LayerHeroAdvance : public LayerHeroResult {
public:
    /// `onUnlocked` is called when the show is over.
    static LayerHeroAdvance* create(int heroId, const HeroBaseAttriParam& before,
                                    std::function<void()> onUnlocked) {
        return engine::create<LayerHeroAdvance>(heroId, before, std::move(onUnlocked));
    }
    bool init(int heroId, const HeroBaseAttriParam& before, std::function<void()> onUnlocked);
    void onEnter() override;

private:
    using LayerHeroResult::init;

    /// False when the hero or his rows are missing.
    bool updateUI(int heroId, const HeroBaseAttriParam& amountsBefore);
    void showAmounts(const HeroParam& hero, const HeroBaseAttriParam& before);
    void showSkill(const SkillChange& change);
    void startSkillAni();
    void unlock();

    std::function<void()> mOnUnlocked;
    engine::Node* mSkillIcon = nullptr;  // null when no skill has changed
};
