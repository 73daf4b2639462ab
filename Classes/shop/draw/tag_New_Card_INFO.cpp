#include "shop/draw/tag_New_Card_INFO.h"

#include "Utils/Shuffle.h"
#include "core/JsonRead.h"

DrawResults readDrawResults(const Json::Value& data) {
    DrawResults results;
    for (const Json::Value& entry : json::getArray(data, "newItemList"))
        results.push_back(
            {json::getInt(entry, "id"), json::getInt(entry, "amount"), json::getInt(entry, "count2")});
    shuffle(results);
    return results;
}
