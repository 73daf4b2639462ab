/*
 * Holds the figures in mFighters by side and cell, and helpers in mAssists until they join; an
 * empty slot is null, which lookups and loops rely on. An attack passes through onAttackStart to
 * the attacker's figure, and onAttackFinish then updates the buffs and tells the scene. mCurrent
 * and mLast shift with each attack shown, and the questions about rushes and repeated attacks
 * compare the two. The end of a round waits for the figures to be back before its effects play.
 */
#include "battle/stage/LayerFighter.h"

#include "battle/SceneFight.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/skills/AbstractSkill.h"
#include "battle/stage/fighter/UIFighter.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace {

constexpr float kEntranceGap = 0.15f;  // between two figures
constexpr float kEnemyLag = 0.2f;
constexpr float kLandingTime = 0.5f;

/// Towards the side's own edge of the screen.
Vec2 outward(E_SIDE side, float way) {
    return {side == SIDE_MINE ? -way : way, 0};
}

}  // namespace

bool LayerFighter::init() {
    const Vec2 origin = Director::getInstance().getVisibleOrigin();
    const Size size = Director::getInstance().getVisibleSize();
    mVisible = {origin.x, origin.y, size.width, size.height};

    FightModel* model = FightModel::getInstance();
    // A fighter's own side and position choose the slot. The fallen give null, which leaves their
    // cell empty.
    for (const auto* list : {&model->getHeroList(), &model->getMonsterList()})
        for (const auto& fighter : *list)
            mFighters[fighter->getSide()][fighter->getPos()] = addFighter(*fighter, false);
    for (const auto& fighter : model->getAssistList())
        mAssists[fighter->getSide()][fighter->getPos()] = addFighter(*fighter, true);
    return true;
}

UIFighter* LayerFighter::addFighter(const Fighter& fighter, bool isAssist) {
    // In the trial, who fell in an earlier battle is still on the list.
    if (!fighter.isAlive()) return nullptr;
    const E_SIDE side = fighter.getSide();
    auto* view = UIFighter::create(fighter.getResID(), side, fighter.getPos(), isAssist);
    // Starts 640 outside its place, from where the entrance brings it in.
    view->setPosition(getPositionByIndex(side, fighter.getPos()) + outward(side, 640));
    addChild(view, getZorderByIndex(fighter.getPos()));
    return view;
}

// --- places

Vec2 LayerFighter::getPlace(E_SIDE side, int cell, bool closeUp) const {
    // Cells 0 to 2 are the front row with two rows behind them, cells 6 to 8 the last. On a screen
    // 1080 wide with its origin at 0, cell 4 has one row behind and one lane below: 125 + 20 = 145
    // across and 100 + 125 = 225 up. With the margin of 80, it stands at x 225 on one side and,
    // mirrored, at 855 on the other.
    const auto rowsBehind = static_cast<float>(2 - cell / 3);
    const auto lanesBelow = static_cast<float>(2 - cell % 3);
    // A wide screen loses its lower edge: they stand above the skills all the same, and closer together.
    Vec2 place{rowsBehind * 125 + lanesBelow * 20, lanesBelow * (100 - mVisible.y / 4)};
    place = closeUp ? place * 0.7f + Vec2{62.25f, 170} : place + Vec2{0, 125};
    // The grids belong to a field 1080 wide in the middle of the screen: a width of 1280 moves
    // both sides 100 inwards from the edges.
    const float fromEdge = (mVisible.width - 1080) / 2 + 80 + place.x;
    return {side == SIDE_MINE ? mVisible.x + fromEdge : mVisible.right() - fromEdge, mVisible.y + place.y};
}

Vec2 LayerFighter::getEffectActPosition(E_SIDE side, bool closeUp) const {
    return getPlace(side, kMiddleCell, closeUp) + Vec2{0, 80};
}

UIFighter* LayerFighter::getFighterByIndex(E_SIDE side, int cell) const {
    // The cell -1 of an attack that has not happened yet gives null here, so getLastAttacker can
    // be asked from the start.
    return cell >= 0 && cell < kFightCells ? mFighters[side][cell] : nullptr;
}

std::vector<UIFighter*> LayerFighter::getFighters(E_SIDE side) const {
    // A copy without the empty cells, so a slot may be cleared while a caller walks through the
    // list.
    std::vector<UIFighter*> views(std::begin(mFighters[side]), std::end(mFighters[side]));
    std::erase(views, nullptr);
    return views;
}

std::vector<UIFighter*> LayerFighter::getFighters() const {
    std::vector<UIFighter*> views = getFighters(SIDE_MINE);
    for (UIFighter* view : getFighters(SIDE_ENEMY))
        views.push_back(view);
    return views;
}

// Goes by the figures still on the grid: a figure counts until onFighterDead clears its slot.
std::vector<std::pair<int, Vec2>> LayerFighter::getAllAliveFighterIndex(E_SIDE side) const {
    std::vector<std::pair<int, Vec2>> places;
    for (UIFighter* view : getFighters(side))
        places.emplace_back(view->getIndex(), view->getPosition());
    return places;
}

// Empty cells count as back, so a side without figures holds nobody up.
bool LayerFighter::isSideBack(E_SIDE side) const {
    return std::all_of(std::begin(mFighters[side]), std::end(mFighters[side]),
                       [](const UIFighter* view) { return !view || view->isBack(); });
}

SceneFight* LayerFighter::getSceneFight() const {
    return static_cast<SceneFight*>(getParent());
}

// --- entrances

void LayerFighter::startEntranceAnimation(const std::function<void()>& callback) {
    int count = 0;
    for (UIFighter* view : getFighters()) {
        ++count;
        // The numbered names keep the timers apart. With three against three, one side starts at
        // 0.15, 0.30 and 0.45 seconds, the enemies at 0.80, 0.95 and 1.10. The callback comes at
        // 1.60, half a second after the last start.
        scheduleOnce(
            "startEntranceAnimation" + std::to_string(count), [view](float) { view->startEntrance(); },
            static_cast<float>(count) * kEntranceGap + (view->getSide() == SIDE_ENEMY ? kEnemyLag : 0));
    }
    scheduleOnce(
        "startEntranceAnimationCallBack", [callback](float) { callback(); },
        static_cast<float>(count) * kEntranceGap + kLandingTime + kEnemyLag);
}

void LayerFighter::startAssistEntrance(const std::vector<AssistFighterInfo>& joined,
                                       const std::function<void()>& callback) {
    int count = 0;
    for (auto [side, cell] : joined) {
        // Moves the figure from the helpers to the grid. The emptied slot makes a repeated entry
        // find null and pass, and an empty list still calls back after the landing time.
        UIFighter* view = std::exchange(mAssists[side][cell], nullptr);
        if (!view) continue;
        mFighters[side][cell] = view;
        ++count;
        scheduleOnce(
            "startAssistEntrance" + std::to_string(count), [view](float) { view->startEntrance(); },
            static_cast<float>(count) * kEntranceGap);
    }
    scheduleOnce(
        "startAssistEntranceCallBack", [callback](float) { callback(); },
        static_cast<float>(count) * kEntranceGap + kLandingTime);
}

// --- attacks

void LayerFighter::onAttackStart(SkillResultParam* result, tagSKILL_EFFECT* effect) {
    // Copied before the early exit below, because onAttackFinish applies these buffs even when the
    // attack is not shown.
    std::copy(std::begin(result->buffUpdates), std::end(result->buffUpdates), mAttackBuffs);
    UIFighter* attacker = getFighterByIndex(result->attackerSide, result->attackerPos);
    auto isSeen = [this](const HarmParam& harm) { return getFighterByIndex(E_SIDE(harm.side), harm.pos); };
    // Without the attacker's figure, or with no harmed figure on the grid, there is nothing to
    // show. The attack ends at once and does not enter mLast or mCurrent.
    if (!attacker || std::none_of(result->harms.begin(), result->harms.end(), isSeen))
        return onAttackFinish();

    // The former attack becomes the last one. The new one starts without a state and takes it from
    // the first harmed fighter who has one.
    mLast = std::exchange(mCurrent, {result->attackerSide, result->attackerPos, result->sklTyp});
    for (const HarmParam& harm : result->harms) {
        const Fighter* target = FightModel::getInstance()->getFighter(E_SIDE(harm.side), harm.pos);
        if (!target || target->getState() == 0) continue;
        mCurrent.state = target->getState();
        mCurrent.stateFighter = getFighterByIndex(E_SIDE(harm.side), harm.pos);
        break;
    }
    attacker->onAttackStart(result, effect);
}

void LayerFighter::onAttackFinish() {
    // The buffs come first, since the scene may start the next attack, which overwrites them.
    updateBuff(mAttackBuffs);
    getSceneFight()->onAttackFinish();
}

bool LayerFighter::isStartRushAttack() const {
    // Holds when the same side's last attack left someone in a control state and was not itself a
    // rush.
    return mLast.side == mCurrent.side && !isLastSkillRush() && mLast.stateFighter;
}

bool LayerFighter::isEndRushAttack() const {
    return mCurrent.kind != AbstractSkill::SKILL_RUSH;
}

bool LayerFighter::isLastCurSkillNormal() const {
    return mLast.side == mCurrent.side && mLast.kind == AbstractSkill::SKILL_NORMAL &&
           mCurrent.kind == AbstractSkill::SKILL_NORMAL;
}

bool LayerFighter::isLastSkillActive() const {
    return mLast.side == mCurrent.side && mCurrent.kind == AbstractSkill::SKILL_ACTIVE;
}

bool LayerFighter::isLastSkillRush() const {
    return mLast.side == mCurrent.side && mLast.kind == AbstractSkill::SKILL_RUSH;
}

void LayerFighter::startMoveOutAnimation(const tagSKILL_PARAM& attack) {
    for (UIFighter* view : getFighters()) {
        // Those who take part glide to their close-up places in 0.3 seconds; the others slide
        // outwards by half the layer's width.
        const bool takesPart =
            view == attack.attacker || std::count(attack.targets.begin(), attack.targets.end(), view) > 0;
        view->slide(takesPart
                        ? easeInOut(moveTo(0.3f, get3dPositionByIndex(view->getSide(), view->getIndex())), 2)
                        : moveBy(0.2f, outward(view->getSide(), getContentSize().width / 2)));
    }
}

// Moves to the absolute grid places, which undoes the close-up and the sliding out alike. The
// attacker is not moved here.
void LayerFighter::startMoveInAnimation(const tagSKILL_PARAM& attack) {
    for (UIFighter* view : getFighters())
        if (view != attack.attacker)
            view->slide(moveTo(0.2f, getPositionByIndex(view->getSide(), view->getIndex())));
}

void LayerFighter::onFighterDead(E_SIDE side, int cell) {
    // Clearing the slot makes later lookups pass over the fallen, and a second call does nothing.
    // The cell is not checked here, so it must lie on the grid.
    if (UIFighter* view = std::exchange(mFighters[side][cell], nullptr)) view->setVisible(false);
}

// --- rounds

void LayerFighter::onRoundStart() {
    // Applies the buffs kept from the last onRoundEnd.
    updateBuff(mRoundEnd.buffs);
}

void LayerFighter::onRoundEnd(const RoundParam& round) {
    // Kept as a copy, because the timer below and the next onRoundStart read it after this call
    // has returned.
    mRoundEnd = round;
    schedule("updateOnRoundEnd", [this](float) {
        // Asks again at each tick until both sides are back. The timer is stopped before the
        // effects start, so they start once.
        if (!isAllFighterBack()) return;
        unschedule("updateOnRoundEnd");
        for (E_SIDE side : {SIDE_MINE, SIDE_ENEMY})
            for (const auto& [cell, ticks] : mRoundEnd.harms[side])
                if (UIFighter* view = getFighterByIndex(side, cell)) view->startBuffRoundEffect(ticks);
    });
}

void LayerFighter::updateBuff(const BuffUpdates (&updates)[2]) {
    for (E_SIDE side : {SIDE_MINE, SIDE_ENEMY})
        for (const auto& [cell, update] : updates[side])
            if (UIFighter* view = getFighterByIndex(side, cell)) view->updateBuff(update);
}

// --- the end

void LayerFighter::startWinAnimation(E_SIDE side) {
    for (UIFighter* view : getFighters(side))
        if (view->isAlive()) view->playActionWin();
}

void LayerFighter::removeAllUIBuff() {
    for (UIFighter* view : getFighters())
        view->removeAllUIBuff();
}

// The same handover as in startAssistEntrance, but without timers: the helper still waits off the
// screen and is set straight onto its place.
void LayerFighter::placeAssists(const std::vector<AssistFighterInfo>& joined) {
    for (auto [side, cell] : joined) {
        UIFighter* view = std::exchange(mAssists[side][cell], nullptr);
        if (!view) continue;
        mFighters[side][cell] = view;
        view->setPosition(getPositionByIndex(view->getSide(), cell));
    }
}

// Catches figures whose fighters have died while their slots are still filled.
void LayerFighter::setDeadFighterUnvisible() {
    for (UIFighter* view : getFighters())
        if (!view->isAlive()) view->startActionDead();
}

void LayerFighter::updateAllFighterHpBar() {
    for (UIFighter* view : getFighters())
        view->updateHP(false);
}
