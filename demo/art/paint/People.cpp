// Heroes: a face, hair, a robe or armour and something on the head, all chosen by the picture's name unless
// its line says otherwise.

#include "Lettering.h"
#include "Looks.h"
#include "Shapes.h"

namespace paint {
namespace {

// Helmet does more than the others: it brings armour with it and takes the place of the front
// hair.
enum class Hat { Knot, Crown, Helmet, Scarf, Buns, Flower };
// Each kind but None has the moustache strokes; Short and Long add a shape on the chin.
enum class Beard { None, Moustache, Short, Long };

struct Person {
    bool woman = false;
    Hat hat = Hat::Knot;
    Beard beard = Beard::None;
    bool armour = false;
    Color hair, robe, trim, skin;
};

// Moves `seed` on, so the next call draws afresh, and takes the upper bits because the low bits of
// such a sequence repeat after few steps. A value listed twice is twice as likely: {true, false,
// false} is true about once in three. The list must not be empty, as its size is the divisor.
template <class T>
T pick(uint32_t& seed, std::initializer_list<T> of) {
    seed = seed * 1664525u + 1013904223u;
    return *(of.begin() + (seed >> 16) % of.size());
}

// The draws share one running seed, so their order is part of the result: adding, removing or
// moving a `pick` changes the later traits of people already drawn. Words in the order override
// what was drawn.
Person personOf(const Order& order) {
    uint32_t seed = order.seed();
    Person p;
    // "woman" wins if both words are there. With either word no draw is made, so the traits after
    // it also come from an earlier step of the seed.
    p.woman = order.has("woman") || (!order.has("man") && pick(seed, {true, false, false}));
    // Repeated entries are weights: a flower in two of four draws, a helmet in two of five.
    p.hat = p.woman ? pick(seed, {Hat::Buns, Hat::Flower, Hat::Crown, Hat::Flower})
                    : pick(seed, {Hat::Knot, Hat::Crown, Hat::Helmet, Hat::Scarf, Hat::Helmet});
    const std::pair<const char*, Hat> hats[] = {{"knot", Hat::Knot},     {"crown", Hat::Crown},
                                                {"helmet", Hat::Helmet}, {"scarf", Hat::Scarf},
                                                {"buns", Hat::Buns},     {"flower", Hat::Flower}};
    // The loop doesn't stop at a match, so of several hat words the one latest in the table wins,
    // wherever it stands in the order.
    for (auto [word, hat] : hats)
        if (order.has(word)) p.hat = hat;
    if (!p.woman)
        p.beard = pick(seed, {Beard::None, Beard::None, Beard::Moustache, Beard::Short, Beard::Long});
    const std::pair<const char*, Beard> beards[] = {{"shaved", Beard::None},
                                                    {"moustache", Beard::Moustache},
                                                    {"bearded", Beard::Short},
                                                    {"longbeard", Beard::Long}};
    // Runs for women too: they are spared the draw above, but a beard word still counts.
    for (auto [word, beard] : beards)
        if (order.has(word)) p.beard = beard;
    // The hat has to be settled before this, since a helmet, drawn or asked for, means armour.
    p.armour = order.has("armour") || p.hat == Hat::Helmet ||
               (!order.has("robe=") && pick(seed, {true, false, false}));
    // The fallback is worked out before `color` is called, so the draw takes place even when the
    // order names a colour. Giving "hair=" therefore leaves the robe and trim as they were.
    p.hair =
        order.color("hair", rgb(pick<uint32_t>(seed, {0x1d1416, 0x2a1a14, 0x3a2014, 0x241c30, 0x4a2e20})));
    p.robe = order.color(
        "robe",
        rgb(pick<uint32_t>(seed, {0xb3301f, 0x2f6b4a, 0x2c5596, 0x6d3a86, 0xc77a22, 0x3b6f78, 0xa83a5c})));
    p.trim = order.color("trim", rgb(pick<uint32_t>(seed, {0xf0c860, 0xf6e6c0, 0xe8a83c})));
    // Women make no draw here. Being the last one, it shifts nothing else.
    p.skin = order.color(
        "skin", rgb(p.woman ? 0xfde0c6 : pick<uint32_t>(seed, {0xf8d0a8, 0xefbd90, 0xf6c8a0, 0xd99a72})));
    return p;
}

/// Paints around a head; lengths are in half widths of the face.
class Bust {
public:
    Bust(Picture& on, Vec2 head, float unit, const Person& person)
        : mOn(on), mHead(head), mUnit(unit), mPerson(person) {}

    // Works from back to front, each step covering part of the ones before: the hair behind the
    // head goes under the body, the beard over face and collar. `hat` has no branch for a helmet,
    // so calling it after `helmet` adds nothing.
    void paint() {
        backHair();
        body();
        face();
        beard();
        if (mPerson.hat == Hat::Helmet)
            helmet();
        else
            frontHair();
        hat();
    }

private:
    // The middle of the face is (0, 0) and y grows downwards. With the head at (100, 100) and a
    // unit of 40, at(0.5, -1) is (120, 60).
    Vec2 at(float x, float y) const { return mHead + Vec2{x, y} * mUnit; }
    std::vector<Vec2> all(const std::vector<Vec2>& points) const {
        std::vector<Vec2> result;
        for (Vec2 p : points)
            result.push_back(at(p.x, p.y));
        return result;
    }
    /// The points, then the same on the other side in reverse.
    std::vector<Vec2> both(std::vector<Vec2> points) const {
        // Going backwards closes the outline: {0,-1}, {0.7,0}, {0,1} gains {-0.7,0}. Points on the
        // middle line are left out, or they would stand there twice. The start index is fixed
        // before anything is added, so the new points aren't mirrored again.
        for (size_t i = points.size(); i-- > 0;)
            if (points[i].x != 0) points.push_back({-points[i].x, points[i].y});
        return all(points);
    }
    // A grown, darkened copy goes down first and shows round the part as its outline, which sets
    // it off from what was painted earlier. The gradient spans the part's own bounds, so small and
    // large parts alike run from light to dark. `edge` is in face units.
    template <class S>
    void shape(const S& s, Color color, float edge = 0.05f) {
        Rect r = s.bounds;
        mOn.fill(grown(s, edge * mUnit), color.lit(0.32f));
        mOn.fill(s, downward(r, {{0, color.lit(1.14f)}, {1, color.lit(0.78f)}}));
    }
    // `width` is the thickness at the first point and `end` at the last. There is no outline here;
    // where one is wanted, a wider dark stripe is painted underneath first.
    void stripe(const std::vector<Vec2>& points, float width, float end, Color color) {
        line(mOn, all(points), width * mUnit, end * mUnit, color);
    }

    // The woman's hair falls to 2.9, behind the shoulders, while the man's ends at 1.1, level with
    // the chin. The body and face painted next hide the middle of both.
    void backHair() {
        if (mPerson.woman)
            shape(blob(both({{0, -1.2f}, {0.9f, -1}, {1.25f, 0}, {1.28f, 1.3f}, {1.1f, 2.5f}, {0.4f, 2.9f}})),
                  mPerson.hair);
        else
            shape(blob(both({{0, -1.1f}, {0.95f, -0.8f}, {1.08f, 0.3f}, {0.75f, 1.1f}})), mPerson.hair);
    }

    void body() {
        Color skin = mPerson.skin, robe = mPerson.robe, trim = mPerson.trim;
        // Narrows a woman's shoulders and waist. The two lowest points of the trunk leave it out,
        // so the skirt of the robe is equally wide for all.
        float wide = mPerson.woman ? 0.84f : 1;
        auto trunk = blob(both({{0.42f, 1.12f},
                                {1.5f * wide, 1.55f},
                                {1.75f * wide, 2.3f},
                                {1.3f * wide, 3.8f},
                                {1.75f, 5.2f},
                                {2.1f, 8}}));
        shape(trunk, robe, 0.06f);
        // The neck lies on top of the robe, from 0.7 to 1.55. Its upper part disappears under the
        // face, whose chin is at 1.1.
        mOn.fill(box({at(-0.33f, 0.7f).x, at(0, 0.7f).y, 0.66f * mUnit, 0.85f * mUnit}, 0.2f * mUnit),
                 skin.lit(0.78f));
        mOn.fill(polygon(all({{-0.42f, 1.2f}, {0.42f, 1.2f}, {0, 2.05f}})), skin.lit(0.88f));
        // One side of the collar lies over the other; both end in the belt.
        stripe({{0.54f, 1.1f}, {0, 2.15f}}, 0.3f, 0.3f, rgb(0xf8f0de));
        stripe({{0.7f, 1.12f}, {0, 2.5f}}, 0.26f, 0.26f, trim);
        stripe({{-0.5f, 1.08f}, {0.26f, 2.5f}, {0.62f, 3.7f}}, 0.34f, 0.3f, rgb(0xf8f0de));
        // The dark stripe is 0.34 wide and the trim above it 0.24, which leaves a border of about
        // 0.05 on either side.
        stripe({{-0.68f, 1.1f}, {0.16f, 2.65f}, {0.5f, 3.75f}}, 0.34f, 0.34f, robe.lit(0.45f));
        stripe({{-0.7f, 1.1f}, {0.14f, 2.65f}, {0.48f, 3.75f}}, 0.24f, 0.24f, trim);
        belt(trunk);
        // The lowest scales end at 3.6, where the belt begins. The sleeves come after these plates
        // and before those of the shoulders, which must lie over the sleeves' upper ends.
        if (mPerson.armour) plates(wide);
        for (float side : {-1.0f, 1.0f})
            sleeve(side, wide);
        if (mPerson.armour) shoulderPlates(wide);
    }

    // `trunk` has to be the outline the robe was filled with: each band is a box wider than the
    // body, cut down to that outline, so the belt follows the waist.
    template <class S>
    void belt(const S& trunk) {
        auto band = [&](float top, float high) {
            return common(box({at(-2.6f, 0).x, at(0, top).y, 5.2f * mUnit, high * mUnit}), trunk);
        };
        // The dark band reaches from 3.6 to 4.16 and the bright one from 3.66 to 4.1, so 0.06 of
        // the dark shows above and below.
        mOn.fill(band(3.6f, 0.56f), mPerson.trim.lit(0.45f));
        mOn.fill(band(3.66f, 0.44f), mPerson.trim);
        // The hanging end of the belt, dark under bright again: 0.5 against 0.36 at the top and
        // 0.7 against 0.56 at the bottom both leave 0.07 at each side.
        stripe({{0, 4.1f}, {0.05f, 5.6f}, {0, 8}}, 0.5f, 0.7f, mPerson.robe.lit(0.55f));
        stripe({{0, 4.1f}, {0.05f, 5.6f}, {0, 8}}, 0.36f, 0.56f, mPerson.trim.lit(0.9f));
    }

    /// Rows of scales on the chest.
    void plates(float wide) {
        Color metal = mix(rgb(0xb98a3c), mPerson.robe, 0.25f);
        // From the lowest row up, so that each row laps over the one below: they are 0.36 apart
        // but 0.54 high.
        for (float side : {-1.0f, 1.0f})
            for (int row = 3; row >= 0; --row)
                for (int column = 0; column < 2; ++column)
                    shape(ellipse(at(side * (0.74f + 0.42f * static_cast<float>(column)) * wide,
                                     2.25f + 0.36f * static_cast<float>(row)),
                                  0.25f * mUnit, 0.27f * mUnit),
                          metal, 0.04f);
    }

    /// Wide sleeves; the hands meet before the belt.
    void sleeve(float side, float wide) {
        // `side` is -1 or 1 and mirrors each x. `wide` is applied to the upper arm alone; the
        // cuffs and hands keep their place, so they meet in the middle for broad and narrow
        // shoulders.
        Color robe = mPerson.robe;
        shape(blob(all({{side * 1.2f * wide, 1.5f},
                        {side * 1.95f * wide, 1.85f},
                        {side * 2.35f * wide, 3.1f},
                        {side * 2.3f, 4.5f},
                        {side * 1.35f, 5.5f},
                        {side * 0.62f, 4.5f},
                        {side * 0.5f, 3.75f},
                        {side * 1.2f, 3.45f},
                        {side * 1.45f * wide, 2.6f}})),
              robe.lit(0.94f), 0.06f);
        stripe({{side * 0.56f, 3.75f}, {side * 0.7f, 4.5f}, {side * 1.35f, 5.4f}}, 0.26f, 0.2f, mPerson.trim);
        stripe({{side * 1.75f * wide, 3.3f}, {side * 1.75f, 4}, {side * 1.5f, 4.8f}}, 0.07f, 0.03f,
               robe.lit(0.5f));
        // Each hand reaches 0.07 past the middle (0.34 - 0.27), so the two overlap, and the one of
        // side 1, painted later, lies on top.
        shape(ellipse(at(side * 0.27f, 4.02f), 0.34f * mUnit, 0.25f * mUnit), mPerson.skin);
    }

    void shoulderPlates(float wide) {
        Color metal = mix(rgb(0xb98a3c), mPerson.robe, 0.2f);
        for (float side : {-1.0f, 1.0f}) {
            // The lowest and outermost plate comes first: row 2 is centred at (1.9, 2.5) and row 0
            // at (1.5, 1.9), before `wide`, so the upper plates cover the lower ones.
            for (int row = 2; row >= 0; --row)
                shape(ellipse(at(side * (1.5f + 0.2f * static_cast<float>(row)) * wide,
                                 1.9f + 0.3f * static_cast<float>(row)),
                              0.6f * mUnit, 0.42f * mUnit),
                      metal, 0.06f);
            // The stud comes after the rows, as it sits on the topmost plate.
            shape(circle(at(side * 1.45f * wide, 1.78f), 0.17f * mUnit), rgb(0xffe2a0));
        }
    }

    void face() {
        Color skin = mPerson.skin, dark = rgb(0x2a1612);
        // The ears go first: they are centred at 0.96, almost on the edge of the face, which then
        // hides their inner halves.
        for (float side : {-1.0f, 1.0f})
            shape(ellipse(at(side * 0.96f, 0.16f), 0.15f * mUnit, 0.24f * mUnit), skin);
        float jaw = mPerson.woman ? 0.66f : 0.78f;
        auto head =
            blob(both({{0, -1}, {0.72f, -0.8f}, {0.97f, -0.05f}, {jaw, 0.66f}, {0.3f, 1.02f}, {0, 1.1f}}));
        // Outline and filling are painted by hand instead of through `shape`, because the face is
        // shaded outward from a point left of and above its middle, not from top to bottom.
        mOn.fill(grown(head, 0.05f * mUnit), skin.lit(0.4f));
        mOn.fill(head, outward(at(-0.15f, -0.1f), 1.35f * mUnit,
                               {{0, skin.lit(1.04f)}, {0.6f, skin}, {1, skin.lit(0.8f)}}));
        for (float side : {-1.0f, 1.0f}) {
            mOn.fill(ellipse(at(side * 0.58f, 0.48f), 0.17f * mUnit, 0.1f * mUnit),
                     rgb(0xf0705c, mPerson.woman ? 0.55f : 0.3f), 0.2f * mUnit);
            // The eye: white, iris, two gleams, the upper lid.
            float ex = side * 0.41f, ey = 0.14f, tall = mPerson.woman ? 0.25f : 0.19f;
            mOn.fill(ellipse(at(ex, ey), 0.2f * mUnit, tall * mUnit), rgb(0xfffdf6));
            // Shifted down by 0.02 and lower by 0.02, the iris meets the bottom of the white
            // exactly and leaves white above it. For a woman both end at 0.39, while their tops
            // are at -0.07 and -0.11.
            mOn.fill(ellipse(at(ex - side * 0.02f, ey + 0.02f), 0.145f * mUnit, (tall - 0.02f) * mUnit),
                     dark);
            mOn.fill(ellipse(at(ex - side * 0.02f, ey + 0.1f), 0.1f * mUnit, 0.08f * mUnit),
                     mPerson.robe.lit(0.9f), 0.06f * mUnit);
            // This offset isn't multiplied by `side`: both gleams sit to the left, as if from one
            // light, where the rest of the eye is mirrored.
            mOn.fill(circle(at(ex - 0.05f, ey - 0.07f), 0.055f * mUnit), rgb(0xffffff));
            // The lid is placed from `tall`, so it follows the upper edge of the eye when the
            // height changes: its middle is at -0.14 for a woman and -0.08 for a man. It thickens
            // towards the temple.
            stripe({{ex - side * 0.2f, ey - tall + 0.06f},
                    {ex, ey - tall - 0.03f},
                    {ex + side * 0.24f, ey - tall + 0.1f}},
                   0.05f, 0.1f, dark);
            // Both kinds of brow run from the nose outwards; the man's starts at 0.13, more than
            // twice as thick as the woman's, and slants upwards.
            if (mPerson.woman)
                stripe({{side * 0.24f, -0.26f}, {side * 0.45f, -0.33f}, {side * 0.62f, -0.27f}}, 0.05f, 0.03f,
                       mPerson.hair);
            else
                stripe({{side * 0.2f, -0.14f}, {side * 0.45f, -0.27f}, {side * 0.7f, -0.3f}}, 0.13f, 0.05f,
                       mPerson.hair);
        }
        stripe({{0.03f, 0.42f}, {0.07f, 0.52f}, {0, 0.55f}}, 0.035f, 0.035f, skin.lit(0.6f));
        if (mPerson.woman)
            mOn.fill(ellipse(at(0, 0.75f), 0.12f * mUnit, 0.06f * mUnit), rgb(0xc8402e));
        else
            stripe({{-0.15f, 0.75f}, {0.02f, 0.79f}, {0.18f, 0.73f}}, 0.05f, 0.05f, rgb(0x7a3020));
        if (mPerson.woman && mPerson.hat != Hat::Buns)
            mOn.fill(polygon(star(at(0, -0.42f), 0.09f * mUnit, 0.045f * mUnit, 4)), rgb(0xd83a2a));
    }

    void beard() {
        Color hair = mPerson.hair;
        // After this return the remaining kinds all get the strokes at the end, so Moustache needs
        // no test of its own.
        if (mPerson.beard == Beard::None) return;
        // The upper edge dips to about 0.9 in the middle, below the mouth at 0.75 to 0.79, so the
        // mouth stays visible.
        if (mPerson.beard == Beard::Short)
            shape(blob(both(
                      {{0, 0.92f}, {0.3f, 0.86f}, {0.62f, 0.6f}, {0.74f, 0.75f}, {0.4f, 1.25f}, {0, 1.42f}})),
                  hair, 0.03f);
        if (mPerson.beard == Beard::Long)
            shape(
                blob(both({{0, 0.9f}, {0.34f, 0.86f}, {0.7f, 0.5f}, {0.8f, 0.8f}, {0.55f, 1.7f}, {0, 2.9f}})),
                hair, 0.03f);
        // Lighter than the beard, or the moustache wouldn't stand out from it.
        for (float side : {-1.0f, 1.0f})
            stripe({{side * 0.04f, 0.62f}, {side * 0.3f, 0.67f}, {side * 0.46f, 0.92f}}, 0.11f, 0.03f,
                   hair.lit(1.15f));
    }

    void frontHair() {
        Color hair = mPerson.hair;
        if (mPerson.woman) {
            for (float side : {-1.0f, 1.0f}) {
                // Each half starts 0.12 beyond the middle line, so the two overlap at the parting
                // and leave no gap. The outline runs down the outside to 1.2 and back up along the
                // face.
                shape(blob(all({{side * -0.12f, -1.22f},
                                {side * 0.75f, -1.12f},
                                {side * 1.12f, -0.4f},
                                {side * 1.16f, 0.7f},
                                {side * 0.98f, 1.2f},
                                {side * 0.92f, 0.3f},
                                {side * 0.72f, -0.32f},
                                {side * 0.2f, -0.62f}})),
                      hair, 0.03f);
                // A gleam on the hair, made from the hair's own colour so that it suits each
                // shade.
                stripe({{side * 0.35f, -0.98f}, {side * 0.82f, -0.68f}, {side * 0.98f, -0.1f}}, 0.07f, 0.02f,
                       hair.lit(2.1f).faded(0.7f));
            }
            return;
        }
        // One closed outline: over the top of the head from left to right, then back along the
        // hairline. The hairline is slightly uneven on purpose of its points, -0.62 on the right
        // against -0.64 on the left, so `both` can't build it.
        shape(blob(all({{-1.02f, 0.12f},
                        {-1.1f, -0.5f},
                        {-0.7f, -1.15f},
                        {0, -1.32f},
                        {0.7f, -1.15f},
                        {1.1f, -0.5f},
                        {1.02f, 0.12f},
                        {0.86f, -0.3f},
                        {0.45f, -0.62f},
                        {0.02f, -0.55f},
                        {-0.45f, -0.64f},
                        {-0.86f, -0.3f}})),
              hair, 0.03f);
        stripe({{-0.6f, -0.98f}, {0, -1.14f}, {0.5f, -1.04f}}, 0.03f, 0.08f, hair.lit(2.1f).faded(0.6f));
    }

    void helmet() {
        Color metal = mix(rgb(0xc79a48), mPerson.robe, 0.12f);
        // The plume comes before the bowl, which covers its root. The first stripe is the dark
        // border of the second.
        stripe({{0, -1.6f}, {0.35f, -2.25f}, {1.1f, -2.3f}, {1.6f, -1.7f}}, 0.42f, 0.1f, rgb(0x7a120c));
        stripe({{0, -1.6f}, {0.35f, -2.22f}, {1.1f, -2.28f}, {1.6f, -1.72f}}, 0.3f, 0.05f, rgb(0xe2422c));
        // The cheek guards are also painted before the bowl, so its rim lies over their upper
        // ends.
        for (float side : {-1.0f, 1.0f})
            shape(blob(all({{side * 0.92f, -0.5f},
                            {side * 1.2f, -0.4f},
                            {side * 1.22f, 0.5f},
                            {side * 0.95f, 0.95f},
                            {side * 0.86f, 0.3f}})),
                  metal.lit(0.8f));
        shape(blob(all({{-1.16f, -0.3f},
                        {-1.08f, -0.9f},
                        {-0.6f, -1.42f},
                        {0, -1.62f},
                        {0.6f, -1.42f},
                        {1.08f, -0.9f},
                        {1.16f, -0.3f},
                        {0, -0.56f}})),
              metal);
        // The bright band above this one is narrower and sits 0.02 higher. At the ends that leaves
        // 0.02 of the dark showing above and 0.06 below, which reads as a shadow under the rim.
        stripe({{-1.14f, -0.34f}, {-0.5f, -0.56f}, {0, -0.62f}, {0.5f, -0.56f}, {1.14f, -0.34f}}, 0.2f, 0.2f,
               rgb(0x6a3a10));
        stripe({{-1.14f, -0.36f}, {-0.5f, -0.58f}, {0, -0.64f}, {0.5f, -0.58f}, {1.14f, -0.36f}}, 0.12f,
               0.12f, rgb(0xffe2a0));
        stripe({{-0.55f, -1.22f}, {-0.75f, -0.85f}}, 0.1f, 0.04f, rgb(0xffffff, 0.6f));
        shape(circle(at(0, -1.62f), 0.16f * mUnit), rgb(0xffe2a0));
        shape(ellipse(at(0, -0.8f), 0.17f * mUnit, 0.22f * mUnit), rgb(0xd2301e));
    }

    // Runs last, over the finished head. The tests stand side by side because the knot of hair
    // with its pin is shared: a crown is painted on top of it.
    void hat() {
        Color hair = mPerson.hair, trim = mPerson.trim;
        if (mPerson.hat == Hat::Knot || mPerson.hat == Hat::Crown) {
            shape(ellipse(at(0, -1.56f), 0.36f * mUnit, 0.34f * mUnit), hair);
            stripe({{-0.62f, -1.5f}, {0.66f, -1.56f}}, 0.09f, 0.05f, rgb(0xffe2a0));
            stripe({{-0.3f, -1.3f}, {0.3f, -1.3f}}, 0.17f, 0.17f, trim);
        }
        if (mPerson.hat == Hat::Crown) {
            // The middle point at -1.96 rises just above the knot, whose top is at -1.56 - 0.34 =
            // -1.9. The pearls below use the x of the outer points, so move them together.
            auto crown = polygon(all({{-0.62f, -1.12f},
                                      {-0.74f, -1.62f},
                                      {-0.36f, -1.4f},
                                      {0, -1.96f},
                                      {0.36f, -1.4f},
                                      {0.74f, -1.62f},
                                      {0.62f, -1.12f}}));
            shape(crown, rgb(0xf2bc48));
            shape(ellipse(at(0, -1.42f), 0.12f * mUnit, 0.16f * mUnit), rgb(0xd2301e));
            for (float side : {-1.0f, 1.0f})
                shape(circle(at(side * 0.74f, -1.64f), 0.08f * mUnit), rgb(0xfff6e0));
        }
        // Covers the top of the front hair; its lower edge runs from -0.66 at the sides to -0.86
        // in the middle, and the band of trim follows that edge.
        if (mPerson.hat == Hat::Scarf) {
            shape(blob(both({{0, -1.75f},
                             {0.72f, -1.72f},
                             {0.92f, -1.2f},
                             {0.98f, -0.66f},
                             {0.5f, -0.8f},
                             {0, -0.86f}})),
                  mix(mPerson.robe, rgb(0xffffff), 0.15f));
            stripe({{-0.98f, -0.74f}, {-0.4f, -0.9f}, {0, -0.94f}, {0.4f, -0.9f}, {0.98f, -0.74f}}, 0.2f,
                   0.2f, trim);
            shape(box({at(-0.13f, 0).x, at(0, -1.07f).y, 0.26f * mUnit, 0.26f * mUnit}, 0.05f * mUnit),
                  rgb(0x6ab08a));
        }
        if (mPerson.hat == Hat::Buns)
            for (float side : {-1.0f, 1.0f}) {
                // The ribbons come after each bun, as one is tied across its lower part and the
                // other hangs from it.
                shape(circle(at(side * 0.82f, -1.28f), 0.42f * mUnit), hair);
                stripe({{side * 0.5f, -1.02f}, {side * 0.98f, -0.9f}}, 0.13f, 0.13f, rgb(0xe2422c));
                stripe({{side * 0.95f, -0.9f}, {side * 1.25f, -0.2f}}, 0.1f, 0.03f, rgb(0xe2422c));
            }
        if (mPerson.hat == Hat::Flower) {
            shape(ellipse(at(0, -1.5f), 0.5f * mUnit, 0.34f * mUnit), hair);
            stripe({{-0.5f, -1.34f}, {0.5f, -1.34f}}, 0.1f, 0.1f, rgb(0xffe2a0));
            for (int petal = 0; petal < 5; ++petal) {
                // 1.2566 is a fifth of a full turn, so five petals close the ring. Their centres
                // are 0.2 apart and each is 0.28 across, so they overlap.
                float angle = static_cast<float>(petal) * 1.2566f;
                shape(circle(at(0.78f + 0.17f * std::cos(angle), -0.98f + 0.17f * std::sin(angle)),
                             0.14f * mUnit),
                      rgb(0xf7889a), 0.03f);
            }
            // Painted after the petals, to cover the spot where they meet.
            mOn.fill(circle(at(0.78f, -0.98f), 0.09f * mUnit), rgb(0xffe07a));
            stripe({{0.98f, -0.8f}, {1.06f, -0.3f}}, 0.03f, 0.03f, rgb(0xffe2a0));
            mOn.fill(circle(at(1.06f, -0.26f), 0.08f * mUnit), rgb(0xfff6e0));
        }
    }

    Picture& mOn;
    Vec2 mHead;
    // Picture lengths per face unit. `at`, `stripe` and the edge of `shape` apply it themselves;
    // radii and box sizes have to be multiplied by hand.
    float mUnit;
    // Only a reference. The callers below pass a temporary, which lives to the end of their
    // statement, so `paint` has to be called in that same statement; a Bust kept for later would
    // point to a person that is gone.
    const Person& mPerson;
};

/// A head and shoulders. With a quality, on that quality's frame.
void paintPortrait(Picture& on, const Order& order) {
    Rect r = on.area();
    // For 100x100 the unit is 21.5: the face is 43 wide, and the lower edge of the picture lies 50
    // / 21.5 = 2.3 units below its middle, at the chest. "zoom" replaces the 0.215.
    float side = std::min(r.width, r.height), unit = side * order.number("zoom", 0.215f);
    // The person gets a picture of its own, so that cutting it to shape doesn't also cut the
    // background in `on`.
    Picture person(on.width(), on.height());
    Bust(person, {r.width / 2, side * 0.5f}, unit, personOf(order)).paint();
    if (!order.get("quality").empty()) {
        // Three layers: the whole frame, the person cut to fit inside it, and the frame again as
        // "hollow" over the person's edges. For 100x100 the cut is 7 in from each side, with
        // corners of 8.
        findLook("frame")(on, order);
        person.cut(box(grown(r, -side * 0.07f), side * 0.08f));
        on.draw(person, {0, 0});
        // A copy, since the order is const and the second pass needs changes: the extra word, and
        // no caption, so that there is none to repeat over the person.
        Order rim = order;
        rim.words.emplace_back("hollow");
        rim.caption.clear();
        findLook("frame")(on, rim);
    } else {
        // "round" counts only without a quality. The radius is 1 less than half the shorter side,
        // which keeps the circle's edge inside the picture.
        if (order.has("round")) person.cut(circle(on.middle(), side / 2 - 1));
        on.draw(person, {0, 0});
    }
}

/// A hero down to the knees with a weapon behind the shoulder, as on the large cards.
void paintHero(Picture& on, const Order& order) {
    Rect r = on.area();
    // The tighter side decides: 560x840 gives 100 from both, while a picture twice as wide still
    // gives 100. The head is then at y = 260, and 5.8 units remain below it.
    float unit = std::min(r.width / 5.6f, r.height / 8.4f);
    Vec2 head{r.width / 2, unit * 2.6f};
    Vec2 low = head + Vec2{-2.3f, 5.4f} * unit, high = head + Vec2{2.1f, -1.3f} * unit;
    if (!order.has("unarmed")) {
        line(on, {low, high}, unit * 0.24f, unit * 0.24f, rgb(0x2a1008));
        line(on, {low, high}, unit * 0.15f, unit * 0.15f, rgb(0xa4622c));
        // `way` points along the shaft and `across` at right angles to it, both of length 1, so
        // the blade can be given in its own directions. The two ends are 4.4 by 6.7 units apart,
        // so the length divided by isn't 0.
        Vec2 way = (high - low) / (high - low).length(), across{-way.y, way.x};
        // The tip lies 1.1 units beyond the end of the shaft. The edge bulges 0.42 to one side and
        // 0.2 to the other, which makes the blade lopsided.
        auto blade = blob({high - way * (unit * 0.3f) - across * (unit * 0.18f),
                           high + way * (unit * 0.2f) - across * (unit * 0.42f), high + way * (unit * 1.1f),
                           high + way * (unit * 0.2f) + across * (unit * 0.2f),
                           high - way * (unit * 0.3f) + across * (unit * 0.14f)});
        on.fill(grown(blade, unit * 0.05f), rgb(0x2a2a30));
        on.fill(blade,
                downward(blade.bounds, {{0, rgb(0xffffff)}, {0.5f, rgb(0xb4c2cc)}, {1, rgb(0x6c7c88)}}));
        // Three strands start at one spot on the shaft and then spread. Their ends are given
        // straight down from `high`, not along the shaft, so they hang: x is -0.62, -0.2 and 0.22
        // units from it.
        for (float bend : {-0.3f, 0.0f, 0.3f})
            line(on,
                 {high - way * (unit * 0.25f), high - way * (unit * 0.4f) + Vec2{bend, 0.5f} * unit,
                  high + Vec2{bend * 1.4f - 0.2f, 1.1f} * unit},
                 unit * 0.16f, unit * 0.04f, rgb(0xd2301e));
    }
    // Painted last, so that the body hides the middle of the shaft.
    Bust(on, head, unit, personOf(order)).paint();
}

}  // namespace

const std::vector<Look> PEOPLE = {{"portrait", paintPortrait}, {"hero", paintHero}};

}  // namespace paint
