/// The artifact window: the list, the stage, and beside them the conditions or the refining of the chosen one.
#pragma once

#include <vector>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "item/artifact/ArtifactController.h"
#include "item/artifact/ArtifactStage.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

class ArtifactLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    static ArtifactLayer* create() { return engine::create<ArtifactLayer>(); }
    bool init() override;
    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override { return {mSelectedOrder, mForGold}; }
    void goTo(const std::vector<int>& place) override;

private:
    void initList();
    void playEnterAni();

    void updateUI();
    void updateListState();
    void updateMainPanel();
    void updateActiveStates(const ArtifactParam& artifact);
    void updateRefineData(const ArtifactParam& artifact);
    void updateRefineStates(const ArtifactParam& artifact);

    void select(int order);
    void activate();
    void setRefineMode(bool forGold);
    bool isCanRefine();
    void refine(int times);
    void cancel();
    void save();
    /// Makes the chosen artifact the one that the next reply is about, and gives the server's name for it.
    int addressSelected() const;

    ArtifactStage mStage;
    TabRow mList;
    engine::Widget* mRoot = nullptr;
    std::vector<engine::Widget*> mListItems;
    std::vector<engine::Widget*> mConditionRows;
    int mSelectedOrder = 1;
    bool mForGold = false;
};
