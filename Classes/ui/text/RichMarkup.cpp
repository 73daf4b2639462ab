/*
 * Splits markup into lines and these into coloured segments, in two passes of StringFormat::split.
 * A line whose segments are all empty still keeps its place in the result.
 */
#include "ui/text/RichMarkup.h"

#include "Utils/StringFormat.h"

std::vector<std::vector<RichSegment>> parseRichMarkup(const std::string& markup, engine::Rgb defaultColor) {
    std::vector<std::vector<RichSegment>> lines;
    std::vector<std::string> texts;
    StringFormat::split(texts, markup, "/n");
    for (auto& text : texts) {
        auto& line = lines.emplace_back();
        std::vector<std::string> segments;
        StringFormat::split(segments, text, "|");
        for (int i = 0; i < static_cast<int>(segments.size()); ++i) {
            const std::string& segment = segments[i];
            // Skipped segments still count in i: in "Hi||Bob", "Hi" has index 0 and "Bob" index 2.
            if (segment.empty()) continue;
            // Only the first mark divides, so "ff0000::a::b" shows "a::b" in that colour.
            size_t mark = segment.find("::");
            if (mark == segment.npos)
                line.push_back({i, segment, defaultColor});
            else
                line.push_back({i, segment.substr(mark + 2),
                                StringFormat::parseCsvStringToColor(segment.substr(0, mark))});
        }
    }
    return lines;
}
