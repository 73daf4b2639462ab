/// One hero of the player: what the server says of him, joined with what the tables say of his template.
#pragma once

#include <json/value.h>

#include <string>
#include <vector>

#include "engine/base/Ref.h"

inline constexpr int kMaxHeroStars = 6;

enum EQUIP_ITEM_TYPE : int;  // item/backpack/tagTOOL_INFO.h

/// A material that the next advance takes.
struct AdvMatParam {
    int id = 0;
    int resId = 0;
    int amount = 0;
};

class HeroParam : public engine::Ref {
public:
    static HeroParam* create() { return engine::handOver(new HeroParam, true); }

    /// Reads everything anew; what the object leaves out becomes 0. Tells the hero list's observers when the
    /// protagonist has risen.
    void initFromServerData(const Json::Value& hero);
    /// Reads the tables anew, for the template, stars and advance level that the hero has.
    void initFromLocalData();

    bool isMainHero() const { return type == 1; }
    bool isOnBattle() const { return battleflag != 0; }
    bool isFateActived(int fateId) const;
    /// What the screens call him: the protagonist is "主角".
    std::string getName() const;
    const std::string& getRealName() const { return name; }
    /// The name of his advance step.
    std::string getAdvName() const;

    // What a red dot points at: each can be done now, with what the player has.
    bool isHeroAdvValid() const;
    bool isHeroStarUpValid() const;
    bool isHeroEquipAdvValid() const;
    bool isHeroEquipPutOn() const;
    bool hasRedDot() const;  ///< any of the four

    /// The item that he wears on this part, by its own id; below 0: nothing.
    int getWorn(EQUIP_ITEM_TYPE part) const;

    int id = 0;
    int templateId = 0;
    int tagTyp = 0;  ///< 1 strength, 2 intelligence, 3 agility
    int resId = -1;
    int battleflag = 0;  ///< his cell in the line-up + 1; 0 when he isn't in it
    int level = 0;
    int qua = 0;
    int stars = 0;
    int exp = 0;
    int maxExp = 0;
    int type = 0;  ///< 1: the protagonist
    int sexTyp = 0;
    std::string name;
    int atkTyp = 0;
    int jobType = 1;  ///< 1 defence, 2 attack, 3 support, 4 first strike
    int atk = 0;
    int pdd = 0;
    int mdd = 0;
    int hp = 0;
    int trialHp = 0;  ///< what the trial has left him; kept by the line-up
    int advLvl = 0;
    int advNeedLevel = 0;

    int atkID = -1;
    int a_sklID = -1;
    int p1_sklID = -1;
    int p2_sklID = -1;
    int p3_sklID = -1;

    // What he wears, by the item's own id. Below 0: nothing.
    int weapon = -1;
    int head = -1;
    int body = -1;
    int earring = -1;
    int warhorse = -1;
    int warbook = -1;

    // Rates, in percent.
    int criPrb = 0;
    int criRes = 0;
    int criCoe = 0;
    int coeRes = 0;
    int ctrPrb = 0;
    int miss = 0;
    int hit = 0;

    int groAtk = 0;
    int groHp = 0;
    int groPdd = 0;
    int groMdd = 0;
    int battlePower = 0;
    int apt = 0;
    std::vector<int> fateList;  ///< the protagonist's fates that are at work

    int costCoin = 0;  ///< of the next advance
    std::vector<AdvMatParam> advMats;
    int chipId = 0;  ///< the item that the next star takes; below 1: there is none
    int chipResId = 0;
    int chipAmount = 0;

private:
    HeroParam() = default;
    ~HeroParam() override = default;

    void readAdvanceRow();
    void readStarRow();
};
