#include "item/smithy/window/LayerSmithy.h"

#include "Utils/ResourceUtils.h"
#include "Utils/SoundUtils.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/window/EquipLooks.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

constexpr int kGuideId = 10003;
// Rows of SYSTEM.d: the protagonist's levels that unlock the last two parts.
constexpr int kHorseLevelRow = 10113;
constexpr int kBookLevelRow = 10114;
constexpr int kDefaultUnlockLevel = 80;
// A hero's "atkTyp".
constexpr int kPhysical = 1;
constexpr int kMagic = 2;

constexpr char kWorkTabName[] = "CheckBox_Page_QH";
constexpr char kTemperTabName[] = "CheckBox_Page_CL";

bool isLocked(EQUIP_ITEM_TYPE part) {
    const int row = part == EQUIP_HORSE ? kHorseLevelRow : kBookLevelRow;
    return isHorseOrBook(part) && HeroModel::getInstance()->getMainHeroLevel() <
                                      DataManager::getInstance()->getSystemNumber(row, kDefaultUnlockLevel);
}

}  // namespace

bool LayerSmithy::init() {
    if (!ModalLayer::init()) return false;
    mRoot = loadLayout(this, "Image/UIEquip/UIEquip.ExportJson", kHallBackdrop);
    mStrengthen.initUIQH(mRoot->need("Pnl_QH"));
    mAdvance.initUIJJ(mRoot->need("Pnl_JJ"));
    mTemper.initUICL(mRoot->need("Pnl_CL"));
    mTabs.bind(mRoot, {{kWorkTabName}, {kTemperTabName}}, [this](int) { updateOpPanel(); });
    mTabs.setGate([this](int tab) { return mayOpen(tab); });
    LayerCommHeadInfo::addTo(
        this, HEAD_INFO_SMITHY, [] { ScreenScene::goBack(true); }, 9);
    SmithyModel::getInstance()->addObserver(this);
    MainModel::getInstance()->addObserver(this);
    return true;
}

void LayerSmithy::initSmithyData(int heroId, int itemId, EQUIP_ITEM_TYPE part) {
    mHeroId = heroId;
    updateRoleInfo();
    selectEquipment(part, itemId);
    if (GuideManager::getInstance()->isFunctionOpen(FUNCTION_EQUIP_STRENGTHEN, true)) mTabs.select(kWorkTab);
}

void LayerSmithy::goTo(const std::vector<int>& place) {
    const auto part = static_cast<EQUIP_ITEM_TYPE>(place[0]);
    if (const HeroParam* hero = findHero()) selectEquipment(part, hero->getWorn(part));
    mTabs.select(place[1]);
}

void LayerSmithy::onEnter() {
    if (std::exchange(mFirstEntry, false)) {
        SoundUtils::playSoundEffect("quanping");
        slideIn(mRoot->need("Pnl_Left"), {-400, 0}, 0.4f);
        slideIn(mRoot->need("Pnl_Right"), {630, 0}, 0.4f,
                [] { GuideManager::getInstance()->startGuide(kGuideId); });
        return;
    }
    // Wherever the player has been, he may have got or spent anything.
    waitRefresh();
    updateRoleInfo();
    updateOpPanel();
}

void LayerSmithy::updateSelf(void* param) {
    const auto* change = param ? eventOf(param).data.as<tagTOOL_Change_INFO>() : nullptr;
    if (!change) return updateAffordable();
    waitRefresh();
    updateRoleFightInfo();
    updateEquipmentInfo();
    // Each page shows the old state until its animation has it drawn anew.
    switch (const int event = eventOf(param).id) {
        case SM_STRENGTHENED:
            return mStrengthen.showResult(*change);
        case SM_ADVANCED:
            return mAdvance.playJJAnimation();
        default:
            return mTemper.playCLAnimation(static_cast<OBS_PARAM_TYPE_SM>(event));
    }
}

void LayerSmithy::updateAffordable() {
    mStrengthen.showSilver();
    mAdvance.showPrice();
    updateReddot();
    for (auto [part, worn] : mWornIcons)
        worn.icon->setAdvFlag(SmithyModel::getInstance()->checkEquState(worn.itemId));
}

// --- the hero

const HeroParam* LayerSmithy::findHero() const {
    return HeroModel::getInstance()->searchHeroById(mHeroId);
}

void LayerSmithy::updateRoleInfo() {
    const HeroParam* hero = findHero();
    if (!hero) return;
    putIcon(mRoot->need("Pnl_Role_Icon"), UIToolHeader::create(hero->templateId));
    setText(mRoot, "Lab_Role_Name", hero->getName());
    setText(mRoot, "Lab_Role_Lv", format("LV%d", hero->level));
    updateRoleFightInfo();
    updateEquipmentInfo();
}

void LayerSmithy::updateRoleFightInfo() {
    const HeroParam* hero = findHero();
    if (!hero) return;
    setText(mRoot, "Lab_FC", hero->battlePower);
    setText(mRoot, "Lab_HP", hero->hp);
    setText(mRoot, "Lab_Atk", hero->atk);
    setText(mRoot, "Lab_PD", hero->pdd);
    setText(mRoot, "Lab_MD", hero->mdd);
    if (hero->atkTyp == kMagic) setPicture(mRoot, "Image_gongji2", getAttrIcon(EQU_ATTR_ATK));
}

void LayerSmithy::updateEquipmentInfo() {
    const HeroParam* hero = findHero();
    if (!hero) return;
    mWornIcons.clear();
    for (int number = EQUIP_HEAD; number <= EQUIP_BOOK; ++number) {
        const auto part = static_cast<EQUIP_ITEM_TYPE>(number);
        Widget* place = mRoot->need(format("Pnl_Equip_%d", number));
        const int worn = hero->getWorn(part);
        if (auto* icon = putIcon(place, createWornIcon(part, worn))) mWornIcons[part] = {worn, icon};
    }
}

UIToolHeader* LayerSmithy::createWornIcon(EQUIP_ITEM_TYPE part, int itemId) {
    if (!ToolModel::getInstance()->GetToolInfo(itemId)) return nullptr;
    tagCL_Param temper;
    SmithyModel::getInstance()->getCLParam(itemId, part, temper);
    UIToolHeader* icon = createEquipIcon(temper.icon, temper.templateId, temper.quality, temper.level);
    showTemper(icon, temper.temperLevel, temper.fate);
    icon->setAdvFlag(SmithyModel::getInstance()->checkEquState(itemId));
    icon->setSelected(part == mPart);
    bindButton(icon, [this, part, itemId] { selectEquipment(part, itemId); });
    icon->lock(isLocked(part));
    return icon;
}

std::string LayerSmithy::getAttrIcon(SMITHY_EQU_ATTR_TYPE type) const {
    const HeroParam* hero = findHero();
    const int attack = hero ? hero->atkTyp : 0;
    const char* attackIcon = attack == kMagic      ? "img_fagong.png"
                             : attack == kPhysical ? "img_gongji.png"
                                                   : nullptr;
    // An amount and its rate have one icon.
    const char* amounts[] = {"img_xueliang.png", attackIcon, "img_wufang.png", "img_mofang.png"};
    const char* chances[] = {"img_shuxing_baoji.png", "img_shuxing_baokang.png", "img_shuxing_mingzhong.png",
                             "img_shuxing_shanbi.png"};
    const char* file = (type < EQU_ATTR_CRI_PRB ? amounts : chances)[type % std::size(amounts)];
    return file ? ResourceUtils::getIconGlobalPath(file) : "";
}

// --- the pages

void LayerSmithy::selectEquipment(EQUIP_ITEM_TYPE part, int itemId) {
    if (itemId == mItemId) return;
    mPart = part;
    mItemId = itemId;
    for (auto [wornOn, worn] : mWornIcons)
        worn.icon->setSelected(wornOn == part);
    waitRefresh();
    updateOpPanel();
}

bool LayerSmithy::mayOpen(int tab) const {
    if (tab == kWorkTab && SmithyModel::getInstance()->checkOpType(mItemId) == SMITHY_ADVANCE) return true;
    return GuideManager::getInstance()->isFunctionOpen(
        tab == kWorkTab ? FUNCTION_EQUIP_STRENGTHEN : FUNCTION_EQUIP_TEMPER, true);
}

void LayerSmithy::updateOpPanel() {
    const bool atWork = mTabs.getSelected() == kWorkTab;
    const SMITHY_OP_TYPE due = SmithyModel::getInstance()->checkOpType(mItemId);
    updateReddot();
    mStrengthen.show(atWork && due == SMITHY_STRENGTHEN);
    mAdvance.show(atWork && due == SMITHY_ADVANCE);
    mTemper.show(mTabs.getSelected() == kTemperTab);
}

void LayerSmithy::waitRefresh() {
    mStrengthen.makeStale();
    mAdvance.makeStale();
    mTemper.makeStale();
}

void LayerSmithy::updateReddot() {
    const SmithyModel* model = SmithyModel::getInstance();
    // Of strengthening and advancing, only the one that is due can be valid.
    showPageReddot(kWorkTabName, model->isEquQHValid(mItemId) == 0 || model->isEquJJValid(mItemId) == 0);
    showPageReddot(kTemperTabName, model->isEquCLValid(mItemId) == 0);
}

void LayerSmithy::showPageReddot(const char* tabName, bool show) {
    setShown(mRoot->need(tabName), "img_flag_red_dot", show);
}

void LayerSmithy::onGetTools(int templateId) {
    Screens::showItemSource(this, templateId, kPopupZ);
}
