/// The popup of those who manage the guild: the terms of joining, the applicants, and disbanding it.
#pragma once

#include "core/Observer.h"
#include "social/guild/GuildRecords.h"
#include "ui/kit/PopupLayer.h"
#include "ui/kit/TabRow.h"

class CustomScrollBar;
class LazyList;

class MyGroupSetLayer : public PopupLayer, public Observer {
public:
    static MyGroupSetLayer* create() { return engine::create<MyGroupSetLayer>(); }
    bool init() override;
    void updateSelf(void* param) override;

private:
    enum Tab { kSettings, kApplicants };

    bool setAddOrSubtract(bool up);  ///< false at the bound
    void setJoinLimitCheckBox(int type);
    void showApplicants();
    void fillApplicant(engine::Widget* row, int index);
    void answer(int applicantId, bool allow);
    void close();

    TabRow mTabs;
    int mNextTab = kApplicants;  ///< when the guild comes
    LazyList* mApplicants = nullptr;
    CustomScrollBar* mScrollBar = nullptr;
    JoinLimit mLimit;  ///< as edited
    int mLowestLevel = 0;
    int mHighestLevel = 0;
    bool mUnchanged = true;
};
