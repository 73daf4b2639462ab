/// Builds trees of widgets from layout files (".ExportJson").
///
/// A file is JSON and holds one widget, the root panel; widgets hold others in "children". The first member
/// of each names its kind and its name. One widget a line:
///
///     {"panel": "UIShop", "size": [1280, 720], "children": [
///       {"picture": "img_di", "at": [640, 360], "size": [620, 340], "file": "Image/Shop/di.png", "nine": 9},
///       {"text": "Lab_Title", "at": [640, 500], "font": 32, "color": "ffe8c0", "text": "商店"},
///       {"button": "Btn_Close", "at": [930, 510], "file": "Image/UIShop/btn_close.png"}]}
///
/// All widgets
///     at [x, y]         place in the parent, y up; pictures, buttons and texts stand on their middle, panels
///                       and scroll views on their lower left corner
///     size [w, h]       else that of the picture or text
///     anchor [x, y]     0 to 1, when it stands on another point
///     margin [left, top, right, bottom]    pushes it away from its place
///     pin [x, y]        how it follows when the parent is fitted to the screen: [0.5, 0.5] stays in the
///                       middle, [1, 1] at the upper right; else at the lower left
///     scale             a number, or [x, y]
///     rotation          degrees, clockwise
///     z, tag            numbers
///     opacity           0 to 255
///     tint              "rrggbb"; reaches the children
///     visible, enabled, bright             true or false
///     touch             true: can be touched, and hides the finger from all below it; "through": can be
///                       touched, and lets the finger through
///
/// Kinds, and what they have besides
///     panel      background (file), nine, fill "rrggbb" or "rrggbbaa", clip
///     picture    file, nine, flip "x", "y" or "xy"
///     button     file, pressed, disabled, nine; title, font (size), fontfile, color
///     text       text, font, fontfile, color, align "left" "middle" "right", valign "top" "middle" "bottom";
///                outline "rrggbb", outlinewidth (else 2); maxwidth: the greatest width of a line that doesn't wrap.
///                What is too long for its size or width gets smaller, and then ends with "…"
///     digits     text, file, cell [w, h], first: the character of the first cell, "0"
///     input      background, nine; text, hint, hintcolor, max (characters), password; font, fontfile, color,
///                align
///     check      file, pressed, mark; checked
///     switch     mask, file (on), off, thumb; checked
///     bar        file, nine; percent, direction "left" (it grows from there) or "right"
///     slider     file (track), progress, thumb, pressed; range [from, to], value
///     scroll     as panel; inner [w, h], direction "vertical" "horizontal" "both" "none", bounce
///     list       as scroll; gap: between two items
///     page       as scroll; each child is a page
///
/// nine: the rims that aren't stretched, in pixels: one number for all, or [left, top, right, bottom]; true:
/// a third of the picture each. Mistakes (an unknown member, a missing picture) are logged with their line.
#pragma once

#include <string>

#include "engine/ui/Panel.h"

namespace engine {

class LayoutReader {
public:
    /// A fresh tree each time; null, with one line in the log, when the file is missing or broken. Parsed
    /// files are kept.
    static Panel* load(const std::string& path);
    /// The same, with an empty panel in place of null: for screens that go on without their layout.
    static Panel* need(const std::string& path);
    /// Forgets the parsed files. What was built from them lives on.
    static void destroyInstance();
};

}  // namespace engine
