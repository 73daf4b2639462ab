/// Makes things: what a player wears, owns and spends. A thing is put together from parts on a square of 100
/// units. Each part is lit from the upper left, as what it is made of shines, and has a dark edge.
#pragma once

#include <functional>

#include "Looks.h"
#include "Materials.h"

namespace paint {

/// What a part is made of.
struct Stuff {
    Color color;
    float gloss = 0.6f;  ///< 0 is cloth, 1 polished gold
    float round = 7;     ///< how far its edge slopes, in units

    Stuff lit(float by) const { return {color.lit(by), gloss, round}; }
    Stuff rounded(float by) const { return {color, gloss, by}; }
};

constexpr Stuff kGold{rgb(0xf2b436), 1}, kSilver{rgb(0xc4d0de), 1}, kBronze{rgb(0xc47a3a), 0.9f},
    kIron{rgb(0x8494a4), 0.8f}, kDarkIron{rgb(0x46587c), 0.9f}, kSteel{rgb(0xcfdce8), 1, 4},
    kVioletGold{rgb(0xa04ce0), 1}, kJade{rgb(0x4cc48c), 0.7f, 9}, kLacquer{rgb(0xd0341e), 0.6f},
    kWood{rgb(0x9a5c2c), 0.2f}, kLeather{rgb(0x8a5230), 0.15f}, kCloth{rgb(0xb89468), 0, 9},
    kPaper{rgb(0xf2dfb4), 0.05f, 4}, kStone{rgb(0x8c8a94), 0.1f}, kClay{rgb(0x8c4a2a), 0.5f, 14};

/// What the order names with of=: "bronze", or a colour such as "3cc050".
Stuff stuffOf(const Order& order, const Stuff& usual);

// Parts, in units. Those of Shapes.h serve as well.

inline auto slab(float x, float y, float width, float height, float radius = 1) {
    return box({x - width / 2, y - height / 2, width, height}, radius);
}
inline auto disc(float x, float y, float radius) {
    return circle({x, y}, radius);
}
inline auto hoop(float x, float y, float radius, float width) {
    return outline(disc(x, y, radius), width);
}
/// From its right half, top to bottom; x counts from the middle.
std::vector<Vec2> mirrored(const std::vector<Vec2>& half, float middle = 50);
inline auto twin(const std::vector<Vec2>& half, bool soft = false, float middle = 50) {
    return polygon(mirrored(soft ? curve(half, false) : half, middle));
}
/// A band along a soft way.
inline auto band(const std::vector<Vec2>& through, float width, float widthEnd) {
    std::vector<Vec2> way = curve(through, false);
    Rect bounds = grown(polygon(way).bounds, std::max(width, widthEnd));
    return Shape{bounds, [=](Vec2 p) {
                     float nearest = 1e9f;
                     for (size_t i = 0; i + 1 < way.size(); ++i) {
                         auto part = [&](size_t at) {
                             return width + (widthEnd - width) * static_cast<float>(at) /
                                                static_cast<float>(way.size() - 1);
                         };
                         nearest =
                             std::min(nearest, stroke(way[i], way[i + 1], part(i), part(i + 1)).distance(p));
                     }
                     return nearest;
                 }};
}

class Smith {
public:
    explicit Smith(Picture& on) : mOn(on), mSize(std::min(on.area().width, on.area().height) / 100) {}

    /// Parts that follow are turned clockwise about a place, and grow from there.
    void turn(float degrees, Vec2 about = {50, 50}, float size = 1);

    template <class S>
    void cast(const S& shape, const Stuff& stuff) {
        light(onPicture(shape), stuff, true);
    }
    /// The same without an edge: what grows out of another part.
    template <class S>
    void emboss(const S& shape, const Stuff& stuff) {
        light(onPicture(shape), stuff, false);
    }
    /// What is painted on a part.
    template <class S>
    void ink(const S& shape, Color color, float soft = 0) {
        mOn.fill(onPicture(shape), color, std::max(1.0f, soft * mSize));
    }
    void jewel(float x, float y, float radius, Color color);
    /// A tassel that hangs from a place.
    void fringe(Vec2 from, Color silk = rgb(0xd0301c));
    /// A cut character; it isn't turned.
    void carve(const std::string& words, Vec2 middle, float size, Color color = rgb(0xfff0b8),
               Color edge = rgb(0x4a1206));
    /// Another picture, in a square.
    void put(const Picture& drawn, Vec2 middle) { mOn.draw(drawn, toPicture(middle) - drawn.middle()); }
    int pixels(float units) const { return static_cast<int>(units * mSize * mGrowth); }

private:
    using Distance = std::function<float(Vec2)>;

    template <class S>
    auto onPicture(const S& shape) const {
        const Rect r = shape.bounds;
        Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
        for (Vec2 corner : {Vec2{r.x, r.y}, {r.right(), r.y}, {r.x, r.top()}, {r.right(), r.top()}}) {
            const Vec2 p = toPicture(corner);
            low = {std::min(low.x, p.x), std::min(low.y, p.y)};
            high = {std::max(high.x, p.x), std::max(high.y, p.y)};
        }
        return Shape{Rect{low.x, low.y, high.x - low.x, high.y - low.y},
                     [this, &shape](Vec2 p) { return shape.distance(fromPicture(p)) * mSize * mGrowth; }};
    }
    Vec2 toPicture(Vec2 unit) const;
    Vec2 fromPicture(Vec2 pixel) const;

    void light(const Shape<Distance>& shape, const Stuff& stuff, bool edged);
    template <class S>
    void light(const S& shape, const Stuff& stuff, bool edged) {
        light(Shape<Distance>{shape.bounds, shape.distance}, stuff, edged);
    }

    Picture& mOn;
    float mSize;
    Vec2 mAbout{50, 50};
    float mGrowth = 1, mCos = 1, mSin = 0;
};

/// A look from a function that makes a thing: {"sword", make<sword>}.
template <void (*thing)(Smith&, const Order&)>
void make(Picture& on, const Order& order) {
    Smith smith(on);
    thing(smith, order);
}

}  // namespace paint
