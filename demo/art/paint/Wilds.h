/// The places that nobody built: woods, caves and gorges.
#pragma once

#include <span>

#include "Site.h"

namespace paint {

std::span<const Place> wildPlaces();

}  // namespace paint
