/// The chapter map: a landscape of seven floors that slide at their own speeds, with the chapters on the fifth.
#pragma once

#include <map>
#include <vector>

#include "campaign/ICampaignView.h"
#include "core/Observer.h"
#include "engine/scene/Layer.h"

namespace engine {
class ScrollView;
class Widget;
struct Touch;
}  // namespace engine
class ChapterNode;
struct tagUI_CHAPTER_STORY_PARAM;

class LayerChapter : public engine::Layer, public Observer, public IChapterMap {
public:
    static LayerChapter* create() { return engine::create<LayerChapter>(); }
    bool init() override;
    void onEnter() override;
    void updateSelf(void* param) override;

    void switch2Chapter(int chapterNumber, CHAPTER_NODE_POS place) override;
    void onChapterSelected(int chapterId) override;

private:
    ~LayerChapter() override;
    void initSky();
    void initFloors(engine::Widget* root);
    void initControl(engine::Widget* root);
    void initLight(engine::Widget* root);
    void initTouch();
    void showChapters(const tagUI_CHAPTER_STORY_PARAM& story);
    bool onTouchBegan(const engine::Touch& touch);
    /// Gives the chapter that was pressed, or null.
    ChapterNode* releasePressed();

    std::vector<engine::ScrollView*> mFloors;
    engine::ScrollView* mGround = nullptr;   // the floor with the chapters
    engine::ScrollView* mControl = nullptr;  // unseen: it takes the drags, and the floors follow it
    std::map<int, ChapterNode*> mNodes;
    ChapterNode* mPressed = nullptr;
    bool mFirstEnter = true;
};
