/// Where the player stands in one campaign scene. A campaign can lie over another (through an item's source),
/// and there is one controller: a scene that is pushed over the barrier page keeps this, and puts it back
/// whenever it enters.
#pragma once

struct CampaignVisit {
    /// That of the campaign which was on the stage last.
    static CampaignVisit current();
    void restore() const;

    int chapterId = -1;
    int barrierId = -1;
    bool chapterBack = false;
    bool barrierBack = false;
};
