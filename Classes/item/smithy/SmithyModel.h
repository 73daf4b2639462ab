/// The smithy's rules: what can be done with an equipment that a hero wears, what it costs and what it brings.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"
#include "item/smithy/EquipSourceItem.h"
#include "item/smithy/SmithyRecords.h"

class RowData;

/// What the smithy does.
enum SMITHY_OP_TYPE : int {
    SMITHY_STRENGTHEN = 1,
    SMITHY_ADVANCE = 2,  ///< turns the equipment into the next better one
    SMITHY_TEMPER = 3,
};

/// The events of the smithy, each with the tagTOOL_Change_INFO of the equipment.
enum OBS_PARAM_TYPE_SM : int {
    SM_STRENGTHENED = 1,
    SM_ADVANCED = 2,
    SM_TEMPERED = 3,
    SM_DEGRADED = 4,
};

/// Items are named by their own ids. Events: OBS_PARAM_TYPE_SM.
class SmithyModel : public Singleton<SmithyModel>, public Observable {
public:
    /// The part it is worn on, an EQUIP_ITEM_TYPE; 0 when it isn't held or is no equipment.
    int getEquType(int itemId) const;
    /// What is next for it: strengthening up to its highest level, then advancing.
    SMITHY_OP_TYPE checkOpType(int itemId) const;

    // 0 when it can be done now, else the reason's number.
    int isEquQHValid(int itemId) const;  ///< strengthen
    int isEquJJValid(int itemId) const;  ///< advance
    int isEquCLValid(int itemId) const;  ///< temper
    /// 1 when any of the three can be done, else 0.
    int checkEquState(int itemId) const;

    // What each would cost and bring. An item that isn't held leaves the record as it is.
    void getQHParam(int itemId, tagQH_Param& param) const;
    void getJJParam(int itemId, tagJJ_Param& param) const;
    void getCLParam(int itemId, EQUIP_ITEM_TYPE part, tagCL_Param& param) const;

    /// The silver for one strengthening.
    int getQH_X1_Cost(int itemId) const;
    /// The strengthen level that it keeps when it advances.
    int calcJJLevel(int itemId) const;
    /// What a war horse or a war book can be fed with, an entry for each one held, the cheapest first. Gives
    /// so many at the most, from five on all; those that are laid in already count as gone.
    std::vector<const tagTOOL_INFO*> getQHMaterial_HorseBook(
        int itemId, int count, const std::vector<const tagTOOL_INFO*>* exclude = nullptr) const;
    static constexpr int kAllUnits = 5;
    /// The same, in the form in which they are picked.
    std::vector<tagSelectedMaterialParam> getMaterialUnits(
        int itemId, int count = kAllUnits, const std::vector<const tagTOOL_INFO*>* exclude = nullptr) const;
    /// The templates that it can be fed with, held or not, the cheapest first.
    std::vector<int> getMaterialTemplates(int itemId) const;
    /// The row of EQUIP_QUENCH.d: tempering depends on the wearer and the part, not on the equipment. −1 when
    /// nobody wears it.
    int calcCLId(const tagTOOL_INFO* info, int temperLevel) const;
    int calcCLId(int itemId) const;

    // Attributes.
    void getEquAttrType(int itemId, std::vector<SMITHY_EQU_ATTR_TYPE>& types) const;
    static std::string getUINameByAttrType(SMITHY_EQU_ATTR_TYPE type);
    /// At a strengthen level.
    float calcBaseAttrValue(int itemId, SMITHY_EQU_ATTR_TYPE type, int level) const;
    /// At a temper level.
    float calcBaseAttrValue_CL(int itemId, SMITHY_EQU_ATTR_TYPE type, int temperLevel) const;
    /// Of the equipment that another one turns into.
    float calcBaseAttrValue_JJDstEqu(int templateId, SMITHY_EQU_ATTR_TYPE type, int level,
                                     int quenchId) const;

    // Where an item can be had, by its template. The list is that of the item loaded last.
    void loadItemSource(int templateId);
    const std::vector<EquipSourceItem>& getEquipSourceItems() const { return mSources; }
    void clearEquipSourceItems() { mSources.clear(); }
    /// The barriers that drop it, in the order of their ids.
    std::vector<int> getBarrierListByTemplateId(int templateId) const;
    /// 1 when the player has passed any of them, else 0.
    int isBarrierPassedWithTemplateId(int templateId) const;

    // Told by whoever has applied the server's reply.
    void onEquQHResult(const tagTOOL_Change_INFO* change) { notify(SM_STRENGTHENED, change); }
    void onEquJJResult(const tagTOOL_Change_INFO* change) { notify(SM_ADVANCED, change); }
    void onEquCLResult(const tagTOOL_Change_INFO* change, OBS_PARAM_TYPE_SM event) { notify(event, change); }

    /// Lets the hero's screen show what changed while the smithy was open.
    SmithyChangeParam* getEquipChangeParam() { return &mChange; }
    void setEquipChangeParam(const SmithyChangeParam& change) { mChange = change; }
    void clearEquipChangeParam() { mChange = {}; }

private:
    friend class Singleton<SmithyModel>;
    SmithyModel() = default;
    void notify(OBS_PARAM_TYPE_SM event, const tagTOOL_Change_INFO* change);
    void loadGuanqiaItems(int templateId);

    int mSourcesOf = 0;
    std::vector<EquipSourceItem> mSources;
    SmithyChangeParam mChange;
};
