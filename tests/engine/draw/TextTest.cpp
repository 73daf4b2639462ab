// Texts: their measures, their lines and what is drawn of them.
#include "engine/base/Utf8.h"
#include "engine/draw/Font.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextBlock.h"
#include "engine/ui/Text.h"
#include "support/DrawnStage.h"

using namespace engine;

namespace {

// A new block for each call, so no earlier text or style can affect the measure.
Size sizeOf(const std::string& text, const TextStyle& style = {}) {
    TextBlock block;
    block.set(text, style);
    return block.getSize();
}

TEST(Utf8, LeavesOutWhatIsNoCharacter) {
    // The cases are plain text, a character cut short, stray continuation bytes, a lead byte
    // followed by another lead, and a sign of four bytes. The last one joins an overlong form, a
    // surrogate and 0xff. Only the bad bytes may go; good characters after them must survive.
    struct {
        const char* text;
        std::u32string characters;
    } cases[] = {
        {"a体力", U"a体力"},
        {"体\xe5\x8a", U"体"},
        {"\x8a\x9b体", U"体"},
        {"\xe5体", U"体"},
        {"\xf0\x9f\x98\x80", U"\U0001F600"},
        {"\xc0\xaf\xed\xa0\x80\xff!", U"!"},
    };
    for (auto& [text, characters] : cases)
        EXPECT_TRUE(charactersOf(text) == characters) << text;
}

TEST(TextTest, MeasuresAtOnce) {
    Size one = sizeOf("体");
    // The default size is 20, and a Chinese character is as wide as the text is high.
    EXPECT_NEAR(one.width, 20, 1);
    EXPECT_NEAR(sizeOf("体力不足").width, 4 * one.width, 0.01);
    EXPECT_NEAR(sizeOf("体", {.size = 40}).width, 2 * one.width, 0.01);
    EXPECT_EQ(sizeOf("体\xe5\x8a"), one);
    EXPECT_EQ(sizeOf("").width, 0);
    EXPECT_NEAR(sizeOf("体\n力").height, 2 * one.height, 0.01);
    // A box sets the size outright, however little the text fills.
    EXPECT_EQ(sizeOf("体", {.box = {100, 50}}), (Size{100, 50}));
}

TEST(TextTest, WrapsBetweenChineseCharactersAndLatinWords) {
    // Lines are counted by height, as multiples of a single line; a box of height 0 leaves the
    // height free.
    float line = sizeOf("体").height;
    struct {
        const char* text;
        float width;
        int lines;
    } cases[] = {
        {"体力不足", 80, 1}, {"体力不足", 79, 2}, {"体力不足", 41, 2},    {"体力不足", 5, 4},
        {"ok ok", 30, 2},    {"ok体ok体", 30, 4}, {"i i i      ", 30, 1}, {"wwwwwwwwwwwwwwww", 100, 3},
        {"体\n\n力", 80, 3},
    };
    // Four characters of 20 just fit 80 and need a second line at 79. In a width of 5 each gets
    // its own line, since at least one must go on it. Spaces at the end take no room, a word too
    // long for a line is broken within, and an empty line counts.
    for (auto& [text, width, lines] : cases)
        EXPECT_NEAR(sizeOf(text, {.box = {width, 0}}).height, lines * line, 0.1) << text << " in " << width;
}

TEST(TextTest, NoSignStandsAloneAtTheStartOrTheEndOfALine) {
    TextBlock block;
    const std::pair<const char*, int> cases[] = {// four characters a line; how many the longest one has
                                                 {"体力不足。", 3}, {"体力不足", 4},     {"体力不《足》", 3},
                                                 {"体力？！", 4},   {"体力不足？！", 3}, {"体力不（足", 3},
                                                 {"体力不足,好", 3}};
    // Four fit, so the full stop of the first text would open line two alone. The character before
    // it goes down as well, leaving three. An opening bracket is likewise not left at the end.
    for (auto& [text, longest] : cases) {
        block.set(text, {.box = {80, 0}});
        // The tolerance of 4 is far below the 20 of one character, so the counts can't be
        // confused.
        EXPECT_NEAR(block.getWritten().width, 20 * longest, 4) << text;
    }
}

TEST(TextTest, KeepsToItsWidthAndTellsWhenItHadToBeCut) {
    const std::string name = "一二三四五六七八九十";
    struct {
        std::string text;
        TextStyle style;
        bool isSmaller, isCut;
    } cases[] = {
        {name, {.maxWidth = 200}, false, false},        {name, {.maxWidth = 160}, true, false},
        {name, {.maxWidth = 100}, true, true},          {name, {.box = {100, 48}}, false, false},
        {name + name, {.box = {120, 60}}, true, false}, {name + name + name, {.box = {100, 48}}, true, true},
        {name, {.box = {200, 10}}, false, false},
    };
    // Ten characters are 200 wide. A limit of 160 is met by shrinking, but 100 would take half the
    // size, which is further than the text may shrink, so it is cut. In a box it wraps first: two
    // lines of five fit 100 by 48 at full size.
    for (auto& [text, style, isSmaller, isCut] : cases) {
        TextBlock block;
        block.set(text, style);
        // Each case sets just one of the two widths, so their sum is the limit in force.
        const std::string where = text + " in " + std::to_string(style.maxWidth + style.box.width);
        EXPECT_EQ(block.isCut(), isCut) << where;
        EXPECT_LE(block.getWritten().width, style.maxWidth + style.box.width) << where;
        // A box lower than one line can't be kept to and leaves the text as it is.
        if (style.box.height > 20) EXPECT_LE(block.getWritten().height, style.box.height * 1.2f) << where;
        const float lineHeight = sizeOf("一").height;
        // At full size the height is a whole number of lines, so a remainder means that the text
        // was shrunk. The 0.01 keeps a height that is rounded slightly down from leaving nearly a
        // whole line as remainder.
        EXPECT_EQ(std::fmod(block.getWritten().height + 0.01f, lineHeight) > 0.1f, isSmaller) << where;
    }
}

class DrawnText : public DrawnStage {
protected:
    Label* addLabel(const std::string& text, float size, Vec2 place) {
        auto* label = engine::create<Label>();
        label->block.set(text, {.size = size});
        label->setPosition(place);
        scene->addChild(label);
        return label;
    }

    /// How much light there is in a rectangle of the stage: different for any two texts.
    int lightIn(Rect area) {
        // Pixels are read from the last frame, so one is drawn first to take in changes just made.
        director.frame();
        int light = 0;
        // Samples are taken at pixel centres. Columns weigh 1 to 7 in turn, so the same strokes at
        // another place give another sum.
        for (float y = area.y + 0.5f; y < area.top(); ++y)
            for (float x = area.x + 0.5f; x < area.right(); ++x)
                light += director.getView()->getPixel({x, y}).r * (1 + int(x) % 7);
        return light;
    }
};

TEST_F(DrawnText, AllTextsOfAScreenGoOutTogether) {
    // Five sizes and many different digits: one call is possible only if all of these glyphs share
    // a sheet.
    for (int i = 0; i < 200; ++i)
        addLabel("攻击力" + std::to_string(i * 7919), 16 + i % 5 * 2,
                 {float(i % 10) * 120, float(i / 10) * 30});
    director.frame();
    EXPECT_EQ(drawCalls(), 1);
}

TEST_F(DrawnText, AnOutlineFollowsItsTextAndItsClonesInOneCall) {
    // Black writing: all the light is the outline's.
    auto* text = Text::create();
    text->setTextColor({0, 0, 0});
    text->setPosition(100, 100);
    text->setString("7");
    scene->addChild(text);
    const Rect area{60, 80, 80, 40};
    const int bare = lightIn(area);
    text->setOutline({255, 0, 0}, 2);
    const int seven = lightIn(area);
    EXPECT_GT(seven, bare);
    EXPECT_EQ(drawCalls(), 1);
    text->setString("100");
    EXPECT_GT(lightIn(area), seven);

    // The original leaves the stage, so the light is the copy's alone. To equal `seven` it must
    // have taken over outline, colours and place, and must rebuild its outline for the new string.
    auto* copy = static_cast<Text*>(text->clone());
    text->removeFromParent();
    scene->addChild(copy);
    copy->setString("7");
    EXPECT_EQ(lightIn(area), seven);
}

TEST(TextTest, NoNumberIsCut) {
    TextBlock block;
    // A number that lost digits would read as another one, so it is made as small as the width
    // demands.
    block.set("1234567890", {.maxWidth = 55});
    EXPECT_FALSE(block.isCut());
    EXPECT_LE(block.getWritten().width, 55);
}

TEST_F(DrawnText, NothingShowsBetweenALetterAndItsRim) {
    auto* text = Text::create();
    text->setPosition(100, 100);
    text->setFontSize(18);
    text->setString("一");
    scene->addChild(text);
    for (float width : {1, 2, 3, 5}) {
        text->setOutline(kWhite, width);
        director.frame();
        // A column through the middle of this flat stroke crosses rim, letter and rim. `first` is
        // set at the first bright row only, while `light` counts them all.
        int first = 0, last = 0, light = 0;
        for (int y = 80; y < 120; ++y) {
            if (director.getView()->getPixel({100.5f, float(y) + 0.5f}).r < 128) continue;
            first = light++ ? first : y;
            last = y;
        }
        EXPECT_GE(light, 2 * width) << width;
        // Rows 98 to 103, say, would be 103 - 98 + 1 = 6. A smaller count means a dark gap between
        // letter and rim.
        EXPECT_EQ(light, last - first + 1) << width;
    }
}

TEST_F(DrawnText, EverChangingTextsReuseTheirSpace) {
    addLabel("胜", 30, {10, 10});
    auto* changing = addLabel("", 60, {100, 100});
    int before = lightIn({10, 10, 30, 30});
    EXPECT_GT(before, 0);
    int sheet = Font::getSheetNumber();
    // Each round asks for 40 characters not seen before, until the glyphs have forced three new
    // sheets. The bound on `c` ends the loop if that never happens, and the check below then
    // fails.
    for (char32_t c = 0x4e00; Font::getSheetNumber() < sheet + 3 && c < 0x9000; c += 40) {
        std::string text;
        // Characters of this range take three bytes in UTF-8: 0x4e00 becomes e4 b8 80.
        for (char32_t k = c; k < c + 40; ++k)
            text += {char(0xe0 | k >> 12), char(0x80 | (k >> 6 & 63)), char(0x80 | (k & 63))};
        changing->block.set(text, {.size = 60});
        director.frame();
    }
    EXPECT_EQ(Font::getSheetNumber(), sheet + 3);
    // New sheets must replace old ones rather than grow without end.
    EXPECT_LE(Font::getSheet()->getSize().width, 2048);
    EXPECT_EQ(lightIn({10, 10, 30, 30}), before) << "the old text is drawn anew on the new sheet";
}

}  // namespace
