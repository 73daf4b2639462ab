/// A hero, monster or skill effect on the screen, made from the files of its resource id.
///     auto* hero = SpineAnimation::createFighterWithResId(41099);
///     hero->setAnimation(0, "wait", true);
/// Where a file is missing or broken the node is there all the same, empty.
#pragma once

#include <string>

#include "engine/anim/SkeletonNode.h"

namespace engine {
class Atlas;
struct SkeletonReader;
}  // namespace engine

class SpineAnimation : public engine::SkeletonNode {
public:
    static SpineAnimation* createFighterWithResId(int resId);
    static SpineAnimation* createSkillWithResId(int resId);
    static SpineAnimation* createWithBinaryFile(const std::string& skeletonFile, const std::string& atlasFile,
                                                float scale);
    // From the text export.
    static SpineAnimation* createWithFile(const char* skeletonFile, const char* atlasFile, float scale);
    static SpineAnimation* createWithFile(const char* skeletonFile, const engine::Atlas& atlas, float scale);

    /// Freezes the figure in its pose, from the next frame on.
    void stopAnimation();
    void resumeAnimation();

private:
    SpineAnimation() = default;
    friend SpineAnimation* engine::create<SpineAnimation>();

    using Read = std::unique_ptr<engine::SkeletonData> (*)(engine::SkeletonReader&, const std::string& file);
    static SpineAnimation* createFrom(const std::string& file, const engine::Atlas* atlas, float scale,
                                      Read read);
};
