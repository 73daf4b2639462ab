/// The window of the player's own guild: who it is, and its members, events, buildings and activities.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "social/guild/GuildRecords.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

class EmblemChooser;
class LazyList;

class MyGroupLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    bool init() override;
    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    enum Tabs { kMembers, kEvents, kBuildings, kActivities };

    void updateCommonUI();
    void updateHeadIcon();
    void chooseEmblem();
    void quit();
    void onPush();
    void doExitFromGroup(const std::string& reason);
    /// On the next frame, and only one at a time: a reply may come twice.
    void openPopup(const std::function<engine::Node*()>& create);

    void switchTabsType(int tab);
    void setCellContent(engine::Widget* row, int index);
    void updateNoticeUI();
    void updateEventListUI();
    void updateBuildingUI();
    void updateActivityUI();
    void setActivityFlag();

    engine::Widget* mRoot = nullptr;
    TabRow mTabs;
    LazyList* mMembers = nullptr;
    engine::Weak<engine::Widget> mEnterButton;
    engine::Weak<engine::Node> mPopup;
    engine::Weak<EmblemChooser> mChooser;
    // Where the player stood, for when the guild has come.
    BuildType mAwaitedBuilding = kBuildNone;
    bool mAwaitsDraw = false;
    int mAwaitedScroll = 0;  ///< of the members
};
