#include "modes/arena/PvpAddLayer.h"

#include "core/tables/SystemNumbers.h"
#include "modes/arena/PvpController.h"
#include "modes/arena/PvpModel.h"
#include "modes/arena/PvpRules.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomTips.h"

namespace {
constexpr int kPricesRow = 10127;
}

bool PvpAddLayer::init() {
    if (!initPopup("Image/UIPvp/UIPvp_buy.ExportJson", "Image_di", "Button_quxiao")) return false;
    mPrices = getSystemNumbers(kPricesRow);
    bindButtons(getRoot(), {{"Button_jianyi", [this] { setCount(mCount - 1); }},
                            {"Button_jiayi", [this] { setCount(mCount + 1); }},
                            {"Button_queren", [this] { buy(); }}});
    setRepeating(getRoot(), {"Button_jianyi", "Button_jiayi"});
    setDeliberate({getRoot()->need("Button_queren")});
    setCount(1);
    return true;
}

void PvpAddLayer::setCount(int count) {
    if (count < 1) return CustomTips::show("不能再少了！");
    mCount = count;
    const auto cost = getChallengesCost(mPrices, PvpModel::getInstance()->buyCount, mCount);
    setText(getRoot(), "addCount", mCount);
    setText(getRoot(), "Label_jinbi", cost.value_or(0));
    setUsable(getRoot()->need("Button_queren"), cost.has_value());
}

void PvpAddLayer::buy() {
    dispose();
    const auto cost = getChallengesCost(mPrices, PvpModel::getInstance()->buyCount, mCount);
    if (cost && !checkGold(*cost)) return;
    PvpController::getInstance()->buyPvpCount(mCount);
}
