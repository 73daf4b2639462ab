/// The line-up's link to the game server, and the keeper of its rules: every edit of the player goes through
/// here. It listens from its first use until the line-up screen releases it.
#pragma once

#include <vector>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "lineup/formation/FormationTypes.h"

/// Why an edit was refused.
enum FORMATION_RESULT : int {
    FORMATION_OK = 0,
    FORMATION_MAIN_HERO = -1,   ///< the protagonist can't leave the field
    FORMATION_FULL = -2,        ///< as many heroes stand on the field as may
    FORMATION_NO_HERO = -3,     ///< no hero or no cell to work with
    FORMATION_NOT_LOADED = -5,  ///< there is no line-up yet
    FORMATION_DEAD = -6,        ///< the trial has killed the hero
    FORMATION_EMPTY = -7,       ///< nobody stands on the field of the trial
};

class FormationController : public Singleton<FormationController>, public GameServerListener {
public:
    static void releaseInstance() { destroyInstance(); }

    /// Loads the line-up: from the heroes' own marks, the trial's from the server.
    void handleFormation();
    /// Sends the line-up to the server when it was changed, that of the trial always. The model's observers
    /// hear whether it was taken.
    int handleFormationLocal();

    // What the player touches. Each gives a FORMATION_RESULT.
    int selectHero(int heroId);
    int selectHeroByPos(HERO_POS pos);
    void handleSelectEmptyPos(HERO_POS pos);
    int handleSwapFormation(HERO_POS a, HERO_POS b);
    int checkTrailFormation();

    // The steps of the above.
    int handleHeroField();
    int procHeroOnField(int heroId, HERO_POS pos);
    int procHeroOffField(int heroId);

private:
    friend class Singleton<FormationController>;
    FormationController();
    ~FormationController() override = default;

    void load(const std::vector<int>& formation);
    void procFirstEnter(const std::vector<int>& formation);
    void procTrailFirstEnter(const std::vector<int>& formation);
    void procFormation(const Json::Value& data);
    void procTrailFormation(const Json::Value& root);
    void procUploadFormation(const Json::Value& root, bool trail);

    std::vector<int> mSent;
};
