// Limbs and clothes.
#include <algorithm>

#include "demo/figures/Design.h"

namespace figures {

namespace {

/// A cloth that hangs from the hip and is spread by both legs.
std::function<Hold(double, double)> heldByLegs(double top, double bottom) {
    // The five weights sum to 1 at every point: the legs take a share that is split between near
    // and far and between thigh and shin, and the hip keeps the rest. Squaring down keeps the
    // cloth near the waist calm, and the 0.75 leaves the hip at least a quarter. With top 80 and
    // bottom 7, the point (18, 7) gets down 1, far 1 and low 1, so hip 0.25 and shinB 0.75. top
    // and bottom must differ, because their difference is a divisor.
    return [=](double x, double y) {
        double down = std::clamp((top - y) / (top - bottom), 0.0, 1.0);
        // far runs from 0 at x = -18 to 1 at x = 18, so cloth on the middle line is pulled by both
        // legs alike instead of jumping from one to the other.
        double legs = down * down * 0.75, far = std::clamp(x / 36 + 0.5, 0.0, 1.0);
        // low runs from 0 at y = 40 to 1 at y = 10, which hands the pull over from thigh to shin
        // below the knee that designHero puts at y = 38.
        double low = std::clamp((40 - y) / 30, 0.0, 1.0);
        return Hold{{"hip", 1 - legs},
                    {"thighF", legs * (1 - far) * (1 - low)},
                    {"shinF", legs * (1 - far) * low},
                    {"thighB", legs * far * (1 - low)},
                    {"shinB", legs * far * low}};
    };
}

// Each kind of limb has a maker that is called once for the far side and once for the near one.
// The makers read the design at once to find x, but the drawings they return copy what they use,
// so they hold no reference to the design and can run later. The joints must already stand in
// their final places, because x and the links of the soft parts are taken from them here.
void addLimbs(Design& design, const Look& look, double wide) {
    Color skin = look.color("skin"), trousers = look.color("legs"), boots = look.color("legs", 1);
    Color sleeve = look.color("arms"), cuff = look.color("arms", 1);
    std::string cut = look.word("arms");
    bool woman = look.is("eyes", "soft");

    // The far side lies in the figure's own shadow.
    auto leg = [=, &design](bool far) {
        // Only the thickness grows with wide, the heights stay. At wide 1.5 a thick of 8 becomes
        // 12, and the top of the leg gets a half width of 12 * 1.15 = 13.8.
        double x = design.joint(far ? "thighB" : "thighF").x, dark = far ? 0.2 : 0,
               thick = (woman ? 6.6 : 8) * wide;
        return [=](Brush& brush) {
            brush.piece(
                tube({{x, 66, thick * 1.15},
                      {x, 52, thick * 1.1},
                      {x, 38, thick * 0.95},
                      {x, 24, thick * 0.9},
                      {x, 12, thick * 0.8}}),
                trousers.darker(dark), [&] {
                    // The boot is a band laid over the leg up to y = 30. It reaches 20 to each
                    // side, while at wide 1 the leg is less than 10 from its middle, so the full
                    // width gets covered.
                    brush.patch(
                        {{x - 20, 30, true}, {x + 20, 30, true}, {x + 20, 0, true}, {x - 20, 0, true}},
                        boots.darker(dark));
                    brush.line({{x - 20, 30}, {x + 20, 30}}, boots.lighter(0.35).darker(dark), 3);
                });
        };
    };
    auto foot = [=, &design](bool far) {
        // The growth of the foot stops at wide 1.3, so very broad figures keep feet of a moderate
        // length.
        double x = design.joint(far ? "footB" : "footF").x, dark = far ? 0.2 : 0, s = std::min(wide, 1.3);
        return [=](Brush& brush) {
            // The contour reaches up to y = 17, above the end of the shin at 12, so foot and leg
            // overlap and the ankle can move without opening a gap.
            brush.piece({{x - 7 * s, 15},
                         {x - 8 * s, 3},
                         {x - 5 * s, -1},
                         {x + 13 * s, -1},
                         {x + 17 * s, 3},
                         {x + 13 * s, 9},
                         {x + 6 * s, 13},
                         {x + 2, 17}},
                        boots.darker(dark), [&] {
                            brush.line({{x - 10 * s, 1}, {x + 20 * s, 1}}, boots.darker(0.5), 3);
                        });
        };
    };
    // A leg bends at the knee and so needs addSoft with two joints; a foot is rigid and is added
    // with its single joint.
    design.addSoft("legB", "legB", {"thighB", "shinB"}, leg(true));
    design.addSoft("legF", "legF", {"thighF", "shinF"}, leg(false));
    design.add({"footB", "footB", "footB", foot(true)});
    design.add({"footF", "footF", "footF", foot(false)});

    auto arm = [=, &design](bool far) {
        // out bows the arm away from the body, as its bones do. For armB at x = 13 the middle of
        // the tube runs 13, 16, 17, 17, 16, beside an elbow joint at 17.
        double x = design.joint(far ? "armB" : "armF").x, out = far ? 1 : -1, dark = far ? 0.2 : 0,
               thick = (woman ? 5.2 : 6.4) * wide;
        return [=](Brush& brush) {
            Color cloth = (cut == "bare" ? skin : sleeve).darker(dark);
            // The wide sleeve replaces the tube altogether and returns early, so it gets neither
            // the cuff band nor the muscle line. Its width is fixed and depends on neither thick
            // nor out.
            if (cut == "wide") {
                brush.piece({{x - 6, 110},
                             {x + 6, 110},
                             {x + 7, 92},
                             {x + 11, 74},
                             {x + 13, 56, true},
                             {x, 50},
                             {x - 13, 56, true},
                             {x - 11, 74},
                             {x - 7, 92}},
                            cloth, [&] {
                                brush.line({{x + 14, 58}, {x, 52.5}, {x - 14, 58}}, cuff.darker(dark), 5);
                                brush.line({{x + 2, 88}, {x + 4, 66}}, cloth.darker(0.3), 1.4);
                            });
                return;
            }
            brush.piece(
                tube({{x, 107, thick * 1.1},
                      {x + out * 3, 96, thick * 1.08},
                      {x + out * 4, 86, thick * 0.95},
                      {x + out * 4, 75, thick},
                      {x + out * 3, 66, thick * 0.8}}),
                cloth, [&] {
                    if (cut == "bare")
                        brush.line({{x + thick * 0.3, 100}, {x + thick * 0.5, 92}}, skin.darker(0.35), 1.3);
                    // The cuff covers y = 58 to 80 and is painted for bare arms too, where it lies
                    // on the skin. The two lines after it mark its upper edge and its middle, (80
                    // + 58) / 2 = 69, and must follow it or the band would hide them.
                    brush.patch(
                        {{x - 20, 80, true}, {x + 20, 80, true}, {x + 20, 58, true}, {x - 20, 58, true}},
                        cuff.darker(dark));
                    brush.line({{x - 20, 80}, {x + 20, 80}}, cuff.lighter(0.35).darker(dark), 2.4);
                    brush.line({{x - 20, 69}, {x + 20, 69}}, cuff.darker(0.35), 1.6);
                });
        };
    };
    auto hand = [=, &design](bool far) {
        // Like the feet, the hands stop growing at a limit: from wide 1.35 on, s stays at 1.05 *
        // 1.35 = 1.42, or 0.9 * 1.35 = 1.22 for the slighter build.
        double x = design.joint(far ? "handB" : "handF").x, dark = far ? 0.2 : 0,
               s = (woman ? 0.9 : 1.05) * std::min(wide, 1.35);
        return [=](Brush& brush) {
            brush.piece({{x - 6 * s, 66},
                         {x + 5 * s, 66},
                         {x + 7 * s, 60},
                         {x + 4 * s, 53},
                         {x - 4 * s, 53},
                         {x - 7 * s, 60}},
                        skin.darker(dark), [&] {
                            brush.line({{x + 1, 64}, {x + 3 * s, 59}, {x, 57}}, skin.darker(0.5), 1.3);
                        });
        };
    };
    design.addSoft("armB", "armB", {"armB", "foreB"}, arm(true));
    design.addSoft("armF", "armF", {"armF", "foreF"}, arm(false));
    design.add({"handB", "handB", "handB", hand(true)});
    design.add({"handF", "handF", "handF", hand(false)});
}

void addSkirt(Design& design, const Look& look, double wide) {
    std::string cut = look.word("skirt");
    if (cut == "none") return;
    Color color = look.color("skirt"), trim = look.color("skirt", 1);
    // The hem height also sets the reach of the legs' pull, since the same value goes to
    // heldByLegs below.
    double bottom = cut == "long" ? 7 : cut == "plates" ? 42 : 34;
    // The 0.9 lets the hem widen more slowly than the waist, and the max keeps it from getting
    // narrower than its base. Up to wide 1.11 flare stays at 31 or 25; at wide 1.5 it is 25 * 1.35
    // = 33.75.
    double flare = (cut == "long" ? 31 : 25) * std::max(1.0, wide * 0.9);
    // The part names the hip as its joint, but its last field gives it a weight for each point.
    // The waist lies at y = 80, the top passed to heldByLegs, so that edge follows the hip alone
    // and stays joined to the torso.
    design.add(
        {"skirt", "skirt", "hip",
         [=](Brush& brush) {
             double w = 14.5 * wide;
             brush.piece(
                 {{-w, 80},
                  {w - 1, 80},
                  {flare * 0.8, (80 + bottom) / 2 + 4},
                  {flare, bottom + 3, true},
                  {flare * 0.35, bottom - 1},
                  {-flare * 0.35, bottom - 2},
                  {-flare, bottom + 3, true},
                  {-flare * 0.85, (80 + bottom) / 2 + 4}},
                 color, [&] {
                     if (cut == "plates") {
                         // With bottom at 42 this draws rows at 73, 64, 55 and 46, and stops
                         // before 37, which would lie below the hem.
                         for (double y = 73; y > bottom; y -= 9)
                             brush.line({{-flare, y - 1}, {0, y - 3}, {flare, y - 1}}, color.darker(0.45),
                                        1.8);
                         for (double x : {-0.55, -0.1, 0.4})
                             brush.line({{x * w, 80}, {x * flare * 1.2, bottom}}, color.darker(0.5), 1.8);
                     } else {
                         // The strip starts above the waist and ends below the hem, so it crosses
                         // the cloth from edge to edge.
                         brush.patch({{2, 82}, {9, 82}, {16, bottom - 4, true}, {1, bottom - 4, true}},
                                     trim.mixed(color, 0.25));  // the fold in front
                         for (double x : {-0.7, -0.3, 0.75})
                             brush.line({{x * w, 74}, {x * flare, bottom}}, color.darker(0.35).faded(0.8),
                                        1.5);
                     }
                     // The trim comes last, so that it covers the lower ends of the folds and
                     // seams.
                     brush.line({{-flare - 2, bottom + 4},
                                 {-flare * 0.35, bottom},
                                 {flare * 0.35, bottom},
                                 {flare + 2, bottom + 4}},
                                trim, 5);
                 });
         },
         heldByLegs(80, bottom)});
}

void addTorso(Design& design, const Look& look, double wide) {
    Color skin = look.color("skin"), cloth = look.color("coat"), trim = look.color("coat", 1),
          under = look.color("coat", 2);
    std::string cut = look.word("coat");
    bool woman = look.is("eyes", "soft");
    // b scales the sides of the torso, while the points at the neck keep fixed places, so the
    // collar stays the same for slim and broad figures.
    double b = (woman ? 0.86 : 1) * wide;
    design.addSoft("torso", "torso", {"hip", "chest"}, [=](Brush& brush) {
        double waist = woman ? 0.78 : 1;
        // waist narrows only the two points at y = 84, where the hip's bone ends and the chest's
        // begins. At wide 1 the right one lies at 14, or at 14 * 0.86 * 0.78 = 9.4 for the
        // slighter build.
        Shape shape{{-19 * b, 108},
                    {-9, 114},
                    {1, 116},
                    {9, 114},
                    {17 * b, 109},
                    {18 * b, 99},
                    {14 * b * waist, 84},
                    {15 * b, 72},
                    {14 * b, 58},
                    {-15 * b, 58},
                    {-16 * b, 72},
                    {-14 * b * waist, 84},
                    {-20 * b, 99}};
        // For these two cuts the body is painted as skin first and the chest lines go on top. The
        // vest then adds its two cloth halves, which have to come after those lines to hide their
        // outer ends.
        bool open = cut == "vest" || cut == "bare";
        brush.piece(shape, open ? skin : cloth, [&] {
            if (open) {
                brush.line({{-9 * b, 97}, {-1, 94}, {2, 99}, {5, 94}, {13 * b, 97}}, skin.darker(0.4), 1.7);
                brush.line({{2, 96}, {2, 76}}, skin.darker(0.35), 1.5);
                for (double y : {89.0, 82.0})
                    brush.line({{-5 * b, y}, {2, y - 1}, {9 * b, y}}, skin.darker(0.28), 1.3);
            }
            if (cut == "vest") {
                brush.patch(
                    {{-30 * b, 118, true}, {-8, 118}, {-7 * b, 96}, {-9 * b, 56, true}, {-30 * b, 56, true}},
                    cloth);
                brush.patch(
                    {{30 * b, 118, true}, {9, 118}, {10 * b, 96}, {11 * b, 56, true}, {30 * b, 56, true}},
                    cloth);
                brush.line({{-8, 118}, {-7 * b, 96}, {-9 * b, 56}}, trim, 3.2);
                brush.line({{9, 118}, {10 * b, 96}, {11 * b, 56}}, trim, 3.2);
            } else if (cut == "robe") {
                // The order makes the overlap: first the inner cloth, then the dark strokes, then
                // the trim in the same places. A trim of 4.4 on a stroke of 6.6 leaves a dark edge
                // of 1.1 on each side, and the long lapel is painted last so that it crosses over
                // the short one.
                brush.patch({{-9, 120, true}, {10, 120, true}, {5, 98, true}}, under);
                brush.line({{-10, 118}, {-2, 104}, {11 * b, 84}}, trim.darker(0.55), 6.6);
                brush.line({{11, 118}, {5, 100}}, trim.darker(0.55), 6.6);
                brush.line({{11, 118}, {5, 100}}, trim, 4.4);
                brush.line({{-10, 118}, {-2, 104}, {11 * b, 84}}, trim, 4.4);
            } else if (cut == "armour") {
                brush.patch({{-8, 120, true}, {10, 120, true}, {8, 108}, {-6, 108}}, under);
                for (double y : {77.0, 84.0, 91.0})
                    brush.line({{-20 * b, y + 1}, {1, y - 2}, {19 * b, y + 1}}, cloth.darker(0.45), 1.9);
                brush.line({{-20 * b, 106}, {-7, 106}, {1, 103}, {9, 106}, {19 * b, 106}}, trim, 3.2);
                // The ovals go from large to small: the dark one shows as a rim of 6.6 - 5.2 = 1.4
                // around the lighter one, and the small white spot sits off its centre like a
                // gleam.
                brush.oval(4, 97, 6.6, 6.6, trim.darker(0.5));
                brush.oval(4, 97, 5.2, 5.2, trim.lighter(0.15));
                brush.oval(5, 98.4, 2, 2, {1, 1, 1, 0.8});
            }
        });
    });
    if (!look.is("belt", "none")) {
        Color belt = look.color("belt"), clasp = look.color("belt", 1);
        // The capture copies the Look itself, not the reference to it, so the question about the
        // sash can still be asked when the drawing runs.
        design.add({"sash", "belt", "hip", [=](Brush& brush) {
                        double w = 16 * b;
                        if (look.is("belt", "sash")) {
                            // The hanging ends are painted before the band, which then hides their
                            // upper edge at y = 75; the clasp comes last and covers the place
                            // where they leave it.
                            brush.piece({{2, 75}, {9, 75}, {13, 52}, {12, 40, true}, {5, 40, true}, {4, 56}},
                                        belt.darker(0.1));
                        }
                        brush.piece({{-w, 82}, {0, 80}, {w - 1, 82}, {w, 73}, {0, 71}, {-w - 1, 73}}, belt);
                        brush.piece({{1, 82}, {9, 82}, {10, 71}, {1, 71}}, clasp);
                    }});
    }
}

/// A giant without a head, who looks out of his chest.
void addChestFace(Design& design, const Look& look, double wide) {
    Color skin = look.color("skin");
    // Each mood becomes a part of its own in the same layer. The name is copied into a string that
    // the drawing keeps, as it decides there how eyes and mouth look.
    for (const char* mood : {"calm", "blink", "smile", "shout", "hurt", "rest"}) {
        std::string name = mood;
        design.add(
            {"face", name, "chest", [=](Brush& brush) {
                 for (double side : {-1.0, 1.0}) {
                     // The face is centred on x = 2, not 0. At wide 1 the eyes lie at 2 - 8.4 =
                     // -6.4 and 2 + 8.4 = 10.4.
                     double x = 2 + side * 10.5 * wide * 0.8;
                     if (name == "blink" || name == "rest" || name == "hurt") {
                         brush.line({{x - 5, 100}, {x, 98}, {x + 5, 100}}, {0.1, 0.05, 0.05, 1}, 2.6);
                     } else {
                         brush.oval(x, 100, 6.6, 5.8, {0.1, 0.05, 0.05, 1});
                         brush.oval(x, 100, 5.2, 4.5, {1, 0.93, 0.6, 1});
                         brush.oval(x + 1.2, 100, 2.2, 3, {0.75, 0.12, 0.05, 1});
                     }
                     // side mirrors the brow, so that its inner end is the low one for both eyes,
                     // 5.5 below the outer end.
                     brush.line({{x - 7 * side, 103.5}, {x + 6 * side, 109}}, look.color("brows"), 4.2);
                 }
                 bool wideOpen = name == "shout" || name == "smile";
                 double low = wideOpen ? 70 : 76;
                 brush.piece(
                     {{-11 * wide, 86},
                      {2, 83},
                      {14 * wide, 86},
                      {11 * wide, low + 2},
                      {2, low - 2},
                      {-8 * wide, low + 2}},
                     {0.36, 0.05, 0.08, 1}, [&] {
                         // The teeth keep their size and a broader mouth gets more of them: four
                         // pairs at wide 1, eight at wide 2. The lower row is shifted by 3 to
                         // stand between the upper teeth. In a closed mouth its tips reach 76 +
                         // 4.5 = 80.5, past the upper tips at 79.5; in an open one they end at
                         // 74.5 and leave a gap of 5.
                         for (double x = -10 * wide; x < 14 * wide; x += 6) {
                             brush.patch({{x, 88, true}, {x + 5, 88, true}, {x + 2.5, 79.5, true}},
                                         {1, 0.97, 0.86, 1});
                             brush.patch(
                                 {{x + 3, low - 4, true}, {x + 8, low - 4, true}, {x + 5.5, low + 4.5, true}},
                                 {1, 0.97, 0.86, 1});
                         }
                     });
             }});
    }
    design.add({"head", "neck", "chest", [=](Brush& brush) {
                    brush.piece(
                        {{-9 * wide, 110}, {-6 * wide, 118}, {2, 120}, {10 * wide, 118}, {12 * wide, 110}},
                        skin, [&] {
                            brush.oval(2, 119, 8 * wide, 3, {0.45, 0.1, 0.1, 1});
                        });
                }});
}

}  // namespace

// The joints are moved first because everything after it builds on them: the limbs read their x,
// and addSoft keeps copies of the joints as they stand at that moment. The chest face is added
// only when the look's head is "0".
void addBody(Design& design, const Look& look) {
    double wide = look.number("wide", 1);
    // Broad figures carry their arms and legs further apart.
    for (Joint& joint : design.joints) {
        bool leg = joint.name.starts_with("thigh") || joint.name.starts_with("shin") ||
                   joint.name.starts_with("foot");
        bool arm =
            joint.name.starts_with("arm") || joint.name.starts_with("fore") || joint.name.starts_with("hand");
        // The weapon moves as far as the arms do, and as its name doesn't end in B it goes the way
        // of the near hand that holds it. At wide 1.4 the arms move by 6 and the legs by 2.8, so
        // armB goes from 13 to 19 and thighF from -8 to -10.8. Below wide 1 the values turn
        // negative and the limbs move inwards.
        double apart = leg ? 7 * (wide - 1) : arm || joint.name == "weapon" ? 15 * (wide - 1) : 0;
        double shift = joint.name.ends_with("B") ? apart : -apart;
        // Both ends of the bone move by the same amount, which keeps its length and direction.
        joint.x += shift;
        joint.toX += shift;
    }
    addLimbs(design, look, wide);
    addTorso(design, look, wide);
    addSkirt(design, look, wide);
    if (look.is("head", "0")) addChestFace(design, look, wide);
}

}  // namespace figures
