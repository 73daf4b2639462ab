/*
 * Lights the parts of a thing pixel by pixel from their signed distances, and writes letters on
 * them. A part comes in units, passes through the current turn into pixels, has its distance
 * sampled into a buffer, and is shaded by how that distance changes between neighbours. The turn
 * is shared state, so it must be set before the parts it is meant for. Later parts cover earlier
 * ones.
 */
#include "Smith.h"

#include "Lettering.h"

namespace paint {

// A name from the table brings its own gloss and roundness; with a plain colour those two stay as
// in `usual`. Clay has no entry here, so of=clay is read as a colour.
Stuff stuffOf(const Order& order, const Stuff& usual) {
    static const std::map<std::string, Stuff> stuffs = {
        {"gold", kGold},       {"silver", kSilver},     {"bronze", kBronze},
        {"iron", kIron},       {"darkiron", kDarkIron}, {"steel", kSteel},
        {"jade", kJade},       {"lacquer", kLacquer},   {"violetgold", kVioletGold},
        {"wood", kWood},       {"cloth", kCloth},       {"paper", kPaper},
        {"leather", kLeather}, {"stone", kStone}};
    const auto named = stuffs.find(order.get("of"));
    return named != stuffs.end() ? named->second
                                 : Stuff{order.color("of", usual.color), usual.gloss, usual.round};
}

// Goes down the right half and back up the left, so that the outline doesn't cross itself: {10,
// 0}, {20, 50} about 50 give 60,0 70,50 30,50 40,0.
std::vector<Vec2> mirrored(const std::vector<Vec2>& half, float middle) {
    std::vector<Vec2> points;
    for (Vec2 p : half)
        points.push_back({middle + p.x, p.y});
    for (auto p = half.rbegin(); p != half.rend(); ++p)
        points.push_back({middle - p->x, p->y});
    return points;
}

// Replaces the turn before it instead of adding to it; turn(0) sets things upright again. The size
// must not be 0, as fromPicture divides by it.
void Smith::turn(float degrees, Vec2 about, float size) {
    mAbout = about;
    mGrowth = size;
    mCos = std::cos(engine::radians(degrees));
    mSin = std::sin(engine::radians(degrees));
}

// Grows and turns in units and scales to pixels last. After turn(90), 60,50 goes to 50,60, and
// with two pixels to a unit to 100,120.
Vec2 Smith::toPicture(Vec2 unit) const {
    const Vec2 d = (unit - mAbout) * mGrowth;
    return (mAbout + Vec2{d.x * mCos - d.y * mSin, d.x * mSin + d.y * mCos}) * mSize;
}

// Undoes toPicture in the opposite order, with the turn's signs swapped: 100,120 comes back as
// 60,50.
Vec2 Smith::fromPicture(Vec2 pixel) const {
    const Vec2 d = (pixel * (1 / mSize) - mAbout) * (1 / mGrowth);
    return mAbout + Vec2{d.x * mCos + d.y * mSin, d.y * mCos - d.x * mSin};
}

void Smith::light(const Shape<Distance>& shape, const Stuff& stuff, bool edged) {
    // Leaves out mGrowth, so a grown part keeps an edge as thin as its neighbours'.
    const float edge = edged ? 1.9f * mSize : 0;
    const int left = std::max(0, static_cast<int>(shape.bounds.x - edge - 2)),
              top = std::max(0, static_cast<int>(shape.bounds.y - edge - 2));
    const int width = std::min(mOn.width(), static_cast<int>(shape.bounds.right() + edge + 3)) - left,
              height = std::min(mOn.height(), static_cast<int>(shape.bounds.top() + edge + 3)) - top;
    // For a part beyond the picture these are negative, and as size_t they would ask for a huge
    // buffer.
    if (width < 2 || height < 2) return;
    // The shading reads five distances for a pixel, and each goes through a std::function, so they
    // are measured once beforehand, at pixel centres.
    std::vector<float> far(static_cast<size_t>(width) * height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            far[static_cast<size_t>(y) * width + x] =
                shape.distance({static_cast<float>(left + x) + 0.5f, static_cast<float>(top + y) + 0.5f});
    auto farAt = [&](int x, int y) {
        return far[static_cast<size_t>(std::clamp(y, 0, height - 1)) * width + std::clamp(x, 0, width - 1)];
    };
    auto measured = [&](Vec2 p) { return farAt(static_cast<int>(p.x) - left, static_cast<int>(p.y) - top); };

    const Shape body{shape.bounds, measured};
    if (edged) mOn.fill(grown(body, edge), INK);

    // The edge slopes like a quarter of a ball; the light comes from the upper left, and from the front.
    constexpr float kLightX = -0.5f, kLightY = -0.62f, kLightZ = 0.605f;
    const float slope = stuff.round * mSize * mGrowth;
    const Color bright = mix(stuff.color, rgb(0xfffbe8), 0.35f + 0.45f * stuff.gloss),
                dark = mix(stuff.color.lit(0.42f), rgb(0x2c1040), 0.25f);
    const Rect all = mOn.area();
    mOn.fill(body, [&](Vec2 p) {
        const int x = static_cast<int>(p.x) - left, y = static_cast<int>(p.y) - top;
        // Distance grows outwards, so its slope points away from the part's middle.
        Vec2 out{farAt(x + 1, y) - farAt(x - 1, y), farAt(x, y + 1) - farAt(x, y - 1)};
        // In the middle of a disc the slopes cancel out; the lower bound prevents a division by
        // zero.
        const float length = std::max(1e-4f, out.length());
        // 0 at the rim, 1 from `slope` pixels inwards. With a slope of 14, a pixel 7 deep has a
        // lean of 0.5 and an `up` of 0.87.
        const float flat = clamp01(-farAt(x, y) / std::max(1.0f, slope)), lean = 1 - flat;
        out = out * (lean / length);
        const float up = std::sqrt(std::max(0.0f, 1 - lean * lean));
        // Less kLightZ, a level surface comes to 0 and keeps the plain colour of its stuff.
        float shade = out.x * kLightX + out.y * kLightY + up * kLightZ - kLightZ;
        // Things as a whole are a little brighter towards the light, and metal mirrors the sky in stripes.
        const float across = (p.x + p.y) / (all.width + all.height);
        shade += (0.5f - across) * 0.35f;
        const float stripe = fraction(across * 2.6f + 0.1f);
        shade += stuff.gloss * 0.16f * (smooth(0.3f, 0.5f, stripe) - smooth(0.55f, 0.6f, stripe)) * up;
        Color c = shade > 0 ? mix(stuff.color, bright, shade * 1.9f) : mix(stuff.color, dark, -shade * 1.25f);
        // Halfway between the light and the eye.
        const float shine = (out.x * kLightX + out.y * kLightY + up * (kLightZ + 1)) / 1.79f;
        // The high power keeps the shine small: 0.95 leaves 0.13, and a level surface, at 0.9,
        // about 0.01.
        return mix(c, rgb(0xffffff), stuff.gloss * 0.85f * std::pow(clamp01(shine), 40.0f));
    });
}

// The stone's edge slopes over its whole radius, which makes it a dome; the gold beneath stays
// visible as a ring.
void Smith::jewel(float x, float y, float radius, Color color) {
    cast(disc(x, y, radius * 1.35f), kGold.rounded(radius * 0.4f));
    cast(disc(x, y, radius * 0.9f), {color, 1, radius * 0.9f});
}

void Smith::fringe(Vec2 from, Color silk) {
    const Stuff thread{silk, 0.15f, 3};
    cast(band({from, from + Vec2{0, 6}}, 2.4f, 2.4f), thread);
    cast(polygon({from + Vec2{-3, 5}, from + Vec2{3, 5}, from + Vec2{5, 17}, from + Vec2{-5, 17}}), thread);
    // Comes last, to hide where cord and tassel meet.
    cast(disc(from.x, from.y + 5, 3.4f), kGold);
}

// The place follows the turn and the letters grow with it, but they stay upright.
void Smith::carve(const std::string& words, Vec2 middle, float size, Color color, Color edge) {
    write(mOn, words, toPicture(middle),
          {.size = size * mSize * mGrowth, .color = color, .edge = edge, .edgeWidth = 1.4f * mSize});
}

}  // namespace paint
