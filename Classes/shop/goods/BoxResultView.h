/// What came out of a box, flying into its places. It fills a layout that has "Pnl_Once" with "Pnl_Item1" and
/// "Lab_Item1", and "Pnl_Tenth" with ten such pairs.
#pragma once

#include <functional>

#include "Utils/ItemCount.h"

namespace engine {
class Widget;
}

class BoxResultView {
public:
    /// Places without an item stay empty. `onOpened` comes on a later frame, when the opening's light is over
    /// or found missing; never when the layout has gone or shows another result by then.
    static void updateOneChou(engine::Widget* root, const ItemCounts& items, std::function<void()> onOpened);
    static void updateTenChou(engine::Widget* root, const ItemCounts& items, std::function<void()> onOpened);
};
