/*
 * Shows a piece's level, gains and price, and turns taps into requests to the controller. redraw
 * reads the piece into mParam, and the sums and previews work from that copy until the next
 * redraw. The slots themselves are the record of the food laid in; feed sends it and locks them
 * until a redraw, or the poll on isFeeding, unlocks them. A result that brings levels plays a
 * chain of effects whose last callback has the window show the page that is due; one without
 * levels goes there directly.
 */
#include "item/smithy/window/StrengthenPage.h"

#include <algorithm>

#include "Utils/DisplayConstants.h"
#include "Utils/SoundUtils.h"
#include "core/MainModel.h"
#include "engine/scene/Actions.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/window/EquipLooks.h"
#include "item/smithy/window/LayerAddMaterial.h"
#include "item/smithy/window/LayerSmithy.h"
#include "item/smithy/window/MaterialHeader.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

constexpr int kRepeatedly = 5;
constexpr char kAwaitFeeding[] = "awaitFeeding";

}  // namespace

void StrengthenPage::initUIQH(Widget* panel) {
    mPanel = panel;
    bindButtons(panel, {{"Btn_QH_1", [this] { strengthen(1); }},
                        {"Btn_QH_N", [this] { strengthen(kRepeatedly); }},
                        {"Btn_QH_Auto_Add", [this] { addAutomatically(); }},
                        {"Btn_QH_HorseBook", [this] { feed(); }}});
    for (const char* name : {"Btn_QH_1", "Btn_QH_N", "Btn_QH_HorseBook"})
        setDeliberate({panel->need(name)}, [this] { return Offer(0, getTemplateId()); });
    setRepeating(panel, {"Btn_QH_1", "Btn_QH_N", "Btn_QH_HorseBook"});
    for (int i = 0; i < kFoodSlots; ++i) {
        // By the time MATERIAL_REMOVED arrives the slot is already empty, so a new sum is all that
        // is left to do.
        mSlots[i] = MaterialHeader::create(
            [this](MaterialClickEvent event) { event == MATERIAL_WANTED ? pickMaterials() : updateQHExp(); });
        mSlots[i]->setPosition(70 + i * 110.f, 60);
        panel->need("Pnl_QH_Material")->addChild(mSlots[i], 0, format("Slot_%d", i + 1));
    }
}

void StrengthenPage::redraw() {
    const int itemId = mSmithy.getItemId();
    // mParam is reset in the same call that hands it over, so nothing of a piece shown earlier can
    // linger in it.
    SmithyModel::getInstance()->getQHParam(itemId, mParam = {});
    const int templateId = ToolModel::getInstance()->getToolTemplateId(itemId);
    putIcon(mPanel->need("tag_QH_Equ_Icon"),
            createEquipIcon(mParam.icon, templateId, mParam.quality, mParam.level));
    showEquipName(mPanel, "Lab_Equ_Name", mParam.name, mParam.quality);
    setText(mPanel, "Lab_Lv_Pre", mParam.level);
    setText(mPanel, "Lab_Lv_Dst", mParam.nextLevel);
    setShown(mPanel, "Lab_Lv_Dst", mParam.level < mParam.nextLevel);
    setShown(mPanel, "Img_Arrow", mParam.level < mParam.nextLevel);
    setText(mPanel, "Lab_MAXLV", format("(最高%d)", mParam.maxLevel));
    showAttribute(mPanel, mParam.attrs, hasGain(mParam.attrs));
    showCost();
}

void StrengthenPage::showCost() {
    const bool fed = isHorseOrBook(mSmithy.getPart());
    setShown(mPanel, "img_qh_final", mParam.isMax);
    setShown(mPanel, "Pnl_QH_Cost_Normal", !mParam.isMax && !fed);
    setShown(mPanel, "Pnl_QH_Cost_HorseBook", !mParam.isMax && fed);

    showSilver();

    // From here on, undoes what a result leaves behind: the bar shown as full, the hidden text and
    // preview, the food in the slots, their lock and the disabled button. Whatever showResult or
    // playQHAnimation changes on the page for a while has to be restored here.
    setBar(mPanel, "ProgressBar_Exp", mParam.exp, mParam.needExp);
    setShown(mPanel, "ProgressBar_Exp_0", true);
    setShown(mPanel, "Lab_Exp", true);
    addMaterialPageCallback({}, true);
    lockSlots(false);
    mPanel->need("Btn_QH_HorseBook")->setEnabled(true);
}

// Asks for the price and the coins afresh instead of using mParam. So it is right between a result
// and the next redraw, and can be called alone without emptying the slots.
void StrengthenPage::showSilver() {
    const int price = SmithyModel::getInstance()->getQH_X1_Cost(mSmithy.getItemId());
    auto* cost = mPanel->need<Text>("Lab_X1_Cost");
    cost->setString(std::to_string(price));
    cost->setTextColor(MainModel::getInstance()->getMainParam().coin >= price ? kEnough : kLacking);
}

// Most refusals are told to the player or lead him on; a code without a case here passes in
// silence.
void StrengthenPage::strengthen(int times) {
    switch (mSmithy.getController().handleQH(mSmithy.getItemId(), times)) {
        case 0:
            SoundUtils::playSoundEffect("yangcheng_2");
            break;
        case -1:
        case -4:
            CustomTips::show("装备不存在");
            break;
        case -2:
            CustomTips::show("请升级增加强化上限");
            break;
        case -3:
            Screens::buyMore(COMMON_BUY_COIN);
            break;
        case -8:
            mSmithy.updateOpPanel();  // he is ahead of the page: the advance comes next
            break;
    }
}

// --- feeding

StrengthenPage::Units StrengthenPage::getLaidIn() const {
    Units units;
    for (const MaterialHeader* slot : mSlots)
        if (!slot->getMaterial().isEmpty()) units.push_back(slot->getMaterial());
    return units;
}

// Both callers stop at an empty result. The list of templates can be empty too, and then no source
// is shown.
StrengthenPage::Units StrengthenPage::getHeldOrShowSource() {
    const SmithyModel* model = SmithyModel::getInstance();
    Units held = model->getMaterialUnits(mSmithy.getItemId());
    const std::vector<int> templates = model->getMaterialTemplates(mSmithy.getItemId());
    if (held.empty() && !templates.empty()) mSmithy.onGetTools(templates.front());
    return held;
}

void StrengthenPage::pickMaterials() {
    if (getHeldOrShowSource().empty()) return;
    // The picker is handed what is already laid in, and its answer replaces the content of every
    // slot, not just of the empty ones.
    auto* picker = LayerAddMaterial::create(
        mSmithy.getItemId(), [this](Units units) { addMaterialPageCallback(std::move(units), true); },
        getLaidIn());
    if (picker) picker->show(&mSmithy, LayerSmithy::kPopupZ);
}

void StrengthenPage::addAutomatically() {
    if (getHeldOrShowSource().empty()) return;
    std::vector<const tagTOOL_INFO*> laidIn;
    for (const tagSelectedMaterialParam& unit : getLaidIn())
        laidIn.push_back(ToolModel::getInstance()->GetToolInfo(unit.toolId));
    // Asks for as many units as there are empty slots; the filled ones keep theirs, since
    // `replace` is false below.
    const int empty = kFoodSlots - static_cast<int>(laidIn.size());
    addMaterialPageCallback(SmithyModel::getInstance()->getMaterialUnits(mSmithy.getItemId(), empty, &laidIn),
                            false);
}

void StrengthenPage::addMaterialPageCallback(Units units, bool replace) {
    std::ranges::sort(units, {}, &tagSelectedMaterialParam::index);  // the cheapest first
    auto next = units.begin();
    // Units beyond the last slot are dropped, and slots beyond the last unit are emptied. With one
    // slot filled and two units given, `replace` puts them in the first two slots and clears the
    // rest, while without it the filled slot is passed over and the first two empty ones take
    // them.
    for (MaterialHeader* slot : mSlots)
        if (replace || slot->getMaterial().isEmpty())
            slot->updateMaterial(next == units.end() ? tagSelectedMaterialParam{} : *next++);
    updateQHExp();
}

int StrengthenPage::getProjectedExp() const {
    return mParam.exp + sumExp(getLaidIn());
}

void StrengthenPage::updateQHExp() {
    const int projected = getProjectedExp();
    // The sum may pass what the level needs: 80 of 100 with food worth 50 reads 130/100.
    setText(mPanel, "Lab_Exp", format("%d/%d", projected, mParam.needExp));
    setBar(mPanel, "ProgressBar_Exp_0", projected, mParam.needExp);
    Widget* preview = mPanel->need("ProgressBar_Exp_0");
    // Ends the earlier pulse first, or each change of the slots would start another on top of it.
    // The preview pulses only while the food adds something.
    preview->stopAllActions();
    if (projected > mParam.exp)
        preview->runAction(repeatForever(sequence({easeSineIn(fadeIn(0.5f)), easeSineOut(fadeOut(0.5f))})));
}

void StrengthenPage::feed() {
    std::vector<int> templateIds;
    // A unit whose tool is no longer found is left out; if none remains, nothing is sent and the
    // slots stay open.
    for (const tagSelectedMaterialParam& unit : getLaidIn())
        if (ToolModel::getInstance()->GetToolInfo(unit.toolId)) templateIds.push_back(unit.templateId);
    if (templateIds.empty()) return CustomTips::show("缺少材料");
    // Must come before the poll is scheduled, because lockSlots unschedules it whichever way it is
    // called.
    lockSlots(true);
    mSmithy.getController().handleQH_HorseBook(mSmithy.getItemId(), templateIds);
    // A refusal, or a request that is given up, brings no result that would unlock them.
    mPanel->schedule(kAwaitFeeding, [this](float) {
        if (!mSmithy.getController().isFeeding()) lockSlots(false);
    });
}

void StrengthenPage::lockSlots(bool locked) {
    // Ends the poll that feed started. When showResult locks the slots again, they therefore stay
    // locked until redraw, instead of being opened by the poll in the middle of the effect.
    mPanel->unschedule(kAwaitFeeding);
    for (MaterialHeader* slot : mSlots)
        slot->lock(locked);
}

// --- the result

void StrengthenPage::showResult(const tagTOOL_Change_INFO& change) {
    // If something still floated, the effects of the previous result were cut short, and with them
    // the callback that would have updated the page. The redraw at the end makes up for it.
    const bool goesOn = sweepFloating();
    showSilver();  // the next one can be had at once
    lockSlots(true);
    // mParam and the slots still hold the state from before the feeding: 70 of 100 with food worth
    // 30 reaches 100, so the bar is shown filling up.
    if (isHorseOrBook(mSmithy.getPart()) && getProjectedExp() >= mParam.needExp) {
        setShown(mPanel, "Lab_Exp", false);
        playOver("ProgressBar_Exp", "Anizhenxingqianghua", "Animation2", [this] {
            // Only redraw shows this text again, so if it is visible the bar already has new
            // values, which 1 of 1 would overwrite.
            if (mPanel->need("Lab_Exp")->isVisible()) return;  // drawn anew meanwhile
            setBar(mPanel, "ProgressBar_Exp", 1, 1);
            setShown(mPanel, "ProgressBar_Exp_0", false);
        });
    }
    if (change.advLvl < 1) return mSmithy.updateOpPanel();
    playQHAnimation(change.advLvl, change.flag);
    // Must follow playQHAnimation, which takes its copy of the old gains from mParam and disables
    // the feeding button; redraw replaces the gains and enables the button again.
    if (goesOn) redraw();  // the page keeps up with who doesn't wait for it
}

void StrengthenPage::playQHAnimation(int levels, bool critical) {
    mPanel->need("Btn_QH_HorseBook")->setEnabled(false);  // the slots still show what was eaten
    playOver("tag_QH_Equ_Icon", "Aniqianghua", "Ani_QH");
    if (critical) floatUp(Picture::create("Image/UIEquip/icon/img_baoji.png"), {290, 440});

    auto* line = Widget::create();
    line->setContentSize({255, 50});
    const Picture* words = addPicture(line, "Image/UIEquip/icon/img_qianghuadengji+.png", {107, 25});
    auto* number = Text::create(std::to_string(levels), kCommonFont, 50);
    number->setTextColor({243, 222, 152});
    number->setOutline({227, 28, 3}, 1);
    number->setAnchorPoint({0, 0.5f});
    number->setPosition(words->getBoundingBox().right(), 25);
    line->addChild(number);
    // The gains are copied because a redraw may replace mParam before the line has risen.
    floatUp(line, {305, 380}, [this, levels, attrs = mParam.attrs] {
        floatGain(attrs, levels, [this] { mSmithy.updateOpPanel(); });
    });
}
