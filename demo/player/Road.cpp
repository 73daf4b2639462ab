#include "player/Road.h"

#include <cstdio>
#include <vector>

#include "engine/system/Files.h"
#include "player/Player.h"

namespace {

/// A screen: what is pressed one after another to get there from the one before, and what shows that it has
/// come.
struct Screen {
    const char* picture;
    std::vector<const char*> taps;
    const char* awaited = nullptr;
    float settles = 1;  ///< seconds until its entrance is over
    float drag = 0;     ///< how far a finger pushes the screen afterwards, to the left below 0
};

const Screen ROAD[] = {
    {"logo", {}},
    {"notice", {}, "Button_guanbi"},
    {"server", {"Button_guanbi"}, "Btn_Enter"},
    {"server-list", {"Btn_Zone"}, "Panel_cankao"},
    {"closed-server", {"001区-010区", "区 桃花渡口", "Btn_Enter"}, "Btn_OK"},
    {"new-role", {"Btn_OK", "Btn_Zone", "011区-020区", "区 初入江湖", "Btn_Enter"}, "Btn_go", 2},
    {"new-heroine", {"Button_female"}, "Btn_go", 0.3f},
    {"city", {"Btn_go"}, "b7_title", 2},
    {"city-east", {}, "b7_title", 0, -700},
    {"city-west", {}, "b7_title", 0, 1100},
};

bool reach(Player& player, const Screen& screen) {
    for (const char* thing : screen.taps) {
        if (!player.waitFor(thing) || !player.tap(thing)) return false;
        player.pass(0.1f);
    }
    bool came = !screen.awaited || player.waitFor(screen.awaited);
    player.pass(screen.settles);
    if (screen.drag != 0) {
        float from = screen.drag < 0 ? 1200 : 80;
        player.drag({from, 80}, {from + screen.drag, 80});
        player.pass(2);
    }
    return came;
}

}  // namespace

bool playRoad(Player& player, const std::string& folder) {
    engine::Files::makeFolder(folder);
    int number = 0;
    for (const Screen& screen : ROAD) {
        bool came = reach(player, screen);
        char name[40];
        std::snprintf(name, sizeof name, "/%02d-%s.png", ++number, came ? screen.picture : "instead");
        if (!player.savePicture(folder + name)) return false;
        std::printf("%s%s\n", folder.c_str(), name);
        if (!came) {
            std::fprintf(stderr, "The screen \"%s\" didn't come; instead there are: %s\n", screen.picture,
                         player.describe().c_str());
            return false;
        }
    }
    return true;
}
