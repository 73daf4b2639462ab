#include "modes/maze/LayerMazeLimitBuyItem.h"

#include "Utils/ResourceUtils.h"
#include "core/ClampToInt.h"
#include "core/LocalTimer.h"
#include "core/tables/DataManager.h"
#include "ui/Kit.h"
#include "ui/icons/UIToolHeader.h"

using namespace engine;

bool LayerMazeLimitBuyItem::init(IMazeLimitBuyItemObserver* observer) {
    if (!Layer::init()) return false;
    mRoot = LayoutReader::need("Image/UIxianshi/UIxianshiIcon.ExportJson");
    mRoot->setVisible(false);
    addChild(mRoot);
    bindButton(mRoot, [observer] { observer->onMazeLimitClicked(); });
    return true;
}

void LayerMazeLimitBuyItem::updateInfo(const int& itemId, const int& secondsLeft, const int& count) {
    const RowData* item = DataManager::getInstance()->searchToolById(itemId);
    mRoot->setVisible(item);
    if (!item) return;
    auto* icon = UIToolHeader::create(ResourceUtils::getSmallIconPath(item->getIntData("resId")),
                                      "Image/Icon/global/btn_kuang_juese_1.png",
                                      "Image/Icon/global/btn_kuang_juese_2.png");
    icon->setTouchEnabled(false);
    if (count >= 2) icon->setNumEx(count);
    putInto(mRoot->need("Pnl_hero"), icon);

    mEndTime = int64_t{LocalTimer::getInstance()->getCurServerTime()} + secondsLeft;
    startCountdown(
        mRoot->need<Text>("Img_xianshi/Lab_time"), mEndTime, [this] { removeFromParent(); },
        [](int left) { return format("%d:%02d:%02d", left / 3600, left % 3600 / 60, left % 60); });
}

int LayerMazeLimitBuyItem::getLastCountDown() const {
    return clampToInt(mEndTime - LocalTimer::getInstance()->getCurServerTime());
}

Vec2 LayerMazeLimitBuyItem::getHeroPostion() const {
    const Widget* holder = mRoot->need("Pnl_hero");
    return getPosition() + Vec2{0, holder->getPositionY()} + holder->getContentSize().middle();
}
