#include "engine/draw/Texture.h"

#include <SDL_thread.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/draw/DecodedPictures.h"
#include "engine/draw/PictureLoading.h"
#include "engine/draw/Pixels.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

using Done = std::function<void(Texture*)>;

constexpr size_t kMostDecodedBytes = 64 << 20;

/// Never destroyed: objects that live to the end of the program may still let go of their textures.
struct Cache {
    struct Waiting {
        uint64_t sinceFrame;
        Done done;
    };
    std::unordered_map<std::string, Own<Texture>> textures;
    std::unordered_map<std::string, std::vector<Waiting>> awaited;
    std::unordered_set<std::string> reported;
    DecodedPictures decoded{kMostDecodedBytes};  // the one member that the decoding thread uses
};

Cache& cache() {
    static Cache* cache = new Cache;
    return *cache;
}

Texture* found(const std::string& path) {
    auto texture = cache().textures.find(path);
    return texture == cache().textures.end() ? nullptr : texture->second.get();
}

Texture* keep(const std::string& path, std::shared_ptr<const Pixels> pixels) {
    if (Texture* texture = found(path)) return texture;
    if (!pixels) {
        if (cache().reported.insert(path).second)
            logError("picture", "%s: %s", path.c_str(), Files::exists(path) ? "can't be read" : "not found");
        return nullptr;
    }
    Texture* texture = handOver(new PixelTexture(std::move(pixels)), true);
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

/// One thread that decodes pictures in the order they were asked for. What is still waiting at the end of the
/// program is dropped.
class Decoder {
public:
    static Decoder& getInstance() {
        static Decoder decoder;
        return decoder;
    }

    void add(const std::string& path) {
        std::lock_guard lock(mMutex);
        mPaths.push_back(path);
        mWake.notify_one();
    }

private:
    Decoder() : mThread([this] { run(); }) {}

    ~Decoder() {
        {
            std::lock_guard lock(mMutex);
            mStops = true;
            mWake.notify_one();
        }
        mThread.join();
    }

    void run() {
        std::unique_lock lock(mMutex);
        while (true) {
            mWake.wait(lock, [this] { return mStops || !mPaths.empty(); });
            if (mStops) break;
            std::string path = std::move(mPaths.front());
            mPaths.pop_front();
            lock.unlock();
            auto pixels = cache().decoded.read(path);
            scheduler().post([path, pixels] {
                auto waiting = std::move(cache().awaited[path]);
                cache().awaited.erase(path);
                Own<Texture> texture = keep(path, pixels);
                for (auto& [sinceFrame, done] : waiting)
                    deliver(texture, sinceFrame, std::move(done));
            });
            lock.lock();
        }
        SDL_TLSCleanup();  // the decoders' last error, kept for each thread
    }

    std::mutex mMutex;
    std::condition_variable mWake;
    std::deque<std::string> mPaths;
    bool mStops = false;
    std::thread mThread;
};

}  // namespace

Texture* TextureCache::load(const std::string& path) {
    if (path.empty()) return nullptr;
    if (Texture* texture = found(path)) return texture;
    return keep(path, cache().decoded.read(path));
}

void TextureCache::loadAsync(const std::string& path, Done done) {
    if (!done) done = [](Texture*) {};
    uint64_t frame = scheduler().getFrame();
    if (Texture* texture = found(path); texture || path.empty()) {
        deliver(texture, frame, std::move(done));
        return;
    }
    auto& waiting = cache().awaited[path];
    waiting.push_back({frame, std::move(done)});
    if (waiting.size() == 1) Decoder::getInstance().add(path);
}

bool isLoadingPictures() {
    return !cache().awaited.empty();
}

Texture* TextureCache::create(int width, int height, const void* rgba) {
    if (width <= 0 || height <= 0 || !rgba) return nullptr;
    auto* from = static_cast<const uint8_t*>(rgba);
    Pixels pixels{width, height, {from, from + size_t(width) * height * 4}};
    pixels.multiplyByAlpha();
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
