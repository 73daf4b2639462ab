/// Where a line of text may end: between words, and between any two Chinese characters, as long as no "。" begins
/// a line and no "《" ends one.
#pragma once

#include <string_view>

namespace engine {

/// Chinese characters, kana, hangul and full-width signs.
inline bool isWide(char32_t c) {
    return c >= 0x2e80 || (c >= 0x1100 && c < 0x1200);
}

inline bool mayBreakBetween(char32_t before, char32_t after) {
    constexpr std::u32string_view kBeginNone = U"。，、；：？！．）】》」』〉〕”’…—～·％,.;:?!)]}%";
    constexpr std::u32string_view kEndNone = U"（【《「『〈〔“‘([{";
    if (before == ' ') return true;
    return (isWide(before) || isWide(after)) && kBeginNone.find(after) == kBeginNone.npos &&
           kEndNone.find(before) == kEndNone.npos;
}

}  // namespace engine
