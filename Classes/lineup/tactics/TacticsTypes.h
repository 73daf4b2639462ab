/// The records of tactics and of the three rows that open them. Both live in "MATRIX.d": an id's hundreds name
/// the tactics or row, and the next level has the next id.
#pragma once

#include <string>
#include <vector>

/// The commands, which are also the events of the model.
enum TACTICS_EVENT : int {
    TACTICS_LIST = 10020,
    TACTICS_USE = 10021,
    TACTICS_UPGRADE_ROW = 10022,
    TACTICS_UPGRADE = 10023,
};

/// What a tactics raises; also its place in the list.
enum ATTR_TYPE : int {
    ATTR_HP,
    ATTR_DEFENCE,
    ATTR_ATTACK,
    ATTR_CRITICAL,
    ATTR_HIT,
    ATTR_MISS,
    ATTR_DOUBLE_HIT
};
constexpr int kTacticsCount = 7;
constexpr int kTopTacticsLevel = 16;

enum eRowType : int { ROW_FRONT, ROW_MIDDLE, ROW_BACK };
constexpr int kRowCount = 3;
constexpr int kTopRowLevel = 50;
constexpr int kMaterialSlots = 4;

struct attriName {
    std::string key;  ///< its column
    std::string text;
    std::string icon;
};

struct tacticsData {
    /// The level that a row must have for this one to be activated or refined; 0 where the table has none.
    int getLimitLevel(size_t row = 0) const { return row < limitLevels.size() ? limitLevels[row] : 0; }

    int id = 0;
    std::string name;
    int resId = 0;  ///< the item whose icon it shows
    std::vector<int> limitLevels;
    int level = 0;
    attriName attrName;
    ATTR_TYPE attrType = ATTR_HP;
    // Shares. They stay in single precision: 0.35 is to be shown as 35%, not 34%.
    float attrValue = 0;
    float nextAttrAdd = 0;
    // The next level takes `amount1` of its own and the common material together.
    int mat1Id = 0;
    int amount1 = 0;
    int commonMatId = 0;
    int costCoin = 0;
    bool actived = false;
    bool inUse = false;
};

struct curRowData {
    int exp = 0;
    int rowNo = 0;  ///< from 1
    int id = 0;
    int limitLevel = -1;
    int level = 0;
    int hp = 0;
    int atk = 0;
    int pdd = 0;
    int mdd = 0;
    int needExp = 0;  ///< −1 at the top level
};

struct rowUpMaterialPrice {
    int id = 0;
    int price = 0;  ///< in silver, for using one
};

struct rowUpMaterial {
    int amount = 0;
    int id = 0;
};
