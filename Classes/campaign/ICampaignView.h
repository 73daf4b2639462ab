/// The campaign's screens, as its controller moves them.
#pragma once

class ICampaignFrame {
public:
    /// Shows one of the frame's pages; 0 is the chapter map.
    virtual void switchLayerChapter(int page, int zOrder) = 0;

protected:
    ~ICampaignFrame() = default;
};

class IChapterMap {
public:
    /// Scrolls to the chapter with that number, from 1 on: 0 to the left edge, 1 to the middle.
    virtual void switch2Chapter(int chapterNumber, int place) = 0;
    /// Opens the chapter's barriers.
    virtual void onChapterSelected(int chapterId) = 0;

protected:
    ~IChapterMap() = default;
};
