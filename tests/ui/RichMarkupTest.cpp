/*
 * Cuts marked-up text into lines of coloured segments and checks how two widgets lay them out. The
 * parser is tested alone, through a compact spelling of its result; the widgets are then given
 * similar markup, one keeping the lines apart and the other putting all segments in a single row.
 */
#include "ui/text/RichMarkup.h"

#include "engine/ui/Text.h"
#include "support/WidgetFixture.h"
#include "ui/text/SimpleRichText.h"
#include "ui/text/SuperRichText.h"

using engine::Rgb;

namespace {

constexpr Rgb kWhite{255, 255, 255}, kGreen{0, 255, 0};

std::string describe(const std::string& markup) {
    std::string out;
    for (auto& line : parseRichMarkup(markup, kWhite)) {
        for (auto& segment : line)
            out += std::to_string(segment.index) +
                   (segment.color == kWhite   ? "w"
                    : segment.color == kGreen ? "g"
                                              : "?") +
                   segment.text + " ";
        out += "/";
    }
    return out;
}

TEST(RichMarkup, IsCutIntoLinesAndColouredSegments) {
    // A bar separates segments, "/n" ends a line, and a colour stands before "::". The index
    // starts anew on each line, so Z is 0 again.
    EXPECT_EQ(describe("X|00FF00::Y/nZ"), "0wX 1gY /0wZ /");
    // Empty pieces yield no segment but still count, so X keeps index 2.
    EXPECT_EQ(describe("||X||"), "2wX /");
    EXPECT_EQ(describe("00FF00::/n/n"), "0g ///") << "a coloured segment may be empty";
    // Only the first "::" splits off a colour; later ones belong to the text.
    EXPECT_EQ(describe("00ff00::a::b"), "0ga::b /");
    EXPECT_EQ(describe("no colour::text").substr(0, 6), "0?text");
}

class RichMarkupWidgets : public WidgetFixture {};

TEST_F(RichMarkupWidgets, SimpleOneKeepsLinesAndItsTextForAnEmptyOne) {
    auto* text = SimpleRichText::create();
    text->setString("X|00FF00::Y/nZ", 20, kWhite);
    // X, Y, the line break and Z.
    EXPECT_EQ(text->getElementCount(), 4);
    float two = text->getContentSize().height;
    text->setString("", 20, kWhite);
    // An empty string is ignored and doesn't clear the widget.
    EXPECT_EQ(text->getElementCount(), 4);
    text->setString("W", 20, kWhite);
    EXPECT_EQ(text->getElementCount(), 1);
    EXPECT_FLOAT_EQ(text->getContentSize().height, two / 2);
}

TEST_F(RichMarkupWidgets, SuperOneStandsInOneRow) {
    auto* text = SuperRichText::create();
    text->setContentSize({300, 40});
    text->setString("X/n00FF00::Y", 20, kWhite);
    text->setStroke({0, 0, 0}, 2);
    auto& labels = text->getChildren();
    ASSERT_EQ(labels.size(), 2u);
    // Labels are centred on half the height of 40, each starting where the one before ends. The
    // "/n" adds no row.
    EXPECT_EQ(labels[0]->getPosition(), (engine::Vec2{0, 20}));
    EXPECT_EQ(labels[1]->getPosition(), (engine::Vec2{labels[0]->getContentSize().width, 20}));
    EXPECT_EQ(dynamic_cast<engine::Text&>(*labels[1]).getOutlineWidth(), 2);
    text->setString("W", 20, kWhite);
    EXPECT_EQ(text->getChildren().size(), 1u);
}

}  // namespace
