// What opens over the plunder: opponents, the result of ten plunders, a tool's detail, the truce and the record.
#include "battle/FightController.h"
#include "core/MainModel.h"
#include "guide/GuideManager.h"
#include "modes/plunder/LayerRob.h"
#include "modes/plunder/RobModel.h"
#include "modes/plunder/RobRows.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

constexpr int kGuideEnemies = 10031, kGuideTenResult = 10032, kGuideDetail = 10053;

RobModel& model() {
    return *RobModel::getInstance();
}

RobController& controller() {
    return *RobController::getInstance();
}

/// Offers to buy some when it isn't enough.
bool checkEnergy(int plunders) {
    if (MainModel::getInstance()->getMainParam().energy >= plunders * RobModel::getRobCostEnergy())
        return true;
    Screens::buyMore(COMMON_BUY_ENERGY);
    return false;
}

void startFight(int enemyId) {
    Screens::pushFight(FIGHT_ROB, model().fightId);
    FightController::getInstance()->sendRobFightMsg(enemyId);
}

ScrollView* fillList(Widget* panel, const char* name, float rowHeight, size_t count,
                     const std::function<Node*(int)>& make) {
    auto* list = panel->need<ScrollView>(name);
    fillGrid(list, {{list->getContentSize().width, rowHeight}}, count, make);
    list->jumpToTop();
    return list;
}

}  // namespace

void LayerRob::initPanels() {
    auto take = [this](const char* name, std::initializer_list<const char*> closers,
                       const char* list = nullptr) {
        Widget* panel = mRoot->need(name);
        for (const char* button : closers)
            bindButton(panel->need(button), [panel] { panel->setVisible(false); });
        if (list) CustomScrollBar::addTo(panel->need<ScrollView>(list));
        return panel;
    };
    mPnlRob = take("Pnl_Rob", {"Btn_Rob_Close"}, "ScrollView_OpList");
    mPnlResult = take("Pnl_Result", {"Btn_Result_Close", "Btn_Finish"}, "ScrollView_Result");
    mPnlDetail = take("Pnl_Detail", {"Btn_Detail_Close"});
    mPnlRest = take("Pnl_Rest", {"Btn_Rest_Close", "Btn_Cancel"});
    mPnlRecord = take("Pnl_Record", {"Btn_Record_Close"}, "ScrollView_Record");

    bindButton(mPnlRob->need("Btn_Change"), [this] { controller().handleRefreshEnemy(mSelectedChip); });
    bindButton(mPnlResult->need("Btn_Continue"), [] { controller().handleRobTen(); });
    bindButton(mPnlRest->need("Btn_OK"), [this] {
        controller().handleRest(model().truceTokens < 1 ? ROB_REST_GOLD : ROB_REST_TOKEN);
        mPnlRest->setVisible(false);
    });
    // Each result is seen before the next ten cost something.
    setDeliberate({mPnlResult->need("Btn_Continue")}, [this] { return mResults; });
    setDeliberate({mPnlRest->need("Btn_OK")},
                  [] { return model().truceTokens < 1 ? Offer(RobModel::getRestCost(), true) : Offer(); });
}

void LayerRob::openPanel(Widget* panel, const std::function<void()>& done) {
    panel->setVisible(true);
    ActionCreator::runCommDlgAction(panel->need("Img_Bg"), done);
}

// --- opponents

void LayerRob::showRob() {
    openPanel(mPnlRob);
    showEnergy();
    askForEnemies();
}

void LayerRob::askForEnemies() {
    if (mPnlRob->need("ScrollView_OpList")->getChildren().empty())
        controller().handleRefreshEnemy(mSelectedChip);
}

void LayerRob::showEnergy() {
    setText(mPnlRob, "Lab_Energy",
            format("%d/%d", RobModel::getRobCostEnergy(), MainModel::getInstance()->getMainParam().energy));
}

void LayerRob::updateEnemy() {
    const std::vector<tagROB_PLAYER_INFO>& enemies = model().getRobEnemyInfo();
    fillList(mPnlRob, "ScrollView_OpList", kRobItemHeight, enemies.size(), [&](int index) {
        return createRobItem(
            enemies[index], [this, id = enemies[index].enemyId] { onRob(id); }, [this] { onRobTen(); });
    });
    showEnergy();
    GuideManager::getInstance()->startGuide(kGuideEnemies);
}

void LayerRob::onRob(int enemyId) {
    if (!checkEnergy(1)) return;
    // The first row decides, whichever was touched.
    const std::vector<tagROB_PLAYER_INFO>& enemies = model().getRobEnemyInfo();
    if (mInTruce && (enemies.empty() || enemies.front().isPlayer()))
        return CustomPop::confirm(this, "掠夺将取消免战时间，是否继续？", [enemyId] { startFight(enemyId); });
    mPnlRob->setVisible(false);
    startFight(enemyId);
}

void LayerRob::onRobTen() {
    if (!checkEnergy(10)) return;
    controller().handleRobTen();
    mPnlRob->setVisible(false);
}

void LayerRob::updateRobTenResult(const tagROB_TEN_RESULT& ten) {
    ++mResults;
    openPanel(mPnlResult, [] { GuideManager::getInstance()->startGuide(kGuideTenResult); });
    const int count = static_cast<int>(ten.results.size());
    fillList(mPnlResult, "ScrollView_Result", kRobResultHeight, count + 1, [&](int index) {
        return index < count ? createRobResultItem(ten.results[index]) : createRobSummary(ten);
    })->scrollToBottom(0.2f);
    setShown(mPnlResult, "Btn_Continue", !ten.hasWonChip());
    setShown(mPnlResult, "Btn_Finish", ten.hasWonChip());
    initToolsAndChips();  // also without the chip that he wanted: the other loot may hold one
    showTokens();
}

// --- the others

void LayerRob::showDetail(int toolId) {
    openPanel(mPnlDetail, [] { GuideManager::getInstance()->startGuide(kGuideDetail); });
    const tagRob_Tool_Detail_Info info = RobModel::getToolInfo(toolId);
    putIcon(mPnlDetail->need("Pnl_Icon"), UIToolHeader::create(toolId));
    setText(mPnlDetail, "Lab_Name", info.itemName);
    setText(mPnlDetail, "Lab_Amount", format("拥有%d件", info.count));
    setText(mPnlDetail, "Lab_Desc", info.itemInfo);
}

void LayerRob::showRest() {
    const bool hasToken = model().truceTokens >= 1;
    setPicture(mPnlRest, "Image_Icon",
               hasToken ? "Image/Icon/global/img_mianzhanpai.png" : "Image/Icon/global/img_yuanbao.png");
    setText(mPnlRest, "Label_word_1",
            hasToken ? "是否使用一个" : format("是否使用%d个", RobModel::getRestCost()));
    openPanel(mPnlRest);
}

void LayerRob::updateRobRecord(const std::vector<tagROB_RECORDS_INFO>& records) {
    fillList(mPnlRecord, "ScrollView_Record", kRecordHeight, records.size(), [&](int index) {
        return records[index].itemId != 0 ? createRecordItem(records[index]) : nullptr;
    });
    setShown(mPnlRecord, "Lab_Empty", records.empty());
}
