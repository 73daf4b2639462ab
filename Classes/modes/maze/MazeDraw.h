/// What the next card of a treasure box costs.
#pragma once

class RowData;

struct MazeDraw {
    enum Kind { Free, Paid, None };

    /// After so many cards of a box of "MAZ_BOX.d". A box without a row, or without a price, has no more.
    static MazeDraw after(int drawsUsed, const RowData* box);

    Kind kind = None;
    int freeLeft = 0;
    int price = 0;  ///< in gold
    bool operator==(const MazeDraw&) const = default;
};
