/*
 * Builds the rows of the plunder's lists: each create function loads a fresh row from its layout
 * file, fills the named widgets from one record and returns the row for the caller to place.
 * Nothing is kept between calls, so a row doesn't follow later changes of its record. The text of
 * a record row is put together separately by getRecordText.
 */
#include "modes/plunder/RobRows.h"

#include "Utils/ResourceUtils.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/text/PlainText.h"
#include "ui/text/SimpleRichText.h"

using namespace engine;

namespace {

constexpr size_t kItemsOfAResult = 3;
constexpr size_t kLongestName = 12;

std::string getChancePicture(int grade) {
    constexpr const char* kFiles[] = {"img_1jidi", "img_2di", "img_3gao", "img_4jigao"};
    // Grades 1 to 4 pick the indexes 0 to 3, so 3 gives img_3gao. Any other grade, such as 0 or 5,
    // falls back to the first picture and can't leave the array.
    return format("Image/Icon/global/%s.png",
                  kFiles[grade >= 1 && grade <= std::ssize(kFiles) ? grade - 1 : 0]);
}

// The words end up inside markup, so a text that players choose has to go through plainForMarkup
// first, as the nickname does in getRecordText.
std::string highlight(const std::string& words) {
    return "|0xFFF9F0::" + words + "|";
}

}  // namespace

Widget* createRobItem(const tagROB_PLAYER_INFO& enemy, std::function<void()> onRob,
                      std::function<void()> onRobTen) {
    Widget* row = LayoutReader::need("Image/UIRob/RobItem.ExportJson");
    auto* head = UIToolHeader::create(ResourceUtils::getSmallIconPath(enemy.petResId), UIToolHeader::kNoTool);
    putIcon(row->need("Pnl_Head"), head)->setLvl(enemy.level);
    setPlainText(row, "Lab_Name", enemy.name, 260);
    setPicture(row, "Img_Chance", getChancePicture(enemy.pro));
    bindButtons(row, {{"Btn_Rob", std::move(onRob), ""}, {"Btn_Rob10", std::move(onRobTen), ""}});
    // An enemyId of 1 or more hides the button for ten; 0 and below show both buttons.
    setShown(row, "Btn_Rob10", !enemy.isPlayer());
    for (const char* button : {"Btn_Rob", "Btn_Rob10"})
        setDeliberate({row->need(button)});
    return row;
}

Widget* createRobResultItem(const tagROB_RESULT_INFO& result) {
    Widget* row = LayoutReader::need("Image/UIRob/ResultItem.ExportJson");
    setPicture(row, "Img_Index", format("Image/UIBarrier/SweepTitle/img_%dci.png", result.ordinal));
    setText(row, "Lab_Coin", result.getCoin);
    setText(row, "Lab_Exp", result.getExp);
    // Widened to 64 bits before the sign changes, so that even the lowest int can be negated. A
    // cost of 2 is shown as -2.
    setText(row, "Lab_Energy", -int64_t{result.costEnergy});
    ItemCounts items;
    // The map is sorted by id, so the lowest three ids are shown: of the items 5, 9, 12 and 20 the
    // last is left out.
    for (auto [id, amount] : result.items)
        if (items.size() < kItemsOfAResult) items.push_back({id, amount});
    putItemRow(row->need("Pnl_Items"), items);
    return row;
}

Widget* createRobSummary(const tagROB_TEN_RESULT& ten) {
    Widget* row = LayoutReader::need("Image/UIRob/ResultSummary.ExportJson");
    // Both pictures depend on the same test, so exactly one of them is shown.
    setShown(row, "Img_Over", !ten.hasWonChip());
    setShown(row, "Img_Won", ten.hasWonChip());
    setText(row, "Lab_Chip", ten.fragName);
    return row;
}

Widget* createRecordItem(const tagROB_RECORDS_INFO& record) {
    Widget* row = LayoutReader::need("Image/UIRob/RecordItem.ExportJson");
    putIcon(row->need("Pnl_Item"), UIToolHeader::create(record.itemId));
    SimpleRichText::putOn(row->need("Pnl_Text"), {}, getRecordText(record), 20, {231, 185, 114});
    setText(row, "Lab_Date", record.datetime);
    return row;
}

// succflag tells whether the attacker won, and flag on which side the player stood. A succflag of
// 1 therefore means a lost item with ROB_SUFFERED, but a gained one with ROB_MADE.
std::string getRecordText(const tagROB_RECORDS_INFO& record) {
    const std::string other = highlight(plainForMarkup(record.nickname, kLongestName));
    const std::string item = highlight(record.itemName);
    const bool succeeded = record.succflag >= 1;
    if (record.flag == ROB_SUFFERED)
        return other + (succeeded ? "对您发起掠夺战斗，抢走" + item + "，好汉仍需努力啊！"
                                  : "对您发起掠夺战斗，您奋起反击，打的对方落荒而逃！");
    if (record.flag == ROB_MADE)
        return "您对" + other +
               (succeeded ? "发起掠夺战斗，获得" + item + "，一统江湖指日可待！"
                          : "发起掠夺战斗，可惜一无所获，吃个煎饼果子再接再厉！");
    return "";
}
