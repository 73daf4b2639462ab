/*
 * Sells and inlays the stones of the selected hero, with one page for each element and four slots
 * on a page. A purchase runs in a chain: buy sends the request, the model reports the stone as
 * bought, this layer at once asks for it to be inlaid, and the report of that moves the glow to
 * the new slot. The slots are built when the first list is there, since their ids come from the
 * selected hero. mInlaidId runs ahead of the model until the next list confirms it.
 */
#include "lineup/camp/StarsCampStoneLayer.h"

#include "Utils/ResourceUtils.h"
#include "core/MainModel.h"
#include "core/tables/RowData.h"
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "lineup/camp/CampWidgets.h"
#include "lineup/camp/StarsCampController.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/kit/Armatures.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10058;
constexpr int kStonesOfElement = 4;
// Within a hero's rows the first element has stones 351 to 354, the second 451 to 454, and so on
// up to 754.
constexpr int kFirstStone = 351, kStoneNumbers = 100;  // among the hero's rows, and for each element
constexpr char kInlayArmature[] = "AinXingPanBaoShi";

struct Element {
    const char* tab;
    int level;  ///< of the protagonist, at which the tab opens
};
constexpr Element kElements[] = {{"Button_Jewel_Earth", 35},
                                 {"Button_Jewel_Wood", 45},
                                 {"Button_Jewel_Water", 55},
                                 {"Button_Jewel_Fire", 65},
                                 {"Button_Jewel_Gold", 75}};

StarsCampModel& model() {
    return *StarsCampModel::getInstance();
}

/// Both count from 0.
int stoneIdOf(int element, int slot) {
    return rowOfHero(model().getSelectedHero().templateId, kFirstStone + element * kStoneNumbers + slot);
}

// Undoes stoneIdOf: for 120453 the remainder is 453, and (453 - 351) / 100 gives element 1. Meant
// for ids that have a slot here.
int elementOf(int stoneId) {
    return (stoneId % kRowsOfHero - kFirstStone) / kStoneNumbers;
}

std::string pageNameOf(int element) {
    return format("Page_%d", element + 1);
}

// Clears the bracket first, so that a repeated start doesn't stack a second endless animation on
// it.
void startGlow(Widget* slot) {
    Widget* bracket = slot->need("Image_Bracket");
    bracket->removeAllChildren();
    bracket->setVisible(true);
    playArmature(bracket, kInlayArmature, "Ani_XiangQian_G", Armature::Loop::Forever);
}

}  // namespace

bool StarsCampStoneLayer::init() {
    mRoot = loadLayout(this, "Image/UIAstrolabe2/UIAstrolabe2_5.ExportJson");
    setPicture(mRoot, "Panel_Jewelry_store", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_STAR_STONE, [] { ScreenScene::goBack(true); });
    // The pages must exist before showList, because initShopFace looks them up by name.
    initTabs();
    model().addObserver(this);
    askForCamps(this);
    // A list from before can be shown at once; the reply to the new request then comes in through
    // updateSelf.
    if (model().isLoaded()) showList();
    return true;
}

void StarsCampStoneLayer::onEnter() {
    GuideManager::getInstance()->startGuide(kGuideInterface);
}

// The order is camp, hero, tab, and goTo reads the same three by index, so the two must change
// together.
std::vector<int> StarsCampStoneLayer::getPlace() const {
    return {model().getCleckWZ(), model().getCleckHero(), mTabs.getSelected()};
}

void StarsCampStoneLayer::goTo(const std::vector<int>& place) {
    model().setCleckWZ(place[0]);
    model().setCleckHero(place[1]);
    mTabs.select(place[2]);
}

void StarsCampStoneLayer::initShopFace() {
    for (int element = 0; element < std::ssize(kElements); ++element) {
        Widget* page = mRoot->need(pageNameOf(element));
        const float width = page->getContentSize().width / kStonesOfElement;
        for (int slot = 0; slot < kStonesOfElement; ++slot) {
            const int id = stoneIdOf(element, slot);
            const RowData* stone = findStone(id);
            // A stone missing from the table leaves its quarter of the page empty, as positions
            // follow the slot's number.
            if (!stone) continue;
            mSlots[id] = initOneStone(id, *stone);
            mSlots[id]->setPosition(width * static_cast<float>(slot), 0);
            page->addChild(mSlots[id], 0, format("Stone_%d", slot + 1));
        }
    }
}

// Both buttons are bound here once; showButtons later decides which of them can be seen.
Widget* StarsCampStoneLayer::initOneStone(int stoneId, const RowData& stone) {
    Widget* slot = LayoutReader::need("Image/UIAstrolabe2/UIAstrolabe2_Jewel.ExportJson");
    putInto(slot->need("Panel_Jewel"),
            Picture::create(ResourceUtils::getStarCampPathByStr(stone.getStringData("icon"))));
    setText(slot, "Label_Titel", stone.getStringData("name"));
    showStoneNumbers(slot, "Label_Power_", StoneNumbers::of(stone));
    // The picture is replaced for gold alone; for silver the layout's own coin stays.
    if (isPricedInGold(stone))
        setPicture(slot, "Image_Coin", ResourceUtils::getIconGlobalPath("img_yuanbao.png"));
    setText(slot, "Label_Number", stone.getLongData("price"));
    bindButtons(slot, {{"Button_Buy", [this, stoneId] { buy(stoneId); }},
                       {"Button_Set",
                        [stoneId] { StarsCampController::getInstance()->sendXiangQianStone(stoneId); }}});
    setDeliberate({slot->need("Button_Buy")});
    return slot;
}

// A tab below the protagonist's level gives way to its lock: at level 50 the tabs for 35 and 45
// show, with locks for 55, 65 and 75. Locked elements get a page too, so initShopFace can fill all
// five without asking for the level.
void StarsCampStoneLayer::initTabs() {
    Widget* shelf = mRoot->need("Panel_Jewels");
    const int level = HeroModel::getInstance()->getMainHeroLevel();
    std::vector<TabRow::Tab> tabs;
    for (int i = 0; const Element& element : kElements) {
        setShown(mRoot, element.tab, level >= element.level);
        setShown(mRoot, format("Image_Lock_%d", element.level), level < element.level);
        Panel* page = Panel::create();
        page->setContentSize(shelf->getContentSize());
        shelf->addChild(page, 0, pageNameOf(i));
        // The index moves on only here, after the page was named, so the tab and its page share
        // one name.
        tabs.push_back({element.tab, pageNameOf(i++)});
    }
    mTabs.bind(mRoot, tabs, [](int) {});
}

// Leaves each slot in one of three states: inlaid shows the mark, owned but not inlaid offers
// setting, and the rest offer buying. An inlaid stone counts as such even if the owned list lacks
// it.
void StarsCampStoneLayer::showButtons() {
    for (const auto& [id, slot] : mSlots) {
        const bool isInlaid = id == mInlaidId, isOwned = model().getSelectedHero().owns(id);
        setShown(slot, "Button_Buy", !isInlaid && !isOwned);
        setShown(slot, "Button_Set", !isInlaid && isOwned);
        setShown(slot, "Image_Setting", isInlaid);
    }
}

Widget* StarsCampStoneLayer::findSlot(int stoneId) const {
    const auto found = mSlots.find(stoneId);
    return found == mSlots.end() ? nullptr : found->second;
}

// Compares the price with the purse that the stone is priced in. Nothing on the screen changes
// here; that waits for the model's event.
void StarsCampStoneLayer::buy(int stoneId) {
    const RowData* stone = findStone(stoneId);
    if (!stone) return;
    const auto& purse = MainModel::getInstance()->getMainParam();
    const bool inGold = isPricedInGold(*stone);
    if ((inGold ? purse.gold : purse.coin) >= stone->getLongData("price"))
        StarsCampController::getInstance()->sendShopStone(stoneId);
    else if (inGold)
        showPopup(CustomGoldTips::create());
    else
        Screens::buyMore(COMMON_BUY_COIN);
}

void StarsCampStoneLayer::updateSelf(void* param) {
    const int event = eventOf(param).id;
    if (event == StarsCampModel::kListRead) return showList();
    // What was asked for another hero may be answered only now.
    if (!findSlot(model().getShopStoneId())) return;
    if (event == StarsCampModel::kStoneInlaid) resiiveXiangQian();
    if (event != StarsCampModel::kStoneBought) return;
    // Comes before the inlay request: should that fail, the slot already offers setting instead of
    // a second purchase.
    showButtons();
    StarsCampController::getInstance()->sendXiangQianStone(model().getShopStoneId());
}

// May run many times. Slots are built while there are none, and a tab is picked while none is
// selected, so a later list doesn't pull the player off his tab.
void StarsCampStoneLayer::showList() {
    const int inlaidId = model().getSelectedHero().stoneId;
    // Must come before the tab is picked: findSlot would find nothing yet, and the first tab would
    // open whatever is inlaid.
    if (mSlots.empty()) initShopFace();
    if (mTabs.getSelected() < 0) mTabs.select(findSlot(inlaidId) ? elementOf(inlaidId) : 0);
    // Usual after an inlay, when the list confirms what is already shown. Going on would cut off
    // the running animation.
    if (inlaidId == mInlaidId) return showButtons();
    setInlaid(inlaidId);
    if (Widget* slot = findSlot(mInlaidId)) startGlow(slot);
}

void StarsCampStoneLayer::setInlaid(int stoneId) {
    if (Widget* old = findSlot(mInlaidId)) {
        // Stops the delayed action from resiiveXiangQian, which would otherwise bring the bracket
        // back on a slot that has just lost its stone.
        old->stopAllActions();
        old->need("Image_Bracket")->removeAllChildren();
        setShown(old, "Image_Bracket", false);
    }
    mInlaidId = stoneId;
    showButtons();
}

void StarsCampStoneLayer::resiiveXiangQian() {
    setInlaid(model().getShopStoneId());
    if (Widget* slot = findSlot(mInlaidId)) {
        // Runs on the slot itself, where setInlaid can stop it if another stone is inlaid within
        // the 0.3 seconds.
        slot->runAction(sequence({delay(0.3f), call([slot] { setShown(slot, "Image_Bracket", true); })}));
        playArmatureOnce(slot->need("Panel_Jewel"), kInlayArmature, "Ani_XiangQian", [this, slot] {
            // Another stone may have been inlaid while the animation played; then this slot must
            // not begin to glow.
            if (Widget* inlaid = findSlot(mInlaidId); inlaid && inlaid == slot) startGlow(inlaid);
        });
    }
}
