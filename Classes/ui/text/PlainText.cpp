/*
 * Cleans text for display: it is decoded into characters, cut to a length, stripped of what can't
 * be shown and encoded again as UTF-8. The setters for labels all go through plainText with one
 * common limit.
 */
#include "ui/text/PlainText.h"

#include "engine/base/Utf8.h"
#include "engine/draw/Font.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace {

constexpr size_t kMostInALabel = 400;

bool isControl(char32_t character) {
    return character < ' ' || (character >= 0x7f && character < 0xa0) || character == 0x2028 ||
           character == 0x2029;
}

// Encodes one character as UTF-8, where more is the number of bytes after the first. For "…",
// U+2026, it is 2, and the bytes are e2, 80 and a6.
void append(std::string& text, char32_t character) {
    const int more = (character >= 0x80) + (character >= 0x800) + (character >= 0x10000);
    constexpr unsigned char kFirstByte[] = {0, 0xc0, 0xe0, 0xf0};
    text += static_cast<char>(kFirstByte[more] | character >> (6 * more));
    for (int i = more - 1; i >= 0; --i)
        text += static_cast<char>(0x80 | (character >> (6 * i) & 0x3f));
}

}  // namespace

std::string plainText(std::string_view text, size_t maxCharacters) {
    std::u32string characters = charactersOf(text);
    // Counts characters, not bytes. With a limit of 5 "abcdefg" becomes "abcd…", and with 0
    // nothing is left that could take the mark.
    if (characters.size() > maxCharacters) {
        characters.resize(maxCharacters);
        if (!characters.empty()) characters.back() = U'…';
    }
    const Font& font = Font::get(TextStyle().font);
    std::string plain;
    for (char32_t character : characters)
        append(plain, isControl(character) ? U' ' : font.hasGlyph(character) ? character : U'?');
    return plain;
}

std::string plainForMarkup(std::string_view text, size_t maxCharacters) {
    // The full-width forms lie at one fixed distance from ASCII, so the same sum serves all three
    // signs. Single slashes and colons are replaced too, since the text next to them could
    // complete a "/n" or "::".
    constexpr char32_t kToFullWidth = U'｜' - U'|';
    std::string plain;
    for (char32_t character : charactersOf(plainText(text, maxCharacters))) {
        const bool isMarkup = character == '|' || character == '/' || character == ':';
        append(plain, isMarkup ? character + kToFullWidth : character);
    }
    return plain;
}

void setPlainText(Text* label, std::string_view text, float width) {
    label->setMaxWidth(width);
    label->setString(plainText(text, kMostInALabel));
}

void setPlainText(Widget* root, const std::string& name, std::string_view text, float width) {
    setPlainText(root->need<Text>(name), text, width);
}

void setPlainParagraph(Widget* root, const std::string& name, std::string_view text) {
    root->need<Text>(name)->setString(plainText(text, kMostInALabel));
}
