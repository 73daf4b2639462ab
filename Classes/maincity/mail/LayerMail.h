/// The mail window: the list of the player's mails, or one of them opened.
#pragma once

#include "core/Observer.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/PopupLayer.h"

class LazyList;

class LayerMail : public PopupLayer, public Observer, public HasPlaces {
public:
    static LayerMail* create() { return engine::create<LayerMail>(); }
    bool init() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override { return {mMailId}; }
    void goTo(const std::vector<int>& place) override { openMail(place[0], false); }

private:
    void showView(bool list);
    void updateMail();
    void setItemByIdx(engine::Widget* row, int index);
    void openMail(int mailId, bool withAction);
    static void showPopReward();

    void onBtnReturn();
    void onBtnGetReward();
    void onBtnDelete();
    static void onBtnGetRewardNow();
    static void onBtnDeleteNow();

    LazyList* mList = nullptr;
    int mMailId = 0;  ///< the one that is open; 0: the list is
};
