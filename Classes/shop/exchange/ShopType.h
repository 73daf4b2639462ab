/// The exchange shops, by what is paid there.
#pragma once

enum ShopType : int {
    EXCHANGE_PVP = 1,
    EXCHANGE_TRAIL = 2,
    EXCHANGE_GUILD = 5,       ///< has a look, but no rules to sell by
    EXCHANGE_HUNTIANDAN = 7,  ///< the refinery's two
    EXCHANGE_JIUZHUANDAN = 8,
};
