/// Small lists out of table cells, and numbers, spans and counts as the screens write them.
///
/// A cell's list has its items between "|" and an item's fields between ",". An empty item ends the list; the
/// text "-1" is an empty one. Parsed items are appended to the result.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

class StringFormat {
public:
    /// "10,2|20,4" gives 10 → 2 and 20 → 4. The first of equal keys stays; an item "7" gives 7 → 7.
    static void parseCsvStringMap(std::string_view text, std::map<int, int>& out);
    /// "10,2|20,4" gives (10, 2) and (20, 4).
    static void parseCsvStringVec(std::string_view text, std::vector<std::vector<int>>& out);
    static void parseCsvStringVec(std::string_view text, std::vector<int>& out);
    static void parseCsvStringVec(std::string_view text, std::vector<std::string>& out, char separator);
    /// Items between ",". Here "-1" is an item, as in the two below.
    static void parseCsvStringVecByDu(std::string_view text, std::vector<int>& out);
    /// Items between ";".
    static void parseCsvStringVecBySemi(std::string_view text, std::vector<int>& out);
    static void parseCsvFloatVec(std::string_view text, std::vector<float>& out);
    /// Keeps empty pieces: the empty text gives one.
    static void split(std::vector<std::string>& out, std::string_view text, std::string_view delimiter);

    static std::string intToStr(int number);
    /// With two decimals.
    static std::string floatToStr(float number);
    /// From 100,000 on, or from 1,000,000 when `large`, in whole "万".
    static std::string formatNumber(int number, bool large);
    /// "1天2小时3分4秒"; the days are left out when there are none.
    static std::string convertSecToFormatTime(int seconds);
    /// 0 to 9999, with every digit's place named.
    static std::string intNumChangeToCh(int number);
    static std::string longNumChangeToCh(long number);
    /// How many digits; 0 has none.
    static int getDigit(int number);
    /// The text's width in narrow characters: a Chinese one counts two.
    static int getStringLenth(std::string_view text);

    /// Six hexadecimal digits, RRGGBB.
    static engine::Rgb parseCsvStringToColor(const std::string& hex);
    static int hex2dec(const char* text);
    static int c2i(char digit);

    /// Chinese characters, ASCII letters and digits only, at least one.
    static bool machString(std::string_view text);
    /// Digits only.
    static bool machGroupId(const char* text);
    /// ASCII letters, digits and "_" only.
    static bool machString_E_N_UNDERLINE(const char* text);
};
