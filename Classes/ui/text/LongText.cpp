/*
 * Fits text of any length into a label of fixed size by wrapping the label in a scroll view. The
 * first call for a label builds the view through frame, and later calls find it by its name and
 * only replace the text.
 */
#include "ui/text/LongText.h"

#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/controls/CustomScrollBar.h"

using namespace engine;

namespace {

/// Puts a view in the label's place, and the label into it.
ScrollView* frame(Text* label, const std::string& name) {
    auto* view = ScrollView::create();
    const Rect box = label->getBoundingBox();
    view->setName(name);
    view->setContentSize(label->getContentSize());
    view->setPosition(box.x, box.y);
    // Taking the label from its parent may drop the last reference to it; this one keeps it alive
    // until the view has it.
    const Own<Text> kept = label;
    if (Node* parent = label->getParent()) {
        label->removeFromParent();
        parent->addChild(view, label->getZOrder());
    }
    view->addChild(label);
    // Anchored at its top left corner, the label grows downwards from the position that
    // setLongText gives it.
    label->setAnchorPoint({0, 1});
    label->setContentSize({box.width, 0});
    CustomScrollBar::addTo(view);
    return view;
}

}  // namespace

void setLongText(Widget* root, const std::string& name, const std::string& text) {
    // In its view the label lies deeper than a namesake may.
    const std::string viewName = "View_" + name;
    auto* view = dynamic_cast<ScrollView*>(root->find(viewName));
    auto* label = (view ? view : root)->need<Text>(name);
    if (!view) view = frame(label, viewName);
    label->setString(text);
    const float height = label->getContentSize().height;
    view->setInnerContainerSize({view->getContentSize().width, height});
    // Read back because the container may be taller than was asked for. With 200 for a text of
    // 120, an alignment value of 0, 1 or 2 leaves 0, 40 or 80 above the text.
    const float inner = view->getInnerContainerSize().height;
    const float above = (inner - height) * static_cast<float>(label->getAlignVertical()) / 2;
    label->setPosition(0, inner - above);
    view->setTouchEnabled(height > view->getContentSize().height);
    view->stopScrolling();
    view->jumpToTop();
}
