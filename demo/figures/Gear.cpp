// Weapons, capes, and what else a figure carries. Weapons are painted along the x axis, with the hand at (0,
// 0).
#include <cmath>

#include "demo/figures/Design.h"

namespace figures {

namespace {

// Adds what a figure carries or wears to its Design, picked by the words and colours of a Look.
// addGear calls one step per kind of gear; a step reads its word and colours straight away and
// then gives the Design paint functions that hold their own copies, so they don't lean on locals
// of a step that has returned. Weapon painters are plain functions found by name in a table, while
// the other gear is drawn inside the step itself. The joints handB, weapon and armF are looked up
// but not created here, so the Design has to have them beforehand; extra joints for capes, grips
// and second weapons are appended as needed.
const Color kWood{0.45, 0.27, 0.16, 1};

// Hangs from (x, y) towards negative y: a dark cord of 8 units, then a tuft whose two sharp
// corners reach 22 below the start, with a notch at 20 between them. On the sword it starts at
// (-14, -1), so it ends at y = -23.
void paintTassel(Brush& brush, double x, double y, Color color) {
    brush.line({{x, y}, {x - 4, y - 8}}, color.darker(0.4), 2);
    brush.piece(
        {{x - 6, y - 8}, {x - 2, y - 8}, {x - 1, y - 22, true}, {x - 5, y - 20}, {x - 9, y - 22, true}},
        color);
}

// The thickness is measured from the axis to one side, so the default 2.6 gives a pole 5.2 wide.
// The four corners are marked sharp, which keeps the ends square.
void paintPole(Brush& brush, double from, double to, Color color, double thick = 2.6) {
    brush.piece({{from, -thick, true}, {to, -thick, true}, {to, thick, true}, {from, thick, true}}, color);
}

// Width is half the blade's width, and the blade and guard are scaled from it and from length,
// while the handle and pommel keep fixed sizes to fit the hand. With length 92 and width 3.6 the
// point starts to narrow at 79.1 and the guard reaches 8.3 to either side; with width 7 the guard
// reaches 16.1.
void paintSword(Brush& brush, Color steel, Color trim, double length, double width) {
    brush.piece(
        {{6, -width, true},
         {length * 0.86, -width * 0.86},
         {length, 0, true},
         {length * 0.86, width * 0.86},
         {6, width, true}},
        steel, [&] {
            brush.line({{8, 0}, {length * 0.84, 0}}, steel.darker(0.4), width * 0.35);
            brush.line({{8, width * 0.55}, {length * 0.86, width * 0.5}}, Color{1, 1, 1, 0.85}, width * 0.3);
        });
    // The guard spans x from 0 to 8 and the blade starts at 6, so the guard has to be painted
    // after the blade to hide its square end.
    brush.piece({{3, -width * 2.3}, {8, -width * 1.6}, {8, width * 1.6}, {3, width * 2.3}, {0, 0}}, trim);
    paintPole(brush, -13, 3, kWood.mixed(trim, 0.1), 2.3);
    paintTassel(brush, -14, -1, trim);
    // Painted after the tassel, so that the pommel covers the point at (-14, -1) where the cord is
    // tied.
    brush.piece({{-12, -3.4}, {-12, 3.4}, {-18, 2.6}, {-18, -2.6}}, trim);
}

void paintSaber(Brush& brush, Color steel, Color trim) {
    brush.piece({{6, -3, true}, {34, -6}, {62, -6}, {82, 4, true}, {70, 8}, {50, 5}, {30, 3}, {6, 3.5, true}},
                steel, [&] {
                    brush.line({{10, -2}, {36, -4}, {62, -3.6}, {78, 3}}, Color{1, 1, 1, 0.85}, 1.8);
                    for (double x : {26.0, 40.0, 54.0})
                        brush.oval(x, 1.5, 1.8, 1.8, steel.darker(0.5));
                });
    brush.piece({{2, -7}, {7, -7}, {7, 7}, {2, 7}}, trim);
    paintPole(brush, -13, 2, kWood, 2.5);
    brush.line({{-16, 0}, {-22, -7}, {-20, -17}}, trim, 3);
}

// The shaft runs from -58 to 70 with the hand at 0, which leaves room for the far hand at 24, the
// grip given in the weapon table. Changing the shaft's ends or the grip means checking the two
// against each other.
void paintSpear(Brush& brush, Color steel, Color trim) {
    paintPole(brush, -58, 70, kWood.mixed(trim, 0.25));
    brush.piece({{70, -4}, {80, -7}, {103, 0, true}, {80, 7}, {70, 4}}, steel, [&] {
        // The comma joins the two calls into one statement; both lines are drawn, left one first.
        brush.line({{70, 0}, {98, 0}}, steel.darker(0.4), 1.6),
            brush.line({{76, 4}, {96, 1}}, {1, 1, 1, 0.85}, 1.4);
    });
    // The tuft comes after shaft and head because it lies over the place where they meet, at x =
    // 70.
    brush.piece({{71, 4},
                 {65, 7},
                 {56, 2},
                 {50, -13, true},
                 {58, -10},
                 {63, -16, true},
                 {66, -9},
                 {72, -10, true},
                 {72, -4}},
                trim);
    brush.piece({{-58, -3.4}, {-58, 3.4}, {-66, 0, true}}, steel);
}

// Head and collar are mirrored about y = 0, so a change to one prong needs the same change with
// the sign of y turned. The shaft covers 24, where the far hand holds it.
void paintTrident(Brush& brush, Color steel, Color trim) {
    paintPole(brush, -52, 62, trim.darker(0.35), 2.8);
    brush.piece({{58, -4},
                 {62, -15},
                 {90, -16, true},
                 {70, -9},
                 {70, -3},
                 {100, 0, true},
                 {70, 3},
                 {70, 9},
                 {90, 16, true},
                 {62, 15},
                 {58, 4}},
                steel);
    brush.piece({{52, -5}, {60, -5}, {60, 5}, {52, 5}}, trim);
}

// The shaft ends at 44, inside the head, which starts at 36 and is painted over it, so no end of
// the wood shows.
void paintHammer(Brush& brush, Color head, Color trim) {
    paintPole(brush, -22, 44, kWood, 3);
    brush.piece({{38, -22}, {62, -22}, {65, 0}, {62, 22}, {38, 22}, {36, 0}}, head, [&] {
        // Both bands run from 34 to 68 while the head is at its widest from 36 to 65, so they
        // reach past its edges and leave no gap at the rim.
        brush.line({{34, 14}, {68, 14}}, trim, 4);
        brush.line({{34, -14}, {68, -14}}, trim, 4);
        brush.line({{53, 9}, {46, 0}, {54, -1, true}, {47, -10}}, {1, 0.97, 0.7, 1}, 2.6);
    });
    brush.piece({{-22, -4}, {-22, 4}, {-28, 3}, {-28, -3}}, trim);
}

// The big blade lies on the side of positive y and a short spike on the other side. Their inner
// edges, at y = 3 and y = -3, are left straight because the collar painted last covers y from -5
// to 5.
void paintAxe(Brush& brush, Color steel, Color trim) {
    paintPole(brush, -30, 66, kWood, 3.2);
    brush.piece({{44, 3}, {40, 20}, {30, 36, true}, {54, 42}, {76, 32, true}, {64, 18}, {62, 3}}, steel, [&] {
        brush.line({{30, 33}, {54, 39}, {75, 30}}, {1, 1, 1, 0.9}, 4);
        brush.oval(53, 16, 4, 4, trim);
    });
    brush.piece({{46, -3}, {42, -16, true}, {64, -16, true}, {60, -3}}, steel);
    brush.piece({{42, -5}, {64, -5}, {64, 5}, {42, 5}}, trim);
}

void paintStaff(Brush& brush, Color gem, Color trim) {
    paintPole(brush, -50, 54, kWood.mixed(trim, 0.35), 2.4);
    brush.piece(
        {{52, -4}, {62, -14}, {82, -12, true}, {72, -6}, {68, 0}, {72, 6}, {82, 12, true}, {62, 14}, {52, 4}},
        trim);
    // The glow goes on after the prongs and before the gem, so it lights up the prongs but doesn't
    // wash over the gem itself.
    brush.glow(76, 0, 19, gem.lighter(0.3).faded(0.8));
    brush.piece({{68, 0}, {76, 8}, {86, 0, true}, {76, -8}}, gem, [&] {
        brush.oval(76, 3, 3, 2.4, {1, 1, 1, 0.85});
    });
    paintTassel(brush, 52, -3, gem);
}

void paintGourdStaff(Brush& brush, Color gourd, Color trim) {
    brush.piece(tube({{-52, 0, 2.6}, {-10, 1, 3}, {30, -1, 3}, {60, 2, 4}, {70, 10, 4}, {62, 18, 3}}), kWood);
    // Moves the cord and gourd up by 8 so that they hang from the bent end of the staff: the cord,
    // written from (58, 0) to (56, -10), lands at (58, 8) to (56, -2).
    brush.placed(0, 8, 0, 1, [&] {
        brush.line({{58, 0}, {56, -10}}, trim, 2);
        brush.piece({{50, -12}, {56, -8}, {62, -12}, {60, -19}, {67, -28}, {56, -38}, {45, -28}, {52, -19}},
                    gourd, [&] {
                        brush.line({{48, -19}, {64, -19}}, trim, 3);
                    });
    });
}

// Seven feathers are turned about (8, 0) in steps of 17 degrees; i - 3 centres them, giving -51 to
// 51. Even ones are lighter, so both outer feathers are light. The trim is painted afterwards to
// hide the roots.
void paintFan(Brush& brush, Color feather, Color trim) {
    for (int i = 0; i < 7; ++i) {
        brush.placed(8, 0, (i - 3) * 17.0, 0.86, [&] {
            brush.piece({{6, -2}, {34, -6.5}, {50, 0, true}, {34, 6.5}, {6, 2}},
                        i % 2 ? feather : feather.lighter(0.35), [&] {
                            brush.line({{8, 0}, {46, 0}}, feather.darker(0.4), 1.2);
                        });
        });
    }
    brush.piece({{4, -9}, {20, -11}, {24, 0}, {20, 11}, {4, 9}}, trim);
    paintPole(brush, -13, 6, kWood, 2.4);
    paintTassel(brush, -12, -1, trim);
}

// The pole goes first so that the canopy covers its upper end. Canopy and tip are drawn 22 further
// out than their numbers say, so the tip at 112 ends up at 134.
void paintUmbrella(Brush& brush, Color paper, Color trim) {
    paintPole(brush, -18, 100, kWood, 2);
    brush.placed(22, 0, 0, 1, [&] {
        // The outline starts at the peak and goes down one side to the first rim corner at (70,
        // 62); the loop adds the rim and the point after it leads back to the peak.
        Shape edge{{104, 0, true}, {96, 30}, {70, 62, true}};
        for (int i = 0; i < 6; ++i) {  // the paper sags between the ribs
            // Six panels of 20.7 cover the rim from 62 to about -62. Each turn adds the middle of
            // a panel and then the sharp end of the next rib. For i = 2, y is 20.6: the middle
            // lands at about (66.5, 10.3) and the rib at about (64, -0.1), so the paper lies
            // nearer the peak than the ribs do.
            double y = 62 - i * 20.7;
            edge.push_back({66 + std::abs(y - 10) * 0.05, y - 10.3});
            // The cosine, in radians, pulls the rim back by up to 6 near the axis. The last corner
            // skips it and stays at x = 70, to match the first corner at (70, 62).
            edge.push_back({70 - (i == 5 ? 0 : 6 * std::cos((y - 20.7) / 62)), y - 20.7, true});
        }
        edge.push_back({96, -30});
        brush.piece(edge, paper, [&] {
            // These five heights are the inner rib ends made by the loop above, within a tenth, so
            // the lines run into the corners of the rim. Changing the 20.7 there means changing
            // them too.
            for (double y : {-41.4, -20.7, 0.0, 20.7, 41.4})
                brush.line({{104, 0}, {90, y * 0.75}, {64, y}}, paper.darker(0.35), 1.4);
            brush.line({{80, 56}, {86, 28}, {88, 0}, {86, -28}, {80, -56}}, trim, 4);
            for (double y : {-30.0, -10.0, 10.0, 30.0})
                brush.oval(76, y, 3, 3.4, trim.lighter(0.3));
        });
        brush.piece({{102, -3}, {112, 0, true}, {102, 3}}, trim);
    });
}

void paintDagger(Brush& brush, Color steel, Color trim) {
    brush.piece({{5, -3.4, true}, {28, -5}, {46, 2, true}, {28, 4}, {5, 3.4, true}}, steel, [&] {
        brush.line({{8, -1}, {28, -2.6}, {42, 1.4}}, {1, 1, 1, 0.9}, 1.7);
    });
    brush.piece({{2, -6}, {6, -6}, {6, 6}, {2, 6}}, trim);
    paintPole(brush, -10, 2, trim.darker(0.5), 2.2);
    brush.line({{-11, 0}, {-18, -5}, {-17, -14}}, trim, 2.6);
}

void paintMoon(Brush& brush, Color light, Color trim) {
    brush.glow(24, 0, 30, light.lighter(0.4).faded(0.75));
    // A crescent opening away from the hand: the outer edge goes round by x = 6 and the inner one
    // comes back by 16 and 18. The glow under it is centred in the opening, at x = 24.
    brush.piece({{24, 19}, {6, 8}, {8, -12}, {26, -18, true}, {16, -4}, {18, 9}}, light);
    brush.piece({{33, 2}, {36, 6}, {40, 2}, {36, -2}}, trim);
}

// The stone surrounds the hand's origin, from x = -15 to 19, instead of starting in front of it,
// because it is worn over the hand and not held.
void paintFist(Brush& brush, Color stone, Color trim) {
    brush.piece({{-11, -13}, {8, -15}, {18, -9}, {19, 8}, {8, 15}, {-11, 13}, {-15, 0}}, stone, [&] {
        for (double y : {-6.0, 1.0, 8.0})
            brush.line({{6, y - 1}, {20, y}}, stone.darker(0.5), 2);
        brush.line({{-6, 14}, {-3, 4}, {-8, -4}, {-4, -14}}, trim, 2.2);
        brush.oval(-8, 8, 2, 2, stone.lighter(0.5));
    });
}

// The jaw on the negative side of y is painted first and the other overlaps it near the hand,
// which makes the hinge. The sharp tips stop at (48, -5) and (50, 5), leaving the claw open by
// about 10.
void paintPincer(Brush& brush, Color shell, Color trim) {
    brush.piece({{-12, -8}, {6, -17}, {28, -17}, {48, -5, true}, {30, -5}, {22, -2, true}, {14, 0}, {-12, 8}},
                shell);
    brush.piece({{-10, -2}, {10, -1}, {24, 3, true}, {34, 7}, {50, 5, true}, {34, 20}, {10, 21}, {-10, 12}},
                shell, [&] {
                    for (double x : {2.0, 12.0, 22.0})
                        brush.oval(x, 13, 2, 2, trim);
                });
}

using PaintWeapon = void (*)(Brush&, Color, Color);

// One row of the weapon table. The defaults describe a weapon held in one hand, level and in the
// ordinary layer, so a row needs more than name and painter just where it differs.
struct Weapon {
    // Compared with the Look's weapon word, so it must match exactly, and it should be unique: the
    // search doesn't stop at the first match and would add a part for each row of that name.
    const char* name;
    PaintWeapon paint;
    double grip = 0;      ///< where the far hand holds it; 0 = not at all
    double tilt = 0;      ///< degrees upwards from how other weapons are held
    bool behind = false;  ///< it is carried behind the head
};

// The two swords go through small lambdas because paintSword needs a length and width that
// PaintWeapon has no room for; they capture nothing, so they still convert to plain function
// pointers. The greatsword's -9 is its grip, which puts the far hand behind the near one on a
// handle running from -13 to 3. The bow has no row, as addWeapon builds it from several parts.
const Weapon kWeapons[] = {
    {"sword", [](Brush& brush, Color a, Color b) { paintSword(brush, a, b, 92, 3.6); }},
    {"greatsword", [](Brush& brush, Color a, Color b) { paintSword(brush, a, b, 108, 7); }, -9},
    {"saber", paintSaber},
    {"spear", paintSpear, 24},
    {"trident", paintTrident, 24},
    {"hammer", paintHammer},
    {"axe", paintAxe},
    {"staff", paintStaff},
    {"gourd", paintGourdStaff},
    {"fan", paintFan},
    {"umbrella", paintUmbrella, 0, 48, true},
    {"dagger", paintDagger},
    {"moon", paintMoon},
    {"fist", paintFist},
    {"pincer", paintPincer},
};

// A word that is neither in the table nor "bow" adds no weapon. The shield is read from its own
// word, so it can be added whatever the weapon is.
void addWeapon(Design& design, const Look& look) {
    std::string kind = look.word("weapon");
    // These kinds come in pairs: the same painter is used again for the other hand further down.
    bool paired = kind == "fist" || kind == "dagger" || kind == "pincer";
    if (paired || kind == "bow") {
        double x = design.joint("handB").x;
        // The second joint points 40 units along x at height 61, so that something painted along
        // the x axis lies level in the far hand. The bow needs it too, being held in that hand
        // alone.
        design.joints.push_back({"weaponB", "handB", x, 61, x + 40, 61});
    }
    for (const Weapon& weapon : kWeapons) {
        if (kind != weapon.name) continue;
        Color color = look.color("weapon"), trim = look.color("weapon", 1);
        for (Joint& joint : design.joints) {
            if (joint.name != "weapon") continue;
            // Turns the end of the weapon joint about its start, keeping it 40 long. With a tilt
            // of 0 the end is at (x + 40, y); the umbrella's 48 degrees put it at about (x + 26.8,
            // y + 29.7).
            joint.toX = joint.x + 40 * std::cos(weapon.tilt * M_PI / 180);
            joint.toY = joint.y + 40 * std::sin(weapon.tilt * M_PI / 180);
        }
        if (weapon.grip != 0) {
            const Joint& hand = design.joint("weapon");
            // The grip is measured along x and takes no account of tilt, which works because no
            // row of the table sets both. The values of hand are read before push_back enlarges
            // the list, which can move its elements, so don't use hand after this.
            design.joints.push_back(
                {"grip", "weapon", hand.x + weapon.grip, hand.y, hand.x + weapon.grip + 5, hand.y});
        }
        // The paint function copies the two colours but refers to the table row, which is fine
        // because the table lives as long as the program.
        Part part{weapon.behind ? "back" : "weapon",
                  "weapon",
                  "weapon",
                  [=, &weapon](Brush& brush) { weapon.paint(brush, color, trim); },
                  {},
                  true};
        design.add(part);
        if (paired) {
            // Reuses the part just added, with the same painter and colours, and changes just its
            // layer, name and joint.
            part.layer = part.name = "itemB";
            part.joint = "weaponB";
            design.add(part);
        }
    }
    if (kind == "bow") {
        Color wood = look.color("weapon"), trim = look.color("weapon", 1);
        design.add({"itemB",
                    "bow",
                    "weaponB",
                    [=](Brush& brush) {
                        brush.piece(tube({{-16, 54, 1.6},
                                          {-4, 42, 3},
                                          {7, 18, 3.6},
                                          {5, 0, 4},
                                          {7, -18, 3.6},
                                          {-4, -42, 3},
                                          {-16, -54, 1.6}}),
                                    wood);
                        brush.piece({{1, 9}, {10, 9}, {10, -9}, {1, -9}}, trim);
                        for (double side : {-1.0, 1.0})
                            brush.line({{0, 31 * side}, {8, 29 * side}}, trim, 3.4);
                    },
                    {},
                    true});
        Color gut{0.95, 0.92, 0.85, 1};
        // The bow's string exists twice, straight and pulled back to x = -38, both tied at (-15,
        // 53) and (-15, -53) close to the tips of the wood. Move the tips and both versions must
        // follow.
        design.add({"string",
                    "slack",
                    "weaponB",
                    [=](Brush& brush) {
                        brush.line({{-15, 53}, {-15, -53}}, gut, 1.6);
                    },
                    {},
                    true});
        design.add({"string",
                    "taut",
                    "weaponB",
                    [=](Brush& brush) {
                        brush.line({{-15, 53}, {-38, 0, true}, {-15, -53}}, gut, 1.6);
                    },
                    {},
                    true,
                    true});
        for (bool drawn : {false, true}) {
            design.add({"arrow",
                        drawn ? "drawn" : "nocked",
                        "weaponB",
                        [=](Brush& brush) {
                            // The offsets are the x of the taut and the slack string at y = 0, so
                            // the arrow's end sits on the string in both versions. Its point, 70
                            // further on, is then at 32 when drawn and 55 when nocked.
                            brush.placed(drawn ? -38 : -15, 0, 0, 1, [&] {
                                paintPole(brush, 0, 58, kWood, 1.3);
                                brush.piece({{56, -4}, {70, 0, true}, {56, 4}}, {0.85, 0.92, 1, 1});
                                brush.piece(
                                    {{-2, 0}, {-6, 5, true}, {8, 3}, {14, 0}, {8, -3}, {-6, -5, true}},
                                    {0.9, 0.25, 0.2, 1});
                            });
                        },
                        {},
                        true,
                        true});
        }
    }
    if (look.is("shield", "round")) {
        Color color = look.color("shield"), trim = look.color("shield", 1);
        // Unlike the weapons, the shield is painted in the figure's own coordinates and not around
        // a hand at (0, 0), hence the x of handB. That x is read now and kept in the function, so
        // a later move of the joint in the Design won't shift the drawing.
        design.add({"itemB", "shield", "handB", [=, x = design.joint("handB").x](Brush& brush) {
                        auto circle = [&](double r) { return disc(x + 4, 64, r, r); };
                        brush.piece(circle(27), trim);
                        // The smaller disc over the first leaves a rim 5 wide. The spokes start at
                        // 9, just outside the boss of radius 8.
                        brush.piece(circle(22), color, [&] {
                            for (int i = 0; i < 8; ++i)
                                brush.placed(x + 4, 64, i * 45.0, 1, [&] {
                                    brush.line({{9, 0}, {21, 0}}, color.darker(0.35), 1.8);
                                });
                        });
                        brush.piece(circle(8), trim);
                    }});
    }
}

// Scarf, ribbon, feathers and torn have shapes of their own; a word other than these and "none"
// gives the plain cape. Whatever the shape, it is tied to three joints in a row so that it can
// bend along its length.
void addCape(Design& design, const Look& look) {
    std::string kind = look.word("cape");
    if (kind == "none") return;
    Color color = look.color("cape"), lining = look.color("cape", 1);
    std::vector<std::string> chain;
    // Slope is how far a link moves in x and step how far it drops; the scarf trails back more and
    // scales its drop by 0.7, to 14.
    double step = kind == "scarf" ? 20 : 27, slope = kind == "scarf" ? -15 : -4;
    for (int i = 0; i < 3; ++i) {
        chain.push_back("cape" + std::to_string(i + 1));
        double x = -10 + slope * i,
               y = (kind == "scarf" ? 114 : 108) - step * i * (kind == "scarf" ? 0.7 : 1);
        // The first link hangs from the chest and the others from the one before. A link must end
        // where the next begins: the scarf's second goes from (-25, 100) to (-40, 86), where its
        // third starts, and a plain cape's second from (-14, 81) to (-18, 54). Points of the cape
        // shapes below follow this line, so change them together.
        design.joints.push_back({chain.back(), i ? chain[i - 1] : "chest", x, y, x + slope,
                                 y - step * (kind == "scarf" ? 0.7 : 1),
                                 kind == "scarf" || kind == "ribbon" ? 1 : 0.75});
    }
    if (kind == "scarf") {
        design.addSoft("cape", "cape", chain, [=](Brush& brush) {
            brush.piece({{-8, 118},
                         {-26, 110},
                         {-44, 94},
                         {-62, 82, true},
                         {-58, 74},
                         {-50, 68, true},
                         {-36, 82},
                         {-20, 96},
                         {-6, 104}},
                        color, [&] {
                            brush.line({{-12, 110}, {-34, 95}, {-54, 77}}, color.darker(0.35), 1.6);
                        });
            brush.line({{-60, 84}, {-50, 70}}, lining, 4);
        });
        // The collar is a separate part on the chest, in the shoulder layer, so it stays put round
        // the neck while the tail swings with the chain.
        design.add({"shoulder", "collar", "chest", [=](Brush& brush) {
                        brush.piece(
                            {{-17, 113}, {-8, 119}, {8, 119}, {19, 113}, {12, 105}, {0, 103}, {-12, 105}},
                            color, [&] {
                                brush.line({{-14, 110}, {0, 108}, {16, 111}}, color.darker(0.35), 1.8);
                            });
                    }});
    } else if (kind == "ribbon") {
        design.addSoft("cape", "cape", chain, [=](Brush& brush) {
            // The back strand, darker and painted first, so that the front strand overlaps it.
            brush.piece({{-2, 112},
                         {-22, 106},
                         {-33, 88},
                         {-27, 66},
                         {-30, 46},
                         {-42, 28, true},
                         {-30, 26},
                         {-19, 44},
                         {-16, 66},
                         {-21, 84},
                         {-12, 98},
                         {0, 104}},
                        color.darker(0.12));
            brush.piece({{-4, 114},
                         {-27, 110},
                         {-45, 92},
                         {-43, 68},
                         {-52, 48},
                         {-70, 38, true},
                         {-58, 30},
                         {-42, 42},
                         {-31, 66},
                         {-34, 88},
                         {-20, 101},
                         {-2, 105}},
                        color, [&] {
                            brush.line({{-8, 109}, {-31, 104}, {-40, 84}, {-38, 64}, {-48, 46}, {-62, 36}},
                                       lining, 2.6);
                        });
        });
    } else {
        bool wings = kind == "feathers", torn = kind == "torn";
        design.addSoft("cape", "cape", chain, [=](Brush& brush) {
            // The outline is put together in three steps: neck and back edge, then a hem for the
            // kind, then one point on the front edge. Hem points have to run from the back
            // (negative x) to the front, or the outline would cross itself.
            Shape shape{{12, 112}, {-12, 113}, {-25, 92}, {-33, 60}};
            if (torn) {
                shape.insert(shape.end(), {{-42, 26, true},
                                           {-32, 38},
                                           {-30, 20, true},
                                           {-20, 36},
                                           {-12, 22, true},
                                           {-6, 38},
                                           {4, 28, true}});
            } else if (wings) {
                shape.insert(shape.end(), {{-54, 40, true},
                                           {-38, 42},
                                           {-46, 24, true},
                                           {-30, 33},
                                           {-32, 14, true},
                                           {-19, 30},
                                           {-16, 14, true},
                                           {-7, 34},
                                           {0, 24, true}});
            } else {
                shape.insert(shape.end(), {{-41, 26, true}, {-24, 22}, {-8, 27}, {6, 24, true}});
            }
            shape.push_back({10, 70});
            brush.piece(shape, color, [&] {
                // One number places a whole fold, and the growing factors 9, 19 and 27 spread the
                // folds downwards: from about 9 units across at the neck to about 28 at the hem.
                for (double x : {-0.9, -0.55, -0.2, 0.15})
                    brush.line({{-3 + x * 9, 104}, {-10 + x * 19, 68}, {-17 + x * 27, 24}},
                               color.darker(0.4).faded(0.8), 1.8);
                if (!torn && !wings) brush.line({{-43, 28}, {-24, 25}, {-8, 30}, {8, 27}}, lining, 5);
                if (wings)
                    brush.line({{-38, 60}, {-16, 56}, {8, 58}}, lining, 4),
                        brush.line({{-32, 78}, {-12, 75}, {10, 77}}, lining, 3);
            });
        });
    }
}

// Kinds other than "none", "plate" and "stone" are painted as fur. The shapes are centred on the x
// of armF, read once when the part is made.
void addShoulder(Design& design, const Look& look) {
    std::string kind = look.word("shoulder");
    if (kind == "none") return;
    Color color = look.color("shoulder"), trim = look.color("shoulder", 1);
    double x = design.joint("armF").x;
    // Between the chest and the arm: it lifts a little with the arm.
    Hold half{{"chest", 0.45}, {"armF", 0.55}};
    design.add(
        {"shoulder", "shoulder", "chest",
         [=](Brush& brush) {
             if (kind == "plate") {
                 brush.piece(
                     {{x - 12, 101}, {x - 9, 112}, {x + 3, 117}, {x + 13, 111}, {x + 12, 99}, {x, 95}}, color,
                     [&] {
                         brush.line({{x - 13, 102}, {x, 98}, {x + 13, 101}}, trim, 3);
                         brush.oval(x + 1, 108, 3, 3, trim);
                     });
             } else if (kind == "stone") {
                 brush.piece({{x - 15, 98},
                              {x - 16, 111, true},
                              {x - 5, 122, true},
                              {x + 10, 119, true},
                              {x + 15, 107, true},
                              {x + 10, 96},
                              {x - 3, 92}},
                             color, [&] {
                                 brush.line({{x - 4, 122}, {x - 1, 110}, {x - 8, 101}}, trim, 2);
                                 brush.oval(x + 7, 109, 3, 2, color.lighter(0.4));
                             });
             } else {  // fur
                 Shape fur;
                 for (int i = 0; i < 11; ++i) {
                     // Eleven tufts lie about 0.57 radians apart. Each gives a sharp tip on the
                     // outer ellipse and, 0.28 further on, a soft point on the inner one, about
                     // halfway to the next tip.
                     double angle = i * 2 * M_PI / 11 + 0.2;
                     fur.push_back({x + 1 + 15 * std::cos(angle), 107 + 12 * std::sin(angle), true});
                     fur.push_back({x + 1 + 11 * std::cos(angle + 0.28), 107 + 8.5 * std::sin(angle + 0.28)});
                 }
                 brush.piece(fur, color, [&] {
                     brush.line({{x - 6, 107}, {x + 2, 111}, {x + 8, 106}}, trim, 1.8);
                 });
             }
         },
         [half](double, double) { return half; }});
}

// The kind is looked at inside the paint function, so an unknown word still adds a part, one that
// draws nothing.
void addBack(Design& design, const Look& look) {
    std::string kind = look.word("back");
    if (kind == "none") return;
    Color color = look.color("back"), trim = look.color("back", 1);
    design.add({"back", "back", "chest", [=](Brush& brush) {
                    if (kind == "quiver") {
                        for (double x : {-35.0, -30.0, -25.0}) {
                            brush.line({{x, 124}, {-18, 88}}, kWood, 2);
                            brush.piece({{x - 4, 131}, {x + 3, 132}, {x + 4, 121}, {x - 1, 120}},
                                        {0.92, 0.3, 0.2, 1});
                        }
                        brush.piece({{-37, 114}, {-23, 119}, {-7, 80}, {-20, 74}}, color, [&] {
                            brush.line({{-38, 110}, {-21, 116}}, trim, 4),
                                brush.line({{-26, 84}, {-8, 90}}, trim, 3);
                        });
                    } else if (kind == "drums") {
                        auto around = [](int degrees, double far) {
                            double angle = degrees * M_PI / 180;
                            return Point{-4 + far * std::cos(angle), 112 + far * std::sin(angle)};
                        };
                        // Four links join five drums at 200, 145, 90, 35 and -20 degrees, so this
                        // loop stops before -20 and the next one includes it. The middle point at
                        // radius 58 makes a link bulge outwards instead of cutting straight
                        // across. Links come first so that the drums cover their ends.
                        for (int turn = 200; turn > -20; turn -= 55)
                            brush.line({around(turn, 56), around(turn - 27, 58), around(turn - 55, 56)},
                                       trim.darker(0.3), 4);
                        for (int turn = 200; turn >= -20; turn -= 55) {
                            // A binding has to name all three members of a Point, so sharp is
                            // there although it isn't used.
                            auto [x, y, sharp] = around(turn, 56);
                            brush.piece(disc(x, y, 13, 13), color);
                            brush.piece(disc(x, y, 8.5, 8.5), trim, [&] { brush.oval(x, y, 3, 3, color); });
                        }
                    } else if (kind == "moon") {
                        brush.glow(-2, 138, 92, color.lighter(0.5).faded(0.7));
                        // The disc is painted without a contour. The width is kept by the brush,
                        // so it is set again after the moon's details; without that, later pieces
                        // from the same brush would lack one too.
                        brush.setContour(0);
                        brush.piece(disc(-2, 138, 62, 62), color, [&] {
                            for (auto [x, y, r] : {std::tuple{-34.0, 148.0, 7.0},
                                                   {-40.0, 116.0, 5.0},
                                                   {36.0, 108.0, 6.0},
                                                   {32.0, 160.0, 4.5}})
                                brush.oval(x, y, r, r * 0.85, trim.faded(0.5));
                        });
                        brush.setContour(2.2);
                    } else if (kind == "halo") {
                        brush.glow(-2, 140, 70, color.faded(0.5));
                        for (int i = 0; i < 10; ++i)
                            brush.placed(-2, 140, i * 36.0, 1, [&] {
                                brush.piece({{48, -4}, {64, 0, true}, {48, 4}}, trim);
                            });
                    } else if (kind == "shell") {
                        brush.piece({{-8, 116}, {-30, 112}, {-40, 90}, {-36, 66}, {-18, 56}, {0, 60}}, color,
                                    [&] {
                                        for (double y : {102.0, 88.0, 74.0})
                                            brush.line({{-44, y - 4}, {-20, y + 2}, {0, y}}, trim, 2.4);
                                    });
                    }
                }});
}

/// What a weapon leaves in the air.
void addLight(Design& design, const Look& look) {
    Color color = look.color("light");
    auto arc = [=](Brush& brush, double from, double to, double radius) {
        // Three layers on top of each other, widest first: the wide one is faint and in the plain
        // colour, the narrower ones are stronger and lighter, so the streak brightens towards its
        // outer edge. In the other order the wide layer would cover the bright ones.
        for (double width : {1.0, 0.62, 0.3}) {
            Shape outer, inner;
            for (int i = 0; i <= 8; ++i) {
                double share = i / 8.0, angle = (from + (to - from) * share) * M_PI / 180;
                // The sine brings the thickness down to nothing at both ends, and the last factor
                // makes the first half heavier. For the widest layer it is about 17.8 at a quarter
                // of the way, 20.3 in the middle and 10.9 at three quarters.
                double thick = 30 * width * std::sin(share * M_PI) * (0.35 + 0.65 * (1 - share));
                outer.push_back({radius * std::cos(angle), radius * std::sin(angle), i == 0 || i == 8});
                inner.push_back({(radius - thick) * std::cos(angle), (radius - thick) * std::sin(angle)});
            }
            // The inner edge is added backwards to close the outline. Its two end points are left
            // out because the thickness there is zero and they would repeat the sharp ends of the
            // outer edge; 9 outer and 7 inner points remain.
            outer.insert(outer.end(), inner.rbegin() + 1, inner.rend() - 1);
            brush.patch(outer, color.lighter(1 - width).faded(width > 0.9 ? 0.45 : 0.8));
        }
    };
    design.add({"light", "arc", "swing", [=](Brush& brush) { arc(brush, -62, 96, 104); }, {}, true, true});
    // Runs the opposite way round from the arc above, so the heavy half lies towards 74 degrees
    // here and towards -62 there.
    design.add({"light", "rise", "swing", [=](Brush& brush) { arc(brush, 74, -70, 100); }, {}, true, true});
    design.add({"light",
                "thrust",
                "swing",
                [=](Brush& brush) {
                    // The three layers share their ends at 10 and 150 and differ in half width,
                    // 11, 6.6 and about 3.1, so the bright core lies inside the faint outer shape.
                    for (double w : {1.0, 0.6, 0.28})
                        brush.patch({{10, 0, true}, {70, 11 * w}, {150, 0, true}, {70, -11 * w}},
                                    color.lighter(1 - w).faded(w > 0.9 ? 0.45 : 0.85));
                },
                {},
                true,
                true});
    design.add({"light",
                "flash",
                "swing",
                [=](Brush& brush) {
                    brush.glow(0, 0, 46, color);
                    brush.glow(0, 0, 20, {1, 1, 1, 1});
                    for (int i = 0; i < 8; ++i)
                        brush.placed(0, 0, i * 45.0, 1, [&] {
                            // Long and short rays take turns, reaching 50 for even i and 34 for
                            // odd. With eight rays the pattern closes without two alike side by
                            // side.
                            brush.patch({{6, -3, true}, {i % 2 ? 34.0 : 50.0, 0, true}, {6, 3, true}},
                                        color.lighter(0.6));
                        });
                },
                {},
                true,
                true});
}

}  // namespace

// Call it once the body's joints are in the Design. The order sets how parts and joints are
// appended; no step uses a joint that another step here has added.
void addGear(Design& design, const Look& look) {
    addLight(design, look);
    addBack(design, look);
    addCape(design, look);
    addWeapon(design, look);
    addShoulder(design, look);
}

}  // namespace figures
