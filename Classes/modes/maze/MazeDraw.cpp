#include "modes/maze/MazeDraw.h"

#include "Utils/StringFormat.h"
#include "core/tables/RowData.h"

MazeDraw MazeDraw::after(int drawsUsed, const RowData* box) {
    if (!box || drawsUsed < 0) return {};
    const int free = box->getIntData("freeDraw");
    if (drawsUsed < free) return {.kind = Free, .freeLeft = free - drawsUsed};

    // The last price is that of the last card.
    std::vector<int> prices;
    StringFormat::parseCsvStringVec(box->getStringData("goldPay"), prices);
    const int64_t left = int64_t{free} + box->getIntData("goldDraw") - drawsUsed;
    if (left < 1 || left > std::ssize(prices)) return {};
    return {.kind = Paid, .price = prices[prices.size() - left]};
}
