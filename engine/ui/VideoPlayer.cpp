/*
 * Plays nothing but reports events: play() raises Playing and Completed back to back in a
 * scheduled call, and stop() drops that call and raises Stopped.
 */
#include "engine/ui/VideoPlayer.h"

#include "engine/base/Log.h"

namespace engine {
namespace {

constexpr const char* kPlay = "VideoPlayer::play";

}  // namespace

void VideoPlayer::play() {
    logInfo("video", "%s: passed over", mFile.c_str());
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
    // The handler may let go of the player or replace itself; both are held until it returns.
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
