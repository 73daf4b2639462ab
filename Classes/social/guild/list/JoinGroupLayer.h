/// The screen of a player without a guild: pages of guilds to apply to, the search, and founding one.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "social/guild/list/JoinGroupController.h"
#include "ui/kit/AccountView.h"

namespace engine {
class Widget;
}

class JoinGroupLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    void askForAll();
    void askForPage(SEARCH_TYPE kind, int page, int guildId = 0);
    void addGroupList();
    engine::Widget* createRow(const GROUP_INFO& guild);
    void apply(const GROUP_INFO& guild);
    void withdraw(const GROUP_INFO& guild);
    void onApplied(bool waits);
    void setApplyCancleNodeState(bool pending);

    engine::Widget* openDialog(const std::string& panel, const std::string& board);
    void openFounding();
    void chooseEmblem();
    void setCreateGroupFlag(int emblemId);
    void found();
    void search();

    engine::Widget* mRoot = nullptr;
    SEARCH_TYPE mKind = kSearchAll;
    int mPage = 1;
    int mGuildId = 0;  ///< the one that was searched
    int mEmblem = 1;
    GROUP_INFO mSelected;  ///< applied to or withdrawn from: the page may be another when the reply comes
};
