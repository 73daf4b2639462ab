/// A hero, monster or skill effect on the screen, made from the files of its resource id.
///     auto* hero = SpineAnimation::createFighterWithResId(41099);
///     hero->setAnimation(0, "wait", true);
/// Where a file is missing or broken the node is there all the same, empty.
#pragma once

#include <string>

#include "engine/anim/SkeletonNode.h"

class SpineAnimation : public engine::SkeletonNode {
public:
    static SpineAnimation* createFighterWithResId(int resId);
    static SpineAnimation* createSkillWithResId(int resId);
    static SpineAnimation* createWithBinaryFile(const std::string& skeletonFile, const std::string& atlasFile,
                                                float scale);

    /// Freezes the figure in its pose, from the next frame on.
    void stopAnimation();
    void resumeAnimation();

private:
    SpineAnimation() = default;
    friend SpineAnimation* engine::create<SpineAnimation>();

    void load(const std::string& skeletonFile, const std::string& atlasFile, float scale);
};
