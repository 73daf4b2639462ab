/// The sign that stands on an icon, a button or a card.
#pragma once

#include "Order.h"

namespace paint {

/// What glyph= names, in a square: a look such as "sword", told more by the order's other words, or a colour
/// glyph.
Picture sign(const Order& order, int size, const std::string& usual = "✨");

}  // namespace paint
