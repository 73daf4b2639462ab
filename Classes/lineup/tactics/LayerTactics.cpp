/*
 * Runs the tactics screen: tabs for the rows and the tactics, and one upper panel that
 * RowUpgradePanel and RefinePanel share. Selecting a tab calls into one of these two views, so
 * init creates both before it binds the tabs. What is shown comes from ModelTactics, which the
 * screen observes: updateSelf hands an event to the view that it concerns, then redraws the header
 * and the list. Before the first list has come the model gives null for rows and tactics, so the
 * tabs are gated and the redraw stops early.
 */
#include "lineup/tactics/LayerTactics.h"

#include "guide/GuideManager.h"
#include "lineup/formation/FormationModel.h"
#include "lineup/tactics/ModelTactics.h"
#include "lineup/tactics/TacticsController.h"
#include "lineup/tactics/TacticsEffects.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

constexpr const char* kRowNames[kRowCount] = {"Front", "Middle", "Back"};
constexpr float kItemSpacing = 125;
constexpr float kSlide = 450;

ModelTactics& model() {
    return *ModelTactics::getInstance();
}

}  // namespace

bool LayerTactics::init(bool popOnClose) {
    if (!Layer::init()) return false;
    mRoot = loadLayout(this, "Image/UiZhenFa/UiZhenFa.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_TACTICS, [popOnClose] { ScreenScene::goBack(popOnClose); });
    bindButton(mRoot->need("Button_lueduo"), [] {
        if (GuideManager::getInstance()->isFunctionOpen(FUNCTION_PLUNDER, true)) Screens::pushRob();
    });
    mRowView.emplace(this, mRoot->need("Pnl_Up"));
    mRefineView.emplace(mRoot->need("Pnl_Up"));
    initMainTacticsUI();

    slideIn(mRoot->need("Pnl_ZhenFa"), {-kSlide, 0}, 0.5f);
    // If the list has not come yet, the gate is still closed and the TACTICS_LIST event makes the
    // first selection instead.
    mTabs.select(ROW_FRONT);
    updateTacticsDataList();
    model().addObserver(this);
    return true;
}

// Tabs are numbered in the order in which they are pushed: 0 to 2 are the rows, 3 to 9 the
// tactics. switchRowAndRefineView relies on this.
void LayerTactics::initMainTacticsUI() {
    std::vector<TabRow::Tab> tabs;
    for (const char* row : kRowNames)
        tabs.push_back({format("Btn_%s", row), "Img_rowLayer"});

    auto* list = mRoot->need<ScrollView>("ScrollView_List");
    // Seven items of 125 and a margin of 2 make a width of 877.
    list->setInnerContainerSize({kItemSpacing * kTacticsCount + 2, list->getContentSize().height});
    const Own<Widget> pattern = takePattern(mRoot, "Pnl_item");
    for (int i = 0; i < kTacticsCount; ++i) {
        Widget* panel = mItems[i].panel = pattern->clone();
        panel->setPosition(kItemSpacing * static_cast<float>(i), 0);
        list->addChild(panel, 0, format("Pnl_item%d", i + 1));
        tabs.push_back({format("Btn_zhen%d", i + 1), "Img_refineLayer"});
        // The clones share one button name, so each gets its tab's own name before the tabs are
        // bound by name.
        panel->need("Btn_zhen")->setName(tabs.back().name);
    }
    mTabs.bind(mRoot, tabs, [this](int tab) { switchRowAndRefineView(tab); });
    mTabs.setGate([](int) { return model().isInittedFromSvr(); });
}

void LayerTactics::onEnter() {
    askServer(this, [this] {
        if (model().isInittedFromSvr())
            mRefineView->updateDataRefineView();  // the player may bring material from where he has been
        else
            TacticsController::getInstance()->sendGetTacticsListMsg();
    });
}

// Tab 1 is the middle row; tab 5 is 5 - 3 = 2, the third tactics.
void LayerTactics::switchRowAndRefineView(int tab) {
    if (tab < kRowCount)
        mRowView->show(static_cast<eRowType>(tab));
    else
        mRefineView->show(tab - kRowCount);
    slideIn(mRoot->need("Pnl_Up"), {kSlide, 0}, 0.5f);
}

void LayerTactics::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case TACTICS_LIST:
            if (mTabs.getSelected() >= 0) {  // asked for again
                mRowView->refresh();
                mRefineView->updateDataRefineView();
                break;
            }
            mTabs.select(ROW_FRONT);
            mRowView->show(ROW_FRONT);
            break;
        case TACTICS_USE:
            mRefineView->updateDataRefineView();
            break;
        case TACTICS_UPGRADE_ROW:
            mRowView->onUpgraded();
            // Has to run before the list is redrawn below: showItem would record the new tactics
            // as active, and its effect would not start.
            updateNewActivedTactics();
            break;
        case TACTICS_UPGRADE:
            mRefineView->onRefined();
            break;
        default:
            return;
    }
    updateTacticsDataList();
}

// The team's figure comes from another model, so it is written even while the tactics are still
// unloaded.
void LayerTactics::updateTacticsDataList() {
    setText(mRoot, "Lab_Fc", FormationModel::getInstance()->getFcTeam());
    if (!model().isInittedFromSvr()) return;
    updateHeader();
    for (int i = 0; i < kTacticsCount; ++i)
        showItem(i);
}

void LayerTactics::updateHeader() {
    const tacticsData& used = *model().getCurUsingTacticsData();
    setText(mRoot, "Lab_Count",
            model().isUsedTactics() ? writeBonus(used, used.attrValue) : "当前无使用阵法");
    for (eRowType row : {ROW_FRONT, ROW_MIDDLE, ROW_BACK})
        setText(mRoot, format("Lab_%s_Level", kRowNames[row]),
                format("%d级", model().getCurRowData(row)->level));
}

// Besides drawing, it records in `actived` which look the item has; updateNewActivedTactics
// compares the model with that. The flag of the tactics in use is set even while the effect plays,
// but the rest waits for its end.
void LayerTactics::showItem(int index) {
    tactics_List& item = mItems[index];
    const tacticsData& tactics = *model().findTactics(index);
    setShown(item.panel, "Img_flag", tactics.inUse);
    if (item.activating) return;

    item.actived = tactics.actived;
    if (UIToolHeader* icon = putIcon(item.panel->need("Pnl_Icon"), UIToolHeader::create(tactics.resId)))
        icon->setOpacity(tactics.actived ? 255 : 200);
    auto* level = item.panel->need<Text>("Lab_ZhenLv");
    level->setString(tactics.actived ? writeGrade(tactics) : format("%d级激活", tactics.getLimitLevel()));
    level->setTextColor(tactics.actived ? Rgb{255, 252, 34} : Rgb{146, 122, 112});
    level->setOutline(tactics.actived ? Rgb{121, 3, 3} : Rgb{33, 2, 2}, 2);
}

// Starts the effect for items that the model calls active and the screen still shows as inactive.
// `activating` keeps a second event from starting it again.
void LayerTactics::updateNewActivedTactics() {
    for (int i = 0; i < kTacticsCount; ++i) {
        tactics_List& item = mItems[i];
        const tacticsData* tactics = model().findTactics(i);
        if (!tactics || !tactics->actived || item.actived || item.activating) continue;
        item.activating = true;
        startNewTacActiviedAni(mRoot->need("Img_nameListTitle"), item.panel, [this, i] {
            // Cleared first, or showItem would return before it draws the new look.
            mItems[i].activating = false;
            showItem(i);
        });
    }
}
