#include "modes/plunder/LayerRob.h"

#include <cmath>
#include <numbers>
#include <utility>

#include "Utils/ResourceLoader.h"
#include "Utils/TimeUtils.h"
#include "core/MainModel.h"
#include "engine/scene/Actions.h"
#include "item/backpack/ToolModel.h"
#include "modes/plunder/RobModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

constexpr size_t kFewestChips = 3, kMostChips = 6;
constexpr float kChipRadius = 240;
constexpr float kFadeSeconds = 0.1f;

RobModel& model() {
    return *RobModel::getInstance();
}

}  // namespace

bool LayerRob::init(bool pushed) {
    if (!Layer::init()) return false;
    mRoot = loadLayout(this, "Image/UIRob/UIRobMain.ExportJson", kHallBackdrop);
    // The bar fits itself to the screen, as the root has done already.
    LayerCommHeadInfo::addTo(
        mRoot, HEAD_INFO_PLUNDER, [pushed] { ScreenScene::goBack(pushed); }, 2)
        ->setPosition(-mRoot->getPosition());
    mChipView = mRoot->need("Img_Chip_Bg");
    initPanels();
    auto askForRecord = [] { RobController::getInstance()->handleRobRecord(); };
    bindButtons(mRoot, {{"Btn_Compose", [this] { compose(ROB_COMPOSE_ONE); }},
                        {"Btn_RapidCompose", [this] { compose(ROB_COMPOSE_RAPID); }},
                        {"Btn_Record", [this, askForRecord] { openPanel(mPnlRecord, askForRecord); }},
                        {"Btn_Rest", [this] { showRest(); }}});
    for (const char* button : {"Btn_Compose", "Btn_RapidCompose"})
        setDeliberate({mRoot->need(button)});
    model().addObserver(this);
    MainModel::getInstance()->addObserver(this);
    askServer(this, [this] { ask(); });
    return true;
}

void LayerRob::ask() {
    RobController::getInstance()->handleRobMainInfo();
    if (mPnlRob->isVisible()) askForEnemies();
    if (mPnlRecord->isVisible()) RobController::getInstance()->handleRobRecord();
}

void LayerRob::onEnter() {
    if (std::exchange(mSkipNextEnter, false)) return;
    initToolsAndChips();
    showEnergy();
}

void LayerRob::onExit() {
    ResourceLoader::removeUIResource("UIRob");
}

std::vector<int> LayerRob::getPlace() const {
    return {mSelectedTool, mPnlRob->isVisible() ? mSelectedChip : 0, mPnlRecord->isVisible()};
}

void LayerRob::goTo(const std::vector<int>& place) {
    mSelectedTool = place.at(0);
    mSelectedChip = place.at(1);
    if (mSelectedChip && ToolModel::getInstance()->searchNumByTemplateId(mSelectedChip) < 1)
        openPanel(mPnlRob);
    if (place.at(2)) openPanel(mPnlRecord);
}

void LayerRob::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    if (event.sender != &model()) return showEnergy();
    switch (event.id) {
        case ROB_MAIN_INFO:
            onCountDown(event.data.as<const tagRob_Main_Info>()->avoidtime);
            return initToolsAndChips();
        case ROB_ENEMIES:
            return updateEnemy();
        case ROB_RECORDS:
            return updateRobRecord(*event.data.as<const std::vector<tagROB_RECORDS_INFO>>());
        case ROB_COUNT_DOWN:
            return onCountDown(*event.data.as<const int>());
        case ROB_COMPOSED:
            showDetail(mSelectedTool);
            return initToolsAndChips();
        case ROB_TEN_RESULT:
            return updateRobTenResult(*event.data.as<const tagROB_TEN_RESULT>());
        case ROB_CHIPS_CHANGED:
            return initToolsAndChips();
    }
}

// --- tools

void LayerRob::initToolsAndChips() {
    std::vector<int> tools;
    for (auto& [tool, chips] : model().getTools())
        tools.push_back(tool);
    mToolIcons.clear();
    auto* list = mRoot->need<ScrollView>("ScrollView_List");
    fillGrid(list, {{list->getContentSize().width, 104}}, tools.size(), [&](int index) -> Node* {
        const int tool = tools[index];
        UIToolHeader* icon = UIToolHeader::create(tool);
        if (!icon) return nullptr;
        icon->setName(format("Tool_%d", tool));
        icon->setScale(0.88f);
        icon->setRedDot(model().checkComposeValid(tool));
        bindButton(icon, [this, tool] { selectTool(tool); });
        return mToolIcons[tool] = icon;
    });
    if (!mToolIcons.contains(mSelectedTool))
        return selectTool(mToolIcons.empty() ? -1 : mToolIcons.begin()->first);
    mToolIcons[mSelectedTool]->setSelected(true);
    updateChips(false);
}

void LayerRob::selectTool(int toolId) {
    if (std::exchange(mSelectedTool, toolId) == toolId) return;
    for (auto [tool, icon] : mToolIcons)
        icon->setSelected(tool == toolId);
    updateChips(true);
}

void LayerRob::compose(ROB_COMPOSE_FLAG flag) {
    if (!model().checkComposeValid(mSelectedTool)) return CustomTips::show("碎片不足");
    RobController::getInstance()->handleCompose(mSelectedTool, flag);
}

// --- chips

std::vector<Vec2> LayerRob::calcChipsPosition(size_t count) {
    std::vector<Vec2> places;
    if (count < kFewestChips || count > kMostChips) return places;
    const float step = 2 * std::numbers::pi_v<float> / static_cast<float>(count);
    for (size_t i = 0; i < count; ++i) {
        const float angle = step * (static_cast<float>(i) + (count % 2 ? 0 : 0.5f));
        places.push_back({kChipRadius * std::sin(angle), kChipRadius * std::cos(angle)});
    }
    return places;
}

void LayerRob::updateChips(bool fade) {
    mChipView->stopAllActions();
    if (!fade || mChipView->getChildren().empty()) return updateChipsAfterAnimation();
    for (auto& child : mChipView->getChildren())
        child->runAction(easeSineIn(fadeOut(kFadeSeconds)));
    mChipView->runAction(sequence({delay(kFadeSeconds), call([this] { updateChipsAfterAnimation(); })}));
}

void LayerRob::updateChipsAfterAnimation() {
    mChipView->removeAllChildren();
    UIToolHeader* tool = UIToolHeader::create(mSelectedTool);
    if (!tool) return;
    const Vec2 centre = mChipView->getContentSize().middle(), middle = centre + Vec2{0, 30};
    addPicture(mChipView, "Image/UIRob/Pic/img_di6.png", middle)->setScale(0.85f);
    tool->setPosition(middle);
    tool->setToolId(mSelectedTool);
    bindButton(tool, [this] { showDetail(mSelectedTool); });
    mChipView->addChild(tool, 1, "Img_Tool");
    Picture* namePlate = addPicture(mChipView, "Image/Icon/global/img_di4.png", middle + Vec2{0, -85});
    namePlate->setScale(static_cast<float>(150 / std::max(namePlate->getContentSize().width, 1.f)));
    Text* name =
        addText(mChipView, getItemName(mSelectedTool), 24, {255, 255, 255}, namePlate->getPosition(), 1);
    setTextAddStroke(name, {121, 3, 3}, 2);

    const RobModel::Chips chips = model().getChips(mSelectedTool);
    auto chip = chips.begin();
    for (Vec2 place : calcChipsPosition(chips.size())) {
        const int id = chip->first, held = chip->second;
        ++chip;
        UIToolHeader* icon = UIToolHeader::create(id);
        if (!icon) continue;
        icon->setPosition(centre + place);
        icon->setNumEx(held);
        if (held < 1) icon->setMaskIcon("Image/Icon/global/btn_kuang_zhuangbei_zhezhao.png");
        icon->setToolId(id);
        bindButton(icon, [this, id, held] { chooseChip(id, held); });
        mChipView->addChild(icon, 1, format("Chip_%d", id));
    }
    for (auto& child : mChipView->getChildren()) {
        child->setOpacity(0);
        child->runAction(easeSineOut(fadeIn(kFadeSeconds)));
    }
}

void LayerRob::chooseChip(int chipId, int held) {
    if (held >= 1) return CustomTips::show("已有此碎片，别贪心！");
    // The rows of another chip must not stay when the request for this one fails.
    if (std::exchange(mSelectedChip, chipId) != chipId)
        mPnlRob->need("ScrollView_OpList")->removeAllChildren();
    showRob();
}

// --- the truce

void LayerRob::onCountDown(int seconds) {
    mInTruce = seconds >= 1;
    showTokens();
    setShown(mRoot, "Img_Time", mInTruce);
    setText(mRoot, "Lab_Time", formatTime(seconds, ':'));
}

void LayerRob::showTokens() {
    setText(mRoot, "Lab_Rest_Num", model().truceTokens);
    setText(mPnlRest, "Lab_Rest_Num2", model().truceTokens);
}
