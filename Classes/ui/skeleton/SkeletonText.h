/// Reads the text export of skeletons: a JSON tree that names what the binary one counts.
///
///     {"skeleton": {"hash", "width", "height"},
///      "bones":  [{"name", "parent", "length", "x", "y", "scaleX", "scaleY", "rotation", "flipX", "flipY",
///                  "inheritScale", "inheritRotation"}],
///      "ik":     [{"name", "bones": [name], "target", "bendPositive", "mix"}],
///      "slots":  [{"name", "bone", "color": "rrggbbaa", "attachment", "additive"}],
///      "skins":  {skin: {slot: {name: {"type": "region", "boundingbox", "mesh" or "skinnedmesh", "name",
///      "path", ...}}}}, "events": {name: {"int", "float", "string"}}, "animations": {name: {"slots",
///      "bones", "ik", "ffd", "drawOrder", "events"}}}
///
/// What is left out has its usual value. A tree that contradicts itself gives no data and an error text.
#pragma once

#include <memory>
#include <string>

#include "engine/anim/SkeletonData.h"
#include "engine/anim/SkeletonReader.h"

std::unique_ptr<engine::SkeletonData> readSkeletonText(engine::SkeletonReader& reader,
                                                       const std::string& text);
