#include "ui/text/LongText.h"

#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/controls/CustomScrollBar.h"

using namespace engine;

namespace {

constexpr char kView[] = "View_LongText";

/// The view that scrolls the label; the first time it takes the label's place.
ScrollView* viewOf(Text* label) {
    Node* container = label->getParent();
    if (container && container->getParent() && container->getParent()->getName() == kView)
        return static_cast<ScrollView*>(container->getParent());
    auto* view = ScrollView::create();
    const Rect box = label->getBoundingBox();
    view->setName(kView);
    view->setContentSize(label->getContentSize());
    view->setPosition(box.x, box.y);
    const Own<Text> kept = label;
    if (Node* parent = label->getParent()) {
        label->removeFromParent();
        parent->addChild(view, label->getZOrder());
    }
    view->addChild(label);
    label->setAnchorPoint({0, 1});
    label->setContentSize({box.width, 0});
    CustomScrollBar::addTo(view);
    return view;
}

}  // namespace

void setLongText(Widget* root, const std::string& name, const std::string& text) {
    auto* label = root->need<Text>(name);
    ScrollView* view = viewOf(label);
    label->setString(text);
    const float height = label->getContentSize().height;
    view->setInnerContainerSize({view->getContentSize().width, height});
    const float room = view->getInnerContainerSize().height;
    const float above = (room - height) * static_cast<float>(label->getAlignVertical()) / 2;
    label->setPosition(0, room - above);
    view->setTouchEnabled(height > view->getContentSize().height);
    view->stopScrolling();
    view->jumpToTop();
}
