/// The line-up screen: the field, the hero list, skills and combo; in most modes also the way into a battle.
///
/// Leaving is a round trip: the back button uploads what was changed, and the answer closes the screen. Several
/// of these screens can lie on the stack of scenes; all follow the model, and the one on stage owns its mode.
#pragma once

#include <functional>
#include <optional>

#include "battle/rules/FightTypes.h"
#include "campaign/CampaignVisit.h"
#include "campaign/dungeon/DungeonVisit.h"
#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "lineup/formation/FormationField.h"
#include "lineup/formation/FormationHeroList.h"
#include "lineup/formation/FormationSkills.h"
#include "modes/tower/TowerVisit.h"

class LayerFormation : public engine::Layer, public Observer {
public:
    LayerFormation() { ++mLiving; }
    static LayerFormation* create(Formation_Mode mode) { return engine::create<LayerFormation>(mode); }
    bool init(Formation_Mode mode);

    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;

    /// What the player is told of a FORMATION_RESULT.
    static const char* getFormationErrorMsg(int code);

private:
    using Layer::init;
    ~LayerFormation() override;

    void initUI();
    void initFightButton();
    void loadFormation();
    void playEnterAnimation();
    void startGuide();

    void onFormationEvent(const ObserverParam& event);
    void updateCounts(int fightPower);
    void refreshCurSelected(int heroId, HERO_POS cell);
    void updateSkillTitle();
    void updateTalents();
    void updateTacticsData();
    void refreshActivityHeroList();

    void onBack();
    void onFight();
    void fightTrial();
    /// Sends what was changed. Once the server has it, `next` follows: nothing for a visit to another page.
    int upload(std::function<void()> next = nullptr);
    void onUploaded(bool accepted);
    void close();
    /// Gives way to the battle's loading scene; false when the screen is on its way out already.
    bool leaveForFight(FIGHT_TYPE type, int id);
    /// True once for each time on stage: from then on it takes no touch.
    bool beginLeaving();

    static inline int mLiving = 0;

    Formation_Mode mMode = FORMATION_CITY;
    // As they were chosen when the screen was built: another campaign may lie over it later.
    CampaignVisit mCampaign;
    DungeonVisit mDungeon;
    TowerVisit mTower = TowerVisit::current();
    std::vector<std::pair<int, std::string>> mDungeonHeroes;  // template and name of its enemies
    engine::Widget* mRoot = nullptr;
    std::optional<FormationField> mField;
    std::optional<FormationHeroList> mHeroList;
    std::optional<FormationSkills> mSkills;
    bool mFirstEntry = true;
    bool mReady = false;  // the entrance is over
    std::function<void()> mAfterUpload;
    bool mLeaving = false;
};
