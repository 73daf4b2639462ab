/// What the tours and tests of the card draws do alike.
#pragma once

#include "player/Tour.h"

/// Watches the cards turn until the one in this slot lies open, and taps every hero's show away.
inline void watchCards(Tour& tour, const std::string& lastSlot, Tour::Where where = Tour::Where::current()) {
    tour.pass(0.5f);  // the cards of the draw before are gone
    for (;;) {
        tour.expectThat(
            "a hero's show, or the last card",
            [&] {
                return tour.sees("Img_jixu") ||
                       (tour.sees(lastSlot + "/UICardPrize") && !tour.sees("Pnl_hero/UICardHead"));
            },
            where);
        if (!tour.sees("Img_jixu")) return tour.pass(0.2f);
        tour.tapEmptySpace();
        tour.pass(0.05f);
    }
}
