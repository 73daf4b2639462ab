#include "maincity/tasks/MainTaskLayer.h"

#include "guide/GuideManager.h"
#include "maincity/Building.h"
#include "maincity/LevelUpController.h"
#include "maincity/MainBuildingLayer.h"
#include "maincity/MainCityScene.h"
#include "maincity/display/MainInfoLayer.h"
#include "maincity/tasks/MainTaskController.h"
#include "maincity/tasks/MainTaskModel.h"
#include "maincity/tasks/MainTaskNode.h"
#include "ui/Kit.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

constexpr int kTaskScreen = 10008;  // as the tutorial's table calls it

// Where a task's "interface" leads: into a building of the map, or through the head-up display.
constexpr std::pair<int, Building> kBuildings[] = {
    {1, BUILDING_CAMPAIGN}, {3, BUILDING_ARENA},     {4, BUILDING_AFFECTION},
    {5, BUILDING_TOWER},    {9, BUILDING_CARD_DRAW}, {16, BUILDING_GUILD},
};
constexpr std::pair<int, MAIN_BTN_TAG> kDisplayTargets[] = {
    {2, MAIN_BTN_HEROES},     {6, MAIN_BTN_PLUNDER},    {7, MAIN_BTN_FRIENDS}, {8, MAIN_BTN_MAZE},
    {10, MAIN_BTN_FORMATION}, {11, MAIN_BTN_STAR_SIGN}, {12, MAIN_BTN_SILVER}, {13, MAIN_BTN_WORLD_BOSS},
    {14, MAIN_BTN_STAR_CAMP}, {15, MAIN_BTN_ARTIFACT},
};

bool isOpen(FUNCTION_TYPE function, bool showTip) {
    return GuideManager::getInstance()->isFunctionOpen(function, showTip);
}

}  // namespace

bool MainTaskLayer::init() {
    if (!initPopup("Image/UITask/UITask.ExportJson", "", "Button_close")) return false;
    auto tab = [this](TAB_TAG tag, FUNCTION_TYPE gate) {
        return [=, this] {
            if (isOpen(gate, true)) switchTab(tag, true);
        };
    };
    bindButtons(getRoot(), {{"Image_richang_2", tab(TAB_DAILY, FUNCTION_TASK_DAILY)},
                            {"Image_chengjiu_2", tab(TAB_ACHIEVEMENT, FUNCTION_TASK_ACHIEVEMENT)}});
    mList = getRoot()->need<ScrollView>("ScrollView_gundong");
    CustomScrollBar::addTo(mList, getRoot()->need<Widget>("Pnl_Bar"));
    switchTab(isOpen(FUNCTION_TASK_DAILY, false) ? TAB_DAILY : TAB_ACHIEVEMENT, false);
    return true;
}

void MainTaskLayer::onEnter() {
    MainTaskModel::getInstance()->addObserver(this);
    askServer(this, [] { MainTaskController::getInstance()->sendGetTaskListMsg(); });
}

void MainTaskLayer::onExit() {
    if (MainTaskModel::exists()) MainTaskModel::getInstance()->removeObserver(this);
}

void MainTaskLayer::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    initList();
    if (event.id != TASK_LIST_LOADED) mList->jumpToTop();
    if (event.id == TASK_LIST_LOADED) GuideManager::getInstance()->startGuide(kTaskScreen);
    if (event.id != TASK_DONE) return;
    if (const auto* task = event.data.as<MainTaskParam>()) showPopReward(*task);
    LevelUpController::getInstance()->checkLevelUp(nullptr);
}

void MainTaskLayer::switchTab(TAB_TAG tab, bool rebuild) {
    if (std::exchange(mTab, tab) == tab) return;
    const bool daily = tab == TAB_DAILY;
    setShown(getRoot(), "Image_richang", daily);
    setShown(getRoot(), "Image_richang_2", !daily);
    setShown(getRoot(), "Image_chengjiu", !daily);
    setShown(getRoot(), "Image_chengjiu_2", daily);
    mList->stopScrolling();
    if (rebuild) initList();
    mList->jumpToTop();
}

void MainTaskLayer::updateTaskFlag() {
    const MainTaskModel* model = MainTaskModel::getInstance();
    setShown(getRoot(), "Image_richang_dian", model->hasActivedTask(TASK_DAILY));
    setShown(getRoot(), "Image_chengjiu_dian", model->hasActivedTask(TASK_ACHIEVEMENT));
}

void MainTaskLayer::initList() {
    updateTaskFlag();
    const auto tasks =
        MainTaskModel::getInstance()->getTaskList(mTab == TAB_DAILY ? TASK_DAILY : TASK_ACHIEVEMENT);
    fillGrid(mList, {{709, 160}}, tasks.size(), [&](int index) {
        const MainTaskParam& task = *tasks[index];
        auto* row = MainTaskNode::create("Image/UITask/btn_di_1.png", "Image/UITask/btn_di_2.png");
        row->setTask(task);
        bindButtons(row,
                    {{"Button_qianwang", [this, interface = task.interface] { onGotoClicked(interface); }}});
        if (task.isActivedTask())
            bindButton(
                row, [id = task.id] { MainTaskController::getInstance()->sendTaskReceiveMsg(id); }, "");
        else
            row->setTouchEnabled(false);
        return row;
    });
}

void MainTaskLayer::onGotoClicked(int interface) {
    if (auto* city = dynamic_cast<MainCityScene*>(getParent())) {
        for (const auto& [number, building] : kBuildings)
            if (number == interface) city->getMap()->jumpToScene(building);
        for (const auto& [number, target] : kDisplayTargets)
            if (number == interface) city->getDisplay()->jumpToScene(target);
    }
    dispose();
}

void MainTaskLayer::showPopReward(const MainTaskParam& task) {
    std::vector<PopRewardItem> rewards{PopRewardItem_Power(task.strength)};
    for (const auto& [toolId, count] : task.rewards)
        rewards.push_back(PopRewardItem_Tool(count, toolId));
    rewards.insert(rewards.end(), {PopRewardItem_Gold(task.gold), PopRewardItem_Coin(task.coin),
                                   PopRewardItem_Exp(task.exp)});
    std::erase_if(rewards, [](const PopRewardItem& reward) { return reward.getCount() < 1; });
    PopReward::show(std::move(rewards));
}
