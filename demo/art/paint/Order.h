/// One picture that a list asks for, and the lists' reader.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Picture.h"

namespace paint {

struct Order {
    std::string path;
    int width = 0, height = 0;
    std::string look;
    std::string caption;
    std::vector<std::string> words;  ///< what follows the look: "red", "quality=3"
    std::string line;                ///< as it stands in the list
    std::string source;              ///< file and line, for messages

    bool has(const std::string& word) const;
    std::string get(const std::string& key, const std::string& fallback = "") const;
    float number(const std::string& key, float fallback) const;
    Color color(const std::string& key, Color fallback) const;  ///< "edge=ffe8c0"
    /// The same for the same path: for things that are to look different from one another.
    uint32_t seed() const;
};

/// Reads a list. A mistake is told through `complain` and its line left out.
///
///     # a remark
///     [Image/Icon/global]                       the folder of what follows
///     img_di.png        620x340  panel
///     btn_ok.png        180x70   button red "确定"
///     {1..6}.png        100x100  frame quality={}       six pictures; {} is the number
///     each ../tables/ALLITEM.csv {resId}.png 80x80 glyph glyph={look}     one for every row of a table
std::vector<Order> readOrders(const std::string& file,
                              const std::function<void(const std::string&)>& complain);

}  // namespace paint
