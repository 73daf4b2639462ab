#include "ui/kit/AccountView.h"

#include <algorithm>
#include <utility>

#include "core/net/LoginCommand.h"
#include "engine/ui/TextBox.h"
#include "guide/GuideManager.h"

namespace {

constexpr char kMakeAnew[] = "AccountView::makeAnew";

/// Whether the player is writing there, or has written something that he hasn't sent yet.
bool holdsWords(const engine::Node& node) {
    if (!node.isVisible()) return false;
    if (auto* box = dynamic_cast<const engine::TextBox*>(&node))
        return box->isTyping() || !box->getString().empty();
    return std::ranges::any_of(node.getChildren(), [](auto& child) { return holdsWords(*child); });
}

}  // namespace

engine::Node* AccountView::show(Node* parent, Make make, int zOrder) {
    Node* view = make();
    if (!view) return nullptr;
    view->addChild(engine::create<AccountView>(std::move(make)));
    parent->addChild(view, zOrder);
    return view;
}

bool AccountView::init(Make make) {
    mMake = std::move(make);
    routeUnchecked(kAccountRenewed, [this](const Json::Value& news) {
        if (!json::getBool(news, "changed")) return;
        // Once all have heard of it; for a screen that another lies over, when it is seen again. A lesson points at
        // what stands there, and the player's words stand there: both come first.
        schedule(kMakeAnew, [this](float) {
            if (!GuideManager::isTeaching() && !holdsWords(*getParent())) makeAnew();
        });
    });
    return true;
}

void AccountView::makeAnew() {
    const engine::Own<Node> view(getParent());
    const engine::Own<Node> parent(view->getParent());
    std::vector<int> place;
    if (auto* before = dynamic_cast<HasPlaces*>(view.get())) place = before->getPlace();
    unschedule(kMakeAnew);
    Node* fresh = show(parent, mMake, view->getZOrder());
    if (!fresh) return;
    view->removeFromParent();
    if (auto* after = dynamic_cast<HasPlaces*>(fresh)) after->goTo(place);
}
