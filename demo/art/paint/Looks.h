/// What the pictures of the lists can look like. A painter's file adds its own looks:
///     const Looks ARENA = {{"podium", paintPodium}, {"banner", paintBanner}};
/// A picture is painted again when the file of its look, or of the look that its glyph= names, changes, or a
/// header that this includes, or the source file of such a header's name.
#pragma once

#include <initializer_list>
#include <map>
#include <source_location>

#include "Order.h"

namespace paint {

struct Look {
    using Painter = void (*)(Picture&, const Order&);
    Look(const char* name, Painter paint, std::source_location where = std::source_location::current())
        : name(name), paint(paint), file(where.file_name()) {}

    const char* name;
    Painter paint;
    const char* file;  ///< where it is listed
};

class Looks {
public:
    /// A name that is taken ends the program.
    Looks(std::initializer_list<Look> looks);

    static const std::map<std::string, Look>& all() { return table(); }

private:
    static std::map<std::string, Look>& table();
};

}  // namespace paint
