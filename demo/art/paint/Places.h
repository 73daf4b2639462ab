/// The places where the campaign's stages are fought.
#pragma once

#include "Order.h"

namespace paint {

/// What stands in the middle of a stage's card: at= names the place, in the colours of the hour.
void paintPlace(Picture& on, const Order& order);

}  // namespace paint
