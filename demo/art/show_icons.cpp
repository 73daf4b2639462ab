// For whoever paints them: the small pictures of a list on one sheet, each also as small as in a crowded row,
// with its name.
//
//     show_icons SHEET.png LIST [PART OF THE PATHS]

#include <iostream>

#include "paint/Lettering.h"
#include "paint/Looks.h"
#include "paint/Shapes.h"

using namespace paint;

// Returns 2 when arguments are missing, 1 when the sheet can't be saved and 0 otherwise.
int main(int argc, char** argv) {
    if (argc < 3) {
        std::cerr << "Usage: show_icons SHEET.png LIST [PART OF THE PATHS]\n";
        return 2;
    }
    constexpr int kColumns = 11, kLargest = 200;
    constexpr float kWidth = 150, kHeight = 124;
    std::vector<Order> orders =
        readOrders(argv[2], [](const std::string& what) { std::cerr << what << "\n"; });
    // Drops what is larger than 200 either way, has an unknown look or lacks the wanted text in
    // its path. The lookup of the look in the loop below counts on this.
    std::erase_if(orders, [&](const Order& order) {
        return order.width > kLargest || order.height > kLargest || !Looks::all().contains(order.look) ||
               (argc > 3 && order.path.find(argv[3]) == std::string::npos);
    });
    // Rows are rounded up: 23 icons give (23 + 10) / 11 = 3 rows, so 372 pixels. The 1 added keeps
    // the height above zero when no order is left.
    Picture sheet(
        static_cast<int>(kColumns * kWidth),
        static_cast<int>(kHeight * static_cast<float>((orders.size() + kColumns - 1) / kColumns)) + 1);
    sheet.cover(rgb(0x6a5a50));
    for (size_t i = 0; i < orders.size(); ++i) {
        const Order& order = orders[i];
        Picture icon(order.width, order.height);
        Looks::all().at(order.look).paint(icon, order);
        const Vec2 corner{kWidth * static_cast<float>(i % kColumns),
                          kHeight * static_cast<float>(i / kColumns)};
        for (auto [side, x] : {std::pair{88.0f, 48.0f}, {44.0f, 120.0f}}) {
            // Only ever shrinks: an icon of 176 by 88 gets 0.5 for the large copy and 0.25 for the
            // small one, while one of 32 by 32 stays as it is in both.
            const float scale = std::min(1.0f, side / std::max(icon.area().width, icon.area().height));
            // A thin icon could round down to nothing: 2 pixels at 0.22 are 0.44, hence at least
            // 1.
            const Picture fitted = icon.scaled(std::max(1, static_cast<int>(icon.area().width * scale)),
                                               std::max(1, static_cast<int>(icon.area().height * scale)));
            sheet.draw(fitted, corner + Vec2{x, 50} - fitted.middle());
        }
        // Without a slash, rfind gives npos, and npos + 1 wraps to 0: the whole path is the name.
        const std::string file = order.path.substr(order.path.rfind('/') + 1);
        write(sheet, order.caption.empty() ? file : order.caption, corner + Vec2{kWidth / 2, 110},
              {.font = Font::Plain,
               .size = 15,
               .color = rgb(0xffffff),
               .edgeWidth = 0,
               .maxWidth = kWidth - 6});
    }
    return sheet.save(argv[1]) ? 0 : 1;
}
