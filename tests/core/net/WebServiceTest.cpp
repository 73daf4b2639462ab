// The account web service and the publisher's reports, against a server that fails when told to.
#include <gtest/gtest.h>

#include <atomic>
#include <mutex>

#include "Utils/MD5/MD5Checksum.h"
#include "core/GameSettings.h"
#include "core/MainModel.h"
#include "core/login/LoginModel.h"
#include "core/login/platform/AppDelegate.h"
#include "core/login/platform/HttpPublisher.h"
#include "core/net/HttpCommunicator.h"
#include "core/net/ICommListener.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"
#include "engine/system/JavaCalls.h"
#include "player/Player.h"
#include "support/DemoServer.h"
#include "support/LoopbackServer.h"
#include "support/TempFolder.h"
#include "support/waitFor.h"

namespace {

// Each message is kept as the command number with its JSON straight behind it, for example
// 100002{"result":1}, so one string comparison checks both.
struct Listener : ICommListener {
    void onRecvMessage(int command, const char* json) override {
        heard.push_back(std::to_string(command) + json);
    }
    std::vector<std::string> heard;
};

class WebServiceTest : public testing::Test {
protected:
    // The members are built before this body runs, so the server already has its address when the
    // settings are written. Both hosts lead to that one server, and reload() must come after the
    // search path is set or it would read other settings.
    WebServiceTest() {
        folder.write("settings.json",
                     R"({"accountHost": ")" + server.url() + R"(", "reportHost": ")" + server.url() +
                         R"(", "customerServiceHost": "http://help", "reportKey": "report-key",
                                              "customerServiceKey": "service-key"})");
        engine::Files::setSearchPaths({folder.path()});
        GameSettings::reload();
        HttpCommunicator::getInstance()->addListener(&listener);
    }
    // The communicator is a singleton that outlives the fixture, so the listener has to be taken
    // from it before the member dies. The clock is let run again because a test may have stopped
    // it by hand.
    ~WebServiceTest() override {
        HttpCommunicator::getInstance()->removeListener(&listener);
        LoginModel::destroyInstance();
        MainModel::destroyInstance();
        engine::Director::getInstance().end();
        engine::Clock::letRun();
    }

    /// The next request that the server has taken: its first line and its body.
    std::string takeRequest() {
        std::string request;
        // Frames keep running during the wait, and each look at the queue is brief and locked,
        // because the server's handler fills it at the same time.
        framesUntil([&] {
            std::lock_guard lock(mutex);
            if (requests.empty()) return false;
            request = requests.front();
            requests.erase(requests.begin());
            return true;
        });
        // The first line is cut before its HTTP version and the body starts behind the blank line.
        // Nothing is put between them, so a POST to /a with the body data=1 reads as "POST
        // /adata=1".
        return request.substr(0, request.find(" HTTP")) + request.substr(request.find("\r\n\r\n") + 4);
    }

    // How many of the coming requests are to fail. Each request lowers it, good ones too, so it
    // goes below zero and a test has to set it anew before it counts on failures.
    std::atomic<int> failures = 0;
    // Guards the requests, which the server's handler appends and the tests read and remove.
    std::mutex mutex;
    std::vector<std::string> requests;
    // It is declared behind the counter, the mutex and the list that its handler uses. Members die
    // in reverse order, so the server is gone before they are.
    LoopbackServer server{[this](auto& peer) {
        std::string request = peer.readHttp();
        {
            std::lock_guard lock(mutex);
            requests.push_back(request);
        }
        // The old value chooses the kind of failure: odd ones give a 503 and even ones a page of
        // HTML in place of the JSON. With 3 set, the answers are 503, page, 503 and then the good
        // result.
        if (const int left = failures--; left > 0)
            left % 2 ? peer.answerHttp("", "503 Service Unavailable")
                     : peer.answerHttp("<html>登录本店的无线网络</html>");
        else
            peer.answerHttp(R"({"result":1})");
    }};
    TempFolder folder;
    Listener listener;
};

// A status of failure and an answer that is no JSON both count as a failed try. With two failures
// the third try still succeeds, and the listener hears only that result; with three the request is
// given up.
TEST_F(WebServiceTest, AFailedRequestIsSentThreeTimesInAll) {
    auto& communicator = *HttpCommunicator::getInstance();
    failures = 2;
    communicator.sendGetZoneListMsg(100002, R"({"mac":"a b&c"})");
    // All tries must be the same, and the JSON goes into the body as it is, with its blank and its
    // ampersand not encoded.
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(takeRequest(), R"(POST /userver/game/getSvrListdata={"mac":"a b&c"})");
    EXPECT_TRUE(framesUntil([&] { return !listener.heard.empty(); }));

    // Three good or bad answers have brought the counter from 2 to -1 by now, so it is set again
    // and not added to.
    failures = 3;
    communicator.sendHttpLoginMsg(100001, "{}");
    EXPECT_TRUE(framesUntil([&] { return listener.heard.size() == 2; }));
    EXPECT_EQ(listener.heard[0], R"(100002{"result":1})");
    // The failure is told under a command number of its own, not under the 100001 that was asked
    // for.
    EXPECT_EQ(listener.heard[1], R"(16773123{"msg":"net http error","result":0})");
}

TEST_F(WebServiceTest, TwoRequestsOfOneCommandShareTheirTries) {
    auto& communicator = *HttpCommunicator::getInstance();
    // More than the test can use up, so no request here succeeds.
    failures = 100;
    communicator.sendGetZoneListMsg(100002, "{}");
    communicator.sendGetZoneListMsg(100002, "{}");
    // The third failure gives up; the request that fails after it has no record left.
    EXPECT_TRUE(framesUntil([&] { return listener.heard.size() == 2; }));
    EXPECT_EQ(listener.heard[0], listener.heard[1]);
    // Two requests with three tries each would make six. The tries are counted by command, so the
    // server sees both first sendings and one repeat of each, four in all.
    std::lock_guard lock(mutex);
    EXPECT_EQ(requests.size(), 4u);
}

// The address carries encoded values, while the digest is taken over the plain ones with the key
// at the end. The names hold a blank, an ampersand and Chinese letters so that a digest over
// encoded text would differ.
TEST_F(WebServiceTest, ReportsAreSignedOverTheirRawValues) {
    // The time is part of both the address and the digest, so it must stand still to be compared.
    engine::Clock::takeByHand(1700000000);
    constexpr char kActivity[] = "com/vantu/lorvel/AppActivity";
    std::pair<const char*, const char*> facts[] = {
        {"getUaid", "5"}, {"getUwid", "6"}, {"getMacAdress", "02:00"}, {"getIpAdress", "10.0.0.1"}};
    for (auto& [method, value] : facts)
        engine::JavaCalls::standIn(kActivity, method, [value = value](auto&) { return value; });
    LoginModel& login = *LoginModel::getInstance();
    login.setChannelUserId("77");
    login.setSdkUserName("a&b c");
    login.setSdkUserId("sdk 1");
    login.getServerParam().id = "12";
    tagMainParam& role = MainModel::getInstance()->getMainParam();
    role.name = "英 雄";
    role.id = 9;
    role.totalPay = 30;

    auto sign = [](const std::string& text) { return MD5Checksum::GetMD5OfString(text); };
    auto& publisher = *HttpPublisher::getInstance();
    publisher.sendOpenGameMsg();
    EXPECT_EQ(
        takeRequest(),
        "GET /news/get.game.gameopen.php?utime=1700000000&gid=37&uaid=5&uwid=6&uadid=0&usite=0&umacid=02%3a00"
        "&uip=10.0.0.1&sign=" +
            sign("170000000037560002:0010.0.0.1report-key"));
    publisher.sendLoginGameMsg();
    EXPECT_EQ(
        takeRequest(),
        "GET /news/get.game.gamelogin.php?uid=77&uname=a%26b+c&utime=1700000000&gid=37&sid=12&uaid=5&uwid=6"
        "&uadid=0&usite=0&umacid=02%3a00&uip=10.0.0.1&sign=" +
            sign("77a&b c17000000003712560002:0010.0.0.1report-key"));
    publisher.sendCreateRoleMsg();
    // Here the two orders differ: uguid and ugname stand early in the address, but in the signed
    // text they come between the MAC and the IP address.
    EXPECT_EQ(
        takeRequest(),
        "GET "
        "/news/get.game.gamereg.php?uid=77&uname=a%26b+c&uguid=1&ugname=%e8%8b%b1+%e9%9b%84&utime=1700000000"
        "&gid=37&sid=12&uaid=5&uwid=6&uadid=0&usite=0&umacid=02%3a00&uip=10.0.0.1&sign=" +
            sign("77a&b c17000000003712560002:001英 雄10.0.0.1report-key"));
    // The digest covers the role's name, openid, uid, sid, time and cid, in that order, and then
    // the other key. The values of ac and pay are sent but not signed.
    EXPECT_EQ(publisher.getCustomerServiceSystemUrl(),
              "http://help/mopa_android_client.index.php?uname=%e8%8b%b1+%e9%9b%84&sign=" +
                  sign("英 雄sdk 191217000000005service-key") +
                  "&sid=12&time=1700000000&uid=9&openid=sdk+1&ac=1&cid=5&pay=30");
    for (auto& [method, value] : facts)
        engine::JavaCalls::standIn(kActivity, method, nullptr);
}

// Here the whole application is run by a player instead of a single publisher call. The opening
// must be the very first request that the server gets, so only the element at 0 is looked at.
TEST(StartUpTest, TheFirstScreenReportsTheOpenedGame) {
    DemoServer server;
    AppDelegate game;
    Player player(game);
    EXPECT_TRUE(player.waitUntil([&] { return !server.requests().empty(); }));
    EXPECT_NE(server.requests()[0]["path"].asString().find("gameopen"), std::string::npos);
}

}  // namespace
