/// Paints pictures, packs them onto pages, and writes the pages with the atlas that tells where each one
/// lies.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "demo/figures/Paint.h"

namespace figures {

/// A picture and the part of the drawing's plane that it shows.
struct Picture {
    std::string name;
    double left = 0, bottom = 0, width = 0, height = 0;
    int pixelWidth = 0, pixelHeight = 0;
    std::vector<uint32_t> pixels;  ///< from the top, colours multiplied by their alpha

    bool looksLike(const Picture& other) const {
        return left == other.left && bottom == other.bottom && pixelWidth == other.pixelWidth &&
               pixels == other.pixels;
    }
};

class Pages {
public:
    /// Pixels for each point of a drawing.
    explicit Pages(double scale) : mScale(scale) {}

    /// A soft picture needs less than all of them: `detail` is the share.
    Picture paint(const std::string& name, const Drawing& drawing, double detail = 1) const;
    void add(Picture picture) { mGroups.back().push_back(std::move(picture)); }
    /// What is added from now on lies on another page.
    void startPage() { mGroups.emplace_back(); }

    /// Writes <folder>/<name>.atlas and <name>.png, <name>2.png and so on.
    void write(const std::string& folder, const std::string& name) const;

private:
    double mScale;
    std::vector<std::vector<Picture>> mGroups{1};
};

}  // namespace figures
