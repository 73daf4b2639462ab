/// Pictures by name, from sheets: many of them on one texture are drawn in one call.
///
/// A sheet's file has one frame a line: its name, its picture (beside the sheet), and its place there in
/// pixels from the upper left. Without a place the frame is the whole picture.
///     # a remark
///     hill1.png  hills.png  0 0 640 200
///     sky.png    sky.png
#pragma once

#include <string>

#include "engine/draw/Texture.h"

namespace engine {

class SpriteFrames {
public:
    struct Frame {
        Texture* texture = nullptr;
        Rect part;
    };

    /// False when the file is missing or a line can't be read: that is logged, and the other lines count.
    static bool addSheet(const std::string& path);
    /// Without a texture when no sheet names it: that is logged.
    static Frame find(const std::string& name);
    /// Sprites that show a frame go on showing it.
    static void removeAll();
};

}  // namespace engine
