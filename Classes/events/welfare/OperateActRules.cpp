/*
 * Decides whether an activity is open, is listed and has something to claim. Nothing is remembered
 * here: the answers come from the activity passed in, the clock and the models, and change as
 * those do. isOpen judges the time and getState a single task; hasClaimable, sortTasks,
 * isExhibition and isHave build on them. The progress reply must have been taken first, as the
 * opening times and the claims come from it.
 */
#include "events/welfare/OperateActRules.h"

#include <algorithm>
#include <tuple>

#include "core/ClampToInt.h"
#include "core/LocalTimer.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "events/welfare/OperateActModel.h"
#include "hero/HeroModel.h"

namespace {

using Activity = OperateActRules::Activity;

// In seconds, and 64 bits wide so that products with it are too: 24,856 days would already
// overflow an int.
constexpr int64_t kDay = 86400;
constexpr int kPlanVipLevelRow = 10123;
constexpr int kPlanPriceRow = 10124;

// A task's "refTyp".
constexpr int kReachLevel = 5;
constexpr int kReachId = 8;
constexpr int kOwnHero = 9;
// The kinds whose progress is the server's count. For a B activity, a kind that is neither here
// nor kReachLevel is not met, whatever its count.
constexpr int kCounted[] = {1, 4, 7, 10, 11, 12, 13, 14, 17, 18, 19, 21, 22, 23, 24, 26, 28};

bool holds(const auto& numbers, int number) {
    return std::ranges::find(numbers, number) != std::end(numbers);
}

bool isRelative(const Activity& activity) {
    return activity.timeTyp == Activity::kSinceOpening || activity.timeTyp == Activity::kSinceCreation;
}

// A negative end means no end only for the relative kinds; for an absolute one it is merely a
// moment long past.
bool isEndless(const Activity& activity) {
    return isRelative(activity) && activity.endTime < 0;
}

bool hasWindow(const Activity& activity) {
    return isRelative(activity) || activity.timeTyp == Activity::kAbsolute;
}

// For the relative kinds openTime counts days, for the others it is a moment itself. A server
// opened at 1,000,000 with an openTime of 2 gives 1,172,800.
int64_t startOf(const Activity& activity, OperateActRules::Times times) {
    if (!isRelative(activity)) return activity.openTime;
    const int since = activity.timeTyp == Activity::kSinceOpening ? times.serverOpened : times.roleCreated;
    return since + activity.openTime * kDay;
}

// endTime is in seconds either way: a length from the start if relative, else a moment. A start of
// 1,172,800 and 3,600 give 1,176,400. Callers check isEndless first, since a negative length would
// put the end before the start.
int64_t endOf(const Activity& activity, OperateActRules::Times times) {
    return (isRelative(activity) ? startOf(activity, times) : 0) + activity.endTime;
}

int heroLevel() {
    return HeroModel::getInstance()->getMainHeroLevel();
}

bool ownsHero(int templateId) {
    return HeroModel::getInstance()->searchHeroByTemplateId(templateId) != nullptr;
}

int vipLevel() {
    return MainModel::getInstance()->getMainParam().vipLevel;
}

}  // namespace

OperateActRules::Times OperateActRules::getTimes() {
    const OperateActModel* model = OperateActModel::getInstance();
    return {LocalTimer::getInstance()->getCurServerTime(), model->openTime, model->createTime};
}

bool OperateActRules::isOpen(const Activity& activity, bool requireRemain, Times times) {
    // Tests the remainTime stored in the activity, not the clock, so the caller must have filled
    // it in.
    if (requireRemain && activity.remainTime < 1 && !isEndless(activity)) return false;
    // Without a window the parity decides: an odd timeTyp is open, an even one closed.
    if (!hasWindow(activity)) return activity.timeTyp % 2 != 0;

    const int64_t start = startOf(activity, times);
    // Age is measured at the activity's start, not now. A role made on day 10 that needs 7 days is
    // refused if the start is day 15, and does not grow into it later. Below 1 there is no such
    // condition.
    auto isTooYoung = [start](int born, int days) { return days >= 1 && born + days * kDay > start; };
    if (isTooYoung(times.serverOpened, activity.serverTime)) return false;
    if (isTooYoung(times.roleCreated, activity.roleTime)) return false;
    return times.now >= start && (isEndless(activity) || times.now <= endOf(activity, times));
}

// Negative once the end has passed. 0 also stands for no end or no window, so it does not prove
// that the activity is over.
int OperateActRules::getRemainTime(const Activity& activity, Times times) {
    return hasWindow(activity) && !isEndless(activity) ? clampToInt(endOf(activity, times) - times.now) : 0;
}

bool OperateActRules::comonARefType(int refTyp, const Task& task) {
    if (refTyp == kReachLevel) return heroLevel() >= task.amount1;
    return refTyp == kOwnHero && ownsHero(task.amount1);
}

// The level is taken from the hero himself, so it can be met before the server's count follows.
bool OperateActRules::comonBRefType(const Task& task, const COMMONB& progress) {
    if (task.refTyp == kReachLevel) return heroLevel() >= task.amount1;
    return holds(kCounted, task.refTyp) && progress.condition >= task.amount1;
}

bool OperateActRules::comonCRefType(const Task& task, const COMMONC& progress) {
    // Here amount1 is an id to be found in the list, not an amount to reach.
    return task.refTyp == kReachId && holds(progress.condition, task.amount1);
}

// With 3 logins and an amount1 of 5, towards gives 3 of 5 and not met. A type without a case keeps
// TaskState's defaults.
OperateActRules::TaskState OperateActRules::getState(const Activity& activity, const Task& task) {
    OperateActModel* model = OperateActModel::getInstance();
    auto towards = [&](int current) { return TaskState{current, task.amount1, current >= task.amount1}; };
    TaskState state;
    switch (activity.actTyp) {
        case OPERATE_ACT_SEVEN:
            state = towards(model->loginTimes);
            break;
        case OPERATE_ACT_NATION_WELFARE:
            state = towards(model->allBuyCount);
            break;
        case OPERATE_ACT_VIP_GIFT:
            state = towards(vipLevel());
            break;
        case OPERATE_ACT_FINANCIAL:
            state = towards(model->level);
            // The level shows as progress even before the plan is bought, but counts as met only
            // afterwards.
            state.met = state.met && model->buyTyp5;
            break;
        case OPERATE_ACT_COMMON_A_DAILY:
        case OPERATE_ACT_COMMON_A:
            if (task.refTyp == kReachLevel) state = towards(heroLevel());
            // Owning a hero is shown as 0 or 1 of 1, because amount1 is the hero's id and would
            // make no sense as a goal.
            if (task.refTyp == kOwnHero) state = {ownsHero(task.amount1), 1};
            state.met = comonARefType(task.refTyp, task);
            break;
        case OPERATE_ACT_COMMON_B_DAILY:
        case OPERATE_ACT_COMMON_B: {
            const COMMONB* record = model->getCommonB(activity);
            state = towards(task.refTyp == kReachLevel ? heroLevel() : record ? record->condition : 0);
            // Without a record the task is not met, even if the level shown is high enough.
            state.met = record && comonBRefType(task, *record);
            break;
        }
        case OPERATE_ACT_COMMON_C: {
            const COMMONC* record = model->getComon11ById(activity.id);
            // All or nothing: for the id 305 it shows 305 of 305 once the id is listed, and 0 of
            // 305 before.
            state = towards(record && holds(record->condition, task.amount1) ? task.amount1 : 0);
            state.met = record && comonCRefType(task, *record);
            break;
        }
    }
    // An activity without a list of claims leaves both flags at their defaults.
    if (const std::vector<int>* doneIds = model->getDoneIds(activity)) {
        state.claimed = holds(*doneIds, task.id);
        state.claimable = state.met && !state.claimed;
    }
    return state;
}

bool OperateActRules::hasClaimable(const Activity& activity) {
    return std::ranges::any_of(activity.tasks,
                               [&](const Task& task) { return getState(activity, task).claimable; });
}

void OperateActRules::sortTasks(Activity& activity) {
    // False sorts before true, so claimable tasks come first, then unfinished ones, then claimed
    // ones, by id within each group. The tasks are being moved meanwhile, so getState must go on
    // reading only the activity's id and type, not its tasks.
    std::ranges::sort(activity.tasks, {}, [&](const Task& task) {
        const TaskState state = getState(activity, task);
        return std::tuple(!state.claimable, state.claimed, task.id);
    });
}

bool OperateActRules::isExhibition(const Activity& activity, bool requireRemain) {
    const int type = activity.actTyp;
    // The cards are listed before the time is looked at, so their window does not matter.
    if (type == OPERATE_ACT_CARDS) return true;
    if (!isOpen(activity, requireRemain)) return false;
    if (type == OPERATE_ACT_FIGHT_RANK || type == OPERATE_ACT_VIP_GIFT) return true;
    if (type == OPERATE_ACT_SUPER_FRIEND)
        return !activity.tasks.empty() && !ownsHero(activity.tasks.front().amount1);
    // Relies on the order of the enumerators: a new type between these two is listed as well.
    if (type < OPERATE_ACT_SEVEN || type > OPERATE_ACT_COMMON_C) return false;
    // With a disappear of -1 the activity goes once its last task is claimed, and also if it has
    // no tasks.
    return activity.disappear != -1 || std::ranges::any_of(activity.tasks, [&](const Task& task) {
               return !getState(activity, task).claimed;
           });
}

bool OperateActRules::isHave(const Activity& activity) {
    if (!isExhibition(activity, false)) return false;
    if (activity.actTyp != OPERATE_ACT_FINANCIAL) return hasClaimable(activity);
    // Below the plan's VIP level there is no dot; from it on, an unbought plan is enough for one.
    return mayBuyPlan() && (!OperateActModel::getInstance()->buyTyp5 || hasClaimable(activity));
}

bool OperateActRules::mayBuyPlan() {
    return vipLevel() >= DataManager::getInstance()->getSystemNumber(kPlanVipLevelRow);
}

int OperateActRules::getPlanPrice() {
    return DataManager::getInstance()->getSystemNumber(kPlanPriceRow);
}
