/// Which of the eight fate slots are open: the first four by the protagonist's level, the others by VIP level.
#pragma once

struct FateSlots {
    static constexpr int kOfAKind = 4;
    static constexpr int kCount = 2 * kOfAKind;

    /// As the player stands now.
    static FateSlots current();

    int byLevel = 0;
    int byVip = 0;

    // The slots count from 0.
    static bool isVip(int slot) { return slot >= kOfAKind; }
    bool isOpen(int slot) const { return isVip(slot) ? slot - kOfAKind < byVip : slot < byLevel; }
    int countOpen() const { return byLevel + byVip; }
};
