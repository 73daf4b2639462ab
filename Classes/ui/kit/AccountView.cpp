#include "ui/kit/AccountView.h"

#include <utility>

#include "core/net/LoginCommand.h"
#include "guide/GuideManager.h"

namespace {

constexpr char kMakeAnew[] = "AccountView::makeAnew";

}  // namespace

engine::Node* AccountView::show(Node* parent, Make make, int zOrder) {
    Node* view = make();
    if (!view) return nullptr;
    view->addChild(engine::create<AccountView>(std::move(make)));
    parent->addChild(view, zOrder);
    return view;
}

void AccountView::closeWhenOld(Node* window) {
    window->addChild(engine::create<AccountView>(nullptr));
}

bool AccountView::init(Make make) {
    mMake = std::move(make);
    routeUnchecked(kAccountRenewed, [this](const Json::Value& news) {
        if (!json::getBool(news, "changed")) return;
        // Once all have heard of it; for a screen that another lies over, when it is seen again. A lesson points at
        // what stands there, and comes first.
        schedule(kMakeAnew, [this](float) {
            if (!GuideManager::isTeaching()) makeAnew();
        });
    });
    return true;
}

void AccountView::makeAnew() {
    const engine::Own<Node> view(getParent());
    if (!mMake) return view->removeFromParent();
    const engine::Own<Node> parent(view->getParent());
    std::vector<int> place;
    if (auto* before = dynamic_cast<HasPlaces*>(view.get())) place = before->getPlace();
    unschedule(kMakeAnew);
    Node* fresh = show(parent, mMake, view->getZOrder());
    if (!fresh) return;
    view->removeFromParent();
    if (auto* after = dynamic_cast<HasPlaces*>(fresh)) after->goTo(place);
}
