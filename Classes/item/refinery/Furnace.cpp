/*
 * Fills the furnace's list from the backpack, and moves units between the list and the slots.
 * load() cuts the stacks into entries; add() and takeBack() then shift amounts, with an entry's
 * index naming its slot and the slot's index naming its entry. The backpack itself isn't touched,
 * so the next load() counts the units in the slots again.
 */
#include "item/refinery/Furnace.h"

#include <algorithm>
#include <utility>

#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "item/backpack/ToolModel.h"

namespace {

/// A stack beyond all reason mustn't fill the memory.
constexpr int kMostEntriesOfAStack = 1000;

// The first row with the item's type and quality decides, and that row's own type picks the column
// to read. Without an item or a fitting row the yield is 0.
int getYield(int itemId) {
    const RowData* item = DataManager::getInstance()->searchToolById(itemId);
    if (!item) return 0;
    for (const auto& [id, row] : DataManager::getInstance()->getDTSmelter()->getTableData()) {
        if (row.getIntData("itemTyp") != item->getIntData("itemTyp") ||
            row.getIntData("itemQua") != item->getIntData("itemQua"))
            continue;
        const int type = row.getIntData("type");
        return type == 1 ? row.getIntData("hunTiandan") : type == 2 ? row.getIntData("jiuZhuandan") : 0;
    }
    return 0;
}

}  // namespace

void Furnace::load(FURNACE_TYPE type) {
    struct Entry {
        REFINERY_NODE node;
        int quality;
    };
    std::vector<Entry> entries;
    for (const auto& [id, tool] : ToolModel::getInstance()->getToolList()) {
        if (tool.itemTyp != (type == FURNACE_BAGUA ? kItemMaterial : kItemHeroChip)) continue;
        const int most = tool.maxSta < 1 ? tool.stack : tool.maxSta;
        // A stack of 70 with a maxSta of 30 gives entries of 30, 30 and 10; an empty stack gives
        // none.
        for (int rest = tool.stack, made = 0; rest > 0 && made < kMostEntriesOfAStack; rest -= most, ++made)
            entries.push_back(
                {{tool.templateId, std::min(rest, most)}, type == FURNACE_BAGUA ? tool.itemQua : 0});
    }
    // Materials go by rising quality, and the larger amount first among equals. Chips all get
    // quality 0, so the amount alone orders them.
    std::ranges::stable_sort(entries, {},
                             [](const Entry& entry) { return std::pair(entry.quality, -entry.node.amount); });

    mSlots = {};
    // Each place listed before takes the first sorted entry of its item, which is then erased so
    // that no other place gets it too. The rest is appended, so after a reload the sorted order
    // holds only among the new entries.
    for (REFINERY_NODE& listed : mList) {
        const auto held =
            std::ranges::find(entries, listed.itemId, [](auto& entry) { return entry.node.itemId; });
        listed = held == entries.end() ? REFINERY_NODE{listed.itemId} : held->node;
        if (held != entries.end()) entries.erase(held);
    }
    for (const Entry& entry : entries)
        mList.push_back(entry.node);
}

std::vector<REFINERY_NODE> Furnace::getContents() const {
    std::vector<REFINERY_NODE> contents;
    for (const REFINERY_NODE& slot : mSlots)
        if (slot.amount > 0) contents.push_back(slot);
    return contents;
}

int Furnace::getDanCount() const {
    int count = 0;
    for (const REFINERY_NODE& slot : getContents())
        count += slot.amount * getYield(slot.itemId);
    return count;
}

Furnace::Added Furnace::add(int entry) {
    if (entry < 0 || entry >= std::ssize(mList) || mList[entry].amount < 1) return Added::NoneLeft;
    REFINERY_NODE& source = mList[entry];
    if (source.index < 0) {
        const auto empty = std::ranges::find(mSlots, 0, &REFINERY_NODE::amount);
        if (empty == mSlots.end()) return Added::NoSlotFree;
        *empty = {source.itemId, 0, entry};
        source.index = static_cast<int>(empty - mSlots.begin());
    }
    --source.amount;
    ++mSlots[source.index].amount;
    return Added::Yes;
}

// The entry's index returns to -1, so its next unit looks for an empty slot again. An empty slot
// has no entry, and nothing changes.
void Furnace::takeBack(int slot) {
    const REFINERY_NODE taken = std::exchange(mSlots[slot], {});
    if (taken.index < 0) return;
    mList[taken.index].amount += taken.amount;
    mList[taken.index].index = -1;
}
