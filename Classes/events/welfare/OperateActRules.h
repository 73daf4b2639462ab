/// When an activity of the welfare hall is open, listed and worth a red dot, and where its tasks stand.
#pragma once

#include "events/welfare/OperateActTypes.h"

class OperateActRules {
public:
    using Activity = OPERATE_ACT_SORT_ITEM;
    using Task = OPERATE_ACT_INFO_ITEM;

    /// What the windows are measured by, in the server's seconds.
    struct Times {
        int now, serverOpened, roleCreated;
    };
    static Times getTimes();

    /// Both bounds belong to a window. With `requireRemain`, one that has an end needs a `remainTime` too.
    static bool isOpen(const Activity& activity, bool requireRemain, Times times = getTimes());
    /// Seconds until its end: 0 when it has none, below 0 after it.
    static int getRemainTime(const Activity& activity, Times times = getTimes());

    // Whether a common task's condition is met, claimed or not.
    static bool comonARefType(int refTyp, const Task& task);
    static bool comonBRefType(const Task& task, const COMMONB& progress);
    static bool comonCRefType(const Task& task, const COMMONC& progress);

    struct TaskState {
        int current = 0, target = 0;  ///< for the eye; `met` decides
        bool met = false;
        bool claimed = false;
        bool claimable = false;  ///< never without the activity's record
    };
    static TaskState getState(const Activity& activity, const Task& task);
    static bool hasClaimable(const Activity& activity);
    /// The claimable ones, those not reached, the claimed ones; each by their ids.
    static void sortTasks(Activity& activity);

    /// Whether the hall offers its panel; false for a type that has none.
    static bool isExhibition(const Activity& activity, bool requireRemain);
    /// The red dot of its entry in the hall.
    static bool isHave(const Activity& activity);

    static bool mayBuyPlan();  ///< by his VIP level
    static int getPlanPrice();
};
