/// The price of an offer, as its cell and its confirmation both show it.
#pragma once

#include <string>

namespace engine {
class Widget;
}
struct GoodsOffer;

inline constexpr char kGoldIcon[] = "Image/Icon/global/img_yuanbao.png";
inline constexpr char kCoinIcon[] = "Image/Icon/global/img_yinbi.png";

/// `icon` and `label` name widgets below the root.
void showPriceTag(engine::Widget* root, const std::string& icon, const std::string& label,
                  const GoodsOffer& offer);
