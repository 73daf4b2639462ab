/*
 * Builds the light effects of the demo as small skeletons with painted pictures and timelines. The
 * makers work on a Stage: they start a movement, paint a picture, place pieces of it by a list of
 * beats, add events and take the finished effect out. The order matters, because a piece uses the
 * picture painted last and goes into the movement started last. Scattered places come from fixed
 * arithmetic and not from chance, so an effect looks the same whenever it is built. makeEffects
 * gathers the results under their ids.
 */
#include "demo/figures/Effects.h"

#include <cmath>

using namespace engine;

namespace figures {

namespace {

constexpr Color kWhite{1, 1, 1, 1};

/// How one piece of light stands at a moment.
struct Beat {
    // time is in seconds and turn in degrees; size multiplies the painted picture, and alpha runs
    // from 0, unseen, to 1.
    float time, x, y, turn, size, alpha;
};

// Holds an effect while it is being built. Call startMovement before piece or events, which write
// to the last animation, and paint before piece, which shows the current picture. After take the
// effect has been moved out and the stage is used up.
class Stage {
public:
    explicit Stage(int id) : mEffect{id, std::make_shared<SkeletonData>(), Pages(1.25)} {
        SkeletonData& data = *mEffect.data;
        data.version = "2.1.27";
        data.bones.push_back({"root"});
        data.skins.push_back({"default", {}});
        // The order of these two is fixed, since events picks them by index: 0 for cb_atk and 1
        // for cb_shake.
        data.events = {{"cb_atk", 0, 0, ""}, {"cb_shake", 0, 0, ""}};
    }

    /// A picture for the pieces that follow.
    void paint(const Drawing& drawing) {
        // The picture stays current until the next paint, so many pieces can share it. The counter
        // gives the names light1, light2 and so on, which keeps them apart within the effect.
        mPicture = mEffect.pages.paint("light" + std::to_string(++mPictures), drawing);
        mEffect.pages.add(mPicture);
    }

    /// A piece of the present movement; unseen before its first beat and after its last one.
    void piece(const std::vector<Beat>& beats, bool glows = true) {
        SkeletonData& data = *mEffect.data;
        std::string name = "piece" + std::to_string(data.slots.size());
        // The indexes are taken before the push, so they point at the entries about to be added.
        // As the root is bone 0, the first piece gets bone 1 but slot 0.
        int bone = static_cast<int>(data.bones.size()), slot = static_cast<int>(data.slots.size());
        data.bones.push_back({name, 0});
        data.slots.push_back({name, bone, {1, 1, 1, 1}, "", glows});
        auto attachment = std::make_shared<Attachment>();
        attachment->name = name;
        attachment->path = mPicture.name;
        // The attachment is placed by its centre, so half the size is added to the left and bottom
        // edges. This keeps the drawing's own origin on the bone, and turns and sizes work around
        // that point.
        attachment->x = static_cast<float>(mPicture.left + mPicture.width / 2);
        attachment->y = static_cast<float>(mPicture.bottom + mPicture.height / 2);
        attachment->width = static_cast<float>(mPicture.width);
        attachment->height = static_cast<float>(mPicture.height);
        data.skins[0].entries.push_back({slot, name, attachment});

        Timeline<MoveKey> moves{bone, {}};
        Timeline<TurnKey> turns{bone, {}};
        Timeline<ScaleKey> sizes{bone, {}};
        Timeline<ColorKey> colors{slot, {}};
        Curve settles{Curve::Kind::Bezier, 0.1f, 0.5f, 0.4f, 1};
        // Place and size follow the settling curve, while turn and colour keep the default one.
        // The keys are written in the order given, so beats must be sorted by time and hold at
        // least one entry, as front and back are read below.
        for (const Beat& beat : beats) {
            moves.keys.push_back({beat.time, settles, {beat.x, beat.y}});
            turns.keys.push_back({beat.time, {}, {beat.turn}});
            sizes.keys.push_back({beat.time, settles, {beat.size, beat.size}});
            colors.keys.push_back({beat.time, {}, {1, 1, 1, beat.alpha}});
        }
        auto& lines = data.animations.back().timelines;
        lines.emplace_back(
            Timeline<AttachmentKey>{slot, {{beats.front().time, {}, {name}}, {beats.back().time, {}, {""}}}});
        lines.emplace_back(colors);
        lines.emplace_back(sizes);
        lines.emplace_back(turns);
        lines.emplace_back(moves);
    }

    void startMovement(const std::string& name) { mEffect.data->animations.push_back({name, 0, {}}); }

    void events(const std::vector<std::pair<float, const char*>>& list) {
        Timeline<EventKey> line;
        for (auto [time, name] : list) {
            // The comparison gives the index into the skeleton's events, so a name other than
            // cb_shake counts as cb_atk.
            int event = std::string(name) == "cb_shake";
            line.keys.push_back({time, {}, {event, mEffect.data->events[event]}});
        }
        mEffect.data->animations.back().timelines.emplace_back(line);
    }

    Effect take() { return std::move(mEffect); }

private:
    Effect mEffect;
    Picture mPicture;
    int mPictures = 0;
};

Drawing glow(Color color, double radius) {
    return [=](Brush& brush) {
        brush.glow(0, 0, radius, color);
        // The white core is painted second, on top of the colour; for a radius of 62 it measures
        // 27.9.
        brush.glow(0, 0, radius * 0.45, kWhite);
    };
}

Drawing star(Color color, double radius, int rays, double thin) {
    return [=](Brush& brush) {
        brush.glow(0, 0, radius * 0.8, color.faded(0.8));
        Shape shape;
        for (int i = 0; i < rays * 2; ++i) {
            // Odd points are the notches between the rays, even ones the tips, and every second
            // tip is shortened to 0.72. With radius 52 and thin 0.2 the distances run 52, 10.4,
            // 37.4, 10.4 and then repeat.
            double angle = i * M_PI / rays, far = i % 2 ? radius * thin : radius * (i % 4 ? 0.72 : 1);
            shape.push_back({far * std::cos(angle), far * std::sin(angle), true});
        }
        brush.patch(shape, color.lighter(0.45));
        // The same shape is shrunk in place for the white heart, so the coloured star has to be
        // painted before this.
        for (Point& point : shape)
            point.x *= 0.62, point.y *= 0.62;
        brush.patch(shape, kWhite);
    };
}

Drawing ring(Color color, double radius) {
    return [=](Brush& brush) {
        Shape shape;
        for (int i = 0; i < 16; ++i)
            shape.push_back({radius * std::cos(i * M_PI / 8), radius * std::sin(i * M_PI / 8)});
        // Three closed lines on the same circle, from wide and faint to narrow and bright, give it
        // a soft edge. The narrow one must come last to stay visible.
        for (double width : {16.0, 10.0, 5.0})
            brush.line(shape, color.lighter(width < 6 ? 0.7 : 0.1).faded(width < 6 ? 1 : 0.3), width, true);
    };
}

Drawing blade(Color color, double length) {
    return [=](Brush& brush) {
        // Both tips lie below the middle, which bends the blade into an arc. For length 88 the
        // widest layer runs from 14.1 down to -7 at its middle, and the narrower layers on top are
        // lighter and less faded.
        for (double w : {1.0, 0.6, 0.28}) {
            brush.patch({{-length, -length * 0.14 * w, true},
                         {0, length * 0.16 * w},
                         {length, -length * 0.1 * w, true},
                         {0, length * (0.16 - 0.24 * w)}},
                        color.lighter(1 - w).faded(w > 0.9 ? 0.45 : 0.9));
        }
    };
}

// Throws copies of the current picture out in a circle around (0, 60), the middle of the target,
// so the spark has to be painted just before the call.
void burst(Stage& stage, float start, int count, float radius, float size, float seconds) {
    for (int i = 0; i < count; ++i) {
        // Pieces with an odd number fly the full radius and the others 0.72 of it: 98 and 70.6 for
        // a radius of 98. The factor 57 below turns radians roughly into degrees, so each piece
        // starts out turned along its own way.
        float angle = i * 6.2832f / count + 0.35f, far = radius * (i % 2 ? 1 : 0.72f);
        stage.piece({{start, 0, 60, angle * 57, size, 1},
                     {start + seconds, far * std::cos(angle), 60 + far * std::sin(angle), angle * 57 + 120,
                      size * 0.25f, 0}});
    }
}

/// A cut across the target.
Effect makeSlash(int id, Color color) {
    Stage stage(id);
    stage.startMovement("act");
    stage.paint(blade(color, 88));
    // The two cuts cross at (0, 62): the turns of -42 and -138 mirror each other, and the second
    // starts 0.05 later. The star flares up at that same point, and the event at 0.08 falls just
    // before the first cut gets there.
    stage.piece({{0, -46, 100, -42, 0.25f, 1}, {0.09f, 0, 62, -38, 1.15f, 1}, {0.3f, 16, 48, -36, 1.25f, 0}});
    stage.piece(
        {{0.05f, 40, 96, -138, 0.25f, 1}, {0.14f, 0, 62, -142, 0.95f, 1}, {0.34f, -14, 48, -144, 1.05f, 0}});
    stage.paint(star(color, 52, 8, 0.2));
    stage.piece({{0.04f, 0, 62, 0, 0.3f, 1}, {0.12f, 0, 62, 14, 1.3f, 1}, {0.32f, 0, 62, 24, 0.7f, 0}});
    stage.paint(star(color, 11, 4, 0.3));
    burst(stage, 0.07f, 9, 84, 1, 0.38f);
    stage.events({{0.08f, "cb_atk"}});
    return stage.take();
}

/// A ball of magic that bursts.
Effect makeBurst(int id, Color color) {
    Stage stage(id);
    stage.startMovement("act");
    stage.paint(glow(color, 62));
    // The ball gathers until 0.14 and then more than doubles its size by 0.22. The event at 0.18
    // lies in the middle of that jump, and the two rings start at its beginning and its end.
    stage.piece({{0, 0, 60, 0, 0.15f, 0.6f},
                 {0.14f, 0, 60, 0, 0.75f, 1},
                 {0.22f, 0, 60, 0, 1.6f, 1},
                 {0.5f, 0, 60, 0, 1.9f, 0}});
    stage.paint(ring(color, 46));
    stage.piece({{0.14f, 0, 60, 0, 0.3f, 1}, {0.5f, 0, 60, 0, 1.8f, 0}});
    stage.piece({{0.22f, 0, 60, 0, 0.2f, 1}, {0.6f, 0, 60, 0, 1.3f, 0}});
    stage.paint(star(color, 15, 4, 0.22));
    burst(stage, 0.16f, 12, 98, 1, 0.45f);
    stage.events({{0.18f, "cb_atk"}});
    return stage.take();
}

/// Light that rises around a friend.
Effect makeBlessing(int id, Color color) {
    Stage stage(id);
    stage.startMovement("act");
    stage.paint([=](Brush& brush) {
        // Only the widths shrink with w, so the three layers share their height and the light gets
        // denser towards the middle. The foot lies near y = 0, which lets the shaft grow from the
        // ground when it is scaled.
        for (double w : {1.0, 0.62, 0.3})
            brush.patch({{-40 * w, 0}, {-30 * w, 110}, {0, 165}, {30 * w, 110}, {40 * w, 0}, {0, -9}},
                        color.lighter((1 - w) / 2).faded(0.16));
    });
    stage.piece({{0, 0, 0, 0, 0.2f, 0},
                 {0.25f, 0, 0, 0, 1, 1},
                 {0.6f, 0, 0, 0, 1.05f, 0.9f},
                 {0.9f, 0, 0, 0, 1.15f, 0}});
    stage.paint(star(color, 13, 4, 0.2));
    for (int i = 0; i < 10; ++i) {
        // The remainder scatters the stars between -42 and 41 without a visible order: -42, -5,
        // 32, -15 and so on. They start 0.06 apart, so the last one sets out at 0.54 and is gone
        // at 1.04.
        float x = (i * 37 % 84) - 42.0f, start = 0.06f * i;
        stage.piece({{start, x, 4, 0, 0.3f, 0},
                     {start + 0.12f, x * 1.05f, 34, 30, 1, 1},
                     {start + 0.5f, x * 0.8f, 150, 120, 0.5f, 0}});
    }
    stage.events({{0.3f, "cb_atk"}});
    return stage.take();
}

/// The ground breaks.
Effect makeQuake(int id, Color color) {
    Stage stage(id);
    stage.startMovement("act");
    stage.paint([=](Brush& brush) {
        brush.piece({{-16, -4, true}, {-11, 30, true}, {2, 62, true}, {13, 26, true}, {17, -4, true}}, color,
                    [&] {
                        brush.line({{2, 58}, {-2, 30}, {3, 4}}, color.darker(0.5), 2.4);
                    });
    });
    float places[] = {-62, 54, -34, 30, 0};
    for (int i = 0; i < 5; ++i) {
        // Distance from the middle sets everything here: the spike at 0 comes first, at 0.04,
        // upright and with size 1.5, while the one at -62 follows at 0.114, turned by 26 degrees
        // and with size 0.94. The start has to stay below 0.35, since the spike is up 0.1 later
        // and the next beat is fixed at 0.45.
        float turn = -places[i] * 0.42f, start = 0.04f + std::abs(places[i]) * 0.0012f;
        float size = 1.5f - std::abs(places[i]) * 0.009f;
        // The spikes rise from below the ground and sink back into it. They are stone, so they are
        // passed as not glowing.
        stage.piece({{start, places[i] * 0.8f, -24, turn, 0.2f, 1},
                     {start + 0.1f, places[i], -4, turn, size, 1},
                     {0.45f, places[i], -5, turn, size, 1},
                     {0.62f, places[i], -26, turn, size * 0.7f, 0}},
                    false);
    }
    stage.paint(glow({0.95, 0.72, 0.35, 0.9}, 50));
    stage.piece({{0.02f, 0, 8, 0, 0.4f, 1}, {0.14f, 0, 18, 0, 2.1f, 1}, {0.4f, 0, 24, 0, 2.5f, 0}});
    stage.paint([](Brush& brush) {
        brush.piece({{-8, -5, true}, {-5, 6}, {5, 7, true}, {8, -3}}, {0.55, 0.46, 0.38, 1});
    });
    for (int i = 0; i < 8; ++i) {
        // way runs from -91 to 91 in steps of 26 and so never is 0. Stones near the middle fly
        // highest, 97.5 for a way of 13 against 58.5 for 91, and they come down at 0.6 a little
        // further out.
        float way = (i - 3.5f) * 26;
        stage.piece({{0.08f, way * 0.3f, 10, 0, 0.9f, 1},
                     {0.3f, way * 0.75f, 104 - std::abs(way) * 0.5f, way * 3, 1, 1},
                     {0.6f, way * 1.15f, -6, way * 6, 0.9f, 0.3f}},
                    false);
    }
    stage.events({{0.1f, "cb_atk"}, {0.1f, "cb_shake"}});
    return stage.take();
}

/// Flames that leap up from the ground.
Effect makeBlaze(int id, Color color) {
    Stage stage(id);
    stage.startMovement("act");
    stage.paint(glow(color, 60));
    stage.piece({{0, 0, 20, 0, 0.4f, 0.5f}, {0.2f, 0, 60, 0, 2.2f, 1}, {0.7f, 0, 90, 0, 2.4f, 0}});
    stage.paint([=](Brush& brush) {
        // All three layers begin close to the ground and shrink towards it, so the bright inner
        // flame sits at the foot of the outer one.
        for (double w : {1.0, 0.68, 0.36})
            brush.patch({{0, -8 * w},
                         {-24 * w, 16 * w},
                         {-14 * w, 56 * w},
                         {4 * w, 104 * w, true},
                         {10 * w, 62 * w},
                         {25 * w, 22 * w}},
                        color.lighter(1 - w).faded(0.85));
    });
    for (int i = 0; i < 9; ++i) {
        // The flames are scattered from -50 to 49, and those near the middle are larger: size 0.9
        // at -50, but 1.56 at -9. The last one starts at 0.28 and ends at 0.73. Their turn changes
        // sign on the way up, which makes them sway, and only those with an odd number glow.
        float x = (i * 41 % 100) - 50.0f, start = 0.035f * i, size = 1.7f - std::abs(x) * 0.016f;
        stage.piece({{start, x, -4, 0, 0.2f, 1},
                     {start + 0.15f, x, 6, x * -0.2f, size, 0.9f},
                     {start + 0.45f, x * 0.7f, 100, x * 0.2f, size * 0.5f, 0}},
                    i % 2);
    }
    stage.events({{0.16f, "cb_atk"}});
    return stage.take();
}

/// Lightning from the sky.
Effect makeBolt(int id, Color color) {
    Stage stage(id);
    stage.startMovement("act");
    stage.paint([=](Brush& brush) {
        Shape way;
        for (int i = 0; i < 9; ++i)
            way.push_back({i ? (i * 37 % 23 + 6.0) * (i % 2 ? 1 : -1) : 0, i * 48.0, true});
        for (double width : {22.0, 11.0, 4.5})
            brush.line(way, color.lighter(width < 6 ? 1 : 0.1).faded(width < 12 ? 1 : 0.35), width);
    });
    // One picture serves for two flashes. The second is turned the other way and begins at 0.12,
    // before the first has faded at 0.2, so it looks like a flicker with no dark moment between.
    stage.piece({{0, 0, 40, 4, 1, 0.4f}, {0.05f, 0, 40, 4, 1.1f, 1}, {0.2f, 0, 40, 4, 1.1f, 0}});
    stage.piece({{0.12f, 0, 40, -9, 1.1f, 1}, {0.4f, 0, 40, -9, 1.1f, 0}});
    stage.paint(star(color, 56, 10, 0.25));
    stage.piece({{0.04f, 0, 56, 0, 0.4f, 1}, {0.12f, 0, 56, 10, 1.6f, 1}, {0.42f, 0, 56, 20, 0.9f, 0}});
    stage.paint(star(color, 12, 4, 0.25));
    burst(stage, 0.06f, 10, 100, 1, 0.4f);
    stage.events({{0.08f, "cb_atk"}, {0.08f, "cb_shake"}});
    return stage.take();
}

/// Gusts that wind up around the target.
Effect makeWhirl(int id, Color color) {
    Stage stage(id);
    stage.startMovement("act");
    stage.paint(blade(color, 70));
    for (int i = 0; i < 9; ++i) {
        // The gusts cross the middle by turns from the right and from the left. Each starts 0.04
        // later and 14 higher than the one before and ends larger, from 0.9 for the first to 1.54
        // for the last, so the whole widens upwards.
        float start = 0.04f * i, side = i % 2 ? 1 : -1, turn = i % 2 ? 174 : 6, y = 14.0f * i;
        stage.piece({{start, side * 26, y, turn, 0.3f, 0.4f},
                     {start + 0.14f, 0, y + 14, turn, 0.7f + 0.08f * i, 1},
                     {start + 0.36f, side * -26, y + 44, turn, 0.9f + 0.08f * i, 0}});
    }
    stage.events({{0.2f, "cb_atk"}});
    return stage.take();
}

/// Balls of fire that fall on a whole side, before the impacts.
Effect makeRain(int id, Color color) {
    Stage stage(id);
    stage.startMovement("pre");
    stage.paint([=](Brush& brush) {
        // The tail points to (-70, 130), nearly the direction the balls come from, (-330, 600), so
        // it trails behind them without a turn. The round head is painted over its lower end.
        for (double w : {1.0, 0.55})
            brush.patch({{16 * w, -14 * w}, {16 * w, 12 * w}, {-70 * w, 130 * w, true}, {-16 * w, -4 * w}},
                        color.lighter(1 - w).faded(0.7));
        glow(color, 34)(brush);
    });
    for (int i = 0; i < 12; ++i) {
        // The remainders spread the impacts over x from -130 to 129 and y from -130 to 9. The
        // first ball lands at 0.4, together with the shake, and the last one sets out at 0.385 and
        // lands at 0.785.
        float x = (i * 97 % 260) - 130.0f, y = (i * 53 % 140) - 130.0f, start = 0.035f * i;
        stage.piece({{start, x - 330, y + 600, 0, 1, 1},
                     {start + 0.4f, x, y, 0, 1.3f, 1},
                     {start + 0.5f, x, y, 0, 2, 0}});
    }
    stage.events({{0.3f, "cb_atk"}, {0.4f, "cb_shake"}});
    return stage.take();
}

/// Flies to its target; "pre" loops on the way.
Effect makeMissile(int id, const Drawing& body, Color trail, float spin) {
    Stage stage(id);
    stage.startMovement("pre");
    stage.paint(glow(trail, 30));
    for (int i = 0; i < 4; ++i) {
        // Four puffs trail behind the body at -18, -44, -70 and -96, smaller towards the end.
        // Their first and last beats are equal, so the loop restarts without a jump.
        float x = -26.0f * i - 18, size = 0.95f - 0.2f * i;
        stage.piece({{0, x, 70, 0, size, 0.75f},
                     {0.1f, x - 9, 70, 0, size * 0.8f, 0.45f},
                     {0.2f, x, 70, 0, size, 0.75f}});
    }
    stage.paint(body);
    // The body is added after the trail and so lies over it. A spin of 0 keeps it pointing ahead,
    // as an arrow needs.
    stage.piece({{0, 0, 70, 0, 1, 1}, {0.1f, 0, 70, spin / 2, 1, 1}, {0.2f, 0, 70, spin, 1, 1}}, false);
    return stage.take();
}

/// A ball of magic in flight.
Effect makeOrb(int id, Color color) {
    auto body = [=](Brush& brush) {
        brush.glow(0, 0, 40, color);
        // star returns a drawing, which is run here at once with the same brush, so the glow and
        // the star end up in one picture.
        star(color, 26, 4, 0.3)(brush);
    };
    return makeMissile(id, body, color.faded(0.8), 90);
}

}  // namespace

// A maker can serve several ids with different colours, so a change in makeSlash shows in both
// 90001 and 90005. The ids run without a gap from 90001 to 90015.
std::vector<Effect> makeEffects() {
    std::vector<Effect> effects;
    effects.push_back(makeSlash(90001, {0.45, 0.8, 1, 1}));
    effects.push_back(makeBurst(90002, {0.72, 0.42, 1, 1}));
    effects.push_back(makeBlessing(90003, {0.5, 1, 0.6, 1}));
    effects.push_back(makeQuake(90004, {0.62, 0.5, 0.4, 1}));
    effects.push_back(makeSlash(90005, {1, 0.5, 0.25, 1}));
    effects.push_back(makeBlaze(90006, {1, 0.4, 0.08, 1}));
    effects.push_back(makeBolt(90007, {0.5, 0.62, 1, 1}));
    effects.push_back(makeBurst(90008, {0.25, 0.75, 1, 1}));
    effects.push_back(makeBlessing(90009, {1, 0.72, 0.2, 1}));
    effects.push_back(makeWhirl(90010, {0.45, 1, 0.8, 1}));
    effects.push_back(makeMissile(
        90011,
        [](Brush& brush) {
            // The arrow is drawn along the x axis with its tip to the right, at 44. The head and
            // the feathers overlap the ends of the shaft and are painted after it to cover them.
            brush.piece({{-44, -1.6, true}, {24, -1.6, true}, {24, 1.6, true}, {-44, 1.6, true}},
                        {0.5, 0.32, 0.2, 1});
            brush.piece({{22, -6}, {44, 0, true}, {22, 6}}, {0.85, 0.92, 1, 1});
            brush.piece({{-48, 0}, {-56, 8, true}, {-36, 5}, {-28, 0}, {-36, -5}, {-56, -8, true}},
                        {0.95, 0.3, 0.25, 1});
        },
        {1, 0.85, 0.45, 0.8}, 0));
    effects.push_back(makeOrb(90012, {0.62, 0.42, 1, 1}));
    effects.push_back(makeOrb(90013, {1, 0.45, 0.12, 1}));
    effects.push_back(makeOrb(90014, {0.25, 0.75, 1, 1}));
    effects.push_back(makeRain(90015, {1, 0.45, 0.12, 1}));
    return effects;
}

}  // namespace figures
