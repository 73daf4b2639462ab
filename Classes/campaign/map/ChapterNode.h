/// One chapter on the map: its landmark, the stars won there, and a mark while a star box waits.
#pragma once

#include "engine/scene/Node.h"

namespace engine {
class DigitText;
class Picture;
}  // namespace engine

class ChapterNode : public engine::Node {
public:
    static ChapterNode* create(int chapterId) { return engine::create<ChapterNode>(chapterId); }
    bool init(int chapterId);

    int getChapterId() const { return mChapterId; }
    void setEnabled(bool enabled);
    void updateStarCount(int earned, int possible);
    void updateStarReward(bool ready);

    /// It is open, and the point lies on its button or its title.
    bool takesTouch(engine::Vec2 stagePoint) const;
    void onChapterClicked(bool pressed);

private:
    using Node::init;

    int mChapterId = -1;
    bool mEnabled = false;
    engine::Picture* mButton = nullptr;
    engine::Picture* mTitle = nullptr;
    engine::Picture* mBoxMark = nullptr;
    engine::DigitText* mEarned = nullptr;
    engine::Picture* mSlash = nullptr;
    engine::DigitText* mPossible = nullptr;
};
