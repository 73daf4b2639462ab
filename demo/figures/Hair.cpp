// Hair and what is worn on it.
#include "demo/figures/Design.h"

namespace figures {

namespace {

/// The crown of the head with a fringe of pointed locks; each fringe is the way back from the forehead to the
/// ear.
void addFront(Design& design, Color color, const Shape& fringe, double volume = 1) {
    // The drawing copies the colour, the fringe and the volume, so it can still run after this
    // call has returned, even where the fringe was a temporary, as with the drowned hair.
    design.add(
        {"hairFront", "hairFront", "head", [=](Brush& brush) {
             double v = volume;
             // The outline starts at the ear on the left, goes over the crown and comes down at
             // the forehead on the right. The volume pushes the back outwards in full but raises
             // the crown by a twentieth of that: 1.05 moves -39 to -40.95 and 190 to about 190.5.
             // The right side ignores it, so the fringe still joins on there.
             Shape shape{
                 {-35 * v, 132, true},         {-39 * v, 150}, {-34 * v, 175}, {-16, 190 * (0.95 + v * 0.05)},
                 {5, 194 * (0.95 + v * 0.05)}, {27, 188},      {41, 170},      {41, 148, true}};
             // The fringe carries on from the forehead at x 41, so its points have to run from
             // right to left and stop near the ear. In the other order the outline would cross
             // itself.
             shape.insert(shape.end(), fringe.begin(), fringe.end());
             brush.piece(shape, color, [&] {
                 // A band of light around the crown.
                 brush.line({{-30, 166}, {-12, 176}, {8, 179}, {27, 174}}, color.lighter(0.4).faded(0.75),
                            3.4);
                 brush.line({{-26, 172}, {-10, 181}}, color.lighter(0.4).faded(0.5), 1.8);
                 // The parting lines fan out downwards, since x is scaled by 0.5 at the crown and
                 // by 0.9 halfway: the one for -22 runs through -11, -19.8 and -22.
                 for (double x : {-22.0, -6.0, 10.0, 25.0}) {
                     brush.line({{x * 0.5, 191}, {x * 0.9, 176}, {x, 160}}, color.darker(0.35).faded(0.6),
                                1.2);
                 }
             });
         }});
}

// In this fringe the low points marked true are the tips of the locks and the higher ones between
// them the gaps. It ends at (-30, 136), close to where the outline of addFront begins.
const Shape kNeat{{35, 155}, {33, 150, true},  {27, 165},  {20, 157, true}, {14, 168},        {6, 156, true},
                  {-2, 169}, {-14, 152, true}, {-19, 156}, {-22, 143},      {-25, 128, true}, {-30, 136}};
// The tips hang lower than in the neat fringe, at 146 to 150 in front, with deep gaps up to 166
// between them.
const Shape kWild{{36, 160}, {34, 146, true},  {28, 163},  {20, 148, true},  {15, 164}, {4, 150, true},
                  {-1, 166}, {-13, 146, true}, {-18, 158}, {-26, 126, true}, {-30, 142}};
// The sharp point at (14, 176) is the parting. From there the hair falls to both sides and leaves
// the forehead open.
const Shape kParted{{37, 140, true}, {33, 158},  {22, 170},        {14, 176, true}, {0, 168},
                    {-14, 154},      {-22, 138}, {-24, 118, true}, {-31, 128}};
// A level edge at 155 to 157 from x 32 to -16, as if cut along a ruler, with longer hair at either
// side.
const Shape kStraight{{38, 132, true}, {33, 142},        {32, 155, true}, {22, 157},        {8, 157},
                      {-8, 155},       {-16, 152, true}, {-19, 138},      {-22, 120, true}, {-33, 122}};
// No locks here: the edge climbs to 177 while the crown lies at 194, which leaves a narrow cap of
// hair above a high forehead.
const Shape kShaven{{35, 166}, {24, 174}, {6, 177}, {-12, 172}, {-20, 160}, {-24, 146, true}, {-31, 142}};

/// A loose strand of three links, as long and wide as given, behind or beside the figure.
void addStrand(Design& design, const std::string& layer, const std::string& name, const std::string& parent,
               double x, double y, double toX, double toY, double sway,
               const std::function<void(Brush&)>& paint) {
    // The links are named after the strand, so "hair" gives hair1, hair2 and hair3. Two strands of
    // one figure therefore need different names.
    std::vector<std::string> chain;
    for (int i = 0; i < 3; ++i) {
        double from = i / 3.0, to = (i + 1) / 3.0;
        chain.push_back(name + std::to_string(i + 1));
        // Each link covers a third of the way and starts where the one before it ends. For a
        // strand from (-8, 150) to (-17, 54) the ends of the links are (-11, 118), (-14, 86) and
        // (-17, 54). The first hangs from the given parent and the others from the link before,
        // which is already in the list by then.
        design.joints.push_back({chain.back(), i ? chain[i - 1] : parent, x + (toX - x) * from,
                                 y + (toY - y) * from, x + (toX - x) * to, y + (toY - y) * to, sway});
    }
    // The strand is one drawing bound to the whole chain, not one for each link. What paint draws
    // should lie along the line from the start to the end given above, as the joints know nothing
    // of its outline.
    design.addSoft(layer, name, chain, paint);
}

// Three lines that bulge in the middle and draw together at the tip, ending 8 above the end given.
// With a width of 34 the outer ones lie about 15 from the centre at the root, 21 halfway and 6 at
// the tip.
void strandLines(Brush& brush, Color color, double x, double y, double toX, double toY, double width) {
    for (double side : {-0.45, 0.0, 0.45}) {
        brush.line({{x + width * side, y},
                    {(x + toX) / 2 + width * side * 1.4, (y + toY) / 2},
                    {toX + width * side * 0.4, toY + 8}},
                   color.darker(0.35).faded(0.7), 1.3);
    }
}

// Length is measured down from 150, so 92 ends at 58 and 100 at 50. It has to stay above 62, or
// the point at end + 40 would climb past the fixed one at 128 and fold the outline. The strand is
// called "hair" like that of addPonytail, so a hairstyle takes one or the other.
void addLongBack(Design& design, Color color, double length) {
    addStrand(design, "tail", "hair", "head", -8, 150, -17, 150 - length, 0.7, [=](Brush& brush) {
        double end = 150 - length;
        brush.piece({{-34, 160},
                     {-42, 132},
                     {-44, end + 38},
                     {-41, end + 10},
                     {-31, end, true},
                     {-25, end + 9},
                     {-16, end - 4, true},
                     {-9, end + 10},
                     {2, end + 8, true},
                     {12, end + 40},
                     {22, 128},
                     {24, 158}},
                    color.darker(0.1), [&] { strandLines(brush, color, -14, 140, -18, end, 34); });
    });
}

void addPonytail(Design& design, Color color, Color ribbon, bool high) {
    // The root moves with this height while the tip stays at 92, so a high ponytail is also a
    // longer one. The outline points written with top follow the root; those with plain numbers
    // are shared by both.
    double top = high ? 184 : 168;
    addStrand(design, "tail", "hair", "head", -27, top, -55, 92, 0.9, [=](Brush& brush) {
        brush.piece({{-20, top + 2},
                     {-34, top + 11},
                     {-52, top - 8},
                     {-63, 140},
                     {-66, 112},
                     {-57, 86, true},
                     {-53, 97},
                     {-44, 90, true},
                     {-43, 112},
                     {-38, 138},
                     {-30, 158},
                     {-20, top - 8}},
                    color, [&] { strandLines(brush, color, -38, top, -54, 92, 15); });
        // The ribbon comes after the hair to lie over its root. Being part of the same drawing, it
        // sways with the strand.
        brush.piece({{-19, top - 8}, {-27, top - 11}, {-33, top + 6}, {-25, top + 10}}, ribbon);
    });
}

// The bun lies in the layer of the back hair, and the name tells it from others there, which is
// why hairstyles with two buns call them bunA and bunB.
void addBun(Design& design, const std::string& name, Color color, Color ribbon, double x, double y,
            double size) {
    design.add({"hairBack", name, "head", [=](Brush& brush) {
                    brush.piece(disc(x, y, size, size), color, [&] {
                        brush.line({{x - size * 0.5, y + size * 0.3},
                                    {x, y + size * 0.6},
                                    {x + size * 0.4, y + size * 0.2}},
                                   color.lighter(0.35).faded(0.7), 2);
                    });
                    // The ribbon ties the foot of the bun, narrowing downwards. For a size of 11
                    // at y 203 it reaches from 196.4 down to 192.
                    brush.piece({{x - size * 0.7, y - size * 0.6},
                                 {x + size * 0.7, y - size * 0.6},
                                 {x + size * 0.6, y - size},
                                 {x - size * 0.6, y - size}},
                                ribbon);
                }});
}

void addHat(Design& design, const Look& look) {
    std::string hat = look.word("hat");
    // This has to come before the colours are read, since Look::color throws when the kind has
    // none.
    if (hat == "none") return;
    // Both colours are needed for any hat, even for the horns, which use just the first. A line
    // with a single colour ends in the exception of Look::color.
    Color color = look.color("hat"), trim = look.color("hat", 1);
    // This helper holds the design by reference and serves within this call alone. The drawings
    // handed to it copy the colours instead, as they are kept in the design.
    auto paint = [&](Drawing drawing) { design.add({"hat", "hat", "head", std::move(drawing)}); };
    // A word that matches none of the branches below adds no hat and raises no error.
    if (hat == "crown") {
        paint([=](Brush& brush) {
            brush.piece({{-12, 190},
                         {-15, 200, true},
                         {-7, 197, true},
                         {-1, 211, true},
                         {6, 197, true},
                         {14, 201, true},
                         {11, 189}},
                        color);
            brush.oval(-1, 198, 3, 3.6, trim);
        });
    } else if (hat == "band") {
        paint([=](Brush& brush) {
            brush.piece(
                {{-37, 157}, {-16, 167}, {10, 169}, {39, 160}, {40, 167}, {10, 178}, {-18, 176}, {-38, 165}},
                color, [&] { brush.oval(17, 172.5, 5, 4.2, trim); });
        });
        // The two loose ends of the band share one strand and swing together. Its links are called
        // band1 to band3, so they don't clash with those of a ponytail worn with it.
        addStrand(design, "tail", "band", "head", -35, 160, -60, 128, 1, [=](Brush& brush) {
            brush.piece({{-32, 164}, {-46, 150}, {-64, 132, true}, {-58, 126, true}, {-42, 142}, {-32, 156}},
                        color);
            brush.piece({{-32, 162}, {-52, 154}, {-70, 146, true}, {-66, 138, true}, {-48, 146}, {-32, 156}},
                        color.darker(0.15));
        });
    } else if (hat == "helmet") {
        paint([=](Brush& brush) {
            // The plume comes first so that the helmet covers its foot.
            brush.piece(
                {{-6, 199}, {-28, 214}, {-52, 206}, {-64, 184, true}, {-44, 196}, {-24, 194}, {0, 194}},
                trim);  // the plume
            brush.piece({{-39, 146, true},
                         {-42, 166},
                         {-32, 186},
                         {-10, 198},
                         {14, 198},
                         {35, 186},
                         {44, 166},
                         {43, 152, true},
                         {28, 164},
                         {8, 168},
                         {-14, 163},
                         {-22, 150},
                         {-26, 128, true},
                         {-36, 130}},
                        color, [&] {
                            brush.line({{-38, 160}, {-18, 171}, {8, 175}, {42, 164}}, trim.lighter(0.2), 4);
                            brush.line({{2, 198}, {6, 176}}, color.darker(0.3), 2);
                        });
            brush.piece({{10, 186}, {4, 177}, {10, 169}, {16, 177}}, trim);
        });
    } else if (hat == "pin") {
        paint([=](Brush& brush) {
            // The same line twice, wide and dark, then narrower in the colour of the pin, leaves a
            // dark rim of 0.9 on both sides.
            brush.line({{-34, 176}, {2, 197}}, color.darker(0.5), 4.4);
            brush.line({{-34, 176}, {2, 197}}, color, 2.6);
            brush.piece({{-30, 184}, {-36, 190}, {-44, 184}, {-40, 176}, {-32, 177}}, trim);
            brush.oval(-37, 183, 2.2, 2.2, color);
            // The comma joins the thread and its bead into one statement, so both belong to the
            // loop without braces. The beads end up at x -44 and -39.
            for (double x : {-42.0, -37.0})
                brush.line({{x, 176}, {x - 2, 164}}, color, 1.6), brush.oval(x - 2, 162, 2, 2.6, trim);
        });
    } else if (hat == "flower") {
        paint([=](Brush& brush) {
            // Five petals, 72 degrees apart, close the circle. One petal is drawn upwards from the
            // origin, and placed puts it at the heart of the flower and turns it.
            for (int i = 0; i < 5; ++i) {
                brush.placed(-27, 178, i * 72.0, 1, [&] {
                    brush.piece({{0, 1}, {5, 6}, {0, 13}, {-5, 6}}, color);
                });
            }
            // Painted last, the heart hides the place where the petals meet.
            brush.oval(-27, 178, 3.2, 3.2, trim);
        });
    } else if (hat == "scarf") {
        paint([=](Brush& brush) {
            brush.piece({{-38, 152},
                         {-40, 172},
                         {-26, 191},
                         {2, 198},
                         {28, 190},
                         {42, 170},
                         {41, 160},
                         {14, 168},
                         {-14, 166}},
                        color, [&] {
                            brush.line({{-36, 160}, {-12, 172}, {14, 175}, {42, 167}}, trim, 3);
                            for (double x : {-20.0, 0.0, 20.0})
                                brush.oval(x, 184, 2.6, 2.6, trim.faded(0.8));
                        });
            // The two ends of the knot come after the cloth and overlap its edge at the back of
            // the head, so they seem to be tied on top of it.
            brush.piece({{-36, 160}, {-48, 166}, {-52, 156}, {-40, 153}}, color);
            brush.piece({{-38, 158}, {-50, 146}, {-44, 138, true}, {-34, 150}}, color);
        });
    } else if (hat == "horns") {
        paint([=](Brush& brush) {
            brush.piece({{-22, 183}, {-32, 197}, {-32, 216, true}, {-21, 205}, {-10, 190}}, color, [&] {
                brush.line({{-27, 192}, {-19, 197}}, color.darker(0.4), 1.6),
                    brush.line({{-30, 200}, {-24, 203}}, color.darker(0.4), 1.6);
            });
            brush.piece({{17, 190}, {27, 205}, {41, 214, true}, {39, 199}, {28, 183}}, color, [&] {
                brush.line({{22, 196}, {34, 193}}, color.darker(0.4), 1.6);
            });
        });
    } else if (hat == "feelers") {
        paint([=](Brush& brush) {
            brush.piece({{-38, 152},
                         {-42, 176},
                         {-20, 196},
                         {8, 200},
                         {34, 192},
                         {62, 178, true},
                         {42, 166},
                         {14, 170},
                         {-16, 166}},
                        color, [&] {
                            brush.line({{-30, 178}, {0, 190}, {36, 182}}, trim, 2.4);
                            brush.line({{-34, 168}, {0, 180}, {42, 174}}, trim, 2.4);
                        });
        });
        for (int i = 0; i < 2; ++i) {
            // The second feeler reaches 14 further back and up: the tips are at (-40, 222) and
            // (-54, 236). They also lie in different layers, the first with the back hair and the
            // second with the tails.
            double lift = i * 14;
            addStrand(
                design, i ? "tail" : "hairBack", i ? "feelerA" : "feelerB", "head", 30, 186, -40 - lift,
                222 + lift, 0.5, [=](Brush& brush) {
                    // The curve begins and ends exactly where the chain of joints does. Whoever
                    // changes one of these ends has to change the numbers given to addStrand as
                    // well.
                    Shape feeler{{30, 186}, {26, 212 + lift}, {0, 226 + lift}, {-40 - lift, 222 + lift}};
                    brush.line(feeler, color.darker(0.7), 5.4);
                    brush.line(feeler, color, 2.8);
                });
        }
    }
}

}  // namespace

void addHair(Design& design, const Look& look) {
    // A figure without a head gets neither hair nor hat. addHead makes the same test.
    if (look.is("head", "0")) return;
    std::string hair = look.word("hair");
    // Bald figures skip the hair but still reach addHat at the end.
    if (hair != "none") {
        // The ribbon colour is asked for whatever the hairstyle, so a line such as "hair long"
        // needs two colours too, although no ribbon is drawn for it.
        Color color = look.color("hair"), ribbon = look.color("hair", 1);
        // A darker patch behind the head, under all hairstyles, fills the space between the front
        // hair and the neck. An unknown word for the hair leaves just this patch.
        design.add({"hairBack", "hairBack", "head", [=](Brush& brush) {
                        brush.piece(
                            {{-38, 160}, {-41, 140}, {-34, 122}, {-14, 116}, {10, 122}, {20, 150}, {0, 180}},
                            color.darker(0.25));
                    }});
        if (hair == "topknot") {
            addFront(design, color, kNeat);
            // The knot sits on top while the rest hangs from the low root at 168, hence false for
            // the ponytail.
            addBun(design, "bun", color, ribbon, -2, 203, 11);
            addPonytail(design, color, ribbon, false);
        } else if (hair == "ponytail") {
            addFront(design, color, kNeat);
            addPonytail(design, color, ribbon, true);
        } else if (hair == "long") {
            addFront(design, color, kParted);
            addLongBack(design, color, 92);
        } else if (hair == "princess") {
            addFront(design, color, kStraight);
            addBun(design, "bunA", color, ribbon, -16, 200, 12);
            addBun(design, "bunB", color, ribbon, 14, 203, 11);
            addLongBack(design, color, 96);
        } else if (hair == "buns") {
            addFront(design, color, kNeat);
            addBun(design, "bunA", color, ribbon, -31, 184, 13);
            addBun(design, "bunB", color, ribbon, 30, 190, 11);
        } else if (hair == "wild") {
            addFront(design, color, kWild, 1.05);
            // The mane is a ragged shape behind the head, reaching well past the outline that
            // addFront gives even with the larger volume.
            design.add({"hairBack", "mane", "head", [=](Brush& brush) {
                            brush.piece({{-20, 196},
                                         {-34, 206, true},
                                         {-40, 188},
                                         {-58, 188, true},
                                         {-50, 170},
                                         {-66, 160, true},
                                         {-50, 150},
                                         {-60, 132, true},
                                         {-42, 132},
                                         {-44, 112, true},
                                         {-20, 122},
                                         {10, 160},
                                         {34, 192},
                                         {26, 207, true},
                                         {8, 198},
                                         {0, 213, true}},
                                        color.darker(0.08));
                        }});
        } else if (hair == "old") {
            addFront(design, color, kShaven);
            addBun(design, "bun", color, ribbon, 0, 200, 9);
        } else if (hair == "short") {
            addFront(design, color, kShaven);
        } else if (hair == "drowned") {
            // This fringe hangs over the face: five of its six tips lie between 100 and 112, below
            // the mouth. The gap that rises to 168 at x 16 keeps a part of the face in sight.
            addFront(design, color,
                     {{42, 112, true},
                      {36, 130},
                      {34, 108, true},
                      {28, 136},
                      {24, 150, true},
                      {16, 168},
                      {4, 150},
                      {0, 112, true},
                      {-8, 136},
                      {-14, 104, true},
                      {-20, 130},
                      {-28, 100, true}});
            addLongBack(design, color, 100);
        }
    }
    addHat(design, look);
}

}  // namespace figures
