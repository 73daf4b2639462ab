// Pictures that are loaded ahead of a heavy scene.
#include "Utils/ResourceLoader.h"

#include <gtest/gtest.h>

#include "engine/draw/Pixels.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"
#include "support/TempFolder.h"
#include "support/waitFor.h"

namespace {

// Gives each test a folder of tiny pictures as the only search path, and clears the loader, the
// textures and the paths afterwards, since all of these outlive a test.
class ResourceLoaderTest : public testing::Test {
protected:
    ResourceLoaderTest() {
        std::filesystem::create_directories(folder.path() + "Image/UIShop");
        // The gap at 3 is meant: a run of sheets ends there, so 4 must not be loaded.
        for (const char* name : {"0", "1", "2", "4"})
            engine::Pixels{1, 1, {1, 2, 3, 255}}.save(folder.path() + "Image/UIShop/UIShop" + name + ".png");
        folder.write("broken.png", "no picture");
        engine::Files::setSearchPaths({folder.path()});
    }
    ~ResourceLoaderTest() override {
        ResourceLoader::destroyInstance();
        engine::TextureCache::removeAll();
        engine::Files::setSearchPaths({});
    }

    void frames(int count) {
        for (int i = 0; i < count; ++i)
            engine::Director::getInstance().frame(false);
    }
    /// The pictures come from another thread.
    void waitUntilDone(int times) {
        framesUntil([&] { return done >= times; });
        // Extra frames give a callback too many the time to show up in the count.
        frames(5);
        EXPECT_EQ(done, times);
    }

    TempFolder folder;
    int done = 0;
    std::function<void()> count = [this] { ++done; };
};

TEST_F(ResourceLoaderTest, CallsBackOnceWhenTheLastPictureIsThere) {
    auto* loader = ResourceLoader::getInstance();
    loader->addAsyncUIRes("UIShop");
    // The file exists, so it is accepted and waited for, but it can't be decoded and adds no
    // texture. A file that isn't there is refused at once.
    EXPECT_TRUE(loader->addAsyncImageRes("broken.png"));
    EXPECT_FALSE(loader->addAsyncImageRes("none.png"));
    loader->startAsyncLoading(count);
    EXPECT_EQ(done, 0);
    waitUntilDone(1);
    EXPECT_EQ(engine::TextureCache::getCount(), 3) << "the sheets up to the first that is missing";

    // The same ones again, from the cache; the next loading starts from the callback of the one before.
    loader->addUIResourceAsync("UIShop", [&] {
        ++done;
        loader->addUIResourceAsync("UIShop", count);
    });
    // One from the first loading, one from the lambda and one from the loading that it starts.
    waitUntilDone(3);
}

TEST_F(ResourceLoaderTest, WithNothingToLoadItIsDoneOnTheNextFrame) {
    ResourceLoader::getInstance()->addUIResourceAsync("UINone", count);
    EXPECT_EQ(done, 0);
    frames(1);
    // Zero before the frame and still one after five more: the callback comes late, but not twice.
    EXPECT_EQ(done, 1);
    frames(5);
    EXPECT_EQ(done, 1);
}

TEST_F(ResourceLoaderTest, PicturesThatComeAfterTheLogoutDoNothing) {
    ResourceLoader::getInstance()->addUIResourceAsync("UIShop", count);
    frames(2);
    ResourceLoader::destroyInstance();
    ResourceLoader::getInstance()->addUIResourceAsync("UIShop", count);
    // Both loadings share a counter, so a callback from the destroyed loader would make it two.
    waitUntilDone(1);
}

}  // namespace
