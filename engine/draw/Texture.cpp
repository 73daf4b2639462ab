#include "engine/draw/Texture.h"

#include <SDL_cpuinfo.h>

#include <algorithm>
#include <deque>
#include <optional>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/draw/DecodedPictures.h"
#include "engine/draw/Decoders.h"
#include "engine/draw/PictureLoading.h"
#include "engine/draw/Pixels.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

using Done = std::function<void(Texture*)>;

/// The city and a battle take about 130 MB together; a small phone can't spare that.
size_t mostDecodedBytes() {
    return size_t(std::clamp(SDL_GetSystemRAM() / 32, 64, 192)) << 20;
}

/// Never destroyed: objects that live to the end of the program may still let go of their textures.
struct Cache {
    struct Waiting {
        uint64_t sinceFrame;
        Done done;
    };
    struct Awaited {
        std::string path;
        std::vector<Waiting> waiting;
        std::optional<std::shared_ptr<PictureFile>> picture;  // once it is decoded; null for a broken one
    };
    std::unordered_map<std::string, Own<Texture>> textures;
    std::deque<Awaited> awaited;  // as they were asked for
    std::unordered_set<std::string> reported;
    DecodedPictures decoded{mostDecodedBytes()};  // the one member that the decoding threads use
};

Cache& cache() {
    static Cache* cache = new Cache;
    return *cache;
}

Texture* found(const std::string& path) {
    auto texture = cache().textures.find(path);
    return texture == cache().textures.end() ? nullptr : texture->second.get();
}

Texture* keep(const std::string& path, std::shared_ptr<PictureFile> picture) {
    if (Texture* texture = found(path)) return texture;
    if (!picture) {
        if (cache().reported.insert(path).second)
            logError("picture", "%s: %s", path.c_str(), Files::exists(path) ? "can't be read" : "not found");
        return nullptr;
    }
    Texture* texture = handOver(new PixelTexture(std::move(picture)), true);
    cache().textures[path] = texture;
    return texture;
}

Scheduler& scheduler() {
    return Director::getInstance().getScheduler();
}

/// Calls back on the main thread, in a later frame than the one that asked.
void deliver(Own<Texture> texture, uint64_t sinceFrame, Done done) {
    if (scheduler().getFrame() > sinceFrame)
        done(texture);
    else
        scheduler().post([=] { deliver(texture, sinceFrame, done); });
}

auto findAwaited(const std::string& path) {
    return std::ranges::find(cache().awaited, path, &Cache::Awaited::path);
}

/// Pictures are handed over in the order they were asked for, whichever thread was the fastest.
void onDecoded(const std::string& path, std::shared_ptr<PictureFile> picture) {
    auto& awaited = cache().awaited;
    findAwaited(path)->picture = std::move(picture);
    while (!awaited.empty() && awaited.front().picture) {
        Cache::Awaited first = std::move(awaited.front());
        awaited.pop_front();
        Own<Texture> texture = keep(first.path, *first.picture);
        for (auto& [sinceFrame, done] : first.waiting)
            deliver(texture, sinceFrame, std::move(done));
    }
}

}  // namespace

Texture* TextureCache::load(const std::string& path) {
    if (path.empty()) return nullptr;
    if (Texture* texture = found(path)) return texture;
    auto picture = cache().decoded.read(path);
    if (picture)
        Decoders::getInstance().add([wanted = std::weak_ptr(picture)] {
            if (auto picture = wanted.lock()) picture->getPixels();
        });
    return keep(path, std::move(picture));
}

void TextureCache::loadAsync(const std::string& path, Done done) {
    if (!done) done = [](Texture*) {};
    uint64_t frame = scheduler().getFrame();
    if (Texture* texture = found(path); texture || path.empty()) {
        deliver(texture, frame, std::move(done));
        return;
    }
    if (auto asked = findAwaited(path); asked != cache().awaited.end()) {
        asked->waiting.push_back({frame, std::move(done)});
        return;
    }
    cache().awaited.push_back({path, {{frame, std::move(done)}}, std::nullopt});
    Decoders::getInstance().add([path] {
        auto picture = cache().decoded.read(path);
        if (picture) picture->getPixels();
        scheduler().post([path, picture] { onDecoded(path, picture); });
    });
}

bool isLoadingPictures() {
    return !cache().awaited.empty();
}

Texture* TextureCache::create(int width, int height, const void* rgba) {
    if (width <= 0 || height <= 0 || !rgba) return nullptr;
    auto* from = static_cast<const uint8_t*>(rgba);
    Pixels pixels{width, height, {from, from + size_t(width) * height * 4}};
    Pixels::multiplyByAlpha(pixels.bytes);
    return handOver(new PixelTexture(std::move(pixels)), true);
}

void TextureCache::removeUnused() {
    std::erase_if(cache().textures, [](auto& entry) { return entry.second->getReferenceCount() == 1; });
}

void TextureCache::removeAll() {
    cache().textures.clear();
    cache().decoded.clear();
}

int TextureCache::getCount() {
    return static_cast<int>(cache().textures.size());
}

}  // namespace engine
