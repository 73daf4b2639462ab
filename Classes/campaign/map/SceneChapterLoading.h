/// Stands before the campaign while its pictures load, and hands its arguments on to `SceneChapter`.
#pragma once

#include "campaign/CampaignVisit.h"
#include "engine/scene/Scene.h"

class SceneChapterLoading : public engine::Scene {
public:
    static SceneChapterLoading* create(int chapterId, int barrierId, bool chapterBack, bool barrierBack) {
        return engine::create<SceneChapterLoading>(
            CampaignVisit{chapterId, barrierId, chapterBack, barrierBack});
    }
    bool init(const CampaignVisit& destination);
    void onEnter() override;

private:
    using Scene::init;

    CampaignVisit mDestination;
};
