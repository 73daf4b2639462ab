/// Turns a design into a skeleton and the pages that its pictures lie on, and writes them.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "demo/figures/Design.h"
#include "demo/figures/Pages.h"
#include "engine/anim/SkeletonData.h"

namespace figures {

/// One skeleton for all skins of a figure. The first skin is the default one; the others keep only what looks
/// different in them, each on a page of its own.
std::shared_ptr<engine::SkeletonData> makeSkeleton(const std::vector<std::pair<std::string, Design>>& skins,
                                                   Pages& pages);

/// Writes a figure or an effect into a folder named after it.
void writeResource(const engine::SkeletonData& data, const Pages& pages, const std::string& folder, int id);

}  // namespace figures
