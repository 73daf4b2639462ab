/*
 * Turns drawings into pixel pictures and lays these out on PNG pages, with an atlas file that
 * lists where each one lies. A drawing is first recorded without pixels, so that its ink can be
 * measured, and then replayed into an image just large enough for it. Each group of pictures that
 * isn't empty gets a page of its own: the pictures are sorted by height and the page grows until
 * they fit on its shelves. Pixels keep cairo's 32-bit format all the way, so they are copied as
 * they are.
 */
#include "demo/figures/Pages.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace figures {

namespace {

// Pixels left free between neighbours and along the page's edges, which keeps linear filtering
// from blending in a neighbour.
constexpr int kGap = 2;

// Where a picture lies, in pixels from the page's top left. A turned one takes its height across
// and its width down.
struct Place {
    const Picture* picture;
    int x = 0, y = 0;
    bool turned = false;

    int across() const { return turned ? picture->pixelHeight : picture->pixelWidth; }
    int down() const { return turned ? picture->pixelWidth : picture->pixelHeight; }
};

/// Puts the pictures on shelves, the high ones first; true when they fit.
bool shelve(std::vector<Place>& places, int width, int height) {
    int x = kGap, y = kGap, shelf = 0;
    for (Place& place : places) {
        // On a page 256 wide, a picture of 150 moves x from 2 to 154; the next one of 120 would
        // need 154 + 120 + 2 = 276, so it opens a new shelf.
        if (x + place.across() + kGap > width) x = kGap, y += shelf + kGap, shelf = 0;
        // Places set before a failure are worthless, but the next try starts over and sets them
        // all again.
        if (x + place.across() + kGap > width || y + place.down() + kGap > height) return false;
        place.x = x;
        place.y = y;
        x += place.across() + kGap;
        shelf = std::max(shelf, place.down());
    }
    return true;
}

}  // namespace

Picture Pages::paint(const std::string& name, const Drawing& drawing, double detail) const {
    const double scale = mScale * detail;
    cairo_surface_t* notes = cairo_recording_surface_create(CAIRO_CONTENT_COLOR_ALPHA, nullptr);
    cairo_t* cairo = cairo_create(notes);
    // Drawings have y running up and cairo has it running down, so the record holds y negated.
    // That is why the picture's bottom is the negated lower edge.
    cairo_scale(cairo, 1, -1);
    Brush brush(cairo);
    drawing(brush);
    cairo_destroy(cairo);

    double x, y, width, height;
    cairo_recording_surface_ink_extents(notes, &x, &y, &width, &height);
    // Rounds outwards and leaves one pixel more on each side for soft edges. At scale 2, ink from
    // x 10 to 20 gives left 19 and right 41, so 22 pixels.
    int left = std::floor(x * scale) - 1, top = std::floor(y * scale) - 1;
    int right = std::ceil((x + width) * scale) + 1, bottom = std::ceil((y + height) * scale) + 1;

    Picture picture;
    picture.name = name;
    picture.pixelWidth = right - left;
    picture.pixelHeight = bottom - top;
    picture.left = left / scale;
    picture.bottom = -bottom / scale;
    picture.width = picture.pixelWidth / scale;
    picture.height = picture.pixelHeight / scale;

    cairo_surface_t* image =
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, picture.pixelWidth, picture.pixelHeight);
    cairo = cairo_create(image);
    // Set before the scale, so this shift counts in pixels of the image.
    cairo_translate(cairo, -left, -top);
    cairo_scale(cairo, scale, scale);
    cairo_set_source_surface(cairo, notes, 0, 0);
    cairo_paint(cairo);
    cairo_destroy(cairo);
    cairo_surface_flush(image);
    picture.pixels.resize(size_t(picture.pixelWidth) * picture.pixelHeight);
    for (int row = 0; row < picture.pixelHeight; ++row) {
        // Rows in cairo's image start a stride apart, while the picture's own rows follow each
        // other without gaps.
        auto* from = reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(image) +
                                                       row * cairo_image_surface_get_stride(image));
        std::copy(from, from + picture.pixelWidth, &picture.pixels[size_t(row) * picture.pixelWidth]);
    }
    cairo_surface_destroy(image);
    cairo_surface_destroy(notes);
    return picture;
}

void Pages::write(const std::string& folder, const std::string& name) const {
    std::filesystem::create_directories(folder);
    std::ofstream atlas(folder + "/" + name + ".atlas");
    int page = 0;
    for (const auto& group : mGroups) {
        if (group.empty()) continue;
        std::vector<Place> places;
        for (const Picture& picture : group)
            places.push_back({&picture, 0, 0, picture.pixelHeight > picture.pixelWidth * 2});
        std::stable_sort(places.begin(), places.end(),
                         [](const Place& a, const Place& b) { return a.down() > b.down(); });
        int width = 256, height = 128;
        // Doubles the shorter side each time: 256x128, 256x256, 512x256 and so on, with 4096x4096
        // as the last size tried.
        while (!shelve(places, width, height)) {
            (width <= height ? width : height) *= 2;
            if (width > 4096) throw std::runtime_error("too many pictures for a page of " + name);
        }

        cairo_surface_t* image = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
        cairo_surface_flush(image);
        std::string file = name + (page++ ? std::to_string(page) : "") + ".png";
        atlas << (page > 1 ? "\n" : "") << file << "\nsize: " << width << "," << height
              << "\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: none\n";
        for (const Place& place : places) {
            const Picture& picture = *place.picture;
            for (int y = 0; y < picture.pixelHeight; ++y) {
                for (int x = 0; x < picture.pixelWidth; ++x) {
                    // A quarter turn counter-clockwise: in a picture 3 wide and 8 high, the top
                    // left pixel goes to column 0, row 2.
                    int column = place.turned ? y : x, row = place.turned ? picture.pixelWidth - 1 - x : y;
                    auto* line = cairo_image_surface_get_data(image) +
                                 (place.y + row) * cairo_image_surface_get_stride(image);
                    reinterpret_cast<uint32_t*>(line)[place.x + column] =
                        picture.pixels[size_t(y) * picture.pixelWidth + x];
                }
            }
            // The size is that of the upright picture even when it lies turned.
            atlas << picture.name << "\n  rotate: " << (place.turned ? "true" : "false")
                  << "\n  xy: " << place.x << ", " << place.y << "\n  size: " << picture.pixelWidth << ", "
                  << picture.pixelHeight << "\n  orig: " << picture.pixelWidth << ", " << picture.pixelHeight
                  << "\n  offset: 0, 0\n  index: -1\n";
        }
        // Cairo has to be told of pixels written behind its back before it uses the surface again.
        cairo_surface_mark_dirty(image);
        if (cairo_surface_write_to_png(image, (folder + "/" + file).c_str()) != CAIRO_STATUS_SUCCESS)
            throw std::runtime_error("can't write " + folder + "/" + file);
        cairo_surface_destroy(image);
    }
    // Also catches an atlas that couldn't be opened or an earlier write that failed, since the
    // stream keeps its error.
    if (!atlas.flush()) throw std::runtime_error("can't write the atlas of " + name);
}

}  // namespace figures
