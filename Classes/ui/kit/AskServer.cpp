#include "ui/kit/AskServer.h"

#include <utility>

#include "core/MainModel.h"
#include "core/net/GameServerListener.h"
#include "core/net/LoginCommand.h"
#include "core/net/SocketCommunicator.h"
#include "engine/scene/Node.h"

namespace {

constexpr char kQuestion[] = "question";
constexpr char kPostponed[] = "postponed";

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

void remove(engine::Node* screen, const char* name) {
    if (engine::Node* child = screen->getChildByName(name)) child->removeFromParent();
}

/// In place of an earlier one.
engine::Node* add(engine::Node* screen, const char* name, engine::Node* child) {
    remove(screen, name);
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

void whenOfToday(engine::Node* screen, const std::function<void()>& action) {
    auto* line = SocketCommunicator::getInstance();
    if (!MainModel::isOfToday() || line->isAccountStale()) line->renewAccount();
    remove(screen, kPostponed);
    if (!line->isRenewing()) return action();
    const engine::Weak deed(add(screen, kPostponed, engine::Node::create()));
    line->onceRenewed([deed, action] {
        if (!deed || !deed->isOnStage()) return;
        deed->removeFromParent();
        action();
    });
}

std::function<void()> ofToday(engine::Node* screen, std::function<void()> action) {
    return [screen, action = std::move(action)] { whenOfToday(screen, action); };
}

void renewWhenOld() {
    auto* line = SocketCommunicator::getInstance();
    if (!MainModel::isOfToday() || line->mayHaveMissedNews()) line->renewAccount();
}
