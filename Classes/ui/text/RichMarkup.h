/// The markup of the config tables: "/n" ends a line, "|" a segment, and "RRGGBB::" colours a segment.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"

struct RichSegment {
    int index;  ///< among all segments of its line, the empty ones too
    std::string text;
    engine::Rgb color;
};

/// Line by line, without the empty segments.
std::vector<std::vector<RichSegment>> parseRichMarkup(const std::string& markup, engine::Rgb defaultColor);
