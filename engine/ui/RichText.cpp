#include "engine/ui/RichText.h"

#include "engine/base/Utf8.h"
#include "engine/draw/Font.h"
#include "engine/draw/TextBlock.h"

namespace engine {
namespace {

/// Pieces that stay on one line: a Chinese character, a run of others, a blank, a "\n".
std::vector<std::string> wordsOf(const std::string& text) {
    std::vector<std::string> words;
    bool open = false;  // the last word goes on
    for (size_t i = 0; i < text.size();) {
        size_t end = i + 1;
        while (end < text.size() && (text[end] & 0xC0) == 0x80)
            ++end;
        bool wide = end - i >= 3;
        bool blank = text[i] == ' ' || text[i] == '\n';
        if (!open || wide || blank) words.emplace_back();
        words.back().append(text, i, end - i);
        open = !wide && !blank;
        i = end;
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
        if (lineWidth <= 0 || widthOf(word, style) <= lineWidth + 0.01f) {
            words.push_back(std::move(word));
            continue;
        }
        for (size_t i = 0; i < word.size(); ++i) {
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
        if (start == pieces.size()) height = emptyHeight;
        down += height;
        for (; start < pieces.size(); ++start)
            pieces[start].place.y = -down;
        down += space;
        widest = std::max(widest, width);
        width = height = 0;
    }
};

RichText::RichText() = default;
RichText::~RichText() = default;

void RichText::push(Element element) {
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
    mBox = box;
    flow();
}

void RichText::flow() {
    mPieces.clear();
    Line line{mPieces, mSpace};
    float lineHeight = 0;
    auto fits = [&](float width) { return mBox.width <= 0 || line.width + width <= mBox.width + 0.01f; };

    for (auto& element : mElements) {
        if (element.kind == Element::Kind::NewLine) {
            line.end(lineHeight);
            continue;
        }
        if (element.kind == Element::Kind::Node) {
            Rect box = element.node->getBoundingBox();
            if (!fits(box.width) && line.width > 0) line.end(lineHeight);
            line.add({&element, nullptr, {box.width, box.height}, {}});
            continue;
        }
        Font& font = Font::get(element.style.font);
        lineHeight = font.getLineHeight() * element.style.size;
        // The text is cut into words; those that fit on the line together are written as one piece.
        std::string written;
        float width = 0;
        auto write = [&] {
            if (written.empty()) return;
            auto block = std::make_unique<TextBlock>();
            block->set(written, element.style);
            line.add({&element, std::move(block), {width, lineHeight}, {}});
            written.clear();
            width = 0;
        };
        for (auto& word : wordsToFit(element.text, element.style, mBox.width)) {
            const float wordWidth = widthOf(word, element.style);
            if (word == "\n" || (!fits(width + wordWidth) && line.width + width > 0)) {
                write();
                line.end(lineHeight);
                if (word == "\n" || word == " ") continue;
            }
            written += word;
            width += wordWidth;
        }
        write();
    }
    line.end(mElements.empty() ? 0 : lineHeight);

    mTextHeight = line.down - mSpace;
    Size size{mBox.width > 0 ? mBox.width : line.widest, mBox.height > 0 ? mBox.height : mTextHeight};
    Node::setContentSize(size);
    for (auto& piece : mPieces) {
        piece.place.y += size.height;
        if (Node* node = piece.element->node) {
            Rect box = node->getBoundingBox();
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
