/// Builds trees of widgets from layout files (".ExportJson").
///
/// A file is JSON and holds one widget, the root panel; widgets hold others in "children". The first member
/// of each names its kind and its name. One widget a line:
///
///     {"panel": "UIShop", "size": [1280, 720], "children": [
///       {"picture": "img_di", "at": [640, 360], "size": [620, 340], "file": "Image/UIShop/di.png", "nine":
///       40},
///       {"text": "Lab_Title", "at": [640, 500], "font": 32, "color": "ffe8c0", "text": "商店"},
///       {"button": "Btn_Close", "at": [930, 510], "file": "Image/UIShop/btn_close.png"}]}
///
/// For every widget
///     at [x, y]         place in the parent, y up; pictures, buttons and texts stand on their middle, panels
///                       and scroll views on their lower left corner
///     size [w, h]       else that of its picture or text
///     anchor [x, y]     0 to 1, when it stands on another point
///     z, tag            numbers
///     scale             number or [x, y];  rotation: degrees, clockwise
///     opacity 0-255, tint "rrggbb", visible, enabled, bright    the look and state; tint reaches the
///     children touch             true: can be touched, and hides the finger from all below it;
///                       "through": can be touched, and lets the finger through
///     pin [x, y]        how it follows when the parent is fitted to the screen: [0.5, 0.5] stays in the
///                       middle, [1, 1] at the upper right; else at the lower left
///     margin [left, top, right, bottom]                         pushes it away from its place
///     children [...]    panels, scroll views and all others
///
/// panel     background file; nine; fill "rrggbb" or "rrggbbaa"; clip
/// picture   file; nine; flip "x", "y" or "xy"
/// button    file, pressed, disabled; nine; title, font, fontfile, color
/// text      text, font (size), fontfile, color, align "left" "middle" "right", valign "top" "middle"
/// "bottom" input     background, nine; text, hint, hintcolor, max (characters), password; font, fontfile,
/// color, align check     file, pressed, mark; checked switch    mask, file (on), off, thumb; checked bar
/// file, nine; percent, direction "left" "right" slider    file (track), progress, thumb, pressed; range
/// [from, to], value scroll    as panel; inner [w, h]; direction "vertical" "horizontal" "both" "none";
/// bounce digits    file, cell [w, h], first "0"; text
///
/// nine: the rims that aren't stretched, in pixels: one number for all, or [left, top, right, bottom]; true:
/// a third each. Whatever is wrong (an unknown member, a missing picture) is logged with its file and line.
#pragma once

#include <string>

#include "engine/ui/Panel.h"

namespace engine {

class LayoutReader {
public:
    /// A fresh tree each time; null, with one line in the log, when the file is missing or broken. Parsed
    /// files are kept.
    static Panel* load(const std::string& path);
    /// Forgets the parsed files. What was built from them lives on.
    static void destroyInstance();
};

}  // namespace engine
