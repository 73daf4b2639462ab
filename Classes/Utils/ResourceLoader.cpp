/*
 * Works through a queue of picture paths with a scheduled step that asks the texture cache for one
 * picture each time. Two counters run along the queue: mNext for pictures asked for, mLoaded for
 * those that arrived. When the second reaches the queue's size, the step is stopped, the queue is
 * cleared and the caller's function runs. Queue first, then start: starting on an empty queue
 * reports success at the next step.
 */
#include "Utils/ResourceLoader.h"

#include "Utils/ResourceUtils.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"

namespace {

const char* const kLoadImage = "ResourceLoader::loadImage";

engine::Scheduler& scheduler() {
    return engine::Director::getInstance().getScheduler();
}

}  // namespace

ResourceLoader* ResourceLoader::mInstance = nullptr;

ResourceLoader* ResourceLoader::getInstance() {
    if (!mInstance) mInstance = new ResourceLoader;
    return mInstance;
}

void ResourceLoader::destroyInstance() {
    if (!mInstance) return;
    // clearAsync doesn't stop the step, so that is done here.
    scheduler().unscheduleAll(mInstance);
    mInstance->clearAsync();
    // The pointer is cleared before the release, so the next getInstance makes a new loader even
    // while a pending picture keeps the old one alive.
    std::exchange(mInstance, nullptr)->release();
}

ResourceLoader::~ResourceLoader() {
    scheduler().unscheduleAll(this);
}

bool ResourceLoader::addAsyncImageRes(std::string path) {
    if (!engine::Files::exists(path)) return false;
    mQueue.push_back(std::move(path));
    return true;
}

void ResourceLoader::addAsyncUIRes(std::string name) {
    std::string sheet = ResourceUtils::getUIPath(name) + name;
    // The condition does the queueing; the loop ends at the first missing number.
    for (int i = 0; addAsyncImageRes(sheet + std::to_string(i) + ".png"); ++i) {
    }
}

void ResourceLoader::startAsyncLoading(const std::function<void()>& onDone) {
    mOnDone = onDone;
    scheduler().schedule(this, kLoadImage, [this](float seconds) { loadImage(seconds); });
}

void ResourceLoader::addUIResourceAsync(std::string name, const std::function<void()>& onDone) {
    addAsyncUIRes(std::move(name));
    startAsyncLoading(onDone);
}

void ResourceLoader::clearAsync() {
    mNext = mLoaded = 0;
    mQueue.clear();
    // Pictures still on their way carry the old number and are ignored when they arrive.
    ++mRun;
}

void ResourceLoader::removeUIResource(std::string) {}

void ResourceLoader::loadImage(float) {
    if (mNext < mQueue.size()) {
        std::string path = mQueue[mNext++];
        // The callback owns the loader, which therefore outlives destroyInstance until the picture
        // is there.
        engine::TextureCache::loadAsync(path, [self = engine::Own(this), run = mRun](engine::Texture*) {
            if (self->mRun == run) self->onLoadedImageAsyncCallBack();
        });
        return;
    }
    scheduler().unschedule(this, kLoadImage);
    // With nothing queued no picture will ever report, so the end is announced from here.
    if (mQueue.empty()) onLoadedImageAsyncCallBack();
}

void ResourceLoader::onLoadedImageAsyncCallBack() {
    if (++mLoaded < mQueue.size()) return;
    // Before the call: it may fill the queue again, and a step left over would find it empty.
    scheduler().unschedule(this, kLoadImage);
    clearAsync();
    // Calls a copy, because the function may start another load and so replace mOnDone while it
    // runs.
    if (auto done = mOnDone) done();
}
