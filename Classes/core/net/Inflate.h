/// Unpacks the bodies that the game server sends.
#pragma once

#include <string>
#include <string_view>

/// The text of a zlib or gzip stream; "" for one that is broken, cut off, or larger than any honest reply.
std::string inflateText(std::string_view packed);
