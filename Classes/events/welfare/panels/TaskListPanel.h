/// A list of tasks to claim: the seven days of logging in, the nation's welfare, and all common activities.
#pragma once

#include "events/welfare/panels/WelfarePanel.h"

class LazyList;

class TaskListPanel : public WelfarePanel {
public:
    TaskListPanel(engine::Widget* root, const std::string& listName);

    void redraw() override;
    void showTime(int secondsLeft) override;

private:
    void arrange(OPERATE_ACT_SORT_ITEM& activity) override;
    void setCellContent(engine::Widget* row, const OPERATE_ACT_INFO_ITEM& task) const;
    std::string describe(const OPERATE_ACT_INFO_ITEM& task) const;

    LazyList* mList;
};
