#include "ui/kit/AskServer.h"

#include <utility>

#include "core/MainModel.h"
#include "core/net/GameServerListener.h"
#include "core/net/LoginCommand.h"
#include "core/net/SocketCommunicator.h"
#include "engine/scene/Node.h"

namespace {

constexpr char kQuestion[] = "question";

/// Does something whenever the account has been loaded anew, as a child of the screen that needs it.
class OnRenewal : public engine::Node, public GameServerListener {
public:
    bool init(std::function<void()> action) {
        routeUnchecked(kAccountRenewed, [this, action = std::move(action)](const Json::Value&) {
            if (isOnStage()) action();
        });
        return true;
    }

private:
    using Node::init;
};

/// In place of an earlier one.
engine::Node* add(engine::Node* screen, const char* name, engine::Node* child) {
    if (engine::Node* earlier = screen->getChildByName(name)) earlier->removeFromParent();
    child->setName(name);
    screen->addChild(child);
    return child;
}

}  // namespace

void askServer(engine::Node* screen, std::function<void()> ask) {
    add(screen, kQuestion, engine::create<OnRenewal>(ask))->scheduleOnce(kQuestion, [ask](float) { ask(); });
}

void askServerAgain(engine::Node* screen, std::function<void()> ask) {
    add(screen, kQuestion, engine::create<OnRenewal>(std::move(ask)));
}

bool ensureUpToDate() {
    auto* line = SocketCommunicator::getInstance();
    if (MainModel::isOfToday() && !line->isRenewalDue()) return true;
    line->renewAccount(true);
    return false;
}

std::function<void()> ofToday(std::function<void()> action) {
    return [action = std::move(action)] {
        if (ensureUpToDate()) action();
    };
}

void renewWhenOld() {
    auto* line = SocketCommunicator::getInstance();
    if (!MainModel::isOfToday() || line->mayHaveMissedNews()) line->renewAccount(false);
}
