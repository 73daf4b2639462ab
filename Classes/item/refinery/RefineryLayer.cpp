/*
 * Shows what can be melted, the slots it is put into, and the pills it promises. mFurnace holds
 * the numbers and the show methods draw from it, so a change is made there first. melt() only
 * sends the slots' contents; they are emptied when RefineryModel tells of the melting. A reload by
 * resetLuMateril() also empties the slots, and counts their units in the list again. While
 * mIsMelting is set, units can't be moved, and the slots keep their icons.
 */
#include "item/refinery/RefineryLayer.h"

#include "item/refinery/RefineryModel.h"
#include "shop/exchange/ShopexcModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/Armatures.h"
#include "ui/kit/Deliberate.h"

using namespace engine;

namespace {

constexpr float kMeltingSeconds = 0.5f;
constexpr char kSlotIcon[] = "LuMateril";

std::string getEntryName(FURNACE_TYPE type, int entry) {
    return format("%s%d", type == FURNACE_BAGUA ? "BaGua" : "JiuGong", entry);
}

}  // namespace

bool RefineryLayer::init(bool isPush) {
    if (!Layer::init()) return false;
    mRoot = loadLayout(this, "Image/UIRefinery/UIRefinery.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_REFINERY, [isPush] { ScreenScene::goBack(isPush); });
    bindButtons(mRoot, {{"Button_Refining", [this] { melt(); }},
                        {"Button_Shop_1", [this] { openShop(EXCHANGE_HUNTIANDAN); }},
                        {"Button_Shop_2", [this] { openShop(EXCHANGE_JIUZHUANDAN); }}});
    setDeliberate({mRoot->need("Button_Refining")});
    mList = LazyList::createIn(mRoot->need("ScrollView_ItemList"), {{120, 120}, 3}, nullptr,
                               [this](Widget* cell, int entry) { fillEntry(cell, entry); });
    mList->setName("List_Items");
    CustomScrollBar::addTo(mList, mRoot->need("Pnl_ScrollBar"));
    mTabs.bind(mRoot, {{"bagua", "Image_Pill_1"}, {"jiugong", "Image_Pill_2"}},
               [this](int index) { switchState(static_cast<FURNACE_TYPE>(index)); });
    // The list must exist by now, since switchState() uses it.
    mTabs.select(RefineryModel::getInstance()->getFurnaceType());
    RefineryModel::getInstance()->addObserver(this);

    Widget *furnace = mRoot->need("Refinery"), *list = mRoot->need("Material");
    slideIn(furnace, {-furnace->getPositionX() - furnace->getContentSize().width, 0}, 0.3f);
    slideIn(list, {mRoot->getContentSize().width - list->getPositionX(), 0}, 0.3f);
    return true;
}

void RefineryLayer::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    if (event.sender == RefineryModel::getInstance()) {
        if (event.id == REFINERY_EVENT_MELTED) showMelting();
    } else if (event.id != SHOPEXC_EVENT_COUNT_DOWN) {
        // A reload empties the slots, so the countdown's events are left out: they would keep
        // undoing what the player has put in.
        resetLuMateril();
    }
}

// The furnace's type comes first, and the shop's second if there is a model of one. goTo() reads
// them in this order, and needs at least the first.
std::vector<int> RefineryLayer::getPlace() const {
    std::vector<int> place = {mType};
    if (ShopexcModel::exists()) place.push_back(ShopexcModel::getInstance()->getShopType());
    return place;
}

void RefineryLayer::goTo(const std::vector<int>& place) {
    mTabs.select(place[0]);
    if (place.size() < 2) return;
    // In the next frame the model of the earlier shop has gone with its window.
    scheduleOnce("RefineryLayer::goTo",
                 [this, kind = static_cast<ShopType>(place[1])](float) { openShop(kind); });
}

void RefineryLayer::switchState(FURNACE_TYPE type) {
    mType = type;
    RefineryModel::getInstance()->setFurnaceType(type);
    for (const char* name : {"Button_Shop_1", "Image_pill_3"})
        setShown(mRoot, name, type == FURNACE_BAGUA);
    for (const char* name : {"Button_Shop_2", "Image_pill_4"})
        setShown(mRoot, name, type == FURNACE_JIUGONG);
    // load() keeps the places of what was listed, so without a new furnace the other type's items
    // would stay in the list with an amount of 0.
    mFurnace = {};
    mList->stopScrolling();
    resetLuMateril();
    mList->jumpToTop();
}

void RefineryLayer::resetLuMateril() {
    mFurnace.load(mType);
    mList->setCount(mFurnace.getList().size());
    setShown(mRoot, "Lab_Empty", mFurnace.getList().empty());
    showDanCount();
    // During the melting the slots are already empty, but their icons must stay until the timer of
    // showMelting() draws them again.
    if (mIsMelting) return;
    for (int slot = 0; slot < Furnace::kSlots; ++slot)
        showSlot(slot);
}

void RefineryLayer::fillEntry(Widget* cell, int entry) {
    const REFINERY_NODE& listed = mFurnace.getList()[entry];
    UIToolHeader* icon = createItemIcon({listed.itemId, listed.amount});
    putInto(cell, icon);  // a press on the icon that goes ends with it
    if (!icon) return;
    // showEntryCount() finds the icon by this name, such as BaGua3 for entry 3 of the furnace for
    // materials.
    icon->setName(getEntryName(mType, entry));
    bindRepeatButton(icon, [this, entry] { return setLuMateril(entry); });
}

void RefineryLayer::showEntryCount(int entry) {
    // Without a cell for the entry there is nothing to update: fillEntry() reads the amount from
    // mFurnace when it fills one.
    if (Widget* cell = mList->getThing(entry))
        if (auto* icon = dynamic_cast<UIToolHeader*>(cell->findChild(getEntryName(mType, entry))))
            icon->setNumEx(mFurnace.getList()[entry].amount);
}

void RefineryLayer::showSlot(int slot) {
    Widget* place = mRoot->need(format("Image_Item_%d", slot + 1))->need("Image_k");
    const REFINERY_NODE& content = mFurnace.getSlots()[slot];
    if (content.amount == 0) return putInto(place, nullptr);

    // An icon that is found already shows the right item: a slot gets another item only after it
    // was drawn empty, which takes the icon away. So a further unit changes the count alone.
    auto* icon = dynamic_cast<UIToolHeader*>(place->findChild(kSlotIcon));
    if (!icon) icon = putIcon(place, UIToolHeader::create(content.itemId));
    if (!icon) return;
    icon->setName(kSlotIcon);
    icon->setNumEx(content.amount);
    bindButton(icon, [this, slot] { takeBack(slot); });
}

void RefineryLayer::showDanCount() {
    setText(mRoot, "Label_amount", mFurnace.getDanCount());
}

bool RefineryLayer::setLuMateril(int entry) {
    if (mIsMelting || mList->wasCaught()) return false;
    switch (mFurnace.add(entry)) {
        case Furnace::Added::NoneLeft:
            CustomTips::show(mType == FURNACE_BAGUA ? "材料个数不足" : "碎片个数不足");
            return false;
        case Furnace::Added::NoSlotFree:
            CustomTips::show("炼化炉格子已满");
            break;
        case Furnace::Added::Yes:
            showEntryCount(entry);
            // add() has set the entry's index by now, also when the unit was its first, so it
            // names the slot that grew.
            showSlot(mFurnace.getList()[entry].index);
            showDanCount();
            break;
    }
    return true;
}

void RefineryLayer::takeBack(int slot) {
    if (mIsMelting) return;
    // Must be read before takeBack() empties the slot, which forgets its entry.
    const int entry = mFurnace.getSlots()[slot].index;
    mFurnace.takeBack(slot);
    showEntryCount(entry);
    showSlot(slot);
    showDanCount();
}

void RefineryLayer::melt() {
    const std::vector<REFINERY_NODE> contents = mFurnace.getContents();
    if (contents.empty()) return CustomTips::show("还未放入炼化材料");
    RefineryController::getInstance()->refiney(contents);
}

void RefineryLayer::showMelting() {
    const auto& slots = mFurnace.getSlots();
    const auto filledCount = std::ranges::find(slots, 0, &REFINERY_NODE::amount) - slots.begin();
    Widget* furnace = mRoot->need(mType == FURNACE_BAGUA ? "Image_Pill_1" : "Image_Pill_2");
    playArmatureOnce(furnace, "Anilianhua_BaGua", std::to_string(filledCount) + "_GE");

    // Set before the reload, which then leaves the slots' icons alone for kMeltingSeconds. The
    // list and the number of pills change at once.
    mIsMelting = true;
    resetLuMateril();
    auto clearSlots = [this](float) {
        mIsMelting = false;
        // Nothing could be added in the meantime, so this takes the old icons away.
        for (int slot = 0; slot < Furnace::kSlots; ++slot)
            showSlot(slot);
    };
    scheduleOnce("RefineryLayer::melted", clearSlots, kMeltingSeconds);
}

void RefineryLayer::openShop(ShopType kind) {
    Screens::showExchangeShop(this, kind);
    ShopexcModel::getInstance()->addObserver(this);  // each visit has a model of its own
    // Opening a shop thus empties the slots, and their units count in the list again.
    resetLuMateril();
}
