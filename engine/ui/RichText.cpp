/*
 * Lays out texts, nodes and line breaks as placed pieces. Changes to the elements, the box or the
 * line space end in flow(), which drops the old pieces and starts anew. It takes the words from
 * gatherWords(), fills a Line with them, joins neighbours of one element into one TextBlock, and
 * lastly shifts the places up by the final height. draw() merely walks through the result. Pieces
 * point into mElements, so a change there must be followed by flow() before the next draw.
 */
#include "engine/ui/RichText.h"

#include "engine/base/Utf8.h"
#include "engine/draw/Font.h"
#include "engine/draw/LineBreak.h"
#include "engine/draw/TextBlock.h"

namespace engine {
namespace {

/// Whether no line may end between the two.
bool sticksTo(char32_t before, char32_t after) {
    // A blank or "\n" sticks to nothing, so each one becomes a word of its own, which flow() can
    // drop or obey.
    const auto isBlank = [](char32_t c) { return c == ' ' || c == '\n'; };
    return !isBlank(before) && !isBlank(after) && !mayBreakBetween(before, after);
}

/// Pieces that stay on one line: a Chinese character with its signs, a run of others, a blank, a "\n".
std::vector<std::string> wordsOf(const std::string& text) {
    std::vector<std::string> words;
    // As nothing sticks to a "\n", the first character opens a word, and words.back() below has
    // something to refer to.
    char32_t before = '\n';
    for (size_t i = 0, end; i < text.size(); i = end) {
        end = i + 1;
        // Bytes of the form 10xxxxxx continue a UTF-8 character, so `end` stops at the start of
        // the next one.
        while (end < text.size() && (text[end] & 0xC0) == 0x80)
            ++end;
        const std::u32string character = charactersOf({&text[i], end - i});
        if (character.empty()) continue;
        if (!sticksTo(before, character[0])) words.emplace_back();
        words.back().append(text, i, end - i);
        before = character[0];
    }
    return words;
}

float widthOf(const std::string& word, const TextStyle& style) {
    Font& font = Font::get(style.font);
    float width = 0;
    for (char32_t character : charactersOf(word))
        width += font.getAdvance(character) * style.size;
    return width;
}

/// A word that no line could hold may break after any of its characters.
std::vector<std::string> wordsToFit(const std::string& text, const TextStyle& style, float lineWidth) {
    std::vector<std::string> words;
    for (std::string& word : wordsOf(text)) {
        // The 0.01 forgives rounding in the sum of the advances. A line width of 0 or less means
        // no wrapping, so nothing is cut.
        if (lineWidth <= 0 || widthOf(word, style) <= lineWidth + 0.01f) {
            words.push_back(std::move(word));
            continue;
        }
        for (size_t i = 0; i < word.size(); ++i) {
            // A new entry opens at each byte that starts a character; the bytes that continue it
            // join the last entry. The test for 0 makes sure there is an entry to join.
            if (i == 0 || (word[i] & 0xC0) != 0x80) words.emplace_back();
            words.back() += word[i];
        }
    }
    return words;
}

}  // namespace

struct RichText::Element {
    enum class Kind { Text, Node, NewLine };
    Kind kind;
    std::string text;
    TextStyle style;
    Rgb color;
    Own<Node> node;
};

struct RichText::Piece {
    const Element* element;
    std::unique_ptr<TextBlock> text;
    Size size;
    Vec2 place;
};

/// Gathers the pieces of a line until it is full.
struct RichText::Line {
    std::vector<Piece>& pieces;
    float space;
    // Index of the first piece of the open line; those before it already have their height.
    size_t start = 0;
    float width = 0, height = 0;
    float widest = 0, down = 0;

    void add(Piece piece) {
        piece.place.x = width;
        width += piece.size.width;
        height = std::max(height, piece.size.height);
        pieces.push_back(std::move(piece));
    }

    /// The pieces stand on the line's lower side; `place` is counted downwards until the whole height is
    /// known.
    void end(float emptyHeight) {
        // No piece came since the last end, as between two "\n", so the caller says how high the
        // gap is.
        if (start == pieces.size()) height = emptyHeight;
        down += height;
        for (; start < pieces.size(); ++start)
            pieces[start].place.y = -down;
        down += space;
        widest = std::max(widest, width);
        width = height = 0;
    }
};

// Defined here because the header only declares Element and Piece, and destroying the vectors
// needs them complete.
RichText::RichText() = default;
RichText::~RichText() = default;

void RichText::push(Element element) {
    // May move the elements in memory, which leaves the pointers in mPieces stale until flow() has
    // rebuilt them.
    mElements.push_back(std::move(element));
    flow();
}

void RichText::pushText(const std::string& text, Rgb color, float fontSize) {
    TextStyle style;
    style.size = fontSize;
    push({Element::Kind::Text, text, style, color, nullptr});
}

void RichText::pushNode(Node* node) {
    if (!node) return;
    addChild(node);
    push({Element::Kind::Node, "", {}, {}, node});
}

void RichText::pushNewLine() {
    push({Element::Kind::NewLine, "", {}, {}, nullptr});
}

void RichText::removeAllElements() {
    for (auto& element : mElements)
        if (element.node) removeChild(element.node);
    mElements.clear();
    flow();
}

std::string RichText::getWords() const {
    std::string words;
    for (const Element& element : mElements)
        words += element.text;
    return words;
}

int RichText::getElementCount() const {
    return static_cast<int>(mElements.size());
}

void RichText::setVerticalSpace(float points) {
    mSpace = points;
    flow();
}

void RichText::setContentSize(Size box) {
    // The wish is kept apart from the resulting content size. Otherwise a width of 0 would be lost
    // after the first flow, and the next would wrap at the old width.
    mBox = box;
    flow();
}

/// What is never cut by the end of a line.
struct RichText::Word {
    const Element* element;
    std::string text;  // empty for a node
    Size size;
    bool sticks = false;  // to the word before, which stands in another element
};

std::vector<RichText::Word> RichText::gatherWords() const {
    std::vector<Word> words;
    char32_t before = ' ';
    for (auto& element : mElements) {
        if (element.kind != Element::Kind::Text) {
            const Rect box = element.node ? element.node->getBoundingBox() : Rect{};
            // flow() tells the kinds apart by this text: empty for a node, "\n" for a line break.
            words.push_back({&element, element.node ? "" : "\n", {box.width, box.height}});
            before = ' ';
            continue;
        }
        const float height = Font::get(element.style.font).getLineHeight() * element.style.size;
        const std::u32string characters = charactersOf(element.text);
        // A comma that opens this text may belong to the word that closed the one before, though
        // the two differ in colour. Only the first word can stick this way, so the flag is cleared
        // once used.
        bool sticks = !characters.empty() && sticksTo(before, characters[0]);
        for (auto& word : wordsToFit(element.text, element.style, mBox.width)) {
            const float width = word == "\n" ? 0 : widthOf(word, element.style);
            words.push_back({&element, std::move(word), {width, height}, std::exchange(sticks, false)});
        }
        // An empty text leaves `before` alone, so the words around it can still stick together.
        if (!characters.empty()) before = characters.back();
    }
    return words;
}

void RichText::flow() {
    mPieces.clear();
    Line line{mPieces, mSpace};
    float lineHeight = 0;
    // Neighbours from one element are written as one piece.
    Word written{};
    auto write = [&] {
        if (!written.element || written.text.empty()) return;
        auto block = std::make_unique<TextBlock>();
        block->set(written.text, written.element->style);
        line.add({written.element, std::move(block), written.size, {}});
        written = {};
    };

    const std::vector<Word> words = gatherWords();
    for (size_t i = 0; i < words.size(); ++i) {
        const Word& word = words[i];
        float width = word.size.width;
        // A word counts with all that sticks to it, so that they go to the next line together.
        for (size_t next = i + 1; next < words.size() && words[next].sticks; ++next)
            width += words[next].size.width;
        // Together they fit on no line, so keeping them together is given up and the word counts
        // alone.
        if (mBox.width > 0 && width > mBox.width) width = word.size.width;
        const float taken = line.width + written.size.width;
        // In a box of 100 with 70 taken, a word of 30 still fits and one of 40 doesn't. On an
        // empty line even a word that is too wide is placed, since another line wouldn't help.
        const bool full = mBox.width > 0 && taken > 0 && taken + width > mBox.width + 0.01f;
        if (word.element->kind == Element::Kind::Text) lineHeight = word.size.height;
        if (full || word.text == "\n") {
            // What is gathered still belongs to the line that ends, so it must be written first.
            write();
            line.end(lineHeight);
            // A blank that falls on the break is dropped, or the next line would start with a gap.
            if (word.text == "\n" || word.text == " ") continue;
        }
        if (word.element != written.element) write();
        if (word.text.empty()) {
            line.add({word.element, nullptr, word.size, {}});
            continue;
        }
        written.element = word.element;
        written.text += word.text;
        written.size = {written.size.width + word.size.width, word.size.height};
    }
    write();
    // The last line has no break to end it. After a closing "\n" it is empty and gets the height
    // of the latest text.
    line.end(mElements.empty() ? 0 : lineHeight);

    mTextHeight = line.down - mSpace;
    Size size{mBox.width > 0 ? mBox.width : line.widest, mBox.height > 0 ? mBox.height : mTextHeight};
    // The class's own setContentSize() would overwrite mBox and call flow() again without end.
    Node::setContentSize(size);
    for (auto& piece : mPieces) {
        // Places were counted down from 0 at the top. With a height of 55, those at -20 and -55
        // come to 35 and 0, measured from the lower edge.
        piece.place.y += size.height;
        if (Node* node = piece.element->node) {
            Rect box = node->getBoundingBox();
            // Moves the node by what its bounding box is off, so its anchor and scale needn't be
            // known here.
            node->setPosition(node->getPosition() + piece.place - Vec2{box.x, box.y});
        }
    }
}

void RichText::draw(Renderer& renderer, const Transform& world, Tint tint) {
    for (auto& piece : mPieces) {
        if (!piece.text) continue;  // nodes draw themselves
        Transform place;
        place.tx = piece.place.x;
        place.ty = piece.place.y;
        piece.text->draw(renderer, world * place, tint.times(piece.element->color, 255), isGrey());
    }
}

void RichText::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    auto& rich = static_cast<const RichText&>(other);
    mBox = rich.mBox;
    mSpace = rich.mSpace;
    for (auto& element : rich.mElements)
        if (!element.node) mElements.push_back(element);  // nodes can't be cloned
    flow();
}

}  // namespace engine
