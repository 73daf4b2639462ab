/// The two buttons that open the box, alike in the market and on the screen of the results.
#pragma once

#include "shop/market/ShopModel.h"

namespace engine {
class Widget;
}

class ChouButtons {
public:
    /// "Btn_Once" and "Btn_Tenth" below the root draw. While they take no touch, they offer nothing.
    static void bind(engine::Widget* root);
    /// Shows below `face` what the draw takes: nothing, tickets or gold.
    static void showFace(engine::Widget* face, CHOU_TYPE kind);

private:
    /// Sends the draw, or tells the player that his gold is short.
    static void draw(CHOU_TYPE kind);
};
