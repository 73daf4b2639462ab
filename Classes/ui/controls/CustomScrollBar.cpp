/*
 * Draws a track and a thumb, each from two caps and a stretched middle, and keeps the thumb in
 * step with a scroll view. follow polls the list and passes on first the visible share, then the
 * scroll position. That order matters: the length call rescales only the thumb's middle, and the
 * position call then places all three pieces by the new length.
 */
#include "ui/controls/CustomScrollBar.h"

#include <algorithm>

#include "Utils/Share.h"
#include "engine/ui/Picture.h"
#include "engine/ui/ScrollView.h"

namespace {

const std::string kPictures = "Image/UIFormation/ScrollViewBar/img_tanchukuang2_huatiao";

}  // namespace

CustomScrollBar::Bar CustomScrollBar::makeBar(const std::string& cap, const std::string& middle) {
    Bar bar{engine::Picture::create(cap), engine::Picture::create(middle), engine::Picture::create(cap)};
    // One cap picture serves both ends; this turns it over for the lower one.
    bar.bottom->setRotationSkew({180, 0});
    for (auto* picture : {bar.top, bar.middle, bar.bottom})
        addChild(picture);
    return bar;
}

void CustomScrollBar::initScrollBar(float height) {
    setContentSize({18, height});
    mTrack = makeBar(kPictures + "2_1.png", kPictures + "2_2.png");
    mTrack.top->setPosition(5, height - 4);
    mTrack.middle->setPosition(5, height / 2);
    mTrack.middle->setScaleY((height - 18) / 9);
    mTrack.bottom->setPosition(5, 5);

    mThumb = makeBar(kPictures + "1_1.png", kPictures + "1_2.png");
    stretchThumb(height);
    setScrollBarPercentY(0);
}

CustomScrollBar* CustomScrollBar::addTo(engine::ScrollView* list, engine::Node* holder) {
    auto* bar = create();
    const engine::Rect box = list->getBoundingBox();
    // A list 400 high with a holder 360 high gets a bar of 360, so it does not stick out.
    bar->initScrollBar(holder ? std::min(box.height, holder->getContentSize().height) : box.height);
    bar->follow(list);
    if (holder) {
        bar->setAnchorPoint({0.5f, 0.5f});
        bar->setPosition(holder->getContentSize().middle());
        holder->addChild(bar);
    } else if (list->getParent()) {
        bar->setPosition(box.x + box.width + 2, box.y);
        list->getParent()->addChild(bar, list->getZOrder());
    }
    // With neither a holder nor a parent of the list, the bar has no parent yet and the caller has
    // to add it.
    return bar;
}

void CustomScrollBar::follow(engine::ScrollView* list) {
    // It looks every frame: jumps and new content raise no event, and the list's one listener stays free.
    auto look = [this, list = engine::Weak<engine::ScrollView>(list)](float) {
        if (!list) return;
        setScrollBarLengthPercent(share(list->getContentSize().height, list->getInnerContainerSize().height));
        setScrollBarPercentY(list->getScrolledPercent().y);
    };
    look(0);
    schedule("CustomScrollBar::follow", look);
}

void CustomScrollBar::stretchThumb(float length) {
    mThumbLength = length;
    mThumb.middle->setScaleY((length - 18) / 3);
}

void CustomScrollBar::setScrollBarLengthPercent(float fraction) {
    constexpr float kBothCaps = 18;
    // Never shorter than the two caps, at which length the middle shrinks to nothing. A quarter of
    // a bar 200 high gives 50, and the middle is scaled by 32 / 3.
    stretchThumb(std::max(kBothCaps, std::clamp(fraction, 0.0f, 1.0f) * getContentSize().height));
    for (auto& picture : getChildren())
        picture->setVisible(fraction < 0.999f);
}

void CustomScrollBar::setScrollBarPercentY(float percent) {
    // Percent counts from the top, positions from the bottom. With height 200, thumb 50 and
    // percent 40, fromBottom is 0.6 and low is 90, so the middle stands at 115, the top cap at 131
    // and the lower one at 99.
    float fromBottom = std::clamp((100 - percent) / 100, 0.0f, 1.0f);
    float low = fromBottom * (getContentSize().height - mThumbLength);
    mThumb.middle->setPosition(5.5f, low + mThumbLength / 2);
    mThumb.top->setPosition(5.5f, low + mThumbLength - 9);
    mThumb.bottom->setPosition(5.5f, low + 9);
}
