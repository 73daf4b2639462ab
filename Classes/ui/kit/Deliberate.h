/// What costs something or can't be undone is had only by who means it: screens and prices change under a finger that
/// taps on.
#pragma once

#include <functional>
#include <vector>

namespace engine {
class Widget;
}

/// What a tap on a button gets the player now.
struct Offer {
    Offer(int price = 0, int what = 0) : price(price), what(what) {}
    int price;  ///< below 0 while nothing can be had, such as before the last draw was seen
    /// Another number for other goods, or for another kind of payment. Buttons that give the same one, but 0, and the
    /// same price offer the same.
    int what;
    bool operator==(const Offer&) const = default;
};

/// A price that has risen is read for half a second first. What has come to lie under a finger that taps on waits until
/// that has rested for half a second, unless the player has had it before. And nothing is taken from an account that may
/// not be the player's any more: the tap has it loaded anew, and he decides again by what he sees then.
///
/// The rules of `engine/input/TouchDispatcher.h` come first: a tap on what has only just come into sight, or the second
/// of a double click on what isn't made for repeating, never gets here.
///
/// Buttons that take turns at one place are named together. When another thing has come to lie there, call it again.
void setDeliberate(const std::vector<engine::Widget*>& buttons, std::function<Offer()> getOffer = nullptr);
