#include "engine/ui/VideoPlayer.h"

namespace engine {
namespace {

constexpr const char* kPlay = "VideoPlayer::play";

}  // namespace

void VideoPlayer::play() {
    scheduleOnce(kPlay, [this](float) {
        tell(VideoEvent::Playing);
        tell(VideoEvent::Completed);
    });
}

void VideoPlayer::stop() {
    unschedule(kPlay);
    tell(VideoEvent::Stopped);
}

void VideoPlayer::tell(VideoEvent event) {
    Own<VideoPlayer> keep(this);
    auto handler = mHandler;
    if (handler) handler(this, event);
}

void VideoPlayer::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    auto& video = static_cast<const VideoPlayer&>(other);
    mFile = video.mFile;
    mHandler = video.mHandler;
}

}  // namespace engine
