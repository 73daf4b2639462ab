/*
 * Draws a posed skeleton into a cairo picture on the processor, one textured triangle after
 * another. The constructor loads the atlas, the skeleton and the page images. pose sets mSkeleton
 * to a moment of an animation; draw turns that state into a mesh, moves its corners to picture
 * coordinates and hands the triangles to drawTriangle, which samples the pages and blends. A new
 * pose therefore has to come before the draw that is to show it.
 */
#include "demo/figures/Still.h"

#include <cairo.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "engine/anim/Atlas.h"
#include "engine/system/Files.h"
#include "ui/skeleton/SkeletonBinary.h"

using namespace engine;

namespace figures {

namespace {

// Borrows the surface without taking a reference, so it mustn't outlive it. Pixels are taken to be
// four bytes each.
struct Image {
    explicit Image(cairo_surface_t* surface)
        : surface(surface),
          width(cairo_image_surface_get_width(surface)),
          height(cairo_image_surface_get_height(surface)) {}
    uint8_t* at(int x, int y) const {
        return cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface) + x * 4;
    }
    float sample(float u, float v, int channel) const {
        // Pixel centres lie at halves, hence the 0.5: on a page 4 wide, u = 0.5 gives x = 1.5, an
        // even mix of pixels 1 and 2.
        float x = std::clamp(u * width - 0.5f, 0.0f, width - 1.001f),
              y = std::clamp(v * height - 0.5f, 0.0f, height - 1.001f);
        int left = static_cast<int>(x), top = static_cast<int>(y);
        float right = x - left, down = y - top;
        auto pixel = [&](int i, int j) {
            return static_cast<float>(
                at(std::min(left + i, width - 1), std::min(top + j, height - 1))[channel]);
        };
        return (pixel(0, 0) * (1 - right) + pixel(1, 0) * right) * (1 - down) +
               (pixel(0, 1) * (1 - right) + pixel(1, 1) * right) * down;
    }
    cairo_surface_t* surface;
    int width, height;
};

void drawTriangle(const Image& target, const Image& page, bool additive, const Vertex& a, const Vertex& b,
                  const Vertex& c) {
    // Twice the area, signed by the winding. The weights below are divided by it, so both windings
    // work, and a flat triangle has to leave here.
    float area = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
    if (area == 0) return;
    int left = std::max(0, static_cast<int>(std::min({a.x, b.x, c.x}))),
        right = std::min(target.width - 1, static_cast<int>(std::max({a.x, b.x, c.x})) + 1);
    int top = std::max(0, static_cast<int>(std::min({a.y, b.y, c.y}))),
        bottom = std::min(target.height - 1, static_cast<int>(std::max({a.y, b.y, c.y})) + 1);
    for (int y = top; y <= bottom; ++y) {
        for (int x = left; x <= right; ++x) {
            float px = x + 0.5f, py = y + 0.5f;
            // Shares of the corners at the pixel's centre. They add up to 1, and a negative one
            // means outside. With a (0, 0), b (4, 0) and c (0, 4), pixel (1, 0) gets wb = 6/16, wc
            // = 2/16, wa = 8/16.
            float wb = ((px - a.x) * (c.y - a.y) - (c.x - a.x) * (py - a.y)) / area;
            float wc = ((b.x - a.x) * (py - a.y) - (px - a.x) * (b.y - a.y)) / area;
            float wa = 1 - wb - wc;
            if (wa < 0 || wb < 0 || wc <= 0) continue;
            float u = a.u * wa + b.u * wb + c.u * wc, v = a.v * wa + b.v * wb + c.v * wc;
            float opacity = a.tint.a / 255.0f, alpha = page.sample(u, v, 3) / 255 * opacity;
            uint8_t* pixel = target.at(x, y);
            for (int i = 0; i < 4; ++i) {
                // Cairo's colours are already multiplied by their alpha, so the source is added
                // without doing that again. 60 with alpha 0.25 over 200 gives 60 + 150 = 210;
                // additive keeps the whole 200, and 260 is cut to 255.
                pixel[i] = static_cast<uint8_t>(std::min(
                    255.0f, page.sample(u, v, i) * opacity + pixel[i] * (additive && i < 3 ? 1 : 1 - alpha)));
            }
        }
    }
}

std::shared_ptr<const SkeletonData> read(const std::string& folder, std::vector<cairo_surface_t*>& pages) {
    // The last part of the path names the files, so the folder mustn't end in a slash.
    std::string name = std::filesystem::path(folder).filename();
    auto text = Files::read(folder + "/" + name + ".atlas");
    auto atlas = text ? Atlas::parse(*text) : std::nullopt;
    if (!atlas) throw std::runtime_error("no atlas in " + folder);
    SkeletonReader reader{*atlas, 1, ""};
    auto data = SkeletonBinary::readSkeletonDataFile(reader, folder + "/" + name + ".skel");
    if (!data) throw std::runtime_error(reader.error);
    // Opened after the checks above: ~Still doesn't run when the constructor throws, so images
    // opened earlier would stay behind. Their order must stay that of the atlas, as draw finds
    // them by run.page.
    for (const Atlas::Page& page : atlas->getPages())
        pages.push_back(cairo_image_surface_create_from_png((folder + "/" + page.file).c_str()));
    return data;
}

}  // namespace

// Relies on the order of the members: mPages must exist before read fills it, and mData before
// mSkeleton is made from it.
Still::Still(const std::string& folder) : mData(read(folder, mPages)), mSkeleton(mData) {}

Still::~Still() {
    for (cairo_surface_t* page : mPages)
        cairo_surface_destroy(page);
}

void Still::pose(const SkeletonAnimation& animation, float time) {
    // Without this, whatever the animation doesn't move would keep the pose before.
    mSkeleton.setToRest();
    mSkeleton.pose(animation, time);
    mSkeleton.updatePlaces();
}

void Still::draw(cairo_surface_t* picture, double x, double ground, double scale) {
    SkeletonMesh mesh;
    mSkeleton.addTo(mesh);
    // Figures count y upwards, pictures downwards: with ground 100 and scale 2, a corner at height
    // 30 lands in row 40.
    for (Vertex& vertex : mesh.vertices) {
        vertex.x = static_cast<float>(x + vertex.x * scale);
        vertex.y = static_cast<float>(ground - vertex.y * scale);
    }
    // Cairo wants a flush before its pixels are changed directly, and mark_dirty afterwards.
    cairo_surface_flush(picture);
    Image target(picture);
    for (const auto& run : mesh.runs) {
        // The indices of a run count from its own first vertex.
        const Vertex* vertices = &mesh.vertices[run.firstVertex];
        for (int i = run.firstIndex; i < run.firstIndex + run.indexCount; i += 3)
            drawTriangle(target, Image(mPages[run.page]), run.additive, vertices[mesh.indices[i]],
                         vertices[mesh.indices[i + 1]], vertices[mesh.indices[i + 2]]);
    }
    cairo_surface_mark_dirty(picture);
}

}  // namespace figures
