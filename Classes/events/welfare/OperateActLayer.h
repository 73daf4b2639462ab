/// The welfare hall: the list of activities on the left, and the chosen one's panel on the right.
#pragma once

#include <map>
#include <memory>

#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "events/welfare/panels/ChoiceList.h"
#include "events/welfare/panels/WelfarePanel.h"
#include "ui/kit/AccountView.h"

class OperateActLayer : public engine::Layer, public Observer, public TimeLocalListener, public HasPlaces {
public:
    static OperateActLayer* create() { return engine::create<OperateActLayer>(); }

    bool init() override;
    void onEnter() override;
    void updateSelf(void* param) override;
    void timeTick(int seconds) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    using Activity = OPERATE_ACT_SORT_ITEM;

    void initPanels(engine::Widget* root);
    WelfarePanel* getPanel(int type) const;         ///< null for a type that has none
    Activity* getAllOperatActivtyItemById(int id);  ///< null when it is gone
    Activity* getAllOperatActivtyItemByTaskId(int taskId);
    Activity* searchActivyByType(int type);
    /// The one that is shown, if it is of that type: there may be several.
    Activity* getBoughtIn(int type);

    // Replies.
    void takeActivities();
    void takeProgress();
    void takeClaim();
    void showChange(Activity* activity);

    void setOperatListEndTime();
    /// Makes the list anew, and opens its first activity, or the one that he comes for.
    void reSetOperate(bool requireRemain);
    void setAllPnlIn();
    void choose(int activityId);
    void closeAllPanel();
    void setOperateTishi();  ///< the list's red dots

    std::vector<Activity> showList;  ///< the tables' and the server's, listed or not
    std::vector<int> mListedIds;
    int mFirstId = 0;              ///< the activity to open first; 0: whichever is
    bool friendDotAllowed = true;  ///< until he has looked at the super friend

    engine::Widget* mListFrame = nullptr;
    engine::ScrollView* mListView = nullptr;
    ChoiceList mEntries;
    std::map<int, std::unique_ptr<WelfarePanel>> mPanels;
    WelfarePanel* mShown = nullptr;
};
