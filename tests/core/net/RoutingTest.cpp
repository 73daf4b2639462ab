// Replies on their way to a controller, and events on theirs to observers that come and go.
#include <gtest/gtest.h>

#include "core/Observer.h"
#include "core/net/GameServerListener.h"
#include "core/net/SocketCommunicator.h"

namespace {

// Command 1 is checked: throwException looks at the reply first, then take gets its "data" member,
// or the second function gets the whole reply when it is refused. Command 2 is unchecked, and take
// gets the whole reply whatever its result.
struct Controller : GameServerListener {
    Controller() {
        route(1, &Controller::take,
              [this](const Json::Value& root) { log += "refused " + json::write(root); });
        routeUnchecked(2, &Controller::take);
    }
    void take(const Json::Value& value) {
        log += json::write(value);
        // Kept for its address, which tells whether two controllers were given the same parsed
        // value.
        seen = &value;
        // Runs a copy, because the reaction may destroy this controller and with it the function
        // that is running.
        if (auto call = react) call();
    }
    // True means refused, here any result but 1.
    bool throwException(const Json::Value& root) override { return json::getInt(root, "result") != 1; }

    std::string log;
    const Json::Value* seen = nullptr;
    std::function<void()> react;
};

TEST(RoutingTest, AHandlerGetsWhatItAskedFor) {
    struct Case {
        int command;
        const char *reply, *expected;
    };
    // The last three have no effect: a command without a route, text that doesn't parse and no
    // text at all.
    for (auto& c : {Case{1, R"({"result":1,"data":[4]})", "[4]"},
                    {1, R"({"result":0})", R"(refused {"result":0})"},
                    {2, R"({"result":0})", R"({"result":0})"},
                    {3, R"({"result":1})", ""},
                    {1, "{", ""},
                    {2, nullptr, ""}}) {
        Controller controller;
        controller.onRecvMessage(c.command, c.reply);
        EXPECT_EQ(controller.log, c.expected);
    }
}

TEST(RoutingTest, OneParsedReplyServesAllEvenWhenOneDiesOrCausesAnother) {
    auto* socket = SocketCommunicator::getInstance();
    auto first = std::make_unique<Controller>();
    Controller second;
    const Json::Value* seenByFirst = nullptr;
    first->react = [&] {
        seenByFirst = first->seen;
        first.reset();
        socket->recvMessage(2, "{}");
    };
    socket->recvMessage(1, R"({"result":1,"data":7})");
    // The message sent from within the first controller's handler is delivered in full before the
    // outer one goes on, so "{}" comes before 7.
    EXPECT_EQ(second.log, "{}7");
    // The outer value is the last one that second sees, and it is still the very object that the
    // first controller got before it died.
    EXPECT_EQ(second.seen, seenByFirst);
}

struct Screen : Observer {
    explicit Screen(std::function<void(const ObserverParam&)> react) : react(std::move(react)) {}
    void updateSelf(void* param) override { react(eventOf(param)); }
    std::function<void(const ObserverParam&)> react;
};

TEST(ObserverLifeTest, EitherSideMayDieInTheMiddleOfAnEvent) {
    auto model = std::make_unique<Observable>();
    std::string log;
    auto doomed = std::make_unique<Screen>([&](auto&) { log += "doomed "; });
    // The first screen destroys the next in line before its turn, and the third destroys the model
    // while notify is still running. Neither doomed nor last may then be called, so just one word
    // reaches the log.
    Screen first([&](auto&) { doomed.reset(); });
    Screen third([&](auto&) {
        log += "third ";
        model.reset();
    });
    Screen last([&](auto&) { log += "last "; });
    for (Screen* screen : {&first, doomed.get(), &third, &last})
        model->addObserver(screen);
    model->notify(1);
    EXPECT_EQ(log, "third ");
}

// The data carries its exact type. Reading it as const is allowed, while another type, dropping
// the const or having no data gives null.
TEST(ObserverLifeTest, DataIsGivenOnlyAsWhatItIs) {
    int number = 4;
    const int fixed = 5;
    EXPECT_EQ(EventData(&number).as<int>(), &number);
    EXPECT_EQ(EventData(&number).as<const int>(), &number);
    EXPECT_EQ(EventData(&number).as<float>(), nullptr);
    EXPECT_EQ(EventData(&fixed).as<int>(), nullptr);
    EXPECT_EQ(EventData().as<int>(), nullptr);
}

}  // namespace
