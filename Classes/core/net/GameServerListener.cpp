/*
 * Finds the route of each incoming command and calls its handler; commands without a route are
 * ignored. Checked routes pass throwException first and get only the "data" part, unchecked ones
 * the whole root.
 */
#include "core/net/GameServerListener.h"

#include "core/net/SocketCommunicator.h"

GameServerListener::GameServerListener() {
    SocketCommunicator::getInstance()->addListener(this);
}

void GameServerListener::route(int command, Handler onData, Handler onRefusal) {
    // Registering a command again replaces its earlier route.
    mRoutes[command] = {std::move(onData), std::move(onRefusal), true};
}

void GameServerListener::routeUnchecked(int command, Handler onReply) {
    mRoutes[command] = {std::move(onReply), {}, false};
}

void GameServerListener::neverRepeat(std::initializer_list<int> commands) {
    for (int command : commands)
        SocketCommunicator::getInstance()->neverRepeat(command);
}

void GameServerListener::onRecvMessage(int command, const char* json) {
    auto found = mRoutes.find(command);
    if (found == mRoutes.end()) return;
    const auto root = AbstractCommunicator::read(json);
    if (!root) return;
    // The copy keeps the running handler alive if mRoutes goes with the controller, so nothing
    // after the call may touch a member.
    const Route route = found->second;  // a handler may destroy its controller
    if (!route.checked)
        route.handler(*this, *root);
    else if (throwException(*root))
        route.onRefusal(*this, *root);
    else
        route.handler(*this, json::get(*root, "data"));
}
