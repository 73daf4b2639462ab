/// For those who step the time by hand: pictures are decoded in real time, and can be waited for.
#pragma once

namespace engine {

/// Whether one that `TextureCache::loadAsync` was asked for has yet to arrive.
bool isLoadingPictures();

}  // namespace engine
