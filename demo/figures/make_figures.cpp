/// Makes the demo's figures and skill effects: make_figures <asset folder> <folder of heroes.txt and
/// moves.txt>
#include <cstdio>
#include <exception>

#include "demo/figures/Effects.h"
#include "demo/figures/Moves.h"
#include "demo/figures/Rig.h"

using namespace figures;

namespace {

void makeHero(const Look& look, const Moves& moves, const std::string& folder) {
    std::vector<std::pair<std::string, Design>> skins{{"default", designHero(look)}};
    std::map<std::string, double> sway;
    // The default design goes in first, so it stays at index 0, where the page size is taken from.
    for (const auto& [name, other] : look.skins)
        skins.emplace_back(name, designHero(other));
    // Sway is kept by joint name across the skins. Where two skins have a joint of the same name,
    // the later skin's value replaces the earlier one.
    for (const auto& [name, design] : skins) {
        for (const Joint& joint : design.joints)
            sway[joint.name] = joint.sway;
    }
    // Half as much again as the default design's size: a size of 200 gives 300. The other skins
    // have no say in it.
    Pages pages(1.5 * skins[0].second.size);
    auto data = makeSkeleton(skins, pages);
    moves.addTo(*data, look.word("moves"), look.number("pace", 1));
    addSway(*data, sway);
    writeResource(*data, pages, folder, look.id);
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: make_figures <asset folder> <folder of heroes.txt and moves.txt>\n");
        return 2;
    }
    try {
        std::string assets = argv[1], words = argv[2];
        Moves moves(words + "/moves.txt");
        // An exception from one hero ends the run: the heroes after it and the effects aren't
        // written, and the exit code is 1.
        for (const Look& look : Look::read(words + "/heroes.txt"))
            makeHero(look, moves, assets + "/Image/HeroAction");
        for (const Effect& effect : makeEffects())
            writeResource(*effect.data, effect.pages, assets + "/Image/HeroEffect", effect.id);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "make_figures: %s\n", error.what());
        return 1;
    }
}
