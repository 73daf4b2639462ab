/// The star camps, each a group of five heroes who gain from the stones that are set for them, and what the
/// camp's screens have selected.
#pragma once

#include <json/value.h>

#include <array>
#include <string>
#include <vector>

#include "core/LoadedFlag.h"
#include "core/Observer.h"
#include "core/Singleton.h"

class RowData;

inline constexpr int kHeroesInCamp = 5;

struct StoneNumbers {
    int atk = 0, hp = 0, pdd = 0, mdd = 0;

    /// Of a row of "STAR_STONE.d".
    static StoneNumbers of(const RowData& stone);
    bool operator==(const StoneNumbers&) const = default;
};

struct One_Hero_Attribute {
    int templateId = 0;
    int stoneId = 0;  ///< the inlaid one; 0: none
    // Rows of "STONE_BUFF.d"; 0: not earned.
    int collectBuffId = 0, qualityBuffId = 0, starBuffId = 0, jewelBuffId = 0;
    float bonusRate = 0;  ///< of the four together: 0.25 is a quarter more
    StoneNumbers stone;   ///< without the bonus
    std::string stoneName, stoneIcon;
    std::vector<int> ownedStones;

    /// False also for a stone that the table doesn't know.
    bool hasStone() const;
    bool owns(int id) const;
};

struct One_StarsCamp_Attribute {
    int id = 0;
    std::array<One_Hero_Attribute, kHeroesInCamp> heroes;
    int type = 0;   ///< picks its emblem
    int level = 0;  ///< of the protagonist, at which it opens
    StoneNumbers ceilings;
    StoneNumbers totals;  ///< with the bonuses
};

class StarsCampModel : public Singleton<StarsCampModel>, public Observable {
public:
    enum Event { kListRead, kStoneBought, kStoneInlaid };
    static constexpr int kCampsOnPage = 3;
    static constexpr int kNoCamp = -1;

    /// The next list selects the camp that the server names; others leave the player in his.
    void beginVisit() { mBeginsVisit = true; }
    void parseCampInfoData(const Json::Value& data);
    void parseCampShopDate();
    void parseCampXiangQianDate() { notify(kStoneInlaid); }

    bool isLoaded() const { return mLoaded; }
    const std::vector<One_StarsCamp_Attribute>& getAllStarCampInfo() const { return mCamps; }
    /// The first for a position outside the list, and an empty camp while there is none.
    const One_StarsCamp_Attribute& getOndeStarCampInfoByWz(int position) const;
    /// Of the selected camp; the first for a position outside it.
    const One_Hero_Attribute& getOndeHeroInfoByWz(int position) const;
    const One_StarsCamp_Attribute& getSelectedCamp() const { return getOndeStarCampInfoByWz(mCleckWZ); }
    const One_Hero_Attribute& getSelectedHero() const { return getOndeHeroInfoByWz(mCleckHero); }
    /// How many pages the list has.
    int getYeShu() const;

    /// The position in the list of the camp that has just opened, or `kNoCamp`.
    int getNewCampId() const { return mNewCampId; }
    void setNewCampId(int position) { mNewCampId = position; }
    /// Whether a camp had just opened when the list was last shown.
    bool getIsNewCamp() const { return mIsNewCamp; }
    void setIsNewCamp(bool isNew) { mIsNewCamp = isNew; }
    /// The position of the selected camp; one outside the list counts as 0.
    int getCleckWZ() const { return hasCampAt(mCleckWZ) ? mCleckWZ : 0; }
    /// Also before the list has come.
    void setCleckWZ(int position) {
        mCleckWZ = position;
        mBeginsVisit = false;
    }
    bool hasCampAt(int position) const { return position >= 0 && position < std::ssize(mCamps); }
    /// The place of the selected hero in his camp, from 0.
    int getCleckHero() const { return mCleckHero; }
    void setCleckHero(int place) { mCleckHero = place >= 0 && place < kHeroesInCamp ? place : 0; }
    /// The stone that was last asked for, to be bought or inlaid.
    int getShopStoneId() const { return mShopStoneId; }
    void setShopStone(int campId, int stoneId) {
        mShopCampId = campId;
        mShopStoneId = stoneId;
    }

private:
    friend class Singleton<StarsCampModel>;
    StarsCampModel() = default;
    void computeOneHeroAttrubute();

    std::vector<One_StarsCamp_Attribute> mCamps;
    int mNewCampId = kNoCamp;
    int mCleckWZ = 0;
    int mCleckHero = 0;
    int mShopCampId = 0;
    int mShopStoneId = 0;
    bool mIsNewCamp = false;
    bool mBeginsVisit = true;
    LoadedFlag mLoaded;
};

/// A row of "STAR_STONE.d", or null.
const RowData* findStone(int stoneId);
/// Else it costs silver.
bool isPricedInGold(const RowData& stone);
/// A hero's stones and bonuses are numbered after his template.
inline constexpr int kRowsOfHero = 10000;
constexpr int rowOfHero(int templateId, int number) {
    return templateId * kRowsOfHero + number;
}
