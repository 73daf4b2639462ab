/// The backpack's window: the items under four tabs, and beside them the chosen one, to be used or sold.
#pragma once

#include "core/Observer.h"
#include "item/backpack/ToolCells.h"
#include "item/backpack/ToolController.h"
#include "ui/boxes/ModalLayer.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

class LazyList;
class QuantitySlideBar;
class RowData;
struct tagTOOL_INFO;

class LayerTool : public ModalLayer, public Observer, public HasPlaces {
public:
    static LayerTool* create() { return engine::create<LayerTool>(); }
    bool init() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    /// The popup that asks how many.
    struct Question {
        engine::Widget* panel = nullptr;
        QuantitySlideBar* slider = nullptr;
    };

    /// Lists the tab's items from the top, and chooses the first.
    void ShowToolData(bool slide);
    void showCell(engine::Widget* holder, int index);
    void select(int index, bool slide);
    /// Lists the tab's items anew, and chooses this icon; false when it has gone.
    bool selectAgain(const ToolCell& cell);
    /// Null when nothing is chosen, or it isn't held any more.
    RowData* findChosenRow() const;
    void ShowDetail(bool slide);
    void showItem(const RowData& row);
    void showEquipment(const tagTOOL_INFO& tool);
    void showButtons(bool usable, bool sellable);
    void outShowDetail(bool in);

    Question initQuestion(const char* name, void (ToolController::*send)(int, int));
    void ask(const Question& question);
    void onBtnSell();
    void onBtnUse();
    void onRecvUseToolData(int amount);
    void onRecvSellToolsData(int amount);
    void showBoxInfo();

    engine::Widget* mRoot = nullptr;
    TabRow mTabs;
    LazyList* mGrid = nullptr;
    Question mSell, mUse;
    std::vector<ToolCell> mCells;
    ToolCell mChosen;  ///< its id is 0 when there is none
    ToolCell mSold;    ///< the one that was chosen when the last sale was asked for
};
