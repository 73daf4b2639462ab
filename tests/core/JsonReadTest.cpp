/*
 * Feeds the JSON helpers with values of the wrong type, numbers out of range and broken text.
 * Reading must give a usable value instead of an exception, and a failed parse must leave a null
 * root.
 */
#include "core/JsonRead.h"

#include <gtest/gtest.h>

#include <climits>

namespace {

Json::Value parsed(const std::string& text) {
    Json::Value root;
    EXPECT_TRUE(json::parse(text, root)) << text;
    return root;
}

TEST(JsonRead, convertsAsTheLibraryDoesAndNeverThrows) {
    struct Case {
        const char* json;
        int number;
        const char* text;
        bool yes;
    };
    // Numbers are cut towards zero and held at the limits of int. A text isn't read as a number,
    // so "12" gives 0, and lists and objects give the empty value of each type.
    const Case cases[] = {
        {"5", 5, "5", true},
        {"-7.9", -7, "-7.9000000000000004", true},
        {"true", 1, "true", true},
        {"null", 0, "", false},
        {R"("12")", 0, "12", false},
        {"[1]", 0, "", false},
        {R"({"a":1})", 0, "", false},
        {"3000000000", INT_MAX, "3000000000", true},
        {"-1e300", INT_MIN, "-1.0000000000000001e+300", true},
        {"18446744073709551615", INT_MAX, "18446744073709551615", true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.json);
        Json::Value root = parsed(std::string(R"({"v":)") + c.json + "}");
        EXPECT_EQ(json::getInt(root, "v"), c.number);
        EXPECT_EQ(json::getString(root, "v"), c.text);
        EXPECT_EQ(json::getBool(root, "v"), c.yes);
        // The results don't matter here; the calls show that no kind of value makes them throw.
        json::getInt64(root, "v");
        json::getDouble(root, "v");
        EXPECT_EQ(json::getArray(root, "v").size(), root["v"].isArray() ? 1u : 0u);
    }
    // 1e19 lies above the largest int64, about 9.22e18, and is held there.
    EXPECT_EQ(json::getInt64(parsed(R"({"v":1e19})"), "v"), INT64_MAX);
    EXPECT_EQ(json::getUInt(parsed(R"({"v":-5})"), "v"), 0u);
    EXPECT_EQ(json::getInt(Json::Value(5), "v"), 0) << "a member of what is no object";
    EXPECT_FALSE(json::has(Json::Value(5), "v"));
}

TEST(JsonRead, refusesWhatIsNoObject) {
    Json::Value root;
    // The 100000 open brackets would exhaust the stack of a recursive parser without a limit on
    // depth.
    for (const std::string& text :
         {std::string(), std::string("[1,2]"), std::string("5"), std::string("{\"a\":"),
          "{\"a\":" + std::string(100000, '['), std::string("\xFF\xFE")}) {
        EXPECT_FALSE(json::parse(text, root));
        EXPECT_TRUE(root.isNull());
    }
}

TEST(JsonRead, readsHalfAnEmojiAsAReplacementCharacter) {
    // Half of a surrogate pair has no UTF-8 form of its own. A high half directly followed by a
    // low one stays an emoji, and an escaped backslash before ud83d is plain text, not an escape.
    const std::pair<const char*, const char*> cases[] = {
        {R"(a\ud83d)", "a\uFFFD"},
        {R"(\uD83Db\uDE00)", "\uFFFDb\uFFFD"},
        {R"(\ud83d\u4e00\ud83d\ud83d\ude00)", "\uFFFD一\uFFFD😀"},
        {R"(\\ud83d)", R"(\ud83d)"},
    };
    for (auto& [escaped, text] : cases)
        EXPECT_EQ(json::getString(parsed(std::string(R"({"name":")") + escaped + "\"}"), "name"), text);
    Json::Value root;
    // The text ends in the middle of an escape, so the repair of halves must not read past its
    // end.
    EXPECT_FALSE(json::parse(R"({"name":"\ud8)", root));
}

TEST(JsonRead, writesCompactTextWithChineseAsItIs) {
    Json::Value root;
    root["name"] = "张飞";
    root["list"].append(1);
    EXPECT_EQ(json::write(root), R"({"list":[1],"name":"张飞"})");
    EXPECT_EQ(json::write(Json::objectValue), "{}");
}

}  // namespace
