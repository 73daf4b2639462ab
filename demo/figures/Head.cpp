// Faces, with all that they can say.
#include "demo/figures/Design.h"

namespace figures {

namespace {

const Color kInk{0.16, 0.08, 0.13, 1};
const Color kWhite{1, 1, 1, 1};

// x and y are the middle of the eye, width and height its full size; the painters halve them
// first. The far eye is the one on the right, on the side the face is turned to.
struct Eye {
    double x, y, width, height;
    bool far;
};

// Paints from back to front: the white, the iris in two tones, the pupil, the lights in it and
// last the lid, whose ink covers the upper edge of the white.
void paintOpenEye(Brush& brush, const Look& look, const Eye& eye) {
    double w = eye.width / 2, h = eye.height / 2, x = eye.x, y = eye.y;
    // Leaving early here means that wild eyes get neither lid nor lashes from the code below.
    if (look.is("eyes", "wild")) {  // no iris: they burn
        brush.patch({{x - w, y + h * 0.7, true}, {x + w, y + h * 0.1, true}, {x + w * 0.3, y - h * 0.7}},
                    look.color("eyes"));
        brush.oval(x + w * 0.1, y, w * 0.35, h * 0.3, kWhite.faded(0.9));
        brush.line({{x - w - 1, y + h * 0.9}, {x + w + 1, y + h * 0.1}}, kInk, 2.8);
        return;
    }
    Color iris = look.color("eyes");
    bool keen = look.is("eyes", "keen");
    // Narrowing h before anything is painted flattens white, iris, pupil and lid together, as all
    // of them are measured in h. The near eye goes from 8 to 6.4.
    if (keen) h *= 0.8;
    brush.patch({{x - w, y - h * 0.2},
                 {x - w * 0.5, y + h * 0.9},
                 {x + w * 0.6, y + h * 0.9},
                 {x + w, y},
                 {x + w * 0.4, y - h},
                 {x - w * 0.5, y - h}},
                kWhite);
    double shift = eye.far ? 0.3 : 0.8;
    brush.oval(x + shift, y - h * 0.05, w * 0.66, h * 0.88, iris.darker(0.45));
    brush.oval(x + shift, y - h * 0.3, w * 0.5, h * 0.55, iris.lighter(0.25));
    brush.oval(x + shift, y + h * 0.05, w * 0.3, h * 0.42, kInk);
    brush.oval(x + shift + w * 0.28, y + h * 0.42, w * 0.26, h * 0.26, kWhite);
    brush.oval(x + shift - w * 0.3, y - h * 0.5, w * 0.14, h * 0.14, kWhite.faded(0.9));
    // A keen lid tilts: its left end rises by a quarter of h and its right part sinks by as much,
    // 1.6 for the near eye.
    double slant = keen ? 0.25 : 0;
    brush.line({{x - w - 0.8, y + h * (0.25 + slant)},
                {x - w * 0.3, y + h * 1.02},
                {x + w * 0.5, y + h * (1.0 - slant)},
                {x + w + 0.6, y + h * 0.3}},
               kInk, 2.6);
    if (look.is("eyes", "soft")) {  // lashes
        brush.line({{x - w - 0.5, y + h * 0.35}, {x - w - 3.6, y + h * 0.62}}, kInk, 1.7);
        brush.line({{x - w * 0.7, y + h * 0.75}, {x - w - 2, y + h * 1.15}}, kInk, 1.4);
    }
}

// The closed eyes are plain lines that ignore what the look says of the eyes. Any mood not named
// here, such as calm or shout, falls through to the open eye.
void paintEye(Brush& brush, const Look& look, const Eye& eye, const std::string& mood) {
    double w = eye.width / 2, h = eye.height / 2, x = eye.x, y = eye.y;
    if (mood == "blink" || mood == "rest") {
        brush.line({{x - w, y - h * 0.05}, {x, y - h * 0.45}, {x + w, y - h * 0.05}}, kInk, 2.3);
    } else if (mood == "smile") {
        brush.line({{x - w, y - h * 0.3}, {x, y + h * 0.4}, {x + w, y - h * 0.3}}, kInk, 2.4);
    } else if (mood == "hurt") {
        // Mirrors the wedge so that both tips point at the nose: the near eye runs from -1.5 to
        // its tip at 10.5, the far one from 30.25 to its tip at 20.75.
        double side = eye.far ? -1 : 1;
        brush.line({{x - w * side, y + h * 0.6}, {x + w * side, y, true}, {x - w * side, y - h * 0.6}}, kInk,
                   2.3);
    } else {
        paintOpenEye(brush, look, eye);
    }
}

// One call paints the whole face for one mood, without the head below it. The mood sets eyes,
// height of the brows and mouth; the look sets the colours and the character. Blink and rest come
// out the same and differ in name alone.
void paintFace(Brush& brush, const Look& look, const std::string& mood) {
    // Soft eyes stand for more than the eyes: they also give thinner brows, a stronger blush and a
    // red mouth.
    bool woman = look.is("eyes", "soft");
    // The far eye is narrower, 9.5 against 12, because the face is turned to the right.
    Eye near{4.5, 142, 12, 16, false}, far{25.5, 142, 9.5, 15, true};
    paintEye(brush, look, near, mood);
    paintEye(brush, look, far, mood);

    // Brows say as much as the eyes.
    Color brow = look.color("brows").darker(0.25);
    // How far the inner ends of the brows are moved; below zero is a frown. The first match wins,
    // so wild eyes frown even when hurt, while keen ones give way to the pain. A shout puts the
    // inner end at 150.5 with the outer one at 154.5.
    double inner = mood == "shout" || look.is("eyes", "wild") ? -4
                   : mood == "hurt"                           ? 3
                   : look.is("eyes", "keen")                  ? -1.5
                                                              : 0;
    double thick = woman ? 1.7 : 3;
    double height = mood == "smile" ? 156.5 : 154.5;
    brush.line({{-3, height}, {3, height + 2}, {11.5, height + inner}}, brow, thick);
    brush.line({{20.5, height + inner}, {26, height + 2}, {31, height}}, brow, thick * 0.9);

    brush.line({{18.6, 135.5}, {20, 134}}, look.color("skin").darker(0.45), 1.5);
    if (!look.is("eyes", "wild")) {
        Color blush{0.95, 0.35, 0.3, woman ? 0.30 : 0.16};
        brush.oval(-2.5, 131.5, 5, 3, blush);
        brush.oval(29, 131.5, 3.6, 2.8, blush);
    }
    Color lip = look.color("skin").darker(0.6);
    if (mood == "shout") {
        // Mouth, teeth, then the outline through the same points as the mouth, so that the ink
        // lies over the edges of both.
        brush.patch({{11, 128.5}, {17, 130}, {22.5, 128.5}, {20, 121}, {14, 121}}, {0.45, 0.08, 0.12, 1});
        brush.patch({{12, 128.6}, {17, 129.6}, {21.5, 128.6}, {17, 127.2}}, kWhite);
        brush.line({{11, 128.5}, {17, 130}, {22.5, 128.5}, {20, 121}, {14, 121}}, kInk, 1.3, true);
    } else if (mood == "smile") {
        brush.patch({{11.5, 128.5, true}, {22, 128.5, true}, {17, 121.5}}, {0.6, 0.12, 0.16, 1});
        brush.line({{11.5, 128.5, true}, {22, 128.5, true}, {17, 121.5}}, kInk, 1.3, true);
    } else if (mood == "hurt") {
        brush.line({{12, 125}, {15, 127}, {18, 124.8}, {21.5, 127}}, lip, 1.9);
    } else if (woman) {
        brush.line({{14, 126.6}, {17, 125.2}, {20, 126.8}}, {0.75, 0.2, 0.25, 1}, 2);
    } else {
        brush.line({{13, 126.4}, {18, 125.4}, {21, 127}}, lip, 1.9);
    }
}

}  // namespace

void addHead(Design& design, const Look& look) {
    if (look.is("head", "0")) return;
    Color skin = look.color("skin");
    design.add({"head", "head", "head", [=](Brush& brush) {
                    // The ear comes first and reaches in to x -24, so the face, which starts at
                    // about -27 there, covers its inner edge.
                    brush.piece({{-25, 141}, {-31, 145}, {-30, 135}, {-24, 132}}, skin);  // the ear
                    Shape face{{-29, 158}, {-27, 139}, {-16, 124}, {4, 115.5}, {17, 115}, {29, 124},
                               {35, 139},  {36, 158},  {27, 178},  {3, 186},   {-20, 178}};
                    brush.piece(face, skin);
                }});
    // One picture for each mood, all in the layer "face". Moves picks one by the name after
    // "face:", so a new mood needs an entry here and its branches in paintFace. The drawing keeps
    // its own copy of the look; the mood is a pointer to a literal, which lasts as long as the
    // program.
    for (const char* mood : {"calm", "blink", "smile", "shout", "hurt", "rest"}) {
        design.add({"face", mood, "head", [=](Brush& brush) { paintFace(brush, look, mood); }});
    }
    // Beards and the veil share one word and one layer, so a figure wears at most one of them.
    // Other words, "none" among them, leave the chin bare.
    if (look.is("beard", "long")) {
        Color beard = look.color("beard");
        design.add({"beard", "beard", "head", [=](Brush& brush) {
                        brush.piece(
                            {{-12, 133},
                             {2, 125, true},
                             {13, 129},
                             {17, 127.5, true},
                             {22, 129},
                             {30, 125, true},
                             {33, 131},
                             {33, 118},
                             {24, 100},
                             {15, 84, true},
                             {9, 98},
                             {-4, 112}},
                            beard, [&] {
                                // The lines draw together towards the tip: 25 apart in all at the
                                // top, 17.5 at the bottom.
                                for (double x : {0.0, 8.0, 17.0, 25.0})
                                    brush.line({{x, 121}, {x * 0.7 + 5, 96}}, beard.darker(0.25), 1.2);
                            });
                    }});
    } else if (look.is("beard", "short")) {
        Color beard = look.color("beard");
        design.add({"beard", "beard", "head", [=](Brush& brush) {
                        brush.piece({{-20, 136},
                                     {-8, 125},
                                     {8, 120, true},
                                     {17, 122},
                                     {25, 120, true},
                                     {33, 131},
                                     {30, 119},
                                     {17, 107, true},
                                     {0, 110},
                                     {-15, 120}},
                                    beard);
                    }});
    } else if (look.is("beard", "veil")) {
        Color veil = look.color("beard");
        design.add({"beard", "beard", "head", [=](Brush& brush) {
                        brush.piece({{-25, 136},
                                     {4, 133},
                                     {20, 137},
                                     {35, 136},
                                     {31, 121},
                                     {17, 108, true},
                                     {2, 112},
                                     {-17, 121}},
                                    veil.faded(0.96), [&] {
                                        brush.line({{-20, 130}, {8, 122}, {30, 127}}, veil.darker(0.3), 1.4);
                                    });
                    }});
    }
}

}  // namespace figures
