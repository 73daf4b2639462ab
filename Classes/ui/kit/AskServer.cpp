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
    static OnRenewal* addTo(Node* screen, const char* name, std::function<void()> action) {
        if (Node* earlier = screen->getChildByName(name)) earlier->removeFromParent();
        auto* self = engine::create<OnRenewal>(std::move(action));
        self->setName(name);
        screen->addChild(self);
        return self;
    }

    bool init(std::function<void()> action) {
        routeUnchecked(kAccountRenewed, [this, action = std::move(action)](const Json::Value&) {
            if (isOnStage()) action();
        });
        return true;
    }

private:
    using Node::init;
};

}  // namespace

void askServer(engine::Node* screen, std::function<void()> ask) {
    OnRenewal::addTo(screen, kQuestion, ask)->scheduleOnce(kQuestion, [ask](float) { ask(); });
}

void askServerAgain(engine::Node* screen, std::function<void()> ask) {
    OnRenewal::addTo(screen, kQuestion, std::move(ask));
}

void whenOfToday(engine::Node* screen, const std::function<void()>& action) {
    if (MainModel::isOfToday()) return action();
    renewOnNewDay();
    const std::function<void()> goOn = [screen, action] {
        // In the next frame, when all that counts by the day has heard of it too.
        screen->scheduleOnce(kPostponed, [action](float) { action(); });
        screen->getChildByName(kPostponed)->removeFromParent();
    };
    OnRenewal::addTo(screen, kPostponed, goOn);
}

void renewOnNewDay() {
    if (!MainModel::isOfToday()) SocketCommunicator::getInstance()->renewAccount();
}
