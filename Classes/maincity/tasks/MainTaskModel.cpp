#include "maincity/tasks/MainTaskModel.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"

MainTaskModel::MainTaskModel() {
    initFromLocal();
    LocalTimer::getInstance()->addHourListener(this);
}

void MainTaskModel::initFromLocal() {
    const bool monthCard = MainModel::getInstance()->getMonthCardIsOpen();
    for (auto& [id, row] : DataManager::getInstance()->getDTTask()->getTableData()) {
        const int kind = row.getIntData("refTyp");
        if (!monthCard && (kind == TASK_MONTH_CARD || kind == TASK_MONTH_CARD_2)) continue;
        engine::Own<MainTaskParam> task = MainTaskParam::create();
        task->initFromLocal(row);
        mTasks.push_back(std::move(task));
    }
}

// --- what the server says

void MainTaskModel::setState(const Json::Value& taskIds, TASK_STATE state) {
    for (auto& id : json::toArray(taskIds)) {
        MainTaskParam* task = searchTaskParam(json::toInt(id));
        if (!task) continue;
        task->state = state;
        task->progress = task->amount1;
    }
}

void MainTaskModel::initFromSvr(const Json::Value& data) {
    setState(json::get(data, "finishList"), TASK_CLAIMED);
    setState(json::get(data, "activeList"), TASK_CLAIMABLE);
    for (auto& entry : json::getArray(data, "doinList")) {
        MainTaskParam* task = searchTaskParam(json::getInt(entry, "id"));
        if (!task) continue;
        task->progress = json::getInt(entry, "amount");
        task->state = TASK_UNDER_WAY;
    }
    const int vipLevel = std::max(1, MainModel::getInstance()->getMainParam().vipLevel);
    RowData* vip = DataManager::getInstance()->searchVipDescriptionById(vipLevel);
    for (MainTaskParam* task : mTasks)
        if (task->refTyp == TASK_VIP) task->initTaskRewardData(vip ? vip->getStringData("taskitem") : "");
    notify(TASK_LIST_LOADED);
}

void MainTaskModel::updateFromSvr(const Json::Value& taskList) {
    setState(taskList, TASK_CLAIMABLE);
    notify(TASK_LIST_CHANGED);
}

void MainTaskModel::doneTask(int taskId) {
    MainTaskParam* task = searchTaskParam(taskId);
    if (!task) return;
    task->state = TASK_CLAIMED;
    notify(TASK_DONE, task);
}

// --- what the player sees

MainTaskParam* MainTaskModel::searchTaskParam(int id) const {
    auto task = std::find_if(mTasks.begin(), mTasks.end(),
                             [id](const MainTaskParam* candidate) { return candidate->id == id; });
    return task != mTasks.end() ? task->get() : nullptr;
}

bool MainTaskModel::isAvailable(const MainTaskParam& task) const {
    const MainTaskParam* before = searchTaskParam(task.exId);
    return (!before || !before->isUndoneTask()) &&
           HeroModel::getInstance()->getMainHeroLevel() >= task.avLevel;
}

std::vector<MainTaskParam*> MainTaskModel::getTaskList(TASK_TYPE type) const {
    std::vector<MainTaskParam*> list;
    for (MainTaskParam* task : mTasks)
        if (task->missTyp == type && task->isUndoneTask() && isAvailable(*task) && task->isReachShowTime())
            list.push_back(task);
    std::stable_sort(list.begin(), list.end(), [](const MainTaskParam* a, const MainTaskParam* b) {
        return std::tuple(-a->state, a->disPlay) < std::tuple(-b->state, b->disPlay);
    });
    return list;
}

bool MainTaskModel::hasActivedTask(TASK_TYPE type) const {
    return std::any_of(mTasks.begin(), mTasks.end(), [&](const MainTaskParam* task) {
        return (type == TASK_ANY || task->missTyp == type) && task->isActivedTask() && isAvailable(*task);
    });
}

void MainTaskModel::hourTick(int) {
    const LocalTimer* clock = LocalTimer::getInstance();
    for (MainTaskParam* task : TaskList(mTasks)) {
        if (!task->isGetPowerTask()) continue;
        const bool begun = clock->isTimeOut(task->amount1), over = clock->isTimeOut(task->amount2);
        const bool announced = !begun && clock->isTimeOut(task->avTime);
        const TASK_STATE state = begun && !over ? TASK_CLAIMABLE : TASK_UNDER_WAY;
        const bool changes = !announced && task->state != TASK_CLAIMED && task->state != state;
        if (changes) task->state = state;
        // An announced one only comes into sight.
        if (changes || announced) notify(TASK_LIST_CHANGED);
    }
}
