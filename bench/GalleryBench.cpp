/*
 * Opens the hero gallery on generated tables and times its frames in three stretches: the very
 * first, the two hundred after it, and then the benchmark's own loop. Gallery prepares tables,
 * heroes and scene in its constructor, and each frame() steps the clock, runs the director and
 * batches the scene. The first two stretches are reported as counters from the time that frame()
 * measures itself, the last by the library.
 */
#include <benchmark/benchmark.h>

#include <ctime>

#include "Utils/Format.h"
#include "core/login/DataCollection.h"
#include "core/tables/DataManager.h"
#include "engine/base/Clock.h"
#include "engine/draw/Batcher.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "hero/gallery/SceneAllHero.h"
#include "support/DemoFiles.h"

using namespace engine;

namespace {

constexpr int kHeroes = 200;

/// The gallery of a game with 200 heroes, all owned; they share the looks of the demo's twenty.
class Gallery {
public:
    // The scene is created last, when the tables and the heroes that it shows are in place.
    Gallery() {
        Clock::takeByHand(1000000000);
        mDirector.setView(View::createInMemory({1280, 720}));
        std::string base = "id,jobType\n", items = "id,resId\n", steps = "id,name,qua\n";
        Json::Value heroes;
        // Hero 25, for example, gets id 60025, jobType 2, resId 41006, the step 6002500 and 2 for
        // quality, level and stars.
        for (int i = 0; i < kHeroes; ++i) {
            const int id = 60000 + i;
            base += format("%d,%d\n", id, 1 + i % 4);
            items += format("%d,%d\n", id, 41001 + i % 20);
            steps += format("%d,英雄%d,%d\n", id * 100, i, 1 + i % 6);
            Json::Value& hero = heroes.append({});
            hero["id"] = hero["templateId"] = id;
            hero["level"] = hero["stars"] = 1 + i % 6;
        }
        DataManager::getInstance()->getTable("PET_BASE.d")->loadText(base);
        DataManager::getInstance()->getTable("ALLITEM.d")->loadText(items);
        DataManager::getInstance()->getTable("HERO_ADVANCED.d")->loadText(steps);
        HeroModel::getInstance()->initData(heroes);
        mDirector.runScene(SceneAllHero::create());
    }
    // The director ends before the data is cleared, so the scene does not outlive the heroes that
    // it shows.
    ~Gallery() {
        mDirector.end();
        DataCollection::clearData();
    }

    /// Gives its milliseconds of processor time.
    double frame() {
        // Counts the processor time of the whole process, so waiting adds nothing but work on
        // other threads does.
        const std::clock_t start = std::clock();
        Clock::step(0.02);
        mDirector.frame(false);
        mBatcher.begin({{0, 0, 1280, 720}, {1280, 720}, {0, 0, 1280, 720}, {640, 360}, 623});
        mDirector.getRunningScene()->visit(mBatcher, {}, {});
        mBatcher.regroup();
        mBatcher.end();
        return 1000.0 * (std::clock() - start) / CLOCKS_PER_SEC;
    }
    size_t getDrawCalls() const { return mBatcher.getDrawCalls(); }

private:
    // Declared first, so it is made before the other members and destroyed after them.
    DemoFiles mFiles;
    Director& mDirector = Director::getInstance();
    Batcher mBatcher;
};

void galleryOfTwoHundred(benchmark::State& state) {
    Gallery gallery;
    state.counters["first frame, ms"] = gallery.frame();
    double worst = 0;
    // One frame for each hero: a gallery that adds at least one card a frame is complete when the
    // timed loop begins.
    for (int card = 0; card < kHeroes; ++card)
        worst = std::max(worst, gallery.frame());
    for (auto _ : state)
        gallery.frame();
    state.counters["worst while cards arrive, ms"] = worst;
    state.counters["draw calls"] = gallery.getDrawCalls();
}
// With a fixed count the library need not call the function again to find one, which would build
// the gallery each time.
BENCHMARK(galleryOfTwoHundred)->Unit(benchmark::kMillisecond)->Iterations(200);

}  // namespace
