/*
 * Builds one row of sweep results downwards from its origin: divider, title, item icons, then
 * coins, experience and power. The icons are placed before the height is known, because their
 * number decides it, and the enter animation comes last, when all parts exist. The dialog stacks
 * rows by the content height set here.
 */
#include "campaign/barrier/SweepSettlementNode.h"

#include <algorithm>

#include "Utils/ResourceUtils.h"
#include "engine/scene/Actions.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

const std::string kFolder = "Image/UIBarrier/SweepTitle/";
constexpr int kIconsInLine = 5;
constexpr float kLineHeight = 100;

struct Amount {
    int value;
    Rgb color;
    float x;
    const char* icon;
    float iconGap;
    float iconScale = 1;
};

}  // namespace

bool SweepSettlementNode::init(const tagSweepSettlement& result) {
    const bool first = result.number == 1;
    const float gap =
        first ? 5 : addPicture(this, kFolder + "img_saodang_fengexian.png", {0, -5})->getContentSize().height;
    // Holds the title and the amounts so that they slide in together; the icons hang on the row
    // itself and stay in place.
    auto* heading = Widget::create();
    addChild(heading);
    Picture* title = addPicture(heading, kFolder + format("img_%dci.png", result.number), {0, -gap});
    title->setAnchorPoint({0.5f, 1});
    const float itemsTop = -gap - title->getContentSize().height;
    addItems(result, itemsTop);

    // Rounds up to whole lines and keeps one even without icons: 0 or 5 icons give 1 line and a
    // height of 220, 6 give 2 lines and 320.
    const int lines = std::max(1, (static_cast<int>(mIcons.size()) + kIconsInLine - 1) / kIconsInLine);
    setContentSize({0, 120 + kLineHeight * lines});
    constexpr Rgb kGain{234, 233, 226};
    const float y = itemsTop - kLineHeight * lines - 50;
    for (const Amount& amount : {Amount{result.coin, kGain, -290, "img_yinbi.png", 26},
                                 Amount{result.exp, kGain, -120, "img_exp.png", 30, 0.75f},
                                 Amount{result.power, {226, 32, 32}, 250, "img_tili.png", 34}}) {
        addText(heading, std::to_string(amount.value), 22, amount.color, {amount.x, y})
            ->setAnchorPoint({0, 0});
        addPicture(heading, ResourceUtils::getIconGlobalPath(amount.icon),
                   {amount.x - amount.iconGap, y + 14})
            ->setScale(amount.iconScale);
    }
    playEnterAnimation(heading, first);
    return true;
}

void SweepSettlementNode::addItems(const tagSweepSettlement& result, float top) {
    for (auto [id, count] : result.items) {
        UIToolHeader* icon = createItemIcon({id, count});
        if (!icon) continue;
        const int column = mIcons.size() % kIconsInLine, line = mIcons.size() / kIconsInLine;
        icon->setPosition(-270 + 135.f * column, top - 55 - kLineHeight * line);
        addChild(icon);
        mIcons.push_back(icon);
    }
}

// The first icon appears just as the heading arrives, at 0.4 seconds, and the next at 0.6 and 0.8;
// without the slide they begin at 0.
void SweepSettlementNode::playEnterAnimation(Node* heading, bool slidesIn) {
    float wait = slidesIn ? 0.4f : 0;
    if (slidesIn) {
        heading->setPositionX(700);
        heading->runAction(easeBackOut(moveTo(wait, {0, 0})));
    }
    for (Node* icon : mIcons) {
        icon->setVisible(false);
        icon->setScale(1.5f);
        icon->runAction(sequence({delay(wait), show(), easeSineIn(scaleTo(0.2f, 1))}));
        wait += 0.2f;
    }
}
