/*
 * Draws the heroes of the line-up on their cells and turns fingers into edits. A touch runs
 * through mHand: press makes it Pressed, a timer LongPressed, a move Dragging, the lift Dropping
 * until the slide has ended, and then it is Free again. Edits go to FormationController, while
 * tags and cell pictures change when the owner calls the proc methods and refreshCurSelected.
 * Whether a cell is occupied takes both FormationModel, which knows who stands there, and
 * mFigures, so a figure has to be in the map before its cell is painted.
 */
#include "lineup/formation/FormationField.h"

#include "engine/draw/Texture.h"
#include "engine/scene/Actions.h"
#include "lineup/formation/FormationController.h"
#include "lineup/formation/FormationModel.h"
#include "ui/Kit.h"

using namespace engine;

namespace {

constexpr char kLongPressTimer[] = "updateLongPressed";
constexpr float kLongPressSeconds = 0.3f;
constexpr float kSlideSeconds = 0.1f;
constexpr float kDragDistance = 5;  // a finger that went farther drags the figure
// Standing figures get 0 (cell 6) to 8 (cell 2) from calcLocalZOrder, so a dragged one lies above
// them all.
constexpr int kDraggedZOrder = 19;
constexpr int kLeastAlpha = 21;

int getHeroAt(HERO_POS cell) {
    return FormationModel::getInstance()->getHeroAtPos(cell);
}

}  // namespace

FormationField::FormationField(Widget* root, Formation_Mode mode, std::function<void(int)> onResult)
    : mMode(mode), mOnResult(std::move(onResult)), mPanel(root->need("Pnl_Field")) {
    for (HERO_POS cell = 0; cell < kFormationCells; ++cell) {
        mCells[cell] = {root->need<Picture>(format("Img_Pos_%d", cell + 1)),
                        root->need<Picture>(format("Img_Pos_Index_%d", cell + 1))};
        bindCell(cell);
        updatePosBaseState(cell);
    }
}

// --- cells

bool FormationField::alphaCheck(const Picture* picture, Vec2 point) {
    if (!picture || !picture->getTexture() || !picture->containsPoint(point)) return false;
    const Vec2 local = picture->convertToNodeSpace(point);
    const Size size = picture->getContentSize(), pixels = picture->getTexture()->getSize();
    const float x = std::min(share(local.x, size.width) * pixels.width, pixels.width - 1);
    // Points count y from the bottom, texture rows from the top, hence the 1 minus. At the lower
    // edge of a texture 64 rows high this gives 64, which the bound turns into 63, the last row.
    const float y = std::min((1 - share(local.y, size.height)) * pixels.height, pixels.height - 1);
    return picture->getTexture()->getAlphaAt(static_cast<int>(x), static_cast<int>(y)) >= kLeastAlpha;
}

void FormationField::bindCell(HERO_POS cell) {
    Picture* base = mCells[cell].base;
    TouchListener* listener = base->addTouchListener(TouchListener::create());
    listener->swallows = true;
    listener->onBegan = [base](const Touch& touch) { return alphaCheck(base, touch.position); };
    listener->onEnded = [cell](const Touch&) {
        // Asked when the finger lifts, not when it lands. On an occupied cell the touch is
        // swallowed without effect.
        if (getHeroAt(cell) == -1) FormationController::getInstance()->handleSelectEmptyPos(cell);
    };
}

void FormationField::updatePosBaseState(HERO_POS cell) {
    // An empty cell gives -1, for which mFigures has no entry. The highlight outranks occupancy: a
    // selected cell with a hero shows picture 3 and its number.
    const bool highlighted = cell == mSelected, occupied = findFigure(getHeroAt(cell));
    const auto [base, number] = mCells[cell];
    base->loadTexture(getFormationIconPath(format("img_gezi_%d.png", highlighted ? 3 : occupied ? 2 : 1)));
    number->loadTexture(getFormationIconPath(format("img_number%d_%d.png", highlighted ? 2 : 1, cell + 1)));
    number->setVisible(highlighted || !occupied);
}

void FormationField::refreshCurSelected(HERO_POS selected) {
    mSelected = selected;
    for (HERO_POS cell = 0; cell < kFormationCells; ++cell)
        updatePosBaseState(cell);
}

Vec2 FormationField::getFormationPosVec(HERO_POS cell) const {
    return mCells[cell].base->getPosition() + Vec2{-5, -10};
}

// --- figures

FormationHero* FormationField::findFigure(int heroId) const {
    auto found = mFigures.find(heroId);
    return found == mFigures.end() ? nullptr : found->second;
}

void FormationField::stand(FormationHero* figure, HERO_POS cell) {
    figure->stopAllActions();
    figure->setTag(cell);
    figure->setPosition(getFormationPosVec(cell));
    figure->setZOrder(calcLocalZOrder(cell));
}

void FormationField::clear() {
    // The touch is dropped first, while mFigures still holds the figures whose slides must stop.
    // The map is empty before the cells are repainted, so none shows as occupied.
    cancelTouch();
    for (auto [heroId, figure] : std::exchange(mFigures, {}))
        figure->removeFromParent();
    refreshCurSelected(kNoCell);
}

void FormationField::procHeroOnField(tagUI_HERO_LIST_PARAM hero) {
    if (hero.pos == kNoCell || findFigure(hero.heroId)) return;
    hero.mode = mMode;
    FormationHero* figure = FormationHero::create(hero);
    if (!figure) return;
    mFigures[hero.heroId] = figure;
    stand(figure, hero.pos);
    mPanel->addChild(figure);
    enableDrag(figure);
    updatePosBaseState(hero.pos);
}

void FormationField::procHeroOffField(const tagUI_HERO_LIST_PARAM& hero) {
    FormationHero* figure = findFigure(hero.heroId);
    if (!figure) return;
    // Must come before the erase: it stops the slides only of figures still in the map, and the
    // end of a slide would call back with this figure.
    cancelTouch();
    mFigures.erase(hero.heroId);
    figure->removeFromParent();
}

void FormationField::procHeroSwap(const tagUI_SWAP_FORMATION_PARAM& swap) {
    for (const tagUI_HERO_LIST_PARAM& hero : {swap.first, swap.second})
        if (FormationHero* figure = findFigure(hero.heroId)) stand(figure, hero.pos);
}

void FormationField::updateHeroCombo(const tagUI_HERO_LIST_PARAM& hero) {
    if (FormationHero* figure = findFigure(hero.heroId)) figure->updateCombo(hero);
}

// --- fingers

void FormationField::enableDrag(FormationHero* figure) {
    TouchListener* listener = figure->addTouchListener(TouchListener::create());
    listener->swallows = true;
    listener->onBegan = [this, figure](const Touch& touch) { return press(figure, touch); };
    listener->onMoved = [this, figure](const Touch& touch) { move(figure, touch); };
    listener->onEnded = [this, figure](const Touch&) { release(figure, false); };
    listener->onCancelled = [this, figure](const Touch&) { release(figure, true); };
}

bool FormationField::press(FormationHero* figure, const Touch& touch) {
    if (!figure->containsPoint(touch.position)) return false;
    // A second finger, or one that lands during the slide, is claimed without restarting the timer
    // or the state.
    if (mHand != Hand::Free) return true;
    mHand = Hand::Pressed;
    mPanel->scheduleOnce(
        kLongPressTimer, [this](float) { mHand = Hand::LongPressed; }, kLongPressSeconds);
    return true;
}

void FormationField::move(FormationHero* figure, const Touch& touch) {
    const Vec2 way = touch.position - touch.start;
    // The way must exceed 5: a finger 3 right and 4 up has gone exactly 5 and doesn't drag yet, 4
    // and 4 is about 5.7 and does.
    if ((mHand == Hand::Pressed || mHand == Hand::LongPressed) && way.length() > kDragDistance) {
        mPanel->unschedule(kLongPressTimer);
        mHand = Hand::Dragging;
        figure->setZOrder(kDraggedZOrder);
        setTransparentWithoutMe(figure, true);
    }
    const Size field = mPanel->getContentSize();
    const Rect reach{0, 0, field.width + 100, field.height + 100};
    // Outside the reach the figure stays at its last place. The way is added to the cell's place,
    // since the figure itself has already moved.
    if (mHand == Hand::Dragging && reach.contains(mPanel->convertToNodeSpace(touch.position)))
        figure->setPosition(getFormationPosVec(figure->getTag()) + way);
}

void FormationField::release(FormationHero* figure, bool cancelled) {
    if (mHand == Hand::Dropping) return;  // it came down while a figure was sliding
    mPanel->unschedule(kLongPressTimer);
    setTransparentWithoutMe(figure, false);
    // Reset before the slide starts, which sets Dropping and must not be overwritten. LongPressed
    // matches neither branch.
    const Hand hand = std::exchange(mHand, Hand::Free);
    if (hand == Hand::Dragging)
        startAnimationPosChanging(figure, cancelled ? figure->getTag() : judgeEndPosition(figure));
    else if (hand == Hand::Pressed && !cancelled)
        mOnResult(FormationController::getInstance()->selectHeroByPos(figure->getTag()));
}

void FormationField::cancelTouch() {
    mPanel->unschedule(kLongPressTimer);
    setTransparentWithoutMe(nullptr, false);
    mHand = Hand::Free;
    // A sliding figure still carries the tag of its old cell, because the swap is only asked for
    // when the slide ends, so it jumps back and no edit is made.
    for (auto [heroId, figure] : mFigures)
        stand(figure, figure->getTag());
}

void FormationField::setTransparentWithoutMe(const FormationHero* figure, bool dimmed) {
    for (auto [heroId, other] : mFigures)
        other->setColor(dimmed && other != figure ? Rgb{137, 124, 103} : Rgb{});
}

HERO_POS FormationField::judgeEndPosition(const FormationHero* figure) const {
    const Vec2 feet = mPanel->convertToWorldSpace(figure->getPosition());
    for (HERO_POS cell = 0; cell < kFormationCells; ++cell)
        if (alphaCheck(mCells[cell].base, feet)) return cell;
    return figure->getTag();
}

void FormationField::startAnimationPosChanging(FormationHero* figure, HERO_POS cell) {
    mHand = Hand::Dropping;
    if (FormationHero* other = findFigure(getHeroAt(cell)); other && other != figure)
        other->runAction(moveTo(kSlideSeconds, getFormationPosVec(figure->getTag())));
    figure->runAction(sequence({moveTo(kSlideSeconds, getFormationPosVec(cell)),
                                call([this, figure, cell] { onAnimationDone(figure, cell); })}));
}

void FormationField::onAnimationDone(FormationHero* figure, HERO_POS cell) {
    mHand = Hand::Free;
    figure->setZOrder(calcLocalZOrder(cell));
    // The tag still names the cell it came from; a figure dropped on its own cell asks for no
    // swap.
    if (cell != figure->getTag())
        FormationController::getInstance()->handleSwapFormation(figure->getTag(), cell);
}
