/*
 * Shows the player's items in a grid under tabs, with the details of the chosen one and the ways
 * to use or sell it. ShowToolData() and selectAgain() list the tab's items into mCells, select()
 * copies one of them to mChosen, and ShowDetail() fills the panels from that copy. Using and
 * selling go out through ToolController, and the replies return through updateSelf(). mSold keeps
 * the cell that a sale was about, so that its reply can tell whether the player has chosen
 * something else since.
 */
#include "item/backpack/LayerTool.h"

#include <algorithm>

#include "Utils/ResourceUtils.h"
#include "Utils/StringFormat.h"
#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "engine/scene/Actions.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/SmithyModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/controls/QuantitySlideBar.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

// In the order of the check boxes that init() binds, as the selected tab's number is the index
// here.
constexpr TOOL_TYPE kTabTypes[] = {TOOL_TYPE_ALL, TOOL_TYPE_CHIP, TOOL_TYPE_MATERIAL, TOOL_TYPE_CONSUME};
constexpr Grid kGrid{{104.4f, 109.4f}, 4};

// The count is left out, so that a stack is still found after its number has changed.
bool isSameIcon(const ToolCell& a, const ToolCell& b) {
    return a.id == b.id && a.part == b.part;
}

// Types before EQU_ATTR_HP_COE are plain amounts and are cut to whole numbers. The rest are rates:
// 0.05 is multiplied to 5 and gets a percent sign.
std::string describe(const tagAttrParam& attr) {
    return attr.name + "  " +
           (attr.attrType < EQU_ATTR_HP_COE
                ? std::to_string(truncateToInt(attr.value))
                : StringFormat::floatToStr(static_cast<float>(attr.value * 100)) + "%");
}

}  // namespace

bool LayerTool::init() {
    if (!ModalLayer::init()) return false;
    mRoot = loadLayout(this, "Image/UIbeibao/UIbeibao.ExportJson", kHallBackdrop);
    mGrid = LazyList::createIn(mRoot->need("ScrollView_tool"), kGrid, nullptr,
                               [this](Widget* holder, int index) { showCell(holder, index); });
    mGrid->setName("List_tool");
    CustomScrollBar::addTo(mGrid, mRoot->need("Pnl_scrollbar"));
    bindButtons(mRoot, {{"Btn_sell", [this] { onBtnSell(); }}, {"Btn_use", [this] { onBtnUse(); }}});
    // Another item takes the place of one that is used up, under the finger that did it.
    setDeliberate({mRoot->need("Btn_use")}, [this] { return Offer(0, mChosen.id); });
    LayerCommHeadInfo::addTo(this, HEAD_INFO_BACKPACK, Screens::enterCity);
    mSell = initQuestion("Pnl_sell", &ToolController::sendSellToolsMsg);
    mUse = initQuestion("Pnl_use", &ToolController::sendUseToolsMsg);
    // The callback fills the grid and the detail panels, so both have to exist before a tab is
    // selected.
    mTabs.bind(mRoot, {{"Cb_all"}, {"Cb_patch"}, {"Cb_equ"}, {"Cb_item"}},
               [this](int) { ShowToolData(true); });
    mTabs.select(0);
    ToolModel::getInstance()->addObserver(this);
    return true;
}

void LayerTool::updateSelf(void* param) {
    // An event without a parameter is ignored. The two replies handled here carry the amount that
    // was used or sold.
    if (!param) return;
    const ObserverParam& event = eventOf(param);
    if (event.id == ToolController::kUse) onRecvUseToolData(*event.data.as<int>());
    if (event.id == ToolController::kSell) onRecvSellToolsData(*event.data.as<int>());
}

std::vector<int> LayerTool::getPlace() const {
    // goTo() reads these by position: tab, item id, part, scroll offset.
    return {mTabs.getSelected(), mChosen.id, mChosen.part, getScrolledAway(mGrid)};
}

void LayerTool::goTo(const std::vector<int>& place) {
    // The tab comes first, because selectAgain() searches the items of the selected tab. The
    // scroll offset is restored only if the item is still there.
    mTabs.select(place[0]);
    if (selectAgain({place[1], place[2]})) scrollAway(mGrid, place[3]);
}

// --- the list

void LayerTool::ShowToolData(bool slide) {
    mCells = listToolCells(kTabTypes[mTabs.getSelected()]);
    select(0, slide);
    mGrid->stopScrolling();
    mGrid->jumpToTop();
}

void LayerTool::select(int index, bool slide) {
    // An index past the end, such as 0 in an empty list, leaves an empty cell as the choice.
    mChosen = index < std::ssize(mCells) ? mCells[index] : ToolCell{};
    mGrid->setCount(mCells.size());
    setShown(mRoot, "Lab_empty", mCells.empty());
    ShowDetail(slide);
}

bool LayerTool::selectAgain(const ToolCell& cell) {
    // Listed afresh, since counts and order may have changed. This holds even when the answer is
    // false, so mCells is then new while mChosen is still the old choice.
    mCells = listToolCells(kTabTypes[mTabs.getSelected()]);
    const auto same = std::ranges::find_if(mCells, [&](auto& other) { return isSameIcon(cell, other); });
    if (same == mCells.end()) return false;
    select(static_cast<int>(same - mCells.begin()), false);
    return true;
}

void LayerTool::showCell(Widget* holder, int index) {
    const ToolCell& cell = mCells[index];
    const tagTOOL_INFO* tool = ToolModel::getInstance()->GetToolInfo(cell.id);
    holder->setVisible(tool != nullptr);
    if (!tool) return;
    // An equipment's level can't be taken off an icon again, so such an icon isn't used twice.
    if (holder->getChildren().empty() || holder->getTag() == kItemEquipment) {
        putInto(holder,
                UIToolHeader::create(ResourceUtils::getSmallIconPath(tool->resId), UIToolHeader::kNoTool));
        holder->getChildren().front()->setScale(0.87f);
    }
    // The holder's only use is to carry one icon, so its first child is the icon made above or
    // left from an earlier item.
    auto* icon = static_cast<UIToolHeader*>(holder->getChildren().front().get());
    icon->setName(format("Tool_%d", tool->templateId));
    icon->setMainIcon(ResourceUtils::getSmallIconPath(tool->resId));
    icon->setIconQua(tool->itemQua);
    icon->setChipMaskIcon(tool->itemTyp, tool->itemQua);
    // Set after the test above, which needs the type of the item that the holder showed before.
    holder->setTag(tool->itemTyp);
    icon->setNumEx(tool->itemTyp == kItemEquipment ? -1 : cell.count);
    if (tool->itemTyp == kItemEquipment) {
        icon->setLvl(tool->advLvl);
        icon->setEquipStars(tool->stars);
    }
    icon->setSelected(isSameIcon(cell, mChosen));
    // Bound anew each time, because a reused holder may now stand for another index.
    bindButton(icon, [this, index] { select(index, true); });
}

// --- the chosen item

RowData* LayerTool::findChosenRow() const {
    // The cell's id names the owned item, while the table is searched by its template. Null when
    // the player has no such item.
    const tagTOOL_INFO* tool = ToolModel::getInstance()->GetToolInfo(mChosen.id);
    return tool ? DataManager::getInstance()->searchToolById(tool->templateId) : nullptr;
}

void LayerTool::ShowDetail(bool slide) {
    const RowData* row = findChosenRow();
    if (!row) {
        // With nothing to describe, both buttons go and the panels slide out.
        showButtons(false, false);
        return outShowDetail(false);
    }
    // The row was found through the item's info, so the info that is dereferenced for equipment
    // exists.
    const bool isEquipment = row->getIntData("locat") == TOOL_EQUIPMENT;
    setShown(mRoot, "Pnl_item", !isEquipment);
    setShown(mRoot, "Pnl_equ", isEquipment);
    if (isEquipment)
        showEquipment(*ToolModel::getInstance()->GetToolInfo(mChosen.id));
    else
        showItem(*row);
    setText(mRoot->need("Img_price"), "Lab_num", row->getIntData("recPri"));
    // Usable takes a useTyp of 0 and a main hero of at least the item's level; sellable takes a
    // recTyp of 1 and a price of at least 1.
    showButtons(row->getIntData("useTyp") == 0 &&
                    HeroModel::getInstance()->getMainHeroLevel() >= row->getIntData("usaLvl"),
                row->getIntData("recTyp") == 1 && row->getIntData("recPri") >= 1);
    // Without the slide the panels stay where they are and only their contents change, as after a
    // reply about the same item.
    if (slide) outShowDetail(true);
}

void LayerTool::showItem(const RowData& row) {
    Widget* detail = mRoot->need("Pnl_item");
    putIcon(detail->need("Pnl_header"), UIToolHeader::create(row.getIntData("id")));
    setText(detail, "Lab_name", row.getStringData("itemName"));
    setText(detail, "Lab_num", format("拥有%d个", std::max(mChosen.count, 1)));
    setText(detail, "Lab_info", row.getStringData("itemInfo"));
}

void LayerTool::showEquipment(const tagTOOL_INFO& tool) {
    Widget* detail = mRoot->need("Pnl_equ");
    if (auto* icon = putIcon(detail->need("Pnl_header"), UIToolHeader::create(tool.templateId)))
        icon->setEquipStars(tool.stars);
    setText(detail, "Lab_name", tool.itemName);
    setText(detail, "Lab_num", format("强化等级：%d级", tool.advLvl));
    tagQH_Param param;
    SmithyModel::getInstance()->getQHParam(tool.id, param);
    // Both lines are written even when there are fewer attributes, so that no text of the previous
    // equipment is left.
    for (int i = 0; i < 2; ++i)
        setText(detail, format("Lab_base%d", i + 1),
                i < std::ssize(param.attrs) ? describe(param.attrs[i]) : "");
}

void LayerTool::showButtons(bool usable, bool sellable) {
    setShown(mRoot, "Img_price", sellable);
    const float width = mRoot->need("Pnl_btu1")->getContentSize().width;
    // Two buttons stand at a quarter and three quarters of the panel, a single one in its middle:
    // a width of 200 gives 50 and 150, or 100.
    const float aside = usable && sellable ? width / 4 : 0;
    for (auto [name, shown, x] : {std::tuple{"Btn_sell", sellable, -aside}, {"Btn_use", usable, aside}}) {
        setShown(mRoot, name, shown);
        mRoot->need(name)->setPositionX(width / 2 + x);
    }
}

void LayerTool::outShowDetail(bool in) {
    // They rest at the left edge of their panel, which cuts off what lies beside it.
    constexpr float kAway = 500;
    for (const char* panel : {"Pnl_item", "Pnl_equ"})
        for (auto [name, wait] : {std::pair{"Img_name", 0.f}, {"Img_info", 0.3f}}) {
            Widget* part = mRoot->need(panel)->need(name);
            // An earlier slide would otherwise go on and pull the part elsewhere.
            part->stopAllActions();
            // Sliding in starts from outside even if the part is already at rest, so each new
            // choice is seen to arrive. The name moves first and the text 0.3 s later, so all is
            // in place after 0.6 s.
            if (in) part->setPositionX(kAway);
            part->runAction(
                sequence({delay(wait), easeBackOut(moveTo(0.3f, {in ? 0 : kAway, part->getPositionY()}))}));
        }
}

// --- using and selling

LayerTool::Question LayerTool::initQuestion(const char* name, void (ToolController::*send)(int, int)) {
    const std::string layout = std::string("Image/UIbeibao/") + name + ".ExportJson";
    // The handlers below copy this pair of pointers, so they don't depend on the local variable.
    const Question question{loadLayout(this, layout), QuantitySlideBar::create()};
    question.panel->setVisible(false);
    question.panel->need("Pnl_slider")->addChild(question.slider, 1, "Slider");
    setDeliberate({question.panel->need("Btn_makesure")});
    bindButtons(question.panel, {{"Btn_close", [question] { question.panel->setVisible(false); }},
                                 {"Btn_makesure", [this, question, send] {
                                      // Noted before sending, because the choice may have moved on
                                      // by the time the reply is here.
                                      mSold = mChosen;
                                      (ToolController::getInstance()->*send)(
                                          mChosen.id, question.slider->getCurrentQuantity());
                                  }}});
    return question;
}

void LayerTool::ask(const Question& question) {
    // Callers have made sure that the chosen item has a row.
    const RowData* row = findChosenRow();
    putIcon(question.panel->need("Pnl_tool"), UIToolHeader::create(row->getIntData("id")));
    setText(question.panel, "Lab_daojuming", row->getStringData("itemName"));
    setText(question.panel, "Lab_Pnum", format("数量：%d", mChosen.count));
    question.slider->setMaxQuantity(mChosen.count);
    question.panel->setVisible(true);
}

void LayerTool::onBtnSell() {
    const RowData* row = findChosenRow();
    if (!row || mChosen.count < 1) return;
    // A stack asks for the quantity, with the total worked out from the unit price. A single item
    // needs only a yes or no.
    if (mChosen.count > 1) {
        mSell.slider->initDivisorText(mSell.panel->need<Text>("Lab_Pnum_totle"), row->getIntData("recPri"));
        return ask(mSell);
    }
    // The cell is captured by value, so the sale is about the item that was asked about, whatever
    // is chosen when the player agrees.
    auto onOk = [this, cell = mChosen] {
        mSold = cell;
        ToolController::getInstance()->sendSellToolsMsg(cell.id, 1);
    };
    CustomPop::confirm(this, "是否出售该道具？", onOk);
}

void LayerTool::onBtnUse() {
    if (!findChosenRow() || mChosen.count < 1) return;
    // A single item is used at once, without a question.
    mChosen.count > 1 ? ask(mUse) : ToolController::getInstance()->sendUseToolsMsg(mChosen.id, 1);
}

void LayerTool::onRecvUseToolData(int amount) {
    mUse.panel->setVisible(false);
    // A chest brings new items, and the order goes by the counts.
    if (amount >= mChosen.count || !selectAgain(mChosen)) ShowToolData(true);
    showBoxInfo();
}

void LayerTool::onRecvSellToolsData(int amount) {
    mSell.panel->setVisible(false);
    // Looked up as a whole cell in the list as it stands, without listing anew.
    const auto cell = std::ranges::find(mCells, mChosen);
    // The short way below is only for a partial sale of the item that is still chosen. A different
    // choice, an amount below 1 or a stack that is sold out lists everything again.
    if (mSold != mChosen || amount < 1 || amount >= mChosen.count || cell == mCells.end())
        return ShowToolData(true);
    // Selling 2 of 5 leaves 3 in the same place, and select() copies the lowered count into
    // mChosen.
    cell->count -= amount;
    select(static_cast<int>(cell - mCells.begin()), true);
}

void LayerTool::showBoxInfo() {
    ToolModel* model = ToolModel::getInstance();
    if (!model->getIsUsedBox()) return;
    // The rewards are copied out before clearBoxInfo() empties the model's record. Flag and record
    // are both reset before the popup, so the next reply doesn't show the same rewards again.
    ItemCounts rewards;
    for (const BOX_TOOL_INFO& reward : model->getUsedBoxInfo())
        rewards.push_back({reward.id, reward.amount});
    model->setIsUsedBox(false);
    model->clearBoxInfo();
    PopReward::showItems(rewards);
}
