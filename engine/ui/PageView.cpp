/*
 * Places children one view width apart in the scroll container and lets it come to rest on whole
 * pages. lineUp() sets the places again when the size or the children change, and then jumps to
 * the current page. When a finger lets go, ScrollView::letGo() calls settle(), which chooses a
 * page for scrollToPage() to glide to. mCurrent changes as a turn begins, not when it ends.
 */
#include "engine/ui/PageView.h"

namespace engine {
namespace {

constexpr float kTurnSeconds = 0.3f;
constexpr float kFlick = 300;  // points a second that turn the page however short the way

}  // namespace

PageView::PageView() {
    setDirection(Direction::Horizontal);
}

void PageView::addPage(Widget* page) {
    if (page) addChild(page, page->getZOrder(), page->getName());
}

Widget* PageView::getPage(int index) const {
    auto& pages = getChildren();
    return index >= 0 && index < getPageCount() ? dynamic_cast<Widget*>(pages[index].get()) : nullptr;
}

void PageView::scrollToPage(int index) {
    index = clampPage(index);
    glideTo({-getContentSize().width * static_cast<float>(index), 0}, kTurnSeconds, true);
    // The glide above starts even for the current page, which brings a page dragged halfway back
    // into place.
    if (index == mCurrent) return;
    mCurrent = index;
    // The handler may release this view or replace itself, so both are held until it returns.
    Own<PageView> keep(this);
    auto handler = mPageHandler;
    if (handler) handler(this, index);
}

void PageView::jumpToPage(int index) {
    mCurrent = clampPage(index);
    // A turn still under way would otherwise go on to its old goal after the jump.
    stopScrolling();
    jumpToPosition({-getContentSize().width * static_cast<float>(mCurrent), 0});
}

bool PageView::settle(Vec2 speed) {
    if (getContentSize().width <= 0) return false;
    // With a width of 400 and the container at -520 this is 1.3: a slow finger gets page 1, a
    // flick to the left page 2.
    float place = -getInnerContainer()->getPositionX() / getContentSize().width;
    int page = static_cast<int>(std::lround(place));
    if (std::abs(speed.x) > kFlick)
        page = static_cast<int>(speed.x < 0 ? std::ceil(place) : std::floor(place));
    // However hard the flick, it turns one page.
    scrollToPage(std::clamp(page, mCurrent - 1, mCurrent + 1));
    return true;
}

void PageView::setContentSize(Size size) {
    ScrollView::setContentSize(size);
    lineUp();
}

void PageView::addChild(Node* child, int zOrder, const std::string& name) {
    ScrollView::addChild(child, zOrder, name);
    lineUp();
}

void PageView::lineUp() {
    Size view = getContentSize();
    setInnerContainerSize({view.width * static_cast<float>(getPageCount()), view.height});
    float x = 0;
    for (auto& page : getChildren()) {
        Vec2 anchor = page->getAnchorPoint();
        page->setPosition(x + anchor.x * page->getContentSize().width,
                          anchor.y * page->getContentSize().height);
        x += view.width;
    }
    jumpToPage(mCurrent);
}

void PageView::copyFrom(const Widget& other) {
    ScrollView::copyFrom(other);
    mPageHandler = static_cast<const PageView&>(other).mPageHandler;
}

}  // namespace engine
