/// The market's tabs and kinds of shop.
#pragma once

enum SHOP_TYPE : int {
    SHOP_BOX = 0,      ///< the box draw
    SHOP_CUILIAN = 1,  ///< the quench exchange
    SHOP_ZAHUO = 3,    ///< the grocery
    SHOP_PVP = 4,      ///< for the arena's honour
    SHOP_TRAIL = 5,    ///< for the trial's points
    SHOP_GROUP = 6,    ///< for prestige in a guild
};
