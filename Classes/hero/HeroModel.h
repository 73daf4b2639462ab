/// The heroes that the player owns, as the game server last reported them.
#pragma once

#include <json/value.h>

#include <vector>

#include "core/Observer.h"
#include "core/Singleton.h"
#include "hero/HeroParam.h"

/// A hero's attributes at one moment, for the screens that show what a growth step brought.
struct HeroBaseAttriParam {
    float hp = 0;
    float atk = 0;
    float pdd = 0;
    float mdd = 0;
    int battlePower = 0;

    static HeroBaseAttriParam of(const HeroParam& hero) {
        return {static_cast<float>(hero.hp), static_cast<float>(hero.atk), static_cast<float>(hero.pdd),
                static_cast<float>(hero.mdd), hero.battlePower};
    }
};

/// Events: −1, the list has come or the protagonist has risen; otherwise the command whose reply changed the
/// heroes. Merging tells nobody: whoever has applied the reply does.
class HeroModel : public Singleton<HeroModel>, public Observable {
public:
    using HeroList = std::vector<engine::Own<HeroParam>>;

    virtual ~HeroModel() = default;

    /// Replaces the whole list.
    void initData(const Json::Value& heroes);
    bool isLoaded() const { return mLoaded; }
    /// Merges a reply's "petList". It can remove heroes: look them up again by their ids.
    void updateData(const Json::Value& petList);

    HeroParam* searchHeroById(int id) const;
    HeroParam* searchHeroByTemplateId(int templateId) const;
    int getHeroCount() const { return static_cast<int>(mHeroList.size()); }
    /// The list itself, put in order: the protagonist, the line-up, the others, the strongest first.
    const HeroList& getHeroList();
    HeroParam* getMainHero() const;
    /// −1 when there is no protagonist.
    int getMainHeroLevel() const;
    std::vector<HeroParam*> getOnBattleHero() const;
    int getTotalFighting() const;

    // Red dots.
    bool isHeroAdvValid(int id) const;
    bool isHeroStarUpValid(int id) const;
    bool hasRecruitableHero() const;

    /// Whether the hero stands at the first step of a quality, as he does after a break-through.
    bool isBreak(int id) const;
    static constexpr int kAlmightyChips = 10051;
    int getAlmightyChipsNum() const;

    // The protagonist's attributes before he rose a star, and a hero's before he advanced.
    void setBaseAttriParam(const HeroBaseAttriParam& snapshot) { mBaseAttri = snapshot; }
    const HeroBaseAttriParam& getBaseAttriParam() const { return mBaseAttri; }
    void clearBaseAttriParam() { mBaseAttri = {}; }
    void setAdvAttriParam(const HeroBaseAttriParam& snapshot) { mAdvAttri = snapshot; }
    const HeroBaseAttriParam& getAdvAttriParam() const { return mAdvAttri; }
    void clearAdvAttriParam() { mAdvAttri = {}; }

    int trialRage = 0;  ///< what the trial has left; kept by the line-up

private:
    friend class Singleton<HeroModel>;
    HeroModel() = default;

    HeroList mHeroList;
    HeroBaseAttriParam mBaseAttri;
    HeroBaseAttriParam mAdvAttri;
    bool mLoaded = false;
};
