/// The characters of a text. What isn't UTF-8, such as a character cut in half, is left out.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// Decodes UTF-8 in one pass, taking the length of a character from its first byte and dropping
// whatever is malformed without stopping.
inline std::u32string charactersOf(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        auto first = static_cast<unsigned char>(text[i++]);
        int more = first < 0x80   ? 0
                   : first < 0xc2 ? -1
                   : first < 0xe0 ? 1
                   : first < 0xf0 ? 2
                   : first < 0xf5 ? 3
                                  : -1;
        if (more < 0) continue;
        // Keeps the payload bits of the first byte: for c3 a9 that is 3, and 3 << 6 | 0x29 gives
        // e9.
        char32_t character = more == 0 ? first : first & (0x3f >> more);
        size_t end = i + more;
        // Stops before a byte that doesn't continue the character, so that byte is read afresh as
        // a first one.
        while (i < end && i < text.size() && (text[i] & 0xc0) == 0x80)
            character = character << 6 | (text[i++] & 0x3f);
        bool shortest = more < 2 || character >= (more == 2 ? 0x800u : 0x10000u);
        bool legal = shortest && character < 0x110000 && (character < 0xd800 || character > 0xdfff);
        if (i == end && legal) characters += character;
    }
    return characters;
}

}  // namespace engine
