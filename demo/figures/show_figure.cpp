/// Shows a figure as a picture: a row for each of its animations, from its first moment to its last.
///     show_figure <folder of the resource> <picture.png> [skin] [moments] [animation ...]
#include <cairo.h>

#include <algorithm>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <string>

#include "demo/figures/Still.h"

namespace {

// One moment takes a cell of 240 by 280 pixels, and the lowest 36 of these are the strip of
// ground.
constexpr int kWidth = 240, kHeight = 280, kGround = 36;

void show(int argc, char** argv) {
    figures::Still figure(std::filesystem::absolute(argv[1]));
    if (argc > 3) figure.getSkeleton().setSkin(argv[3]);
    // `atoi` gives 0 for what isn't a number, and the lower bound turns that into one moment. So
    // there is no division by zero in the width of a column, nor an empty sheet.
    int moments = argc > 4 ? std::max(1, std::atoi(argv[4])) : 8;
    std::vector<const engine::SkeletonAnimation*> rows;
    for (const engine::SkeletonAnimation& animation : figure.getData().animations) {
        // The names start at the sixth argument. Without any, each animation gets a row; a name
        // that the figure doesn't have is passed over.
        bool wanted = argc <= 5 || std::find(argv + 5, argv + argc, animation.name) != argv + argc;
        if (wanted) rows.push_back(&animation);
    }

    const int width = kWidth * moments, height = kHeight * static_cast<int>(rows.size());
    cairo_surface_t* sheet = cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height);
    cairo_t* cairo = cairo_create(sheet);
    cairo_set_source_rgb(cairo, 0.42, 0.47, 0.52);
    cairo_paint(cairo);
    for (size_t row = 0; row < rows.size(); ++row) {
        // The top of the ground strip, on which the figure is placed: 280 - 36 = 244 for the first
        // row, 524 for the second.
        double ground = (row + 1.0) * kHeight - kGround;
        cairo_set_source_rgb(cairo, 0.36, 0.40, 0.44);
        cairo_rectangle(cairo, 0, ground, width, kGround);
        cairo_fill(cairo);
        for (int column = 0; column < moments; ++column) {
            // Spreads the columns from the start to just before the end. With 8 moments and a
            // duration of 2, the last column shows 2 * 7 / 7 * 0.999 = 1.998. A single moment is
            // taken at 0, as the division would be by zero.
            figure.pose(*rows[row], moments > 1 ? rows[row]->duration * column / (moments - 1) * 0.999f : 0);
            figure.draw(sheet, kWidth * (column + 0.45), ground);
        }
        cairo_set_source_rgb(cairo, 1, 1, 1);
        cairo_move_to(cairo, 6, row * kHeight + 14.0);
        // `to_string` writes six decimals, so the first four characters of "1.250000" leave
        // "1.25".
        cairo_show_text(cairo,
                        (rows[row]->name + "  " + std::to_string(rows[row]->duration).substr(0, 4)).c_str());
    }
    cairo_surface_write_to_png(sheet, argv[2]);
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 3) {
        std::fprintf(stderr, "usage: show_figure <folder> <picture.png> [skin] [moments] [animation ...]\n");
        return 2;
    }
    try {
        show(argc, argv);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "show_figure: %s\n", error.what());
        return 1;
    }
}
