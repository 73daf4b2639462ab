/*
 * Paints a sign as the look of that name, or as a glyph if there is none.
 */
#include "Sign.h"

#include "Lettering.h"
#include "Looks.h"

namespace paint {

Picture sign(const Order& order, int size, const std::string& usual) {
    const std::string name = order.get("glyph", usual);
    const auto look = Looks::all().find(name);
    if (look == Looks::all().end()) return glyph(name, size);
    Picture picture(size, size);
    // Looks such as landscape would letter the caption too.
    Order bare = order;
    bare.caption.clear();
    look->second.paint(picture, bare);
    return picture;
}

}  // namespace paint
