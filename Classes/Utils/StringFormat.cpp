/*
 * Reads lists of numbers and texts from table cells, writes numbers for display, and checks what a
 * text is made of. The list readers add to the container they are given and don't clear it. Most
 * of them share forEachItem, which ends at the first empty item, whereas split keeps empty fields.
 */
#include "Utils/StringFormat.h"

#include <algorithm>
#include <cstdio>

#include "core/TextNumbers.h"
#include "engine/base/Utf8.h"

namespace {

// A cell with just this text stands for an empty list, in the readers that compare with it.
constexpr std::string_view kNoList = "-1";
constexpr int kWan = 10000;

/// Calls the function for each item; an empty one ends the list.
template <class Function>
void forEachItem(std::string_view text, char separator, Function function) {
    while (!text.empty()) {
        size_t end = std::min(text.find(separator), text.size());
        // "1|2||3" yields 1 and 2 and stops at the gap.
        if (end == 0) return;
        function(text.substr(0, end));
        // The last item has no separator after it, and remove_prefix must not go beyond the end.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

void parseInts(std::string_view text, char separator, std::vector<int>& out) {
    forEachItem(text, separator, [&](std::string_view item) { out.push_back(leadingInt(item)); });
}

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

bool isLetterOrDigit(char c) {
    return isDigit(c) || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

}  // namespace

void StringFormat::parseCsvStringMap(std::string_view text, std::map<int, int>& out) {
    if (text == kNoList) return;
    forEachItem(text, '|', [&](std::string_view item) {
        size_t comma = item.find(',');
        // An item without a comma serves as both key and value: "7" gives 7 to 7. emplace keeps
        // the first of two equal keys.
        out.emplace(leadingInt(item), leadingInt(comma == item.npos ? item : item.substr(comma + 1)));
    });
}

void StringFormat::parseCsvStringVec(std::string_view text, std::vector<std::vector<int>>& out) {
    if (text == kNoList) return;
    forEachItem(text, '|', [&](std::string_view item) {
        std::vector<std::string> fields;
        // "1,2|3" becomes {1, 2} and {3}; split returns at least one field, so no row is empty.
        split(fields, item, ",");
        auto& numbers = out.emplace_back();
        for (const std::string& field : fields)
            numbers.push_back(leadingInt(field));
    });
}

void StringFormat::parseCsvStringVec(std::string_view text, std::vector<int>& out) {
    if (text != kNoList) parseInts(text, '|', out);
}

void StringFormat::parseCsvStringVec(std::string_view text, std::vector<std::string>& out, char separator) {
    if (text == kNoList) return;
    forEachItem(text, separator, [&](std::string_view item) { out.emplace_back(item); });
}

void StringFormat::parseCsvStringVecByDu(std::string_view text, std::vector<int>& out) {
    // Has no special case for "-1", unlike the "|" readers: it is read as an ordinary item.
    parseInts(text, ',', out);
}

void StringFormat::parseCsvStringVecBySemi(std::string_view text, std::vector<int>& out) {
    parseInts(text, ';', out);
}

void StringFormat::parseCsvFloatVec(std::string_view text, std::vector<float>& out) {
    forEachItem(text, '|',
                [&](std::string_view item) { out.push_back(static_cast<float>(leadingDouble(item))); });
}

void StringFormat::split(std::vector<std::string>& out, std::string_view text, std::string_view delimiter) {
    size_t end;
    // An empty delimiter would be found at the start forever, so the text then stays whole. "a,,b"
    // gives three fields, the middle one empty.
    while (!delimiter.empty() && (end = text.find(delimiter)) != text.npos) {
        out.emplace_back(text.substr(0, end));
        text.remove_prefix(end + delimiter.size());
    }
    out.emplace_back(text);
}

std::string StringFormat::intToStr(int number) {
    return std::to_string(number);
}

std::string StringFormat::floatToStr(float number) {
    // Room enough for the largest float, which has 39 digits before the point.
    char text[64];
    std::snprintf(text, sizeof text, "%0.2lf", number);
    return text;
}

std::string StringFormat::formatNumber(int number, bool large) {
    // Shortens from 100000 on, or from 1000000 if large is set. The division drops the rest:
    // 123456 becomes "12万".
    if (number < (large ? 100 * kWan : 10 * kWan)) return intToStr(number);
    return intToStr(number / kWan) + "万";
}

std::string StringFormat::convertSecToFormatTime(int seconds) {
    constexpr int kDay = 86400;
    seconds = std::max(seconds, 0);
    std::string text;
    // Days appear only from one full day on, the other units even when 0: 90061 gives "1天1小时1分1秒".
    if (seconds >= kDay) text = intToStr(seconds / kDay) + "天";
    return text + intToStr(seconds % kDay / 3600) + "小时" + intToStr(seconds % 3600 / 60) + "分" +
           intToStr(seconds % 60) + "秒";
}

std::string StringFormat::intNumChangeToCh(int number) {
    static constexpr const char* kDigits[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
    static constexpr const char* kPlaces[] = {"", "十", "百", "千"};
    // Ten alone is written without the leading "一" that the loop would give it.
    if (number == 10) return "十";
    std::string text;
    // Goes from the last digit to the first, putting each in front: 25 gives "五", then "二十五". The
    // four places cover numbers up to 9999.
    for (int place = 0; place < 4 && number > 0; ++place, number /= 10)
        text = std::string(kDigits[number % 10]) + kPlaces[place] + text;
    return text;
}

std::string StringFormat::longNumChangeToCh(long number) {
    static constexpr const char* kGroups[] = {"", "万", "亿"};
    std::string text;
    // Cuts the number into groups of four digits, the range that intNumChangeToCh covers: 251234
    // is 25 and 1234, so "二十五万一千二百三十四". The index is capped to stay within kGroups.
    for (int group = 0; number > 0; ++group, number /= kWan)
        text = intNumChangeToCh(static_cast<int>(number % kWan)) + kGroups[std::min(group, 2)] + text;
    return text;
}

int StringFormat::getDigit(int number) {
    int digits = 0;
    // Division rounds towards zero, so the sign doesn't matter: -120 has 3 digits. 0 has none.
    for (; number != 0; number /= 10)
        ++digits;
    return digits;
}

int StringFormat::getStringLenth(std::string_view text) {
    int width = 0;
    for (size_t i = 0; i < text.size();) {
        // ASCII counts as one column; anything else as two columns and three bytes, as Chinese
        // characters are in UTF-8. "a我" is 3 wide.
        bool narrow = text[i] >= 1 && text[i] <= 126;
        width += narrow ? 1 : 2;
        i += narrow ? 1 : 3;
    }
    return width;
}

engine::Rgb StringFormat::parseCsvStringToColor(const std::string& hex) {
    int color = hex2dec(hex.c_str());
    // The casts keep the lowest 8 bits of each shift: "FF8000" gives 255, 128, 0.
    return {static_cast<uint8_t>(color >> 16), static_cast<uint8_t>(color >> 8), static_cast<uint8_t>(color)};
}

int StringFormat::hex2dec(const char* text) {
    // Unsigned, so that eight digits such as "FFFFFFFF" don't overflow a signed number.
    unsigned value = 0;
    for (; *text; ++text)
        value = value * 16 + static_cast<unsigned>(c2i(*text));
    return static_cast<int>(value);
}

int StringFormat::c2i(char digit) {
    if (isDigit(digit)) return digit - '0';
    if (digit >= 'a' && digit <= 'z') return digit - 'a' + 10;
    if (digit >= 'A' && digit <= 'F') return digit - 'A' + 10;
    return -1;
}

// Accepts letters, digits and Chinese characters in any mixture, but not an empty text.
bool StringFormat::machString(std::string_view text) {
    if (text.empty()) return false;
    while (!text.empty()) {
        if (isLetterOrDigit(text[0])) {
            text.remove_prefix(1);
            continue;
        }
        // A Chinese character takes three bytes.
        std::u32string read = engine::charactersOf(text.substr(0, 3));
        // Three bytes may also hold several shorter characters, so exactly one must come out, and
        // within the range.
        if (read.size() != 1 || read[0] < U'一' || read[0] > U'龥') return false;
        text.remove_prefix(3);
    }
    return true;
}

bool StringFormat::machGroupId(const char* text) {
    // An empty text passes, unlike in machString, since there is no character to fail. Null isn't
    // allowed, as the length is taken from the text.
    return std::all_of(text, text + std::string_view(text).size(), isDigit);
}

bool StringFormat::machString_E_N_UNDERLINE(const char* text) {
    return std::all_of(text, text + std::string_view(text).size(),
                       [](char c) { return isLetterOrDigit(c) || c == '_'; });
}
