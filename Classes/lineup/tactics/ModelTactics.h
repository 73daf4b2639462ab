/// The player's seven tactics and three rows, as the server last reported them, joined with their table.
#pragma once

#include <json/value.h>

#include "core/LoadedFlag.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "lineup/tactics/TacticsTypes.h"

/// Events: TACTICS_EVENT. There are neither rows nor tactics until the list has come.
class ModelTactics : public Singleton<ModelTactics>, public Observable {
public:
    virtual ~ModelTactics() = default;

    // The replies.
    void initFromSvr(const Json::Value& data);
    /// Merges the ids of the tactics that the player has, and tells nobody.
    void updateTacticsList(const Json::Value& matrixList);
    void updateUsedTactics(const Json::Value& data);
    void updateRowData(const Json::Value& data);
    void reflushUIAfterUpTactics() { notify(TACTICS_UPGRADE); }

    bool isInittedFromSvr() const { return mLoaded; }
    const std::vector<tacticsData>* getTacticsDataList() const { return &mTactics; }
    /// Null for a place outside the list.
    const tacticsData* findTactics(int index) const;
    bool isUsedTactics() const { return mUsed; }
    /// Empty while none is in use.
    const tacticsData* getCurUsingTacticsData() const { return &mCurrent; }
    /// "5%命中", or "无".
    std::string getCurUsingTacticsAttribute() const;

    /// Null until the list has come.
    const curRowData* getCurRowData(eRowType row) const;
    const std::vector<rowUpMaterialPrice>& getRowUpMaterials() const { return mPrices; }
    int getRowUpMaterialPrice(int itemId) const;
    /// Whether each row has the level that the tactics asks of it.
    bool areRowsHighEnough(const tacticsData& tactics) const;

    static void setTypeStrKey(ATTR_TYPE type, attriName& name);

private:
    friend class Singleton<ModelTactics>;
    ModelTactics() { parseRowMaterialCost(); }

    void parseRowMaterialCost();
    void initRowData(const Json::Value& matrix);
    void initTacticsListData();
    void reSetRowData(int id, int index);
    void updateActivedNewTactics();
    void use(tacticsData& tactics);

    std::vector<rowUpMaterialPrice> mPrices;
    std::vector<curRowData> mRows;
    std::vector<tacticsData> mTactics;
    tacticsData mCurrent;
    bool mUsed = false;
    LoadedFlag mLoaded;
};
