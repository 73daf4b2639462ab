/*
 * Pins down the exact results of the text helpers: lists and maps from delimited strings, numbers
 * and time spans as text, Chinese numerals, text widths and character checks. Odd input such as
 * empty items, negative numbers and broken UTF-8 is covered too, so a change in how it is treated
 * shows up here.
 */
#include "Utils/StringFormat.h"

#include <gtest/gtest.h>

namespace {

using Ints = std::vector<int>;

TEST(StringFormat, parsesLists) {
    // An empty item ends the list, so "1||2" gives only 1. A lone "-1" stands for an empty list,
    // but with more items it is a number, and "x" reads as 0.
    const std::pair<const char*, Ints> cases[] = {
        {"1|2|3", {1, 2, 3}}, {"1||2", {1}}, {"|1", {}}, {"1|", {1}}, {"", {}}, {"-1", {}}, {"-1|x", {-1, 0}},
    };
    for (const auto& [text, expected] : cases) {
        Ints numbers;
        StringFormat::parseCsvStringVec(text, numbers);
        EXPECT_EQ(numbers, expected) << text;
    }
    Ints numbers{9};
    // Unlike above, a lone "-1" is kept as a number here.
    StringFormat::parseCsvStringVecByDu("-1", numbers);
    StringFormat::parseCsvStringVecBySemi("4; 5", numbers);
    EXPECT_EQ(numbers, (Ints{9, -1, 4, 5})) << "items are appended";

    std::map<int, int> map;
    // The first value of a key wins, so 10 keeps 2, and an item without a comma is its own value.
    StringFormat::parseCsvStringMap("10,2|20,4|10,3|7", map);
    EXPECT_EQ(map, (std::map<int, int>{{7, 7}, {10, 2}, {20, 4}}));

    std::vector<Ints> groups;
    // Inside a group an empty item counts as 0 and doesn't end it.
    StringFormat::parseCsvStringVec("10,2|20,,4", groups);
    EXPECT_EQ(groups, (std::vector<Ints>{{10, 2}, {20, 0, 4}}));

    std::vector<float> floats;
    StringFormat::parseCsvFloatVec("0.5|-2", floats);
    EXPECT_EQ(floats, (std::vector<float>{0.5f, -2}));

    std::vector<std::string> texts;
    StringFormat::parseCsvStringVec("a;b;;c", texts, ';');
    // The separator is matched as a whole, "/n", and the empty piece between two of them is kept.
    // Empty text gives one empty piece.
    StringFormat::split(texts, "x/n/ny", "/n");
    StringFormat::split(texts, "", ",");
    EXPECT_EQ(texts, (std::vector<std::string>{"a", "b", "x", "", "y", ""}));
}

TEST(StringFormat, writesNumbersAndSpans) {
    EXPECT_EQ(StringFormat::intToStr(-5), "-5");
    EXPECT_EQ(StringFormat::floatToStr(2.5f), "2.50");
    EXPECT_EQ(StringFormat::formatNumber(99999, false), "99999");
    // 万 is ten thousand. Without the flag the short form starts at 100000; with it, 150000 is
    // still written out.
    EXPECT_EQ(StringFormat::formatNumber(100000, false), "10万");
    EXPECT_EQ(StringFormat::formatNumber(150000, true), "150000");
    EXPECT_EQ(StringFormat::formatNumber(1000000, true), "100万");
    EXPECT_EQ(StringFormat::convertSecToFormatTime(65), "0小时1分5秒");
    // One day plus 3661 seconds, which is an hour, a minute and a second. Days appear only when
    // there are some, hours even at zero.
    EXPECT_EQ(StringFormat::convertSecToFormatTime(86400 + 3661), "1天1小时1分1秒");
    EXPECT_EQ(StringFormat::convertSecToFormatTime(-5), "0小时0分0秒");
    EXPECT_EQ(StringFormat::getDigit(0), 0);
    // The sign doesn't count as a digit.
    EXPECT_EQ(StringFormat::getDigit(-45), 2);
}

TEST(StringFormat, writesChineseNumerals) {
    // Ten alone is 十, but within 12 it gets its 一.
    const std::pair<int, const char*> cases[] = {{0, ""},
                                                 {3, "三"},
                                                 {10, "十"},
                                                 {12, "一十二"},
                                                 {20, "二十零"},
                                                 {105, "一百零十五"},
                                                 {2000, "二千零百零十零"}};
    for (auto [number, text] : cases)
        EXPECT_EQ(StringFormat::intNumChangeToCh(number), text);
    EXPECT_EQ(StringFormat::longNumChangeToCh(12345), "一万二千三百四十五");
}

TEST(StringFormat, measuresTexts) {
    // ASCII counts one and a Chinese character two: 3 + 2 * 2 = 7. In the next case the emoji's
    // four bytes take two steps of two, so 1 + 4 = 5.
    EXPECT_EQ(StringFormat::getStringLenth("abc中文"), 7);
    EXPECT_EQ(StringFormat::getStringLenth("a\xF0\x9F\x98\x80"), 5) << "four bytes, read in steps of three";
    EXPECT_EQ(StringFormat::getStringLenth("a\xC3"), 3) << "a character cut off";
}

TEST(StringFormat, checksCharacters) {
    EXPECT_TRUE(StringFormat::machString("张飞Z9"));
    // The first byte announces a three-byte character, but plain ASCII follows.
    EXPECT_FALSE(StringFormat::machString("\xE5!!"));
    for (const char* text : {"", "张 飞", "a_b", "。", "\xF0\x9F\x98\x80", "张\xE4"})
        EXPECT_FALSE(StringFormat::machString(text)) << text;
    EXPECT_TRUE(StringFormat::machGroupId("0123"));
    EXPECT_FALSE(StringFormat::machGroupId("12a"));
    EXPECT_TRUE(StringFormat::machString_E_N_UNDERLINE("a_Z9"));
    EXPECT_FALSE(StringFormat::machString_E_N_UNDERLINE("a-b"));
    EXPECT_EQ(StringFormat::hex2dec("FFc13B"), 0xFFC13B);
    // Read in pairs: FF is 255, C1 is 193 and 3B is 59.
    EXPECT_EQ(StringFormat::parseCsvStringToColor("FFC13B"), (engine::Rgb{255, 193, 59}));
    EXPECT_EQ(StringFormat::c2i('G'), -1);
    EXPECT_EQ(StringFormat::c2i('g'), 16);
}

}  // namespace
