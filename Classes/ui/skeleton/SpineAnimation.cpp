/*
 * Builds skeleton nodes from a skeleton file and its atlas, and freezes or resumes them. The
 * create functions all end in createFrom, which is given the reading function for the binary or
 * the text format and shares the rest: errors, textures and the hand-over to the node.
 * stopAnimation and resumeAnimation work together through one timer key.
 */
#include "ui/skeleton/SpineAnimation.h"

#include "Utils/ResourceUtils.h"
#include "engine/anim/Atlas.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"
#include "ui/skeleton/SkeletonBinary.h"
#include "ui/skeleton/SkeletonText.h"

using namespace engine;

namespace {

// Both methods must use the same key, or a resume couldn't take back a stop that is still waiting.
const std::string kStop = "SpineAnimation::stopAnimation";

// The id is appended to the folder as it stands, so the path has to bring its own separator. Id
// 41099 leads to "41099.skel" and "41099.atlas" there.
SpineAnimation* createFromFolder(const std::string& folder, int resId) {
    std::string file = folder + std::to_string(resId);
    return SpineAnimation::createWithBinaryFile(file + ".skel", file + ".atlas", 1);
}

// Has the signature of Read, so createFrom can call it in place of the binary reader. It sets the
// error itself when the file can't be read.
std::unique_ptr<SkeletonData> readText(SkeletonReader& reader, const std::string& file) {
    if (auto text = Files::read(file)) return readSkeletonText(reader, *text);
    reader.error = "Unable to read skeleton file: " + file;
    return nullptr;
}

// The pointer is good only as long as the optional. A temporary in the callers lasts to the end of
// their return statement, so createFrom must not keep it.
const Atlas* pointerTo(const std::optional<Atlas>& atlas) {
    return atlas ? &*atlas : nullptr;
}

}  // namespace

SpineAnimation* SpineAnimation::createFighterWithResId(int resId) {
    return createFromFolder(ResourceUtils::getFighterSkeletonPath(resId), resId);
}

SpineAnimation* SpineAnimation::createSkillWithResId(int resId) {
    return createFromFolder(ResourceUtils::getSkillSkeletonPath(resId), resId);
}

SpineAnimation* SpineAnimation::createWithBinaryFile(const std::string& skeletonFile,
                                                     const std::string& atlasFile, float scale) {
    return createFrom(skeletonFile, pointerTo(Atlas::load(atlasFile)), scale,
                      SkeletonBinary::readSkeletonDataFile);
}

SpineAnimation* SpineAnimation::createWithFile(const char* skeletonFile, const char* atlasFile, float scale) {
    return createFrom(skeletonFile, pointerTo(Atlas::load(atlasFile)), scale, readText);
}

SpineAnimation* SpineAnimation::createWithFile(const char* skeletonFile, const Atlas& atlas, float scale) {
    return createFrom(skeletonFile, &atlas, scale, readText);
}

// Returns a node in every case; without an atlas or data it is logged and stays without a
// skeleton.
SpineAnimation* SpineAnimation::createFrom(const std::string& file, const Atlas* atlas, float scale,
                                           Read read) {
    auto* animation = engine::create<SpineAnimation>();
    if (!atlas) {
        logError("skeleton", "no good atlas for %s", file.c_str());
        return animation;
    }
    SkeletonReader reader{*atlas, scale, ""};
    std::shared_ptr<const SkeletonData> data = read(reader, file);
    if (!data) {
        logError("skeleton", "%s: %s", file.c_str(), reader.error.c_str());
        return animation;
    }
    // The textures go in the order of the atlas's pages, one for each, so that a page's index also
    // finds its texture.
    std::vector<Own<Texture>> pages;
    for (const Atlas::Page& page : atlas->getPages())
        pages.emplace_back(TextureCache::load(page.file));
    animation->setSkeleton(std::move(data), std::move(pages));
    return animation;
}

void SpineAnimation::stopAnimation() {
    scheduleOnce(kStop, [this](float) { pause(); });
}

void SpineAnimation::resumeAnimation() {
    unschedule(kStop);  // of two calls in one frame the last one counts
    resume();
}
