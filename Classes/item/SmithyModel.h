/// The smithy's rules: what can be done now with an equipment that a hero wears.
#pragma once

#include "core/Observer.h"
#include "core/Singleton.h"
#include "item/tagTOOL_INFO.h"

/// What the smithy does.
enum SMITHY_OP_TYPE : int {
    SMITHY_STRENGTHEN = 1,
    SMITHY_ADVANCE = 2,  ///< turns the equipment into the next better one
    SMITHY_TEMPER = 3,
};

/// Items are named by their own ids.
class SmithyModel : public Singleton<SmithyModel>, public Observable {
public:
    /// The part it is worn on, an EQUIP_ITEM_TYPE; 0 when it isn't held or is no equipment.
    int getEquType(int itemId) const;
    /// What is next for it: strengthening up to its highest level, then advancing.
    SMITHY_OP_TYPE checkOpType(int itemId) const;
    /// The silver for one strengthening.
    int getQH_X1_Cost(int itemId) const;
    /// The row of EQUIP_QUENCH.d: tempering depends on the wearer and the part, not on the equipment.
    int calcCLId(const tagTOOL_INFO* info, int temperLevel) const;
    int calcCLId(int itemId) const;

    // 0 when it can be done now, else the reason's number.
    int isEquQHValid(int itemId) const;  ///< strengthen
    int isEquJJValid(int itemId) const;  ///< advance
    int isEquCLValid(int itemId) const;  ///< temper
    /// 1 when any of the three can be done, else 0.
    int checkEquState(int itemId) const;

private:
    friend class Singleton<SmithyModel>;
    SmithyModel() = default;
};
