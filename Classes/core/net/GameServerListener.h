/// A controller: it hears the game server for as long as it lives, and names its commands in its constructor.
///
///     route(kList, &MainTaskController::parseTaskListMsg);
///     route(kBuy, &ShopController::parseBuy, [](const Json::Value&) { /* refused */ });
#pragma once

#include <functional>
#include <initializer_list>
#include <map>

#include "core/JsonRead.h"
#include "core/net/ICommListener.h"
#include "core/net/Requests.h"

class GameServerListener : public ICommListener {
public:
    GameServerListener(const GameServerListener&) = delete;
    GameServerListener& operator=(const GameServerListener&) = delete;

    void onRecvMessage(int command, const char* json) override;

protected:
    /// A method of the controller, or any function, that takes a `const Json::Value&`.
    class Handler {
    public:
        Handler() = default;
        template <class Controller>
        Handler(void (Controller::*method)(const Json::Value&))
            : mCall([method](GameServerListener& self, const Json::Value& value) {
                  (static_cast<Controller&>(self).*method)(value);
              }) {}
        template <class Function>
            requires std::is_invocable_v<const Function&, const Json::Value&>
        Handler(Function function)
            : mCall([function](GameServerListener&, const Json::Value& value) { function(value); }) {}

        void operator()(GameServerListener& self, const Json::Value& value) const {
            if (mCall) mCall(self, value);
        }

    private:
        std::function<void(GameServerListener&, const Json::Value&)> mCall;
    };

    GameServerListener();

    /// `onData` gets the "data" of a success. A refusal's message is shown, then `onRefusal` gets the whole reply.
    void route(int command, Handler onData, Handler onRefusal = {});
    /// Gets the whole reply, whatever its result, and nothing is shown: for pushes without a result, silent
    /// refusals and members beside "data".
    void routeUnchecked(int command, Handler onReply);
    /// For deeds that cost something and leave no trace in purse, backpack or heroes: without an answer they may have
    /// been done, and nobody could tell.
    static void neverRepeat(std::initializer_list<int> commands);

private:
    struct Route {
        Handler handler;
        Handler onRefusal;
        bool checked;
    };
    std::map<int, Route> mRoutes;
};
