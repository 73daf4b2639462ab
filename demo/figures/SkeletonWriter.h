/// Writes skeleton data as the binary file that the game reads.
#pragma once

#include <string>

#include "engine/anim/SkeletonData.h"

namespace figures {

/// With what only the figure's maker needs, such as the edges of meshes, when asked for.
std::string writeSkeleton(const engine::SkeletonData& data, bool forMaker = false);

}  // namespace figures
