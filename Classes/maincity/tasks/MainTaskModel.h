/// The player's achievements and daily tasks: which he sees, and which he can claim.
#pragma once

#include <json/value.h>

#include <vector>

#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "maincity/tasks/MainTaskParam.h"

enum TASK_EVENT_TYPE : int {
    TASK_LIST_LOADED = 5236,
    TASK_LIST_CHANGED = 5237,  ///< something can be claimed now, or the clock has moved a stamina task
    TASK_DONE = 5238,          ///< claimed (data: the MainTaskParam)
};

/// Events: TASK_EVENT_TYPE.
class MainTaskModel : public Singleton<MainTaskModel>, public HourListener, public Observable {
public:
    using TaskList = std::vector<engine::Own<MainTaskParam>>;

    /// The first use reads the tasks, without those of a month card that isn't sold.
    virtual ~MainTaskModel() = default;

    /// The task list's reply, the push of tasks that can be claimed, and one that was claimed.
    void initFromSvr(const Json::Value& data);
    void updateFromSvr(const Json::Value& taskList);
    void doneTask(int taskId);

    const TaskList& getTaskList() const { return mTasks; }
    /// What the player sees, the claimable ones first.
    std::vector<MainTaskParam*> getTaskList(TASK_TYPE type) const;
    bool hasActivedTask(TASK_TYPE type) const;
    MainTaskParam* searchTaskParam(int id) const;

    void hourTick(int hour) override;

private:
    friend class Singleton<MainTaskModel>;
    MainTaskModel();
    void initFromLocal();
    void setState(const Json::Value& taskIds, TASK_STATE state);
    bool isAvailable(const MainTaskParam& task) const;

    TaskList mTasks;
};
