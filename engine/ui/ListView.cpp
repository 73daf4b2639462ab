/*
 * Keeps an ordered list of widgets in a scroll view's inner container and places them one after
 * another. mItems holds the order, apart from the container's own children. Changes to items, gap,
 * direction or size go through refreshView, which sizes the container and then lets lineUp set the
 * positions.
 */
#include "engine/ui/ListView.h"

namespace engine {

void ListView::insertItem(Widget* item, int index) {
    if (!item) return;
    // The base method is named outright, as the list's own addChild would come back here without
    // end.
    ScrollView::addChild(item, item->getZOrder(), item->getName());
    mItems.insert(mItems.begin() + std::clamp(index, 0, getItemCount()), item);
    refreshView();
}

void ListView::removeItem(int index) {
    removeChild(getItem(index));
}

Widget* ListView::getItem(int index) const {
    return index >= 0 && index < getItemCount() ? mItems[index].get() : nullptr;
}

int ListView::getIndex(Widget* item) const {
    auto found = std::find_if(mItems.begin(), mItems.end(), [item](auto& own) { return own.get() == item; });
    return found == mItems.end() ? -1 : static_cast<int>(found - mItems.begin());
}

void ListView::setItemsMargin(float gap) {
    mGap = gap;
    refreshView();
}

void ListView::setDirection(Direction direction) {
    ScrollView::setDirection(direction);
    refreshView();
}

void ListView::setContentSize(Size size) {
    ScrollView::setContentSize(size);
    refreshView();
}

void ListView::addChild(Node* child, int zOrder, const std::string& name) {
    auto* item = dynamic_cast<Widget*>(child);
    if (!item) return ScrollView::addChild(child, zOrder, name);
    // Order and name are stored in the item because insertItem reads them back from it.
    item->setZOrder(zOrder);
    if (!name.empty()) item->setName(name);
    pushBackItem(item);
}

void ListView::onChildLeft() {
    std::erase_if(mItems, [this](auto& item) { return item->getParent() != getInnerContainer(); });
    refreshView();
}

void ListView::removeAllChildren() {
    mItems.clear();  // first: or each that leaves lines up the rest
    ScrollView::removeAllChildren();
    refreshView();
}

void ListView::refreshView() {
    // Three items 40 high with a gap of 10 need 140. The max keeps an empty list from a negative
    // length.
    float length = mGap * static_cast<float>(std::max(0, getItemCount() - 1));
    bool across = getDirection() == Direction::Horizontal;
    for (auto& item : mItems) {
        Rect box = item->getBoundingBox();
        length += across ? box.width : box.height;
    }
    Size view = getContentSize();
    setInnerContainerSize(across ? Size{length, view.height} : Size{view.width, length});
    lineUp();
}

void ListView::lineUp() {
    bool across = getDirection() == Direction::Horizontal;
    auto [width, height] = getInnerContainerSize();
    mLinedUpHeight = height;
    float end = across ? 0 : height;
    for (auto& item : mItems) {
        Rect box = item->getBoundingBox();
        Vec2 corner =
            across ? Vec2{end, (height - box.height) / 2} : Vec2{(width - box.width) / 2, end - box.height};
        // Moves by the distance from the present box to the wanted corner, so the anchor needn't
        // be known. In a height of 140 with a gap of 10, items 40 high get their lower edges at
        // 100, 50 and 0.
        item->setPosition(item->getPosition() + corner - Vec2{box.x, box.y});
        end += across ? box.width + mGap : -box.height - mGap;
    }
}

void ListView::onMoved() {
    // A screen gave the inner container another height: the items hang from its top.
    if (mLinedUpHeight != getInnerContainerSize().height) lineUp();
}

void ListView::copyFrom(const Widget& other) {
    // Goes first, so that any lining up during the base copy already uses this gap.
    mGap = static_cast<const ListView&>(other).mGap;
    ScrollView::copyFrom(other);
}

}  // namespace engine
