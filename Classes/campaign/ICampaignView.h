/// The campaign's screens, as its controller moves them.
#pragma once

/// A page of the campaign's frame.
enum CHAPTER_TYPE : int { CHAPTER_MAP = 0 };

/// Where in the view a chapter is brought.
enum CHAPTER_NODE_POS : int { CHAPTER_NODE_LEFT = 0, CHAPTER_NODE_MIDDLE = 1 };

class ICampaignFrame {
public:
    virtual void switchLayerChapter(CHAPTER_TYPE page, int zOrder) = 0;

protected:
    ~ICampaignFrame() = default;
};

class IChapterMap {
public:
    /// Scrolls to the chapter with that number, from 1 on.
    virtual void switch2Chapter(int chapterNumber, CHAPTER_NODE_POS place) = 0;
    /// Opens the chapter's barriers.
    virtual void onChapterSelected(int chapterId) = 0;

protected:
    ~IChapterMap() = default;
};
