/*
 * Times two things about a screen of item icons: building a hundred of them, and visiting and
 * batching them once they stand. Both benchmarks start from a Backpack, whose constructor sets up
 * the view, picks the kinds of item and fills the scene once. Drawing leaves the scene unchanged,
 * while building replaces all its children each time.
 */
#include <benchmark/benchmark.h>

#include "core/tables/DataManager.h"
#include "engine/base/Clock.h"
#include "engine/draw/Batcher.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "support/DemoFiles.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

/// A backpack of 100 items of 25 kinds, all on the screen, each with its count and tooltip.
class Backpack {
public:
    Backpack() {
        Clock::takeByHand(1000000000);
        director.setView(View::createInMemory({1280, 720}));
        director.runScene(scene);
        director.frame(false);
        // Keeps the first 25 ids of the table. There must be at least one, since fill() takes a
        // remainder by their number.
        for (auto& [id, row] : DataManager::getInstance()->getTable("ALLITEM.d")->getTableData())
            if (mIds.size() < 25) mIds.push_back(id);
        fill();  // loads the pictures
    }
    ~Backpack() { director.end(); }

    void fill() {
        scene->removeAllChildren();
        for (int i = 0; i < 100; ++i) {
            // The kinds repeat after 25 icons while the counts differ: icon 30 shows kind 5 with a
            // count of 1110.
            UIToolHeader* icon = createItemIcon({mIds[i % mIds.size()], i * 37});
            icon->setScale(0.8f);
            // Thirteen to a row: icon 99 lands in column 8 of row 7, at 820, 675.
            icon->setPosition(60.0f + i % 13 * 95, 45.0f + i / 13 * 90);
            scene->addChild(icon);
        }
        // No frame runs between two fills in the benchmark's loop, so this is called here.
        releaseLeftovers();
    }

    DemoFiles files;
    Director& director = Director::getInstance();
    Scene* scene = Scene::create();

private:
    std::vector<int> mIds;
};

/// Includes dropping the hundred before them.
void makeHundredIcons(benchmark::State& state) {
    Backpack backpack;
    // The constructor has filled the scene already, so the first pass too has a hundred icons to
    // drop.
    for (auto _ : state)
        backpack.fill();
}
BENCHMARK(makeHundredIcons)->Unit(benchmark::kMillisecond);

void drawHundredIcons(benchmark::State& state) {
    Backpack backpack;
    Batcher batcher;
    size_t inOrder = 0;
    for (auto _ : state) {
        batcher.begin({{0, 0, 1280, 720}, {1280, 720}, {0, 0, 1280, 720}, {640, 360}, 623});
        backpack.scene->visit(batcher, {}, {});
        // Read before regroup(), so that the two counters show what regrouping saves.
        inOrder = batcher.getBatches().size();
        batcher.regroup();
        batcher.end();
    }
    state.counters["batches"] = inOrder;
    state.counters["draw calls"] = batcher.getDrawCalls();
}
BENCHMARK(drawHundredIcons)->Unit(benchmark::kMillisecond);

}  // namespace
