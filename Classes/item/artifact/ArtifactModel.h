/// The player's artifacts: built from the tables and his heroes, with the server's state merged in.
#pragma once

#include <json/value.h>

#include <vector>

#include "core/Observer.h"
#include "core/Singleton.h"
#include "item/artifact/ArtifactParam.h"

/// The commands, and the model's events after their replies.
enum ARTIFACT_COMMAND : int {
    ARTIFACT_LIST = 16010,
    ARTIFACT_ACTIVE = 16011,
    ARTIFACT_REFINE = 16012,
    ARTIFACT_SAVE = 16013,
};

/// Of one refine: the stones, and one of the other two.
struct RefineCost {
    int stoneCost = 0;
    int coinCost = 0;
    int goldCost = 0;
};

class ArtifactModel : public Singleton<ArtifactModel>, public Observable {
public:
    static constexpr int kRefineStone = 10008;
    static constexpr int kWireOffset = 10;  ///< the server calls artifact n by n + 10

    enum class RefineCheck { Fine, NoPrice, ShortOfStones, ShortOfGold, ShortOfCoin };

    /// A reload counts the conditions anew and forgets what the server has told.
    static ArtifactModel* getInstance(bool reload);
    virtual ~ArtifactModel() = default;

    const std::vector<ArtifactParam>& getAllArtifact() const { return mArtifacts; }
    /// Null when there is none.
    const ArtifactParam* getArtifactByOrder(int order) const;
    bool isActived(int order) const;
    /// The first one, those that are awake, and each that follows one that is.
    bool isRevealed(int order) const { return order == 1 || isActived(order) || isActived(order - 1); }
    /// "" for a type that there isn't.
    static std::string getAttriIconPath(AttriType type);

    const RefineCost& getRefineCost() const { return mRefineCost; }
    /// Whether the player can pay for one refine.
    RefineCheck checkRefine(bool forGold) const;

    /// The artifact that the next reply is about.
    void setCurArtifactID(int id) { mCurArtifactID = id; }
    int getCurArtifactID() const { return mCurArtifactID; }
    /// How many refines were asked for gold; 0 when for silver.
    void setRefineType(int times) { mRefineType = times; }
    int getRefineType() const { return mRefineType; }

    void updateDataFromSvr(const Json::Value& data);
    void updateActiveData();
    void updateRefineData(const Json::Value& data);
    void updateSaveData();
    /// Throws the last refine away. Tells nobody.
    void resetCancelRefine();

private:
    friend class Singleton<ArtifactModel>;
    ArtifactModel() { initLocalData(); }

    void initLocalData();
    ArtifactParam* getCurArtifact();

    std::vector<ArtifactParam> mArtifacts;
    RefineCost mRefineCost;
    int mCurArtifactID = 0;
    int mRefineType = 0;
};
