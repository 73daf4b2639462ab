/*
 * Builds a cloud from overlapping lobes, painted in the order of the table, so that later ones
 * cover parts of the earlier. Positions and radii are shares of the picture's size, and the table
 * at the end offers the painter under its name.
 */
#include "Looks.h"
#include "Shapes.h"

namespace paint {
namespace {

/// A lucky cloud as on embroidery: round lobes with an outline, each with a curl in it.
void paintBillow(Picture& on, const Order&) {
    constexpr struct {
        float x, y, radius;
    } kLobes[] = {{0.37f, 0.33f, 0.2f},  {0.64f, 0.35f, 0.19f}, {0.19f, 0.56f, 0.16f}, {0.81f, 0.57f, 0.16f},
                  {0.35f, 0.71f, 0.17f}, {0.65f, 0.72f, 0.17f}, {0.5f, 0.53f, 0.2f}};
    const Rect all = on.area();
    const float pen = all.width / 64;
    for (auto [x, y, share] : kLobes) {
        const Vec2 middle{all.width * x, all.height * y};
        const float radius = all.width * share;
        const auto lobe = circle(middle, radius);
        on.fill(grown(lobe, pen), rgb(0x4a74a8));
        on.fill(lobe,
                downward(lobe.bounds, {{0, rgb(0xffffff)}, {0.55f, rgb(0xeef6ff)}, {1, rgb(0xb4d2f0)}}));
        std::vector<Vec2> curl;
        // The spiral opens from 0.08 to about 0.63 of the radius and so stays inside its lobe.
        // Lobes left of the middle get it mirrored.
        for (float turn = 0; turn < 8; turn += 0.3f) {
            const Vec2 way{std::cos(turn) * (x < 0.5f ? -1.0f : 1.0f), std::sin(turn)};
            curl.push_back(middle + way * (radius * (0.08f + turn * 0.07f)));
        }
        line(on, curl, pen * 1.2f, pen * 0.4f, rgb(0x84aad6));
    }
}

const Looks BILLOW = {{"billow", paintBillow}};

}  // namespace
}  // namespace paint
