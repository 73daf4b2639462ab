// Who hears a message while listeners come and go.
#include <gtest/gtest.h>

#include <functional>

#include "core/net/AbstractCommunicator.h"
#include "core/net/ICommListener.h"

namespace {

// All listeners write to one log, so its text shows the order between them. The reaction runs in
// the middle of a delivery, which lets a test change the list of listeners just then.
struct Listener : ICommListener {
    Listener(std::string name, std::string& log) : name(std::move(name)), log(log) {}
    void onRecvMessage(int command, const char* json) override {
        log += name + std::to_string(command) + json + " ";
        if (react) react();
    }

    std::string name;
    std::string& log;
    std::function<void()> react;
};

TEST(ListenersTest, HearInTheOrderInWhichTheyCame) {
    AbstractCommunicator communicator;
    std::string log;
    Listener a("a", log), b("b", log), c("c", log);
    // The second adding of a changes nothing: it hears each message once, in its first place.
    for (Listener* listener : {&a, &b, &a})
        communicator.addListener(listener);
    communicator.addListener(nullptr);
    communicator.removeListener(nullptr);
    communicator.recvMessage(7, "{}");
    // Texts that are no JSON object, and null below, reach no listener.
    for (const char* text : {"", "no object", "[]"})
        communicator.recvMessage(8, text);
    communicator.recvMessage(8, nullptr);
    EXPECT_EQ(std::exchange(log, ""), "a7{} b7{} ");

    // One that comes meanwhile hears the same message; one that leaves costs the others nothing.
    b.react = [&] { communicator.addListener(&c); };
    // b adds c on each message from here on, which has an effect the first time and none later.
    communicator.recvMessage(9, "{}");
    EXPECT_EQ(std::exchange(log, ""), "a9{} b9{} c9{} ");
    a.react = [&] { communicator.removeListener(&a); };
    // a leaves while 10 is being delivered; b and c still hear it, and a is missing from 11 on.
    communicator.recvMessage(10, "{}");
    communicator.recvMessage(11, "{}");
    EXPECT_EQ(log, "a10{} b10{} c10{} b11{} c11{} ");
}

}  // namespace
