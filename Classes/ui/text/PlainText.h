/// Shows what other players wrote as text and nothing else: whatever it holds, it stays within the width that it is given.
#pragma once

#include <string>
#include <string_view>

namespace engine {
class Text;
class Widget;
}  // namespace engine

/// One line of at most so many characters, the last of them "…" when it was cut. What isn't UTF-8 is left out,
/// a line break or another control becomes a blank, and what the game's font can't show a "?".
std::string plainText(std::string_view text, size_t maxCharacters);
/// The same for a part of a rich text: the signs of the markup become their full-width twins.
std::string plainForMarkup(std::string_view text, size_t maxCharacters);

/// One line that gets no wider than this.
void setPlainText(engine::Text* label, std::string_view text, float width);
void setPlainText(engine::Widget* root, const std::string& name, std::string_view text, float width);
/// For a label that has a size of its own: it wraps, and keeps to that.
void setPlainParagraph(engine::Widget* root, const std::string& name, std::string_view text);
