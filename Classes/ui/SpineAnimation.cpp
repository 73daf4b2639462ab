#include "ui/SpineAnimation.h"

#include "Utils/ResourceUtils.h"
#include "engine/anim/Atlas.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"
#include "ui/SkeletonBinary.h"

using namespace engine;

namespace {

const std::string kStop = "SpineAnimation::stopAnimation";

SpineAnimation* createFrom(const std::string& folder, int resId) {
    std::string file = folder + std::to_string(resId);
    return SpineAnimation::createWithBinaryFile(file + ".skel", file + ".atlas", 1);
}

}  // namespace

SpineAnimation* SpineAnimation::createFighterWithResId(int resId) {
    return createFrom(ResourceUtils::getFighterSkeletonPath(resId), resId);
}

SpineAnimation* SpineAnimation::createSkillWithResId(int resId) {
    return createFrom(ResourceUtils::getSkillSkeletonPath(resId), resId);
}

SpineAnimation* SpineAnimation::createWithBinaryFile(const std::string& skeletonFile,
                                                     const std::string& atlasFile, float scale) {
    auto* animation = engine::create<SpineAnimation>();
    animation->load(skeletonFile, atlasFile, scale);
    return animation;
}

void SpineAnimation::load(const std::string& skeletonFile, const std::string& atlasFile, float scale) {
    auto text = Files::read(atlasFile);
    auto atlas = text ? Atlas::parse(*text) : std::nullopt;
    if (!atlas) {
        logError("skeleton", "no good atlas: %s", atlasFile.c_str());
        return;
    }
    SkeletonReader reader{*atlas, scale, ""};
    auto data = SkeletonBinary::readSkeletonDataFile(reader, skeletonFile);
    if (!data) {
        logError("skeleton", "%s: %s", skeletonFile.c_str(), reader.error.c_str());
        return;
    }
    std::vector<Own<Texture>> pages;
    std::string folder = atlasFile.substr(0, atlasFile.rfind('/') + 1);
    for (const Atlas::Page& page : atlas->getPages())
        pages.emplace_back(TextureCache::load(folder + page.file));
    setSkeleton(std::move(data), std::move(pages));
}

void SpineAnimation::stopAnimation() {
    scheduleOnce(kStop, [this](float) { pause(); });
}

void SpineAnimation::resumeAnimation() {
    unschedule(kStop);
    resume();
}
