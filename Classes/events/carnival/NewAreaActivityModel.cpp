/*
 * Turns the carnival table into a list of tasks once, when the model is built, and lays the
 * server's replies over it. A full reply resets the claim flags, a push and a claim change single
 * tasks, and each of these ends in `notify`, so observers read a finished state. Tasks are matched
 * by id, and an id that the table lacks is skipped. `countDown` changes the running state without
 * telling anyone, so its caller has to look afterwards.
 */
#include "events/carnival/NewAreaActivityModel.h"

#include <algorithm>
#include <tuple>

#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"
#include "events/EventRewards.h"
#include "hero/HeroModel.h"

using Task = NewAreaActivityData;

namespace {

/// The cell is "param;target", or one number.
void readGoal(Task& task, const std::string& cell) {
    // The rewards parser is reused for goals: a lone number ends up in `id`, so "7" sets the
    // target to 7, while "1001;5" gives param 1001 and target 5.
    const ItemCounts numbers = parseEventRewards(cell);
    // An empty cell leaves both param and target at their default of -1.
    if (numbers.empty()) return;
    if (cell.find(';') != std::string::npos) {
        task.param = numbers[0].id;
        task.target = numbers[0].count;
    } else if (task.refTyp == Task::kReached) {
        // Here a lone number says what has to be reached, not how often, so it becomes the param
        // and the target is 1.
        task.param = numbers[0].id;
        task.target = 1;
    } else {
        task.target = numbers[0].id;
    }
}

}  // namespace

void NewAreaActivityModel::initFromLocal() {
    for (const auto& [id, row] : DataManager::getInstance()->getDTNewAreaActivity()->getTableData()) {
        Task& task = tasks.emplace_back();
        task.id = id;
        task.labName = row.getStringData("labName");
        task.labShow = row.getIntData("labShow");
        task.show = row.getIntData("show");
        task.refTyp = row.getIntData("refTyp");
        task.actInfo = row.getStringData("actInfo");
        task.skip = row.getIntData("skip");
        task.items = parseEventRewards(row.getStringData("item"));
        readGoal(task, row.getStringData("amount1"));
        // The hero's level is known on the client, so this progress is right before any reply has
        // come.
        if (task.refTyp == Task::kLevel) task.progress = HeroModel::getInstance()->getMainHeroLevel();
        if (task.refTyp != Task::kPack) continue;
        const EventPrice price = parseEventPrice(row.getStringData("price"));
        task.costPrice = price.usual;
        task.curPrice = price.charged;
        // Until a reply counts the purchases, all of them are taken to be left.
        task.limit = task.remain = row.getIntData("amount2");
    }
}

void NewAreaActivityModel::initFromSvr(const Json::Value& data) {
    isLoaded = true;
    countdown = json::getInt(data, "countdown");
    closeDate = json::getInt(data, "closeDate");
    curday = json::getInt(data, "curday");
    // Day 8 is treated as day 7, which keeps `curday` within the days that have tasks.
    if (curday == kDays + 1) curday = kDays;  // a day more, to claim what is left

    for (Task& task : tasks) {
        // Flags of an earlier reply must go, as the lists below only ever name tasks that are set.
        task.canGet = task.isGet = false;
        if (task.refTyp == Task::kDay) task.progress = curday;
    }
    for (const Json::Value& entry : json::getArray(data, "doinList"))
        if (Task* task = findTask(json::getInt(entry, "id"))) task->progress = json::getInt(entry, "amount");
    // The claimed list comes second, so a task named in both lists ends as claimed and no longer
    // claimable.
    for (bool claimed : {false, true}) {
        for (const Json::Value& id : json::getArray(data, claimed ? "finish3List" : "active3List")) {
            Task* task = findTask(json::toInt(id));
            if (!task) continue;
            task->canGet = !claimed;
            task->isGet = claimed;
            task->progress = task->target;
        }
    }
    for (const Json::Value& entry : json::getArray(data, "buycount")) {
        Task* pack = findTask(json::getInt(entry, "id"));
        if (!pack) continue;
        // Subtracted in 64 bits, then clamped: a limit of 3 with 1 bought leaves 2.
        pack->remain = clampToInt(int64_t{pack->limit} - json::getInt(entry, "count"));
        // Reads `isGet`, so this loop has to follow the one over the claimed list.
        pack->canGet = !pack->isGet && pack->remain > 0;
    }
    // Comes after the lists, which set progress to the target: with target 30 and a hero of level
    // 34, 34 is what remains.
    for (Task& task : tasks)
        if (task.refTyp == Task::kLevel) task.progress = HeroModel::getInstance()->getMainHeroLevel();

    actStates = curday != 0 && countdown >= 1;
    if (actStates) isFristLoad = false;
    // So that the city's button goes at the end, too.
    LocalTimer* clock = LocalTimer::getInstance();
    // Taken off the clock before its time changes, and put back only if the carnival runs and its
    // close still lies ahead.
    clock->removeTimeStampListener(this);
    timeStamp = closeDate;
    if (actStates && closeDate > clock->getCurServerTime()) clock->addTimeStampListener(this);
    notify(kStateChanged);
}

void NewAreaActivityModel::updateFromSvr(const Json::Value& taskList) {
    for (const Json::Value& id : json::toArray(taskList)) {
        Task* task = findTask(json::toInt(id));
        if (!task) continue;
        task->canGet = true;
        // The push brings ids alone; a progress already beyond the target is kept.
        task->progress = std::max(task->progress, task->target);
    }
    notify(kPush);
}

void NewAreaActivityModel::setClaimed(int taskId, int purchasesLeft) {
    if (Task* task = findTask(taskId)) {
        task->canGet = false;
        task->isGet = true;
        task->remain = purchasesLeft;
    }
    notify(kReward);
}

void NewAreaActivityModel::timeOut() {
    actStates = false;
    notify(kStateChanged);
}

void NewAreaActivityModel::countDown(int seconds) {
    countdown = clampToInt(int64_t{countdown} - seconds);
    if (countdown < 1) actStates = false;
}

bool NewAreaActivityModel::isHaveCanGetReward(int day, int tab) const {
    return std::ranges::any_of(tasks, [&](const Task& task) {
        return isClaimable(task) && (day == 0 || task.show == day) && (tab == 0 || task.labShow == tab);
    });
}

std::vector<Task> NewAreaActivityModel::getTasks(int day, int tab) const {
    std::vector<Task> found;
    for (const Task& task : tasks)
        if (task.show == day && task.labShow == tab) found.push_back(task);
    // Ranks are 0 for claimable, 2 for claimed and 1 for the rest: claimed 3, open 4 and claimable
    // 5 come out as 5, 4, 3. A task of a day still to come ranks 1 even if `canGet` is set.
    std::ranges::sort(found, {}, [this](const Task& task) {
        return std::tuple(isClaimable(task) ? 0 : task.isGet ? 2 : 1, task.id);
    });
    return found;
}

const Task* NewAreaActivityModel::getFirstTask(int day, int tab) const {
    auto found = std::ranges::find_if(
        tasks, [&](const Task& task) { return task.show == day && task.labShow == tab; });
    return found == tasks.end() ? nullptr : &*found;
}

// The pointer stays good because `tasks` only grows while the model is being constructed.
Task* NewAreaActivityModel::findTask(int id) {
    auto found = std::ranges::find(tasks, id, &Task::id);
    return found == tasks.end() ? nullptr : &*found;
}
