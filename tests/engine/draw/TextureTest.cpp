// Loading pictures, at once and in the background; without any drawing context.
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>

#include "engine/base/Log.h"
#include "engine/draw/DecodedPictures.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"
#include "support/TempFolder.h"
#include "support/waitFor.h"

using namespace engine;

namespace {

class TextureTest : public testing::Test {
protected:
    TextureTest() {
        // Four pixels with the alphas 255, 0, 100 and 200, so a mix-up of rows or columns would
        // show.
        Pixels pixels{2, 2, {255, 0, 0, 255, 0, 0, 0, 0, 0, 0, 0, 100, 9, 9, 9, 200}};
        EXPECT_FALSE(pixels.save("/dev/full")) << "no space is left there";
        EXPECT_TRUE(pixels.save(folder.path() + "good.png"));
        // A correct PNG signature with no chunks after it: the file is recognised but can't be
        // decoded.
        EXPECT_TRUE(Files::write(folder.path() + "broken.png", "\x89PNG\r\n\x1a\nnothing"));
        Files::setSearchPaths({folder.path()});
        setLogSink([this](const std::string&) { ++logged; });
    }
    ~TextureTest() override {
        // The cache outlives a test, and the next one uses the same names for files in another
        // folder. The sink holds `this`, so it must be gone before the counter is.
        TextureCache::removeAll();
        Files::setSearchPaths({});
        setLogSink({});
    }

    TempFolder folder;
    std::atomic<int> logged{0};
};

TEST_F(TextureTest, LoadsOnceAndForgetsWhatNobodyUses) {
    Own<Texture> texture = TextureCache::load("good.png");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->getSize(), (Size{2, 2}));
    EXPECT_EQ(TextureCache::load("good.png"), texture.get());
    // The last two places lie outside the picture and count as transparent.
    int alphas[] = {texture->getAlphaAt(0, 0), texture->getAlphaAt(1, 0), texture->getAlphaAt(0, 1),
                    texture->getAlphaAt(1, 1), texture->getAlphaAt(2, 1), texture->getAlphaAt(0, -1)};
    EXPECT_EQ(std::vector(alphas, alphas + 6), (std::vector{255, 0, 100, 200, 0, 0}));

    // Textures just handed out are still held until the leftovers are released. After that only
    // `texture` keeps this one in the cache, and `reset` lets it go.
    releaseLeftovers();
    TextureCache::removeUnused();
    EXPECT_EQ(TextureCache::getCount(), 1);
    texture.reset();
    TextureCache::removeUnused();
    EXPECT_EQ(TextureCache::getCount(), 0);
}

TEST_F(TextureTest, KeepsThePixelsThatWereAskedForLast) {
    for (const char* name : {"b.png", "c.png"})
        ASSERT_TRUE(Files::write(folder.path() + name, *Files::read("good.png")));
    // A picture takes 2 * 2 * 4 = 16 bytes, so two fit.
    DecodedPictures pictures(2 * 16);
    const auto a = pictures.read("good.png"), b = pictures.read("b.png");
    ASSERT_TRUE(a && b);
    // This read makes b.png the one unused for longest, so c.png pushes that out and not good.png.
    // Dropping in order of arrival would fail the check after it.
    EXPECT_EQ(pictures.read("good.png"), a);
    EXPECT_TRUE(pictures.read("c.png"));
    EXPECT_EQ(pictures.read("good.png"), a);
    EXPECT_NE(pictures.read("b.png"), b) << "there is room for two";
}

TEST_F(TextureTest, ShowsAReplacedFileOnceItsTextureHasGone) {
    const std::string file = folder.path() + "good.png";
    const auto written = std::filesystem::last_write_time(file);
    // The file's time is set outright, so the outcome doesn't depend on how fast the test runs.
    auto replace = [&](int width, std::chrono::seconds later) {
        EXPECT_TRUE((Pixels{width, 1, std::vector<uint8_t>(width * 4)}.save(file)));
        std::filesystem::last_write_time(file, written + later);
    };
    // The old texture must be gone first, or `load` would simply return it and never look at the
    // file.
    auto widthAnew = [] {
        releaseLeftovers();
        TextureCache::removeUnused();
        return TextureCache::load("good.png")->getSize().width;
    };
    EXPECT_EQ(widthAnew(), 2);
    // The file is now 3 wide but bears its old time, so the pixels already decoded are used again.
    // `removeAll` forgets those as well, and a later time makes them stale by itself.
    replace(3, std::chrono::seconds(0));
    EXPECT_EQ(widthAnew(), 2) << "what seems the same file isn't decoded again";
    TextureCache::removeAll();
    EXPECT_EQ(widthAnew(), 3);
    replace(4, std::chrono::seconds(5));
    EXPECT_EQ(widthAnew(), 4);
    releaseLeftovers();
}

TEST(PixelsTest, APictureWithoutAlphaIsOpaque) {
    // The header says 1 wide, 2 high and three bytes to a pixel; an alpha of 255 is put in after
    // each three.
    const auto pixels = Pixels::decode("P6 1 2 255\nabcdef");
    ASSERT_TRUE(pixels);
    EXPECT_EQ(pixels->bytes, (std::vector<uint8_t>{'a', 'b', 'c', 255, 'd', 'e', 'f', 255}));
}

TEST_F(TextureTest, MissingAndBrokenPicturesShowNothingAndAreLoggedOnce) {
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(TextureCache::load("none-" + folder.path()), nullptr);
        EXPECT_EQ(TextureCache::load(folder.path() + "broken.png"), nullptr);
        EXPECT_EQ(Sprite::create("none-" + folder.path())->getContentSize(), Size{});
    }
    // One line for the missing file and one for the broken one: neither the later rounds nor the
    // sprite, which asks for the same missing name, may add more.
    EXPECT_EQ(logged, 2);
    releaseLeftovers();
}

TEST_F(TextureTest, APictureThatIsDamagedWithinIsTransparentAndOneThatIsCutOffIsBroken) {
    const std::string good = *Files::read("good.png");
    std::string damaged = good, huge = good;
    // Image data begins right after the four letters of the chunk's name. Overwriting four bytes
    // spoils the data but leaves the header and the file's length as they were.
    damaged.replace(damaged.find("IDAT") + 4, 4, "rust");
    // The width follows 8 bytes of signature and 8 of chunk header, highest byte first, at 16 to
    // 19. The second of them set to 0x7f makes 2 into 8,323,074.
    huge[17] = '\x7f';  // in its width
    ASSERT_TRUE(Files::write(folder.path() + "damaged.png", damaged));
    ASSERT_TRUE(Files::write(folder.path() + "huge.png", huge));
    ASSERT_TRUE(Files::write(folder.path() + "cut.png", good.substr(0, good.find("IDAT") + 6)));

    // The size is still known from the header, so the texture exists, wholly transparent, and the
    // damage is logged once.
    Texture* texture = TextureCache::load("damaged.png");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->getSize(), (Size{2, 2}));
    EXPECT_EQ(texture->getAlphaAt(0, 0), 0);
    EXPECT_EQ(logged, 1);
    EXPECT_EQ(TextureCache::load("huge.png"), nullptr);
    EXPECT_EQ(TextureCache::load("cut.png"), nullptr);
    releaseLeftovers();
}

// The literal is a std::string since the data holds zero bytes, at which a plain C string would
// end.
TEST_F(TextureTest, AJpegTellsItsSizeBeforeItIsDecoded) {
    using namespace std::string_literals;
    // A comment, a grey frame of 300 by 2 and the start of its picture, without the tables to read that by.
    ASSERT_TRUE(Files::write(folder.path() + "head.jpg",
                             "\xff\xd8\xff\xfe\0\4\xff\xc0\xff\xc0\0\x0b\x08\0\2\1\x2c\1\1\x11\0"
                             "\xff\xda\0\x08\1\1\0\0\x3f\0\xff\xd9"s));
    // Opening reads only as far as the size: 1 and 0x2c make 256 + 44 = 300. Nothing is decoded
    // yet, so nothing is logged.
    const auto file = PictureFile::open("head.jpg");
    ASSERT_TRUE(file);
    EXPECT_EQ(std::pair(file->getWidth(), file->getHeight()), std::pair(300, 2));
    EXPECT_EQ(logged, 0);
    // Decoding happens here and fails, which leaves all 2400 bytes zero and logs the one line.
    EXPECT_EQ(std::ranges::count(file->getPixels(), 0), 300 * 2 * 4);
    EXPECT_EQ(logged, 1);
}

TEST_F(TextureTest, CallsBackOnceEachInALaterFrame) {
    std::vector<std::string> calls;
    auto load = [&](const std::string& path) {
        auto frame = Director::getInstance().getScheduler().getFrame();
        // The callback runs after `load` has returned, so `path` and `frame` are captured by
        // value; `calls` outlives it and is captured by reference.
        TextureCache::loadAsync(path, [&, path, frame](Texture* texture) {
            EXPECT_GT(Director::getInstance().getScheduler().getFrame(), frame);
            calls.push_back(path + (texture ? "+" : "-"));
        });
    };
    load("good.png");
    load("good.png");
    load("broken.png");
    load("none.png");
    EXPECT_TRUE(framesUntil([&] { return calls.size() == 4; }));
    // Answers come in the order of the requests, however long each took. Asking twice for the same
    // file gives two calls, and failures are told as well.
    EXPECT_EQ(calls, (std::vector<std::string>{"good.png+", "good.png+", "broken.png-", "none.png-"}));

    // Asked for within a frame, a cached picture still takes to the next one.
    Director::getInstance().getScheduler().post([&] { load("good.png"); });
    // The posted request is made within this frame, so its answer may come only with the next one.
    Director::getInstance().frame(false);
    EXPECT_EQ(calls.size(), 4u);
    Director::getInstance().frame(false);
    EXPECT_EQ(calls.size(), 5u);
    // Some more frames show that no callback is repeated.
    for (int i = 0; i < 5; ++i)
        Director::getInstance().frame(false);
    EXPECT_EQ(calls.size(), 5u);
}

}  // namespace
