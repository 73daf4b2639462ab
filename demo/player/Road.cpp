#include "player/Road.h"

#include <cstdio>
#include <filesystem>

#include "player/Player.h"

namespace {

/// A screen: how to get there from the one before, and what shows that it has come.
struct Screen {
    const char* picture;
    const char* tap;  ///< pressed first; none at the start
    const char* awaited;
    float settles = 1;  ///< seconds until its entrance is over
};

constexpr Screen ROAD[] = {
    {"logo", nullptr, nullptr, 1},
    {"notice", nullptr, "Button_guanbi", 1},
    {"server", "Button_guanbi", "Btn_Enter", 1},
    {"server-list", "Btn_Zone", "Panel_cankao", 1},
    {"new-role", "Btn_Enter", "Btn_go", 1.5f},
};

}  // namespace

bool playRoad(Player& player, const std::string& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    int number = 0;
    for (const Screen& screen : ROAD) {
        bool came =
            (!screen.tap || player.tap(screen.tap)) && (!screen.awaited || player.waitFor(screen.awaited));
        player.pass(screen.settles);
        char name[80];
        std::snprintf(name, sizeof name, "%s/%02d-%s.png", folder.c_str(), ++number,
                      came ? screen.picture : "missing");
        if (!player.savePicture(name)) return false;
        std::printf("%s\n", name);
        if (!came) {
            std::fprintf(stderr, "The screen \"%s\" didn't come. There are: %s\n", screen.picture,
                         player.describe().c_str());
            return false;
        }
    }
    return true;
}
