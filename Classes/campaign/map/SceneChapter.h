/// The campaign: the chapter map in its frame, and over it the barriers of one chapter.
#pragma once

#include "campaign/CampaignVisit.h"
#include "engine/scene/Scene.h"

class SceneChapter : public engine::Scene {
public:
    /// With a barrier it opens at that barrier's page; −1 stands for none.
    static SceneChapter* create(int chapterId, int barrierId, bool chapterBack, bool barrierBack) {
        return engine::create<SceneChapter>(CampaignVisit{chapterId, barrierId, chapterBack, barrierBack});
    }
    bool init(const CampaignVisit& destination);
    void onEnter() override;
    void onExit() override;

    // Of the campaign that was on the stage last; they outlive it for the way back from a battle.
    static inline bool mChapterBackFlag = false;  ///< the map's back button pops the scene
    static inline bool mBarrierBackFlag = false;  ///< so does that of the barrier page

private:
    using Scene::init;
    void initUI();
    void publishFlags() const;

    CampaignVisit mDestination;
    bool mFirstEnter = true;
};
