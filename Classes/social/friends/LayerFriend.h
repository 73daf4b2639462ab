/// The friends window: friends and their gifts, players to add, and those who ask to be added.
#pragma once

#include "core/Observer.h"
#include "social/friends/FriendModel.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/PopupLayer.h"
#include "ui/kit/TabRow.h"

class LazyList;
namespace engine {
class TextBox;
}

class LayerFriend : public PopupLayer, public Observer, public HasPlaces {
public:
    static LayerFriend* create() { return engine::create<LayerFriend>(); }
    bool init() override;

    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override { return {mTabs.getSelected()}; }
    void goTo(const std::vector<int>& place) override { mTabs.select(place[0]); }

private:
    enum Tab { kMyFriends, kAddFriend, kRequests };

    void initMyFriends();
    void initAddFriend();
    void initRequests();
    void swichFriendState(int tab);
    void showDots();
    void close();

    void updateMyFriend();
    void fillFriend(engine::Widget* row, const FRIEND_INFO& info);
    void showPlayer(const FriendCard& player);

    void showCandidates(FriendModel::AddSource source);
    void updateAddFriend();
    void search();

    void updateApplyFriend();

    TabRow mTabs;
    LazyList* mFriendList = nullptr;
    LazyList* mAddList = nullptr;
    LazyList* mRequestList = nullptr;
    engine::TextBox* mInput = nullptr;
    int mShownPlayer = 0;  ///< whose card was opened last
    bool mAwaitsFirstList = true;
};
