/*
 * Times a frame of a crowded scene, once with the engine's work alone and once with the director's
 * own drawing, and also a whole process up to its first picture. Both frame benchmarks build the
 * same stage and call its step(), which moves a hand-driven clock and the sprites and runs a
 * frame; then they draw the scene themselves. The stage works on the one shared Director and ends
 * it when it is destroyed, so two stages must not live at the same time.
 */
#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include "FirstFrame.h"
#include "engine/base/Clock.h"
#include "engine/draw/Batcher.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TextBlock.h"
#include "engine/draw/View.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace {

// Passes the transform and tint that it is given straight on to its text block, so that a text can
// stand in the scene among the sprites.
class Label : public Node {
public:
    void draw(Renderer& renderer, const Transform& world, Tint tint) override {
        block.draw(renderer, world, tint);
    }
    TextBlock block;
};

/// 2,000 moving sprites of 20 pictures, 200 texts and 500 running actions.
class BusyStage {
public:
    BusyStage() {
        Clock::takeByHand(1000000000);
        director.setView(View::createInMemory({1280, 720}));
        scene = Scene::create();
        director.runScene(scene);
        for (int picture = 0; picture < 20; ++picture) {
            // The red part stays within its byte: the last picture has 19 * 12 = 228.
            std::vector<Tint> pixels(64 * 64, Tint{uint8_t(picture * 12), 100, 200, 255});
            Texture* texture = TextureCache::create(64, 64, pixels.data());
            for (int i = 0; i < 100; ++i) {
                Sprite* sprite = Sprite::create(texture);
                // All sprites start on the screen: the last one stands at x = 99 * 12 + 19 = 1207,
                // y = 19 * 35 + 4 = 669.
                sprite->setPosition(float(i * 12 + picture), float(picture * 35 + i % 5));
                scene->addChild(sprite);
                sprites.push_back(sprite);
                // One sprite in four turns: 25 for each of 20 pictures make the 500 actions.
                if (i % 4 == 0) sprite->runAction(repeatForever(rotateBy(2, 360)));
            }
        }
        for (int i = 0; i < 200; ++i) {
            auto* label = engine::create<Label>();
            // The factor gives each label a number of its own, so no two texts are equal.
            label->block.set("攻击力 " + std::to_string(i * 7919), {.size = 20});
            label->setPosition(float(i % 10) * 120, float(i / 10) * 34);
            scene->addChild(label);
        }
        // One frame before the timing loop, so that what only a first frame costs is not counted.
        director.frame();
    }
    ~BusyStage() { director.end(); }

    void step() {
        Clock::step(0.02);
        offset = offset > 50 ? 0 : offset + 1;
        for (Sprite* sprite : sprites)
            sprite->setPositionX(sprite->getPositionX() + (offset == 0 ? -50.0f : 1.0f));
        director.frame(false);
    }

    Director& director = Director::getInstance();
    Scene* scene;
    std::vector<Sprite*> sprites;
    int offset = 0;
};

/// The engine's own time for a frame: all but what the driver does with the draw calls.
void busyFrame(benchmark::State& state) {
    BusyStage stage;
    Batcher batcher;
    for (auto _ : state) {
        stage.step();
        batcher.begin({{0, 0, 1280, 720}, {1280, 720}, {0, 0, 1280, 720}, {640, 360}, 623});
        stage.scene->visit(batcher, {}, {});
        // Comes after the whole scene has been visited and before end(), since it works on the
        // batches collected in between.
        batcher.regroup();
        batcher.end();
    }
    state.counters["draw calls"] = batcher.getDrawCalls();
}
BENCHMARK(busyFrame)->Unit(benchmark::kMillisecond);

void busyFrameWithDriver(benchmark::State& state) {
    BusyStage stage;
    for (auto _ : state) {
        stage.step();
        stage.director.draw();
    }
}
BENCHMARK(busyFrameWithDriver)->Unit(benchmark::kMillisecond);

/// A program of its own, from its start to its first picture.
void startUntilFirstFrame(benchmark::State& state) {
    // RUSAGE_CHILDREN counts only children that have ended and been waited for, which is why
    // runFirstFrame() has to wait.
    auto processorTime = [] {
        rusage used;
        getrusage(RUSAGE_CHILDREN, &used);
        return (used.ru_utime.tv_sec + used.ru_stime.tv_sec) * 1e3 +
               (used.ru_utime.tv_usec + used.ru_stime.tv_usec) / 1e3;
    };
    // The children's time adds up over the life of this process, so only the difference belongs to
    // this benchmark.
    double before = processorTime();
    for (auto _ : state)
        if (!runFirstFrame()) state.SkipWithError("no first frame");
    // The sum is divided by the iterations: 4000 ms over 10 starts are shown as 400.
    state.counters["processor ms"] =
        benchmark::Counter(processorTime() - before, benchmark::Counter::kAvgIterations);
}
// The work happens in another process, so this one's processor time would say little; the clock on
// the wall counts.
BENCHMARK(startUntilFirstFrame)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);

}  // namespace
