/// Writes skeleton data as the binary file that the game reads.
#pragma once

#include <string>

#include "engine/anim/SkeletonData.h"

namespace figures {

std::string writeSkeleton(const engine::SkeletonData& data);

}  // namespace figures
