/*
 * Stretches the names and texts in a reply to their greatest length and ends each with
 * kLongWordsEnd. lengthenWords walks objects and arrays to any depth and changes strings in place;
 * lengthen decides by the member's name how far each one goes, and leaves members it doesn't know
 * alone.
 */
#include "LongWords.h"

#include <algorithm>
#include <map>
#include <string>

#include "engine/base/Utf8.h"

namespace {

constexpr size_t kWidestName = 10;  // ten letters, or five characters

/// By the member that holds them: how many characters such a text may have.
const std::map<std::string, size_t> kTexts = {{"content", 400}, {"msg", 160},    {"msgstr", 60},
                                              {"title", 20},    {"remark1", 60}, {"remark2", 60},
                                              {"tips", 12},     {"tips2", 60},   {"actInfo", 24}};

bool isName(const std::string& member) {
    static constexpr const char* kNames[] = {"name",   "nickname", "nickName", "leader",
                                             "killer", "group",    "sender",   "bangpaiName"};
    return std::ranges::count(kNames, member) > 0;
}

void lengthen(std::string& text, const std::string& member) {
    const size_t length = engine::charactersOf(text).size();
    // As many characters as bytes means plain ASCII, which stays as it is.
    if (length == 0 || length == text.size()) return;  // an id or a date
    if (isName(member)) {
        // Three characters get five W and then the two of the ending, ten in all. The min keeps
        // the unsigned subtraction from wrapping for names of nine or more.
        text.append(kWidestName - std::min(kWidestName, length + 2), 'W');
    } else if (auto kind = kTexts.find(member); kind != kTexts.end()) {
        constexpr std::string_view kFilling[] = {"山", "高", "水", "长", "，"};
        // Starting at length + 2 leaves room for the ending: "tips" with 4 characters gets 6 more,
        // then 2, which makes 12.
        for (size_t i = length + 2; i < kind->second; ++i)
            text += kFilling[i % std::size(kFilling)];
    } else {
        return;
    }
    text += kLongWordsEnd;
}

}  // namespace

void lengthenWords(Json::Value& reply) {
    for (auto member = reply.begin(); member != reply.end(); ++member) {
        // Only an object's members have names to judge by, so strings that stand directly in an
        // array are left alone.
        if (member->isString() && reply.isObject()) {
            std::string text = member->asString();
            lengthen(text, member.name());
            *member = text;
        } else if (member->isObject() || member->isArray()) {
            lengthenWords(*member);
        }
    }
}
