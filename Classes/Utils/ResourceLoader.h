/// Loads the pictures of a heavy scene before it is shown, one a frame, and tells when all are there.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Ref.h"

class ResourceLoader : public engine::Ref {
public:
    static ResourceLoader* getInstance();
    /// Pictures still on their way change nothing afterwards, and nobody is told of them.
    static void destroyInstance();

    /// Queues a picture; false when there is no such file.
    bool addAsyncImageRes(std::string path);
    /// Queues the sheets of a layout: its name followed by 0, 1, 2 … up to the first that doesn't exist.
    void addAsyncUIRes(std::string name);
    /// Starts on what was queued. Calls back once, on a later frame, when the last picture has arrived.
    void startAsyncLoading(const std::function<void()>& onDone);
    void addUIResourceAsync(std::string name, const std::function<void()>& onDone);
    void clearAsync();

    /// Textures are freed when scenes change; screens name their layout here when they close, to no effect.
    static void removeUIResource(std::string name);

private:
    ResourceLoader() = default;
    ~ResourceLoader() override;
    void loadImage(float);
    void onLoadedImageAsyncCallBack();

    static ResourceLoader* mInstance;

    std::vector<std::string> mQueue;
    uint32_t mNext = 0;
    uint32_t mLoaded = 0;
    std::function<void()> mOnDone;
    uint32_t mRun = 0;  // tells late pictures of a cleared queue from those of the next
};
