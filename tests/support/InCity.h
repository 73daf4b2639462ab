/// A player in the city of the real game, on a demo server of his own, with the verbs of a tour
/// (demo/player/Tour.h).
///
///     using ShopTest = InCity;
///     TEST_F(ShopTest, RefusesThePoor) {
///         start({"set?gold=0"});   // the seasoned role; or startFresh()
///         enterBuilding(BUILDING_MARKET);
///         tap("Btn_Buy#1");
///         expect("金币不足");
///         EXPECT_EQ(timesSent(13002), 0);
///     }
///
/// A step that can't be done ends the test. What is missing, or a command that the server doesn't know, fails it.
#pragma once

#include <gtest/gtest.h>

#include "core/MainModel.h"
#include "core/net/SocketCommunicator.h"
#include "player/Sight.h"
#include "player/Tour.h"

class InCity : public testing::Test, public Tour {
protected:
    ~InCity() override {
        for (const std::string& complaint : getComplaints())
            ADD_FAILURE() << complaint;
    }

    /// The server answers the command's next request with a success and this "data".
    void nextReply(int command, const std::string& data) {
        control("reply?command=" + std::to_string(command), R"({"result":1,"data":)" + data + "}");
    }
    /// A hasty hand: it taps on at one place, every so many seconds, whatever has come to lie there.
    void tapFast(engine::Vec2 place, int times, float pace) {
        for (int i = 0; i < times; ++i) {
            player().tap(place);
            pass(pace - 2 * Player::kFrame);
        }
    }
    void tapFast(const std::string& thing, int times, float pace) {
        tapFast(sight::middleOf(need(thing)), times, pace);
    }
    /// The tap's request is left unanswered by the server, and given up by the player.
    void tapInVain(const std::string& thing) {
        setReplyPatience(0);
        tap(thing);
        giveUpOnReply();
    }
    /// The tap's request is done by the server, but the game never hears of it.
    void loseAnswer(int command, const std::string& thing) {
        control("fault?command=" + std::to_string(command) + "&way=silent");
        tapInVain(thing);
    }
    void giveUpOnReply() {
        expectThat("the time-out", [&] { return pass(1), sees("消息超时"); });
        tap("Btn_Cancel@消息超时");
        setReplyPatience(10);
        expectThat("the account is loaded anew",
                   [] { return !SocketCommunicator::getInstance()->isRenewalDue(); });
    }
    static tagMainParam& role() { return MainModel::getInstance()->getMainParam(); }
};
