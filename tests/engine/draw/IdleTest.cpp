// A screen on which nothing changes must not ask for memory, frame after frame.

// The thread sanitizer has an `operator new` that can't be replaced.
#if !__has_feature(thread_sanitizer)

#include <cstdlib>
#include <new>

#include "engine/draw/ClippingNode.h"
#include "engine/scene/Actions.h"
#include "engine/scene/ColorLayer.h"
#include "support/DrawnStage.h"

namespace {
// One counter per thread needs no lock and leaves out what other threads allocate.
thread_local int gAllocations = 0;
}

// Replaces the allocator of the whole test program, so what the engine and the library templates
// ask for is counted as well.
[[gnu::noinline]] void* operator new(size_t size) {
    ++gAllocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void* operator new(size_t size, const std::nothrow_t&) noexcept {
    ++gAllocations;
    return std::malloc(size);
}
// Memory from the operators above comes from malloc, so both forms of delete must hand it to free.
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

using namespace engine;

namespace {

class IdleTest : public DrawnStage {
protected:
    int allocationsOfAFrame() {
        // The first frames may still fill caches and grow buffers, so they aren't counted. The ten
        // that follow cover 0.2 seconds, enough for a timer of 0.04 to fire several times.
        for (int i = 0; i < 5; ++i)
            director.frame();
        int before = gAllocations;
        for (int i = 0; i < 10; ++i) {
            Clock::step(0.02);
            director.frame();
        }
        return gAllocations - before;
    }
};

TEST_F(IdleTest, QuietScreenAllocatesNothing) {
    scene->addChild(ColorLayer::create(kBlue, 128));
    Own<Texture> texture = plain(kRed);
    for (int i = 0; i < 50; ++i) {
        auto* label = engine::create<Label>();
        label->block.set("体力 120/120", {});
        add(texture, {i * 10.0f, 0, 10, 10})->addChild(label);
        auto* clip = ClippingNode::create(Sprite::create(texture));
        scene->addChild(clip);
        add(texture, {0, 0, 100, 100}, clip);
    }
    scene->schedule("tick", [](float) {}, {.interval = 0.04f});
    // Without this check, a counter that never moved would pass the next line too.
    EXPECT_GT(gAllocations, 0) << "they are counted";
    EXPECT_EQ(allocationsOfAFrame(), 0);
}

}  // namespace

#endif
