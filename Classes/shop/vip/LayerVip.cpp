/*
 * Fills a popup that switches between a deposit and a privilege panel and pages through the levels
 * 1 to 8. Both arrows go through showLevel, which keeps the level in range and redraws its picture
 * and text.
 */
#include "shop/vip/LayerVip.h"

#include <algorithm>

#include "shop/vip/VipModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomPop.h"
#include "ui/text/RichMarkup.h"

namespace {

constexpr int kLowestLevel = 1, kFirstShownLevel = 4, kHighestLevel = 8;
constexpr int kPrivilegeLines = 8;
constexpr int kProducts = 3;

}  // namespace

bool LayerVip::init() {
    if (!initPopup("Image/UIVip/UIVip.ExportJson", "Pnl_Vip", "Btn_Close")) return false;
    engine::Widget* root = getRoot();
    setShown(root, "img_window", false);  // the layout holds the full VIP screen too
    setShown(root, "Pnl_Vip", true);
    setPicture(root, "Img_Vip_Lv",
               format("Image/UIVip/VipLv/img_vip%d.png", VipModel::getInstance()->getCurVipLv()));
    bindButtons(root, {{"Btn_Deposit", [this] { showDeposit(true); }},
                       {"Btn_Privilege", [this] { showDeposit(false); }},
                       {"Btn_Left", [this] { showLevel(mShownLevel - 1); }},
                       {"Btn_Right", [this] { showLevel(mShownLevel + 1); }}});
    setRepeating(root, {"Btn_Left", "Btn_Right"});
    for (int product = 1; product <= kProducts; ++product)
        bindButton(root->need(format("Btn_Gold%d", product)), [] { CustomPop::show("未开放充值功能"); });
    showDeposit(false);
    showLevel(kFirstShownLevel);
    return true;
}

void LayerVip::showDeposit(bool deposit) {
    setShown(getRoot(), "Pnl_Deposit", deposit);
    setShown(getRoot(), "Pnl_Privilege", !deposit);
}

void LayerVip::showLevel(int level) {
    // The arrows may ask for a level past either end: from 8 the right one asks for 9 and gets 8
    // again.
    mShownLevel = std::clamp(level, kLowestLevel, kHighestLevel);
    setPicture(getRoot(), "Img_Vip_Lv_Show", format("Image/UIVip/VipLv/img_viptequan%d.png", mShownLevel));

    auto lines = parseRichMarkup(VipModel::getInstance()->getVipInfo(mShownLevel).des, {});
    // Exactly eight lines, so that every label is written anew. A level with five lines gets three
    // empty ones, which wipe the previous level's text; a ninth line would be dropped.
    lines.resize(kPrivilegeLines);
    for (int line = 0; line < kPrivilegeLines; ++line) {
        std::string text;
        // The labels take plain text, so a line's segments are joined and lose their styles.
        for (const RichSegment& segment : lines[line])
            text += segment.text;
        setText(getRoot(), format("Lab_Lv_Show_%d", line + 1), text);
    }
}
