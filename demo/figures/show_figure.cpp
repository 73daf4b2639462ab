/// Shows a figure as a picture: a row for each of its animations, from its first moment to its last.
///     show_figure <folder of the resource> <picture.png> [skin] [moments] [animation ...]
#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <string>

#include "engine/anim/Atlas.h"
#include "engine/anim/Skeleton.h"
#include "engine/system/Files.h"
#include "ui/SkeletonBinary.h"

using namespace engine;

namespace {

constexpr int kWidth = 240, kHeight = 280, kGround = 36;

struct Image {
    explicit Image(cairo_surface_t* surface)
        : surface(surface),
          width(cairo_image_surface_get_width(surface)),
          height(cairo_image_surface_get_height(surface)) {}
    uint8_t* at(int x, int y) const {
        return cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface) + x * 4;
    }
    float sample(float u, float v, int channel) const {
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
    float area = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
    if (area == 0) return;
    int left = std::max(0, static_cast<int>(std::min({a.x, b.x, c.x}))),
        right = std::min(target.width - 1, static_cast<int>(std::max({a.x, b.x, c.x})) + 1);
    int top = std::max(0, static_cast<int>(std::min({a.y, b.y, c.y}))),
        bottom = std::min(target.height - 1, static_cast<int>(std::max({a.y, b.y, c.y})) + 1);
    for (int y = top; y <= bottom; ++y) {
        for (int x = left; x <= right; ++x) {
            float px = x + 0.5f, py = y + 0.5f;
            float wb = ((px - a.x) * (c.y - a.y) - (c.x - a.x) * (py - a.y)) / area;
            float wc = ((b.x - a.x) * (py - a.y) - (px - a.x) * (b.y - a.y)) / area;
            float wa = 1 - wb - wc;
            if (wa < 0 || wb < 0 || wc <= 0) continue;
            float u = a.u * wa + b.u * wb + c.u * wc, v = a.v * wa + b.v * wb + c.v * wc;
            float opacity = a.tint.a / 255.0f, alpha = page.sample(u, v, 3) / 255 * opacity;
            uint8_t* pixel = target.at(x, y);
            for (int i = 0; i < 3; ++i) {
                pixel[i] = static_cast<uint8_t>(
                    std::min(255.0f, page.sample(u, v, i) * opacity + pixel[i] * (additive ? 1 : 1 - alpha)));
            }
        }
    }
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 3)
        return std::fprintf(stderr,
                            "usage: show_figure <folder> <picture.png> [skin] [moments] [animation ...]\n"),
               2;
    std::string folder = std::filesystem::absolute(argv[1]), name = folder.substr(folder.rfind('/') + 1),
                skin = argc > 3 ? argv[3] : "default";
    int moments = argc > 4 ? std::max(1, std::atoi(argv[4])) : 8;
    auto text = Files::read(folder + "/" + name + ".atlas");
    auto atlas = text ? Atlas::parse(*text) : std::nullopt;
    if (!atlas) return std::fprintf(stderr, "show_figure: no atlas in %s\n", folder.c_str()), 1;
    SkeletonReader reader{*atlas, 1, ""};
    std::shared_ptr<const SkeletonData> data =
        SkeletonBinary::readSkeletonDataFile(reader, folder + "/" + name + ".skel");
    if (!data) return std::fprintf(stderr, "show_figure: %s\n", reader.error.c_str()), 1;
    std::vector<Image> pages;
    for (const Atlas::Page& page : atlas->getPages())
        pages.emplace_back(cairo_image_surface_create_from_png((folder + "/" + page.file).c_str()));

    std::vector<const SkeletonAnimation*> rows;
    for (const SkeletonAnimation& animation : data->animations) {
        bool wanted = argc <= 5 || std::find(argv + 5, argv + argc, animation.name) != argv + argc;
        if (wanted) rows.push_back(&animation);
    }
    Image sheet(cairo_image_surface_create(CAIRO_FORMAT_RGB24, kWidth * moments,
                                           kHeight * static_cast<int>(rows.size())));
    cairo_t* cairo = cairo_create(sheet.surface);
    cairo_set_source_rgb(cairo, 0.42, 0.47, 0.52);
    cairo_paint(cairo);
    cairo_set_source_rgb(cairo, 0.36, 0.40, 0.44);
    for (size_t row = 0; row < rows.size(); ++row) {
        cairo_rectangle(cairo, 0, row * kHeight + kHeight - kGround, sheet.width, kGround);
        cairo_fill(cairo);
    }
    cairo_surface_flush(sheet.surface);

    Skeleton skeleton(data);
    skeleton.setSkin(skin);
    for (size_t row = 0; row < rows.size(); ++row) {
        for (int column = 0; column < moments; ++column) {
            skeleton.setToRest();
            skeleton.pose(*rows[row],
                          moments > 1 ? rows[row]->duration * column / (moments - 1) * 0.999f : 0);
            skeleton.updatePlaces();
            SkeletonMesh mesh;
            skeleton.addTo(mesh);
            for (Vertex& vertex : mesh.vertices) {
                vertex.x += kWidth * (column + 0.45f);
                vertex.y = kHeight * (row + 1) - kGround - vertex.y;
            }
            for (const auto& run : mesh.runs) {
                const Vertex* vertices = &mesh.vertices[run.firstVertex];
                for (int i = run.firstIndex; i < run.firstIndex + run.indexCount; i += 3) {
                    drawTriangle(sheet, pages[run.page], run.additive, vertices[mesh.indices[i]],
                                 vertices[mesh.indices[i + 1]], vertices[mesh.indices[i + 2]]);
                }
            }
        }
    }
    cairo_surface_mark_dirty(sheet.surface);
    cairo_set_source_rgb(cairo, 1, 1, 1);
    for (size_t row = 0; row < rows.size(); ++row) {
        cairo_move_to(cairo, 6, row * kHeight + 14);
        cairo_show_text(cairo,
                        (rows[row]->name + "  " + std::to_string(rows[row]->duration).substr(0, 4)).c_str());
    }
    cairo_surface_write_to_png(sheet.surface, argv[2]);
}
