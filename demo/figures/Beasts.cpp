// What beasts and sea people have and heroes lack: muzzles, ears, horns and tails.
#include "demo/figures/Design.h"

namespace figures {

namespace {

// As in the rest of these drawings, y grows upwards: the muzzle lies around 130, ears reach above
// 200 and a tail starts near 70. The colours are copied into the drawing, so it doesn't depend on
// this function's variables after the return.
void addMuzzle(Design& design, const Look& look) {
    Color fur = look.color("muzzle"), nose = look.color("muzzle", 1);
    design.add(
        {"head", "muzzle", "head", [=](Brush& brush) {
             brush.piece(
                 {{2, 132}, {10, 140}, {22, 142}, {35, 138}, {43, 130}, {38, 119}, {22, 114}, {7, 119}}, fur);
             // Painted after the fur, which it overlaps at the front.
             brush.piece({{29, 141}, {37, 143}, {45, 138}, {42, 132}, {34, 133}}, nose, [&] {
                 brush.oval(39, 139.5, 2.4, 1.5, {1, 1, 1, 0.8});
             });
         }});
}

// Picks the shape by the word in the look; a word that matches none of the kinds adds nothing.
void addEars(Design& design, const Look& look) {
    Color fur = look.color("ears"), inside = look.color("ears", 1);
    std::string kind = look.word("ears");
    // Ties every kind to the head joint, so a kind chooses only its layer, its name and its
    // drawing.
    auto add = [&](const char* layer, const char* name, Drawing draw) {
        design.add({layer, name, "head", std::move(draw)});
    };
    if (kind == "pointed") {
        add("hat", "ears", [=](Brush& brush) {
            // The two ears are no mirror images: each has its own points, so a change to one must
            // be made by hand in the other. The third value, true, stands at the tips.
            brush.piece({{-33, 166}, {-40, 190}, {-36, 216, true}, {-16, 204}, {-6, 186}}, fur);
            brush.patch({{-28, 176}, {-34, 206, true}, {-14, 188}}, inside);
            brush.piece({{12, 188}, {20, 206}, {38, 216, true}, {42, 192}, {34, 172}}, fur);
            brush.patch({{19, 188}, {36, 206, true}, {35, 180}}, inside);
        });
    } else if (kind == "round") {
        add("hat", "ears", [=](Brush& brush) {
            for (double x : {-29.0, 30.0}) {
                brush.piece(disc(x, 184, 13, 13), fur);
                brush.oval(x, 184, 7, 7, inside);
            }
        });
    } else if (kind == "hood") {
        // The one kind that isn't on the hat layer: it spreads out on both sides of the head and
        // goes with the back hair.
        add("hairBack", "ears", [=](Brush& brush) {
            brush.piece({{-6, 204},
                         {-40, 196},
                         {-62, 164},
                         {-56, 126},
                         {-26, 96, true},
                         {0, 104},
                         {26, 96, true},
                         {58, 126},
                         {66, 164},
                         {42, 196}},
                        fur, [&] {
                            // Five stripes that sag by 14 in the middle: the first runs from 120
                            // down to 106 and up again. Their ends at -70 and 72 lie outside the
                            // hood, which spans -62 to 66; a wider hood needs longer lines.
                            for (double y : {112.0, 130.0, 148.0, 166.0, 184.0})
                                brush.line({{-70, y + 8}, {0, y - 6}, {72, y + 8}}, inside.faded(0.75), 5);
                        });
        });
    } else if (kind == "stalks") {
        add("hat", "ears", [=](Brush& brush) {
            for (double side : {-1.0, 1.0}) {
                brush.piece(
                    tube({{2 + side * 12, 178, 4}, {2 + side * 16, 194, 3.4}, {2 + side * 19, 206, 4}}), fur);
                brush.piece(disc(2 + side * 20, 211, 8, 8), inside, [&] {
                    // Only what is multiplied by the side is mirrored around x = 2. The pupil and
                    // the glint are shifted to the right in both eyes, so that both look the same
                    // way.
                    brush.oval(4 + side * 20, 211, 4, 5, {0.1, 0.05, 0.1, 1});
                    brush.oval(6 + side * 20, 214, 1.7, 1.7, {1, 1, 1, 1});
                });
            }
        });
    } else if (kind == "antlers") {
        add("hat", "ears", [=](Brush& brush) {
            for (double side : {-1.0, 1.0}) {
                // Gives 17 and -13. Every offset in x below carries the side, which mirrors the
                // whole antler: its outer tip is at 43 on one side and at -39 on the other.
                double x = 2 + side * 15;
                brush.piece({{x - side * 5, 184},
                             {x + side * 3, 206},
                             {x - side * 4, 226, true},
                             {x + side * 9, 212},
                             {x + side * 26, 222, true},
                             {x + side * 14, 203},
                             {x + side * 7, 183}},
                            fur, [&] {
                                brush.line({{x, 190}, {x + side * 7, 206}}, inside, 2);
                            });
            }
        });
    }
}

void addTail(Design& design, const Look& look) {
    Color color = look.color("tail"), trim = look.color("tail", 1);
    bool bushy = look.is("tail", "bushy");
    // From the root to the tip; each joint hangs on the one before it, the first on the hip.
    std::vector<std::string> chain;
    for (int i = 0; i < 3; ++i) {
        chain.push_back("beastTail" + std::to_string(i + 1));
        // Each joint starts where the last one ends: a thin tail goes from (-12, 66) to (-30, 51),
        // and the next begins there. The 18 and the drop of 4 or 15 must therefore stay the same
        // here and in the joint's end below.
        double x = -12 - i * 18, y = 66 - i * (bushy ? 4 : 15);
        design.joints.push_back(
            {chain.back(), i ? chain[i - 1] : "hip", x, y, x - 18, y - (bushy ? 4 : 15), 0.55});
    }
    // One drawing for all three joints, unlike the ears, which hang on a single one. Its points
    // follow the line of the joints, so moving either means moving the other.
    design.addSoft("cape", "beastTail", chain, [=](Brush& brush) {
        if (bushy) {
            brush.piece({{-8, 70},
                         {-26, 76},
                         {-46, 78},
                         {-74, 62, true},
                         {-62, 52},
                         {-66, 44, true},
                         {-46, 44},
                         {-26, 52},
                         {-8, 58}},
                        color, [&] {
                            // Colours the end of the tail from about x = -55 on; it reaches to
                            // -90, well past the tip at -74.
                            brush.patch({{-56, 84}, {-58, 64}, {-52, 40}, {-90, 40}, {-90, 84}}, trim);
                        });
        } else {
            brush.piece(
                {{-6, 74}, {-28, 62}, {-48, 42}, {-74, 18, true}, {-52, 24}, {-34, 34}, {-18, 46}, {-4, 54}},
                color, [&] {
                    // Six slanting stripes that step along the tail and shrink as it narrows: the
                    // first spans 76 to 52 in height, the last 31 to 17.
                    for (int i = 0; i < 6; ++i)
                        brush.line({{-8.0 - i * 10, 76.0 - i * 9}, {-4.0 - i * 9, 52.0 - i * 7}}, trim, 2.2);
                });
        }
    });
}

}  // namespace

// The three parts don't depend on each other, so a figure can have a tail without ears; `none`
// leaves that part out.
void addBeast(Design& design, const Look& look) {
    if (!look.is("muzzle", "none")) addMuzzle(design, look);
    if (!look.is("ears", "none")) addEars(design, look);
    if (!look.is("tail", "none")) addTail(design, look);
}

}  // namespace figures
