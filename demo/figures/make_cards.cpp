/// Paints the heroes' cards and heads, as large and sharp as they are needed: make_cards <asset folder> <folder of
/// heroes.txt and moves.txt>
#include <cairo.h>
#include <stdlib.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <future>
#include <stdexcept>
#include <thread>

#include "demo/figures/Moves.h"
#include "demo/figures/Rig.h"
#include "demo/figures/Still.h"

namespace fs = std::filesystem;
using namespace figures;

namespace {

constexpr double kFine = 4;  ///< pixels for each point of a figure, enough for the largest card

/// A card, and how much it shows: this many points of the figure from above its hair down, or all of it.
struct Card {
    const char* place;  ///< a folder, or a file of its own
    int width, height;
    double points;
    const char* ground = nullptr;  ///< the colour behind a framed one
    double corner = 16;            ///< the radius of its frame's corners
    double above = 74;             ///< points from the middle of the face to the upper edge
    double shade = 0;              ///< how dark it lies: the one that isn't chosen
};
// Each hero gets one of each. Zero points shows the whole figure; 106 points on 88 pixels make a
// scale of 0.83 for a figure of size 1. Without a ground there is no frame, so the corner of 0
// merely fills the place before 99.
constexpr Card kCards[] = {
    {"Image/Icon/integrityCard/", 480, 640, 0},
    {"Image/Icon/halfcard/", 220, 280, 176, nullptr, 0, 99},
    {"Image/Icon/Small/", 88, 88, 106},
    {"Image/Icon/xingpan/", 110, 110, 112, "#3c3c8c", 58},
};

/// The two whom a new player chooses from are seen in more places.
constexpr std::pair<int, Card> kMainHeroes[] = {
    {41099, {"Image/UICreat/MainHero/male.png", 480, 640, 0}},
    {41098, {"Image/UICreat/MainHero/female.png", 480, 640, 0}},
    {41099, {"Image/UICreat/btn_male.png", 150, 150, 106, "#3a78b8", 16, 74, 0.6}},
    {41098, {"Image/UICreat/btn_female.png", 150, 150, 106, "#b8486c", 16, 74, 0.6}},
    {41099, {"Image/UICreat/btn_male_chosen.png", 150, 150, 106, "#3a78b8"}},
    {41098, {"Image/UICreat/btn_female_chosen.png", 150, 150, 106, "#b8486c"}},
    {41099, {"Image/UIRoleSel/btn_male.png", 340, 440, 246, "#3a78b8", 16, 114}},
    {41098, {"Image/UIRoleSel/btn_female.png", 340, 440, 246, "#b8486c", 16, 114}},
    {41099, {"Image/UImainui2/NEW_UI2/UI_zhujiemian/img_nanzhujue.png", 102, 102, 112, "#3a78b8", 54}},
    {41098, {"Image/UImainui2/NEW_UI2/UI_zhujiemian/img_nvzhujue.png", 102, 102, 112, "#b8486c", 54}},
    {41099, {"Image/UINewfate/Image/img_nan_fate.png", 170, 170, 124, "#3a78b8", 88}},
    {41098, {"Image/UINewfate/Image/img_nv_fate.png", 170, 170, 124, "#b8486c", 88}},
    {41099, {"Image/Icon/global/img_gezi_nanzhujue.png", 66, 66, 112, "#3a78b8", 36}},
    {41098, {"Image/Icon/global/img_gezi_nvnzhujue.png", 66, 66, 112, "#b8486c", 36}},
};

/// They stand on the cards of the stages that end a chapter.
constexpr int kBosses[] = {41010, 41012, 42004, 42008, 42009, 42011};
constexpr Card kBossCard{"Image/Icon/BossShow/", 256, 340, 0};

// Starts inside out, so that the first corner sets all four sides.
struct Area {
    double left = 1e9, bottom = 1e9, right = -1e9, top = -1e9;
};

// Measures the figure in its present pose and its own units, y upwards. It goes by the corners of
// the mesh and not by painted pixels, so clear margins of the pieces count too.
Area areaOf(const engine::Skeleton& figure) {
    engine::SkeletonMesh mesh;
    figure.addTo(mesh);
    Area area;
    for (const engine::Vertex& vertex : mesh.vertices) {
        area.left = std::min<double>(area.left, vertex.x);
        area.right = std::max<double>(area.right, vertex.x);
        area.bottom = std::min<double>(area.bottom, vertex.y);
        area.top = std::max<double>(area.top, vertex.y);
    }
    return area;
}

// Leaves a path that runs rim pixels inside the card's edge, for the caller to fill or stroke. The
// radius is limited by half the width, so a large corner makes a circle: width 110, corner 58 and
// rim 5 give min(55.5, 50) = 50. The height isn't looked at, so a card mustn't be wider than high.
void roundBox(cairo_t* cairo, const Card& card, double rim) {
    double radius = std::min(card.corner - rim / 2, card.width / 2.0 - rim), right = card.width - rim,
           bottom = card.height - rim;
    cairo_new_sub_path(cairo);
    cairo_arc(cairo, right - radius, rim + radius, radius, -M_PI / 2, 0);
    cairo_arc(cairo, right - radius, bottom - radius, radius, 0, M_PI / 2);
    cairo_arc(cairo, rim + radius, bottom - radius, radius, M_PI / 2, M_PI);
    cairo_arc(cairo, rim + radius, rim + radius, radius, M_PI, M_PI * 1.5);
    cairo_close_path(cairo);
}

// Needs a card with a ground. It covers the whole picture, corners included, which frame cuts off
// later.
void fillGround(cairo_surface_t* picture, const Card& card) {
    Color color = Color::parse(card.ground), light = color.lighter(0.45), dark = color.darker(0.5);
    cairo_t* cairo = cairo_create(picture);
    cairo_pattern_t* glow = cairo_pattern_create_radial(
        card.width * 0.5, card.height * 0.4, 0, card.width * 0.5, card.height * 0.5, card.height * 0.75);
    cairo_pattern_add_color_stop_rgb(glow, 0, light.r, light.g, light.b);
    cairo_pattern_add_color_stop_rgb(glow, 1, dark.r, dark.g, dark.b);
    cairo_set_source(cairo, glow);
    cairo_paint(cairo);
    // The context holds its own reference to the pattern, so ours can go before the context does.
    cairo_pattern_destroy(glow);
    cairo_destroy(cairo);
}

/// Cuts the corners round and lays a golden rim around the card.
void frame(cairo_surface_t* picture, const Card& card) {
    cairo_t* cairo = cairo_create(picture);
    // Keeps what is already painted where the box covers it and clears the rest, so the figure
    // must be drawn before this.
    cairo_set_operator(cairo, CAIRO_OPERATOR_DEST_IN);
    roundBox(cairo, card, 1);
    cairo_fill(cairo);
    cairo_set_operator(cairo, CAIRO_OPERATOR_OVER);
    // Three strokes along the same path, from wide to narrow, so that each leaves a border of the
    // one before: 1.5 pixels of the dark one and 2.2 of the gold show on either side.
    for (auto [width, color] : {std::pair{9.0, "#2a0d08"}, {6.0, "#e0ab4a"}, {1.6, "#fff0b8"}}) {
        Color c = Color::parse(color);
        cairo_set_source_rgb(cairo, c.r, c.g, c.b);
        cairo_set_line_width(cairo, width);
        roundBox(cairo, card, 5);
        cairo_stroke(cairo);
    }
    // Colours just what is already covered, so the cut corners stay clear. A shade of 0 changes
    // nothing; at 0.6 a red of 200 becomes 80 + 12 = 92.
    cairo_set_operator(cairo, CAIRO_OPERATOR_ATOP);
    cairo_set_source_rgba(cairo, 0.08, 0.03, 0.02, card.shade);
    cairo_paint(cairo);
    cairo_destroy(cairo);
}

// Finds the scale and the place of the figure's origin in the picture, then paints ground, figure
// and frame in this order. The figure must have been posed before, as the places of its bones are
// read here.
void paint(Still& figure, const Card& card, const std::string& file) {
    double x, ground, scale;
    if (card.points > 0) {
        const engine::SkeletonData& data = figure.getData();
        auto face = figure.getSkeleton().getPlace(data.findBone("head"));
        // The body's scale stands for the figure's size. Lengths in points are multiplied by it,
        // so a figure twice as large is drawn at half the scale and fills the card alike.
        double size = figure.getSkeleton().getPlace(data.findBone("body")).scaleX;
        // One who has lost his head looks out of his chest.
        double top = face.y + (face.scaleX < size * 0.3 ? 22 : card.above) * size;
        scale = card.height / (card.points * size);
        // The middle of the card falls 5 points beside the head bone. The height follows from top:
        // with 88 pixels for 106 points and above at 74, the face lies 61 pixels below the upper
        // edge.
        x = card.width / 2.0 - (face.x + 5 * size) * scale;
        ground = top * scale;
    } else {
        Area area = areaOf(figure.getSkeleton());
        // The tighter direction decides, with 2 percent left free at either end. An area of 200 by
        // 300 on a card of 480 by 640 gets 0.96 * min(2.4, 2.13) = 2.05, and its lowest point
        // lands at 98 percent of the height, row 627.
        scale =
            0.96 * std::min(card.width / (area.right - area.left), card.height / (area.top - area.bottom));
        x = card.width / 2.0 - (area.left + area.right) / 2 * scale;
        ground = card.height * 0.98 + area.bottom * scale;
    }
    cairo_surface_t* picture = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, card.width, card.height);
    if (card.ground) fillGround(picture, card);
    figure.draw(picture, x, ground, scale);
    if (card.ground) frame(picture, card);
    fs::create_directories(fs::path(file).parent_path());
    cairo_status_t status = cairo_surface_write_to_png(picture, file.c_str());
    // Released before the status is looked at, so a failed write doesn't leak the picture.
    cairo_surface_destroy(picture);
    if (status != CAIRO_STATUS_SUCCESS) throw std::runtime_error("can't write " + file);
}

// Builds one hero, writes it to the scratch folder as a resource and reads it back through Still,
// so the cards show what the written files hold. Several threads run this at once; they stay apart
// through the id in the file names, so two looks mustn't share one.
void makeCards(const Look& look, const Moves& moves, const std::string& assets, const std::string& scratch) {
    std::string name = std::to_string(look.id);
    Pages pages(kFine);
    auto data = makeSkeleton({{"default", designHero(look)}}, pages);
    moves.addTo(*data, look.word("moves"), 1);
    writeResource(*data, pages, scratch, look.id);

    Still figure(scratch + "/" + name);
    const engine::SkeletonAnimation* wait = figure.getData().findAnimation("wait");
    if (!wait) throw std::runtime_error(name + " can't wait");
    // Posed once for all the cards below, since paint leaves the pose as it is.
    figure.pose(*wait, 0);
    for (const Card& card : kCards)
        paint(figure, card, assets + "/" + card.place + name + ".png");
    if (std::ranges::count(kBosses, look.id))
        paint(figure, kBossCard, assets + "/" + kBossCard.place + name + ".png");
    // One hero can have several entries here. The place is already a whole file name, so no id is
    // added.
    for (const auto& [id, card] : kMainHeroes)
        if (id == look.id) paint(figure, card, assets + "/" + card.place);
}

}  // namespace

/// For builds with the thread sanitizer, which can't see how cairo hands patterns from thread to thread.
extern "C" const char* __tsan_default_suppressions() {
    return "race:libcairo\n";
}

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: make_cards <asset folder> <folder of heroes.txt and moves.txt>\n");
        return 2;
    }
    // mkdtemp needs a writable string ending in six X and puts the real name into it, so scratch
    // is the folder's path from then on.
    std::string scratch = (fs::temp_directory_path() / "cards-XXXXXX").string();
    int result = 0;
    try {
        if (!mkdtemp(scratch.data())) throw std::runtime_error("no room for drafts in " + scratch);
        std::string words = argv[2];
        const Moves moves(words + "/moves.txt");
        const std::vector<Look> looks = Look::read(words + "/heroes.txt");
        // Hands out the looks: each thread takes the next index until they run past the end, so a
        // slow hero doesn't hold up the others. moves and looks are const and shared by all
        // threads.
        std::atomic<size_t> next = 0;
        std::vector<std::future<void>> painters;
        // hardware_concurrency may answer 0 when it doesn't know, so at least one thread is
        // started, and at most 8.
        for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 1u, 8u); ++i)
            painters.push_back(std::async(std::launch::async, [&] {
                for (size_t look; (look = next++) < looks.size();)
                    makeCards(looks[look], moves, argv[1], scratch);
            }));
        // get throws again what a thread threw. The futures left over then wait for their threads
        // as painters is destroyed, and that happens before next, looks and moves go, as it was
        // declared after them. The first error met is the one printed.
        for (auto& painter : painters)
            painter.get();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "make_cards: %s\n", error.what());
        result = 1;
    }
    // Reached after success and failure alike, when no thread is running any more. With an error
    // code, a folder that can't be removed neither throws nor changes the result.
    std::error_code ignored;
    fs::remove_all(scratch, ignored);
    return result;
}
