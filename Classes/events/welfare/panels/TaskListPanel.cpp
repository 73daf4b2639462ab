/*
 * Shows an activity's tasks as rows with progress, rewards and a claim button, for several
 * activity types that differ in heading, time labels and description. arrange sorts the panel's
 * own copy of the tasks once per fill, and redraw only refreshes counts and rows, so a row doesn't
 * jump away when its task is claimed. The rows are filled through setCellContent, which asks
 * OperateActRules for each task's state. A claim is only sent from here; its result shows at a
 * later redraw.
 */
#include "events/welfare/panels/TaskListPanel.h"

#include "Utils/StringFormat.h"
#include "events/EventWidgets.h"
#include "events/welfare/OperateActController.h"
#include "events/welfare/OperateActModel.h"
#include "events/welfare/OperateActRules.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/text/LongText.h"

using namespace engine;

namespace {

constexpr int kRewardPlaces = 4;

bool isDaily(int type) {
    return type == OPERATE_ACT_COMMON_A_DAILY || type == OPERATE_ACT_COMMON_B_DAILY;
}

}  // namespace

TaskListPanel::TaskListPanel(Widget* root, const std::string& listName) : WelfarePanel(root) {
    Widget* frame = root->need(listName);
    Widget* pattern = LayoutReader::need("Image/UIProActivity/UIItem.ExportJson");
    // A cell takes the frame's full width and the pattern's own height, which makes the list a
    // single column.
    const Grid grid{{frame->getContentSize().width, pattern->getContentSize().height}};
    mList = LazyList::createIn(frame, grid, pattern, [this](Widget* row, int index) {
        // The list may still have the length of the activity before.
        if (index < std::ssize(getActivity().tasks)) setCellContent(row, getActivity().tasks[index]);
    });
    CustomScrollBar::addTo(mList);
}

void TaskListPanel::arrange(OPERATE_ACT_SORT_ITEM& activity) {
    OperateActRules::sortTasks(activity);
    mList->stopScrolling();
    // This runs before redraw sets the new count. If 10 rows were shown and the new activity has 4
    // tasks, a request for rows 4 to 9 is dropped by the check in the constructor's callback.
    mList->jumpToTop();
    // The other types end here, so their layouts need no title, description or time labels.
    if (!isCommonActivity(activity.actTyp)) return;

    setPicture(getRoot(), "title", getTitlePicture(activity.res));
    setLongText(getRoot(), "Lab_Tips", activity.tips2);
    // An end below 0 means that there is none, and both pairs of time labels are hidden. Otherwise
    // a daily type shows pair A and the remaining common types pair B, the same split by which
    // showTime picks its label.
    const bool ends = activity.endTime >= 0, daily = isDaily(activity.actTyp);
    for (const char* name : {"Img_TimeA", "Lab_TimeA"})
        setShown(getRoot(), name, ends && daily);
    for (const char* name : {"Img_TimeB", "Lab_TimeB"})
        setShown(getRoot(), name, ends && !daily);
}

void TaskListPanel::redraw() {
    const OperateActModel* model = OperateActModel::getInstance();
    const int type = getActivity().actTyp;
    if (type == OPERATE_ACT_SEVEN) setText(getRoot(), "Lab_Count", format("%d天", model->loginTimes));
    if (type == OPERATE_ACT_NATION_WELFARE) setText(getRoot(), "Lab_Count", model->allBuyCount);
    mList->setCount(getActivity().tasks.size());
}

void TaskListPanel::showTime(int secondsLeft) {
    // Only the common types have a label for the time; the guard keeps the lookups below from
    // running on the other layouts.
    if (!isCommonActivity(getActivity().actTyp)) return;
    const std::string time = StringFormat::convertSecToFormatTime(secondsLeft);
    if (isDaily(getActivity().actTyp))
        setText(getRoot(), "Lab_TimeA", time + "(每日5点重置）");
    else
        setText(getRoot(), "Lab_TimeB", time);
}

std::string TaskListPanel::describe(const OPERATE_ACT_INFO_ITEM& task) const {
    if (getActivity().actTyp == OPERATE_ACT_SEVEN) return format("累计登录%d天", task.amount1);
    if (getActivity().actTyp == OPERATE_ACT_NATION_WELFARE) return format("购买人数达到%d", task.amount1);
    return task.actInfo;
}

void TaskListPanel::setCellContent(Widget* row, const OPERATE_ACT_INFO_ITEM& task) const {
    const auto state = OperateActRules::getState(getActivity(), task);
    // Both flags are needed: a task recorded as claimed whose condition isn't met now still shows
    // its progress rather than the claimed mark.
    const bool done = state.met && state.claimed;
    setText(row, "Lab_Tips", describe(task));
    auto* progress = row->need<Text>("Lab_Tips_0");
    showEventProgress(progress, state.current, state.target);
    progress->setVisible(!done);
    putItemsInPlaces(row, "Pnl_item", kRewardPlaces, task.reward);

    setShown(row, "getEd", done);
    Widget* claim = row->need("Btn_Get");
    // Bound anew on each call, as the row may have shown another task before; the id is copied so
    // that the button doesn't depend on the task's reference.
    bindButton(claim, [id = task.id] { OperateActController::getInstance()->getOprateActtask(id); });
    // Not met: the button is visible but unusable. Claimable: visible and usable. Met but not
    // claimable: hidden, whether or not the claimed mark takes its place.
    claim->setVisible(!state.met || state.claimable);
    setUsable(claim, state.claimable);
}
