/// One thing that a draw brought.
#pragma once

#include <json/forwards.h>

#include <vector>

struct tag_New_Card_INFO {
    int id = 0;  ///< in "ALLITEM.d"
    int amount = 0;
    int count2 = 0;  ///< the fragments given in place of a hero whom the player has already
};
using DrawResults = std::vector<tag_New_Card_INFO>;

/// The "newItemList" of a reply, shuffled into the order in which it is shown.
DrawResults readDrawResults(const Json::Value& data);
