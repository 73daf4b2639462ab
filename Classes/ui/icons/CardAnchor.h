/// The point by which a hero's whole card is held.
#pragma once

#include "engine/base/Geometry.h"

/// From "CARD_ACPOINT.d"; the card's middle without a row or with fewer than two numbers.
engine::Vec2 getCardAnchor(int id);
