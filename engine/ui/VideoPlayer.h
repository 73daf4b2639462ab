/// Plays a film. Here, where none can be shown, it is over as soon as it has begun.
#pragma once

#include "engine/ui/Widget.h"

namespace engine {

enum class VideoEvent { Playing, Paused, Stopped, Completed };

class VideoPlayer : public Widget {
public:
    using Handler = std::function<void(VideoPlayer* sender, VideoEvent event)>;

    static VideoPlayer* create() { return engine::create<VideoPlayer>(); }

    void setFileName(const std::string& path) { mFile = path; }
    void addEventListener(Handler handler) { mHandler = std::move(handler); }
    /// From the next frame on.
    void play();
    void stop();

    const char* getKind() const override { return "video"; }

protected:
    Widget* createFresh() const override { return create(); }
    void copyFrom(const Widget& other) override;

private:
    void tell(VideoEvent event);

    std::string mFile;
    Handler mHandler;
};

}  // namespace engine
