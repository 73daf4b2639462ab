/*
 * Plays battles in the real fight scene to find what their frames cost and what they leave in
 * memory. Battlefield prepares the game once, and its fight() takes one battle from loading to an
 * empty scene, calling back for every frame. One timing collects frame times and draw calls in
 * that callback; the other repeats random battles and compares the living objects and texture
 * bytes before and after.
 */
#include <benchmark/benchmark.h>

#include "Utils/ResourceLoader.h"
#include "battle/SceneFight.h"
#include "battle/SceneFightLoading.h"
#include "core/CLocalData.h"
#include "core/tables/DataManager.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Director.h"
#include "player/Player.h"
#include "player/Skirmish.h"
#include "support/BattleRun.h"
#include "support/DemoFiles.h"
#include "support/EmptyGame.h"

using namespace engine;

namespace {

class Battlefield {
public:
    explicit Battlefield(int speed) {
        DataManager::destroyInstance();  // other timings bring tables of their own
        CLocalData::getInstance()->setBoolForKeyValue(CLocalData::BattleAuto, true);
        CLocalData::getInstance()->setIntegerForKeyValue(CLocalData::BattleSpeed, speed);
    }

    // The callback has to advance the game by itself, or the battle never ends and neither does
    // the loop.
    template <class Frame>
    void fight(const Skirmish& skirmish, Frame frame) {
        skirmish.setUp();
        SceneFightLoading::queueImages();
        bool loaded = false;
        // The callback writes to a local variable, so the wait below must finish before this
        // function goes on.
        ResourceLoader::getInstance()->startAsyncLoading([&loaded] { loaded = true; });
        player.waitUntil([&loaded] { return loaded; });
        SceneFight* scene = SceneFight::create(FIGHT_MAZE, 0);
        Director::getInstance().replaceScene(scene);
        // This frame and the rehearsed drawing come before the callback's first call, so the costs
        // of entering the scene stay out of the measured frames.
        player.frame();
        player.rehearseDrawing();
        BattleRun battle(*scene);
        while (!battle.isOver())
            frame();
        // Leaves the fight scene and lets some time pass, so that counts taken after fight() don't
        // include a battle still on show.
        Director::getInstance().replaceScene(Scene::create());
        player.pass(0.1f);
    }

    // Order matters: the player is built on the game, so the game must be declared before it.
    DemoFiles files;
    EmptyGame game;
    Player player{game};
};

/// The main thread's time for the frames of five against five, all but the driver's part of drawing.
void battleFrames(benchmark::State& state) {
    Battlefield field(1);
    std::vector<double> times;
    int drawCalls = 0;
    for (auto _ : state) {
        field.fight({.ours = {41001, 41002, 0, 41003, 41005, 41010},
                     .theirs = {51006, 51011, 51010, 41019, 0, 41006},
                     .ourStrength = 3},
                    [&] {
                        // The difference covers the frame and its rehearsed drawing; the factor
                        // 1000 turns seconds into milliseconds.
                        const double before = field.player.getBusyTime();
                        field.player.frame();
                        drawCalls = std::max(drawCalls, field.player.rehearseDrawing());
                        times.push_back((field.player.getBusyTime() - before) * 1000);
                    });
    }
    std::sort(times.begin(), times.end());
    // Needs the sorted times: of 200 frames these are the entries 100, 198 and 199.
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["p99_ms"] = times[times.size() * 99 / 100];
    state.counters["busiest_ms"] = times.back();
    state.counters["draw_calls"] = drawCalls;
}
BENCHMARK(battleFrames)->Iterations(1)->Unit(benchmark::kMillisecond);

/// What 200 battles in a row leave behind.
void battlesInARow(benchmark::State& state) {
    Battlefield field(3);
    unsigned seed = 0;
    auto fight = [&] { field.fight(Skirmish::random(++seed), [&] { field.player.frame(); }); };
    // One battle before the baseline, so that what is loaded once and kept doesn't count as left
    // behind.
    fight();
    const auto objects = static_cast<double>(Ref::getLivingCount());
    const auto bytes = static_cast<double>(TextureCache::getLivingBytes());
    for (auto _ : state)
        fight();
    // Totals over all the timed battles, not averages for one.
    state.counters["more_objects"] = static_cast<double>(Ref::getLivingCount()) - objects;
    state.counters["more_texture_bytes"] = static_cast<double>(TextureCache::getLivingBytes()) - bytes;
}
// The number of iterations is fixed because the counters grow with it; otherwise runs couldn't be
// compared.
BENCHMARK(battlesInARow)->Iterations(200)->Unit(benchmark::kMillisecond);

}  // namespace
