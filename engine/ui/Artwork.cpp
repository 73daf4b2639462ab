/*
 * Draws a texture into a rectangle, either as one picture or as nine pieces. `draw` and `drawPart`
 * choose by the nine-slice flag and leave the cutting to `drawNine`. Places count upwards from
 * their lower edge, parts of the picture downwards from its top, so rows run opposite ways in the
 * two.
 */
#include "engine/ui/Artwork.h"

namespace engine {

void Artwork::draw(Renderer& renderer, const Transform& world, Rect place, Tint tint, bool grey) const {
    if (!mTexture) return;
    if (mNineSlice)
        drawNine(renderer, world, place, tint, grey);
    else
        renderer.drawPicture({.texture = mTexture, .blend = mBlend, .grey = grey}, place, world, tint);
}

void Artwork::drawPart(Renderer& renderer, const Transform& world, Rect place, float from, float to,
                       Tint tint, bool grey) const {
    if (!mTexture || to <= from) return;
    Rect shown{place.x + place.width * from, place.y, place.width * (to - from), place.height};
    // The whole picture is fitted into the narrower place, so both rims stay visible at any length
    // that has room for them.
    if (mNineSlice) return drawNine(renderer, world, shown, tint, grey);
    Size size = mTexture->getSize();
    Rect part{size.width * from, 0, size.width * (to - from), size.height};
    renderer.drawPicture({.texture = mTexture, .blend = mBlend, .grey = grey}, shown, world, tint, part);
}

void Artwork::drawNine(Renderer& renderer, const Transform& world, Rect place, Tint tint, bool grey) const {
    Size size = mTexture->getSize();
    Caps caps = mCaps;
    // The default needs both caps at 0. With only one set, the other rim has no width and is
    // skipped below.
    if (caps.left + caps.right <= 0) caps.left = caps.right = size.width / 3;
    if (caps.top + caps.bottom <= 0) caps.top = caps.bottom = size.height / 3;
    // A place too small for its rims shrinks them.
    float across = std::min(1.0f, place.width / (caps.left + caps.right));
    float up = std::min(1.0f, place.height / (caps.top + caps.bottom));

    // With rims of 30 and 30 in a place 40 wide, `across` is 2/3: each rim gets 20, and the middle
    // column nothing.
    float x[] = {place.x, place.x + caps.left * across, place.right() - caps.right * across, place.right()};
    float y[] = {place.top(), place.top() - caps.top * up, place.y + caps.bottom * up, place.y};
    float u[] = {0, caps.left, size.width - caps.right, size.width};
    float v[] = {0, caps.top, size.height - caps.bottom, size.height};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            Rect piece{x[column], y[row + 1], x[column + 1] - x[column], y[row] - y[row + 1]};
            Rect part{u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]};
            if (piece.width > 0 && piece.height > 0 && part.width > 0 && part.height > 0)
                renderer.drawPicture({.texture = mTexture, .blend = mBlend, .grey = grey}, piece, world, tint,
                                     part);
        }
}

}  // namespace engine
