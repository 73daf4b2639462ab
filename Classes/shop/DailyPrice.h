/// What several modules sell a few times a day: how often the player's VIP level allows it, and for how much.
#pragma once

#include <string_view>
#include <vector>

class DailyPrice {
public:
    /// The gold for the next one, when so many were bought today: a row of SYSTEM.d lists the prices, and the
    /// last one goes on for ever. 0 when nothing is listed.
    static int next(int systemRow, int boughtToday);
    static std::vector<int> list(int systemRow);
    /// How many the player's VIP level allows a day, by the module's column of VIP.d.
    static int limit(std::string_view vipColumn);
    /// The next VIP level that allows more, and how many; the player's own when none does.
    static int nextVip(std::string_view vipColumn, int& limit);
};
