/// The nine cells of the line-up screen with the figures on them, and what fingers do there.
///
/// A tap on a figure takes the hero off the field, a drag moves him, one held still does nothing. Cells are
/// slanted pictures: a point lies on one where the picture is opaque.
#pragma once

#include <array>
#include <functional>
#include <map>

#include "engine/ui/Picture.h"
#include "lineup/formation/FormationHero.h"

class FormationField {
public:
    /// `onResult` hears the FORMATION_RESULT of each tap.
    FormationField(engine::Widget* root, Formation_Mode mode, std::function<void(int)> onResult);
    FormationField(const FormationField&) = delete;

    // What the model tells.
    void clear();
    void procHeroOnField(tagUI_HERO_LIST_PARAM hero);
    void procHeroOffField(const tagUI_HERO_LIST_PARAM& hero);
    void procHeroSwap(const tagUI_SWAP_FORMATION_PARAM& swap);
    void refreshCurSelected(HERO_POS selected);
    void updateHeroCombo(const tagUI_HERO_LIST_PARAM& hero);

    /// Lets go of the figure in hand, and of one that is sliding: all stand where the model has them.
    void cancelTouch();

    static int calcLocalZOrder(HERO_POS cell) { return 3 * (cell % 3) - cell / 3 + 2; }
    /// Whether the picture is opaque at a point of the stage.
    static bool alphaCheck(const engine::Picture* picture, engine::Vec2 point);

private:
    enum class Hand { Free, Pressed, LongPressed, Dragging, Dropping };
    struct Cell {
        engine::Picture* base = nullptr;
        engine::Picture* number = nullptr;
    };

    void bindCell(HERO_POS cell);
    void updatePosBaseState(HERO_POS cell);
    engine::Vec2 getFormationPosVec(HERO_POS cell) const;
    FormationHero* findFigure(int heroId) const;
    void stand(FormationHero* figure, HERO_POS cell);

    void enableDrag(FormationHero* figure);
    bool press(FormationHero* figure, const engine::Touch& touch);
    void move(FormationHero* figure, const engine::Touch& touch);
    void release(FormationHero* figure, bool cancelled);
    void setTransparentWithoutMe(const FormationHero* figure, bool dimmed);
    HERO_POS judgeEndPosition(const FormationHero* figure) const;
    void startAnimationPosChanging(FormationHero* figure, HERO_POS cell);
    void onAnimationDone(FormationHero* figure, HERO_POS cell);

    Formation_Mode mMode;
    std::function<void(int)> mOnResult;
    engine::Widget* mPanel;
    std::array<Cell, kFormationCells> mCells;
    std::map<int, FormationHero*> mFigures;  // by hero; a figure's tag is its cell
    HERO_POS mSelected = kNoCell;
    Hand mHand = Hand::Free;
};
