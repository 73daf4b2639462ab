/// What the backpack has for one type of furnace, and how much of it lies in the six slots.
#pragma once

#include <array>
#include <vector>

enum FURNACE_TYPE : int {
    FURNACE_BAGUA = 0,    ///< melts materials
    FURNACE_JIUGONG = 1,  ///< melts heroes' chips
};

/// An entry of the list, or a slot.
struct REFINERY_NODE {
    int itemId = 0;
    int amount = 0;
    int index = -1;  ///< of an entry, the slot that holds some of it; of a slot, its entry; or -1
};

class Furnace {
public:
    static constexpr int kSlots = 6;
    enum class Added { Yes, NoneLeft, NoSlotFree };

    /// Empties the slots, and counts the backpack anew. What was listed keeps its place, even when none is
    /// left: a finger may be on its way there.
    void load(FURNACE_TYPE type);

    const std::vector<REFINERY_NODE>& getList() const { return mList; }
    const std::array<REFINERY_NODE, kSlots>& getSlots() const { return mSlots; }
    /// The slots that are filled, in their order.
    std::vector<REFINERY_NODE> getContents() const;
    /// The pills that melting them promises.
    int getDanCount() const;

    /// Moves one unit of an entry into its slot, or into the first empty one.
    Added add(int entry);
    /// Gives all of a slot back to its entry.
    void takeBack(int slot);

private:
    std::vector<REFINERY_NODE> mList;
    std::array<REFINERY_NODE, kSlots> mSlots;
};
