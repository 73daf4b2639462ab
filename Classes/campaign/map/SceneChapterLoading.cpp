/*
 * Queues the three picture sheets of the campaign when it enters the stage, and replaces itself
 * with `SceneChapter` once the loader reports back. The destination waits in `mDestination`
 * meanwhile.
 */
#include "campaign/map/SceneChapterLoading.h"

#include "Utils/ResourceLoader.h"
#include "campaign/map/SceneChapter.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Director.h"
#include "ui/pages/LayerLoading.h"

bool SceneChapterLoading::init(const CampaignVisit& destination) {
    mDestination = destination;
    addChild(LayerLoading::create());
    return true;
}

void SceneChapterLoading::onEnter() {
    engine::TextureCache::removeUnused();
    auto* loader = ResourceLoader::getInstance();
    for (const char* sheet : {"UIChapter", "UIChapter/Bg", "UIBarrier"})
        loader->addAsyncUIRes(sheet);
    // A kick or a logout can take the scene away while its pictures are on their way.
    loader->startAsyncLoading([self = engine::Weak(this)] {
        // The callback holds only a weak reference; without this test, a late one would replace
        // whatever scene runs by then.
        if (!self || !self->isOnStage()) return;
        const auto [chapterId, barrierId, chapterBack, barrierBack] = self->mDestination;
        engine::Director::getInstance().replaceScene(
            SceneChapter::create(chapterId, barrierId, chapterBack, barrierBack));
    });
}
