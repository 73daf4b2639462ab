/// The skill effects: bursts, blades of light and things that fly.
#pragma once

#include <memory>
#include <vector>

#include "demo/figures/Pages.h"
#include "engine/anim/SkeletonData.h"

namespace figures {

struct Effect {
    int id;
    std::shared_ptr<engine::SkeletonData> data;
    Pages pages;
};

std::vector<Effect> makeEffects();

}  // namespace figures
