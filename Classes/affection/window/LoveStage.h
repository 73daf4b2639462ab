/// What all views of the affection window share: its layout, the hero who is visited, and the talk box.
#pragma once

#include "affection/LoveTypes.h"
#include "affection/SlidingWidget.h"

class RowData;

class LoveStage {
public:
    /// Loads the layout into the screen.
    explicit LoveStage(engine::Node* screen);

    engine::Node* getScreen() const { return mScreen; }
    engine::Widget* getRoot() const { return mRoot; }
    /// Its slides carry the changes of view: the next view begins when it has left.
    const SlidingWidget& getTalkBox() const { return mTalkBox; }

    void visit(int petId) { mCurPetId = petId; }
    int getPetId() const { return mCurPetId; }
    /// A stranger's record when the model no longer lists him.
    LOVE_HERO_INFO getHero() const;

    /// `done` follows when the line stands whole, unless another one has taken its place.
    void say(const std::string& line, std::function<void()> done = nullptr) const;
    /// The hero says one of the lines of a column of "LOVE_HERO.d", or of "LOVE_FINGER.d".
    void setHeroRandSay(const std::string& column) const;
    void setHeroRandFingerSay(const std::string& column) const;

private:
    engine::Node* mScreen;
    engine::Widget* mRoot;
    SlidingWidget mTalkBox;
    int mCurPetId = -1;
};
