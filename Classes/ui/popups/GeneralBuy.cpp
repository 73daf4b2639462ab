/*
 * Lets the player count out how many of a thing to buy and shows the total as he does. The buttons
 * change the count through showBuyNum, which keeps the number and the total in step. Nothing is
 * bought here: confirm checks the limit and the gold, then passes the count to the callback.
 */
#include "ui/popups/GeneralBuy.h"

#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomTips.h"

namespace {

/// With a daily limit, counting up ends here; only "plus ten" goes on, straight to the limit.
constexpr int kMostCounted = 100;

}  // namespace

bool GeneralBuy::init(int remaining, int price, Callback callback) {
    if (!initPopup("Image/UImall/UImall_buy.ExportJson", "img_goumaidaojudi", "btn_quxiao")) return false;
    // Negative remainders become 0, so later checks need to know only 0 and kNoLimit, which is
    // tested first to escape the clamp.
    mRemaining = remaining == kNoLimit ? kNoLimit : std::max(remaining, 0);
    mPrice = price;
    mCallback = std::move(callback);

    setText(getRoot(), "lab_tishiwenzi",
            mRemaining == kNoLimit ? "今天购买无上限" : "今天还可以购买" + std::to_string(mRemaining) + "个");
    setText(getRoot(), "lab_xiaohao", "消耗");
    showBuyNum(1);
    bindButtons(getRoot(), {
                               {"btn_jia1", [this] { addOne(); }},
                               {"btn_jia10", [this] { addTen(); }},
                               {"btn_jian1", [this] { subtract(1); }},
                               {"btn_jian10", [this] { subtract(10); }},
                               {"btn_queren", [this] { confirm(); }},
                           });
    setRepeating(getRoot(), {"btn_jia1", "btn_jia10", "btn_jian1", "btn_jian10"});
    setDeliberate({getRoot()->need("btn_queren")});
    return true;
}

void GeneralBuy::showBuyNum(int count) {
    mCount = count;
    setText(getRoot(), "lab_shuliang", mCount);
    setText(getRoot(), "lab_jinbi", getTotal());
}

// Besides answering, this tells the player when the limit is reached, so call it only for a real
// press.
bool GeneralBuy::mayAdd() const {
    if (mRemaining == kNoLimit || mCount < mRemaining) return true;
    CustomTips::show(mRemaining == 0 ? "达到今日购买上限！" : "达到今日购买上限");
    return false;
}

void GeneralBuy::addOne() {
    if (mayAdd() && (mRemaining == kNoLimit || mCount < kMostCounted)) showBuyNum(mCount + 1);
}

void GeneralBuy::addTen() {
    if (!mayAdd()) return;
    // With 25 left, presses lead from 1 to 11, 21 and 25. With 250 left, 91 jumps to 250, as 101
    // would pass kMostCounted.
    bool fits = mRemaining == kNoLimit || mCount + 10 <= std::min(kMostCounted, mRemaining);
    showBuyNum(fits ? mCount + 10 : mRemaining);
}

void GeneralBuy::subtract(int step) {
    if (mCount <= 1) return CustomTips::show("不能再少了！");
    // The count never falls below 1: taking 10 from 5 gives 1.
    showBuyNum(std::max(mCount - step, 1));
}

void GeneralBuy::confirm() {
    dispose();
    if (mRemaining == 0) return CustomTips::show("你今天不能购买了！");
    if (!checkGold(getTotal())) return;
    if (mCallback) mCallback(mCount);
}
