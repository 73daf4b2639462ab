// The connection through everything that a phone's network does to it, against the real server program.
#include "core/net/SocketCommunicator.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <mutex>

#include "core/login/LoginController.h"
#include "core/login/LoginModel.h"
#include "core/net/ICommListener.h"
#include "core/tables/DataManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "player/Player.h"
#include "support/DemoServer.h"
#include "support/EmptyGame.h"
#include "support/LoopbackServer.h"
#include "support/waitFor.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

// The full login, sent by a first connection and whenever the account has to be loaded anew. In
// the second case the campaign, the heroes and the items are asked for right after it.
constexpr int kLogin = 11000;
// Sent in place of the full login when a player with a role comes back after a lost connection;
// nothing of the account is loaded again.
constexpr int kLoginAgain = 9999;
constexpr int kCreateRole = 98001;
constexpr int kHeroes = 10005;
constexpr int kItems = 12001;
constexpr int kCampaign = 14001;
constexpr int kTasks = 11007, kVipState = 12026, kMails = 21001;
// Heard once the replies of a reloaded account are in. It is no request, so it is missing from
// what the server gets.
constexpr int kAccountRenewed = 0xFFF004;
constexpr int kChatGreeting = 20000;  // pushed after every role login

constexpr char kLate[] = "消息超时，是否重试？";
constexpr char kNoNetwork[] = "网络连接失败，请重试";

using Commands = std::vector<int>;

// Plays the game's side of the connection: the real communicator talks to a demo server, while the
// test moves the clock and the frames. What was heard and what the server got are each compared as
// exact lists, and every check takes up where the last one ended. The communicator and the login
// data are singletons, so the destructor has to leave them fit for the next test.
class SocketCommunicatorTest : public testing::Test, public ICommListener {
protected:
    SocketCommunicatorTest() {
        // The connection keeps its own time, whatever the battle's pace.
        director.getScheduler().setTimeScale(3);
        LoginModel& login = *LoginModel::getInstance();
        login.setChannelUserId("7");
        login.setToken("token-7");
        login.getServerParam().ip = "127.0.0.1";
        login.getServerParam().port = std::to_string(server.gamePort());
        connection.addListener(this);
        // A tutorial step of no known kind shows nothing and never ends: the role login stays on this scene.
        server.control("tutorial");
        DataManager::getInstance()
            ->getTable("NEWBIEGUIDE.d")
            ->loadText("id,chainState,chainGro,actTpy,actCond,interId\n1,1,1,9,4,10028\n");
    }
    ~SocketCommunicatorTest() override {
        // The communicator outlives the test and would go on calling a listener that is gone.
        connection.removeListener(this);
        LoginController::getInstance()->logoutAccount();
        LayerWaiting::hideWaiting();
    }

    void onRecvMessage(int command, const char*) override {
        if (command == kChatGreeting)
            greeted = true;
        else
            heard.push_back(command);
    }

    // Moves the game's clock in half seconds with a frame after each, so pass(17) is 34 frames and
    // needs no real waiting.
    void pass(int seconds) {
        for (int i = 0; i < seconds * 2; ++i) {
            engine::Clock::step(0.5);
            director.frame(false);
        }
    }

    // Waits for the number of messages, then compares them exactly and in order. The list is
    // emptied just when enough came, and a message too many that arrives later spoils the next
    // check.
    bool hears(const Commands& commands) {
        bool all = framesUntil([&] { return heard.size() >= commands.size(); });
        EXPECT_EQ(heard, commands);
        return all && std::exchange(heard, {}) == commands;
    }

    /// What the server got since the last look, the heartbeats apart.
    bool serverGets(const Commands& commands) {
        Commands got;
        framesUntil([&] {
            got = server.receivedCommands();
            got.erase(got.begin(), got.begin() + seen);
            std::erase(got, 1);
            return got.size() >= commands.size();
        });
        EXPECT_EQ(got, commands);
        // Includes the heartbeats, since it serves as an index into the unfiltered list.
        seen = static_cast<long>(server.receivedCommands().size());
        return got == commands;
    }

    // Empty when no box stands there, which the tests use to wait for one or to rule one out.
    std::string box() { return player.textOf("Lab_Text"); }

    /// How many boxes stand there.
    long boxes() {
        return std::ranges::count_if(director.getRunningScene()->getChildren(), [](auto& child) {
            return dynamic_cast<CustomPop*>(child.get()) && child->isVisible();
        });
    }

    bool isWaiting() {
        for (auto& child : director.getRunningScene()->getChildren())
            if (dynamic_cast<LayerWaiting*>(child.get())) return true;
        return false;
    }

    /// Connects, and creates a role: from then on connections log in again.
    void enter() {
        connection.startSocket();
        ASSERT_TRUE(framesUntil([&] { return heard.size() == 1; }));
        connection.sendMessage(kCreateRole,
                               R"({"userId":7,"token":"token-7","petId":41099,"nickName":"林长风"})");
        ASSERT_TRUE(framesUntil([&] { return heard.size() == 2; }));
        // The greeting would count among the messages of a frame.
        ASSERT_TRUE(framesUntil([&] { return greeted; }));
        seen = static_cast<long>(server.receivedCommands().size());
        heard.clear();
    }

    // The order matters: the player is built on the game, and the constructor's body needs the
    // server's port.
    DemoServer server;
    EmptyGame game;
    Player player{game};
    engine::Director& director = engine::Director::getInstance();
    SocketCommunicator& connection = *SocketCommunicator::getInstance();
    Commands heard;
    long seen = 0;
    bool greeted = false;
};

TEST_F(SocketCommunicatorTest, RepliesArriveOneAFrameHoweverTheyWereSent) {
    enter();
    // Both replies travel together, yet one frame hands out one of them. The waiting layer has to
    // stay until the last request is answered.
    server.control("join?count=2");
    connection.sendMessage(kItems, "");
    connection.sendMessage(kHeroes, "");
    EXPECT_TRUE(isWaiting());
    ASSERT_TRUE(framesUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, Commands{kItems});
    EXPECT_TRUE(isWaiting());
    EXPECT_TRUE(hears({kItems, kHeroes}));
    EXPECT_FALSE(isWaiting());

    server.control("join?count=1");
    // Pieces of seven bytes are shorter than a frame's header of 17, so even the header comes in
    // parts.
    server.control("split?size=7");
    connection.sendMessage(kItems, "");
    EXPECT_TRUE(hears({kItems}));
}

TEST_F(SocketCommunicatorTest, WhatIsAskedBeforeTheLoginGoesOnceAndInOrderAfterIt) {
    connection.startSocket();
    connection.sendMessage(kItems, "");
    EXPECT_TRUE(serverGets({kLogin, kItems}));
    // Ends this connection and what belongs to it, so that enter can begin anew.
    connection.clear();
    heard.clear();

    enter();
    server.control("drop");
    ASSERT_TRUE(framesUntil([&] { return !connection.isOpen(); }));
    // A screen with several lists asks for them with one command.
    for (int command : {kItems, kHeroes, kItems, kItems})
        connection.sendMessage(command, "");
    EXPECT_TRUE(connection.isWaitingFor(kItems));
    EXPECT_TRUE(serverGets({kLoginAgain, kItems, kHeroes, kItems, kItems}));
    EXPECT_TRUE(hears({kLoginAgain, kItems, kHeroes, kItems, kItems}));
    EXPECT_FALSE(isWaiting());
}

TEST_F(SocketCommunicatorTest, WhoIsLoggedInElsewhereSendsNothing) {
    enter();
    server.control("push?command=905", R"({"result":0,"msg":"不成"})");
    ASSERT_TRUE(framesUntil([&] { return boxes() == 1; }));
    EXPECT_FALSE(connection.isLockedOut()) << "only a success tells so";
    EXPECT_TRUE(player.tap("Btn_OK"));
    // Leaves a request without an answer, so that there is something to wait for when the lockout
    // comes; the waiting layer has to go all the same.
    server.control("silence?command=12001");
    connection.sendMessage(kItems, "");
    EXPECT_TRUE(serverGets({kItems}));

    server.control("push?command=905", R"({"result":1})");
    server.control("drop");
    ASSERT_TRUE(framesUntil([&] { return connection.isLockedOut(); }));
    const size_t before = server.receivedCommands().size();
    // Twelve times five seconds make a minute, time enough for heartbeats, late replies and new
    // attempts if any were still made.
    for (int polls = 0; polls < 12; ++polls) {
        connection.sendMessage(kHeroes, "");
        pass(5);
    }
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(boxes(), 1) << "nobody asks whether to try again";
    EXPECT_EQ(server.receivedCommands().size(), before) << "not even a heartbeat";
}

TEST_F(SocketCommunicatorTest, ARefusedPortEndsInTheGiveUpBox) {
    // The sink may be called from another thread while the test reads the count.
    std::mutex mutex;
    int failures = 0;
    engine::setLogSink([&](const std::string& line) {
        std::lock_guard lock(mutex);
        failures += line.find("can't connect") != line.npos;
    });
    std::string port = std::exchange(LoginModel::getInstance()->getServerParam().port,
                                     std::to_string(LoopbackServer::refusedPort()));
    connection.startSocket();
    // The first round ends after four failed attempts, and the one that the tap starts adds three,
    // which makes seven.
    for (int tries : {4, 7}) {
        EXPECT_TRUE(framesUntil([&] { return !box().empty(); }));
        EXPECT_EQ(box(), kNoNetwork);
        // Requests made while the box stands there start no further attempt and bring no second
        // box.
        for (int polls = 0; polls < 12; ++polls) {
            connection.sendMessage(kHeroes, "");
            pass(5);
        }
        EXPECT_FALSE(isWaiting());
        EXPECT_EQ(boxes(), 1);
        {
            std::lock_guard lock(mutex);
            EXPECT_EQ(failures, tries);
        }
        // The true port is put back before the second tap, so the attempt that follows reaches the
        // server.
        if (tries == 7) LoginModel::getInstance()->getServerParam().port = port;
        player.pass(0.6f);  // a question is read before it is answered
        EXPECT_TRUE(player.tap("Btn_OK"));
        EXPECT_TRUE(isWaiting());
    }
    // The sink refers to local variables and must be gone before they are.
    engine::setLogSink(nullptr);
    EXPECT_TRUE(framesUntil([&] { return !heard.empty(); }));
}

TEST_F(SocketCommunicatorTest, AfterFourSilentHeartbeatsTheNextRequestReconnects) {
    enter();
    for (const char* command : {"1", "12026", "21001"})
        server.control(std::string("silence?command=") + command);
    // Of two requests of one command the later one is kept.
    connection.sendMessage(kMails, "");
    connection.sendMessage(kMails, R"({"later":1})");
    connection.sendMessage(kVipState, "");
    EXPECT_TRUE(serverGets({kMails, kMails, kVipState}));
    // The box appears between the 17th and the 18th second, which is why the other tests pass 18
    // to get it.
    pass(17);
    EXPECT_EQ(box(), "");
    pass(1);
    EXPECT_EQ(box(), kLate);
    pass(20);
    // Nobody reconnects before he has something to say.
    EXPECT_TRUE(serverGets({}));

    connection.sendMessage(kTasks, "");
    // The account comes first, then the requests that are still unanswered, then the new one. Of
    // the two requests for the mails a single one is left.
    EXPECT_TRUE(serverGets({kLogin, kCampaign, kHeroes, kItems, kVipState, kMails, kTasks}));
    // The list ends with the mails and the tasks, so the mails stand two before its end.
    EXPECT_EQ(server.received()[static_cast<int>(seen) - 2]["body"].asString(), R"({"later":1})");
    EXPECT_TRUE(hears({kLogin, kCampaign, kHeroes, kItems, kAccountRenewed, kTasks}));
    // The server still keeps silent on two of the repeated requests.
    EXPECT_TRUE(isWaiting());
}

TEST_F(SocketCommunicatorTest, ANewConnectionHasAllTheTimeItNeeds) {
    enter();
    server.control("silence?command=1");
    // Nearly uses up the old connection's patience. Five seconds more would exhaust it if the
    // count of silent heartbeats went over to the new connection.
    pass(16);
    SilentPort silent;
    LoginModel::getInstance()->getServerParam().port = std::to_string(silent.port());
    connection.startSocket();
    pass(5);
    EXPECT_TRUE(connection.isOpen()) << "the fourth silent heartbeat was the old one's";
}

TEST_F(SocketCommunicatorTest, ALateAnswerIsAskedForAgainOrForgotten) {
    enter();
    server.control("silence?command=21001");
    for (bool retries : {true, false}) {
        connection.sendMessage(kMails, "");
        EXPECT_TRUE(serverGets({kMails}));
        pass(18);
        EXPECT_EQ(box(), kLate);
        EXPECT_FALSE(isWaiting());
        EXPECT_TRUE(player.tap(retries ? "Btn_OK" : "Btn_Cancel"));
        // A retry is waiting for its answer again; a cancelled request is no longer waited for,
        // even while the account loads.
        EXPECT_EQ(isWaiting(), retries);
        // Either way the server may have done it: the account is loaded anew.
        Commands asked{kLogin, kCampaign, kHeroes, kItems};
        if (retries) asked.push_back(kMails);
        EXPECT_TRUE(serverGets(asked));
        EXPECT_TRUE(hears({kLogin, kCampaign, kHeroes, kItems, kAccountRenewed}));
        EXPECT_EQ(isWaiting(), retries);
    }
    // The last round cancelled the request, so a whole minute must pass without another box about
    // it.
    pass(60);
    EXPECT_EQ(box(), "");
}

TEST_F(SocketCommunicatorTest, WhatWasGivenUpAndIsAskedAgainWaitsForTheAccount) {
    enter();
    // Just the first request stays without an answer; the same one asked again gets its reply.
    server.control("fault?command=21001&way=silent");
    connection.sendMessage(kMails, "");
    EXPECT_TRUE(serverGets({kMails}));
    pass(18);
    EXPECT_TRUE(player.tap("Btn_Cancel"));
    // Asked after the cancelling but before the account is reloaded, so it has to line up behind
    // the reload, and its reply is heard after the account is renewed.
    connection.sendMessage(kMails, "");
    EXPECT_TRUE(serverGets({kLogin, kCampaign, kHeroes, kItems, kMails}));
    EXPECT_TRUE(hears({kLogin, kCampaign, kHeroes, kItems, kAccountRenewed, kMails}));
    EXPECT_FALSE(isWaiting());
}

TEST_F(SocketCommunicatorTest, ALateReplyIsLeftBehind) {
    enter();
    for (std::string button : {"Btn_OK", "Btn_Cancel"}) {
        server.control("stall");
        connection.sendMessage(kMails, "");
        pass(18);
        ASSERT_EQ(box(), kLate);
        EXPECT_TRUE(player.tap(button));
        // Lets go the answer that was held back. It must not be heard: a retry yields exactly one
        // reply for the mails, the one to the repeated request, and a cancel yields none.
        server.control("resume");
        Commands answers{kLogin, kCampaign, kHeroes, kItems, kAccountRenewed};
        if (button == "Btn_OK") answers.push_back(kMails);
        EXPECT_TRUE(hears(answers));
    }
}

TEST_F(SocketCommunicatorTest, AnAnswerThatComesTwiceIsHeardOnceAndAPushEachTime) {
    enter();
    server.control("fault?command=21001&way=twice");
    connection.sendMessage(kMails, "");
    EXPECT_TRUE(hears({kMails}));
    for (int i = 0; i < 2; ++i)
        server.control("push?command=71", R"({"result":1})");
    // A second answer for the mails would turn up here, in front of the pushes. The same push sent
    // twice does count twice, since nobody asked for it.
    EXPECT_TRUE(hears({71, 71}));
}

TEST_F(SocketCommunicatorTest, ALostConnectionComesBackWithTheNextRequest) {
    enter();
    server.control("drop");
    ASSERT_TRUE(framesUntil([&] { return !connection.isOpen(); }));
    // The communicator makes no new connection by itself; the request below is what brings one
    // about.
    EXPECT_TRUE(serverGets({}));
    connection.sendMessage(kHeroes, "");
    EXPECT_TRUE(hears({kLoginAgain, kHeroes}));
    EXPECT_FALSE(isWaiting());
}

TEST_F(SocketCommunicatorTest, ARequestThatIsTooLargeIsDropped) {
    enter();
    // 70000 bytes exceed the largest frame of 65536. The request is dropped before it is sent and
    // must not leave the waiting layer behind.
    connection.sendMessage(kItems, std::string(70000, ' ').c_str());
    EXPECT_FALSE(isWaiting());
    connection.sendMessage(kHeroes, "");
    EXPECT_TRUE(hears({kHeroes}));
    EXPECT_TRUE(serverGets({kHeroes})) << "on the same connection";
}

TEST_F(SocketCommunicatorTest, EndsWhileConnectingAndStartsAfresh) {
    LoopbackServer silent([](auto& peer) { peer.waitForEnd(); });
    std::string port =
        std::exchange(LoginModel::getInstance()->getServerParam().port, std::to_string(silent.port()));
    // Every second round lets a frame pass, so that clear meets the attempt at different stages.
    // No timer of these rounds may bring up a box in the minute that follows.
    for (int i = 0; i < 20; ++i) {
        connection.startSocket();
        connection.sendMessage(kItems, "");
        if (i % 2) director.frame(false);
        connection.clear();
    }
    pass(60);
    EXPECT_EQ(box(), "");
    LoginModel::getInstance()->getServerParam().port = port;
    connection.startSocket();
    EXPECT_TRUE(framesUntil([&] { return heard.size() == 1; }));
}

TEST_F(SocketCommunicatorTest, NoReplyEndsTheGame) {
    enter();
    std::string deep(5000, '[');
    // None of these is a usable object: an array, a number, an unfinished string and nestings 5000
    // deep. No listener hears them, yet each one counts as the answer and ends the waiting.
    for (const std::string& text :
         {std::string("[]"), std::string("7"), std::string("\"x"), deep, "{\"a\":" + deep}) {
        server.control("reply?command=12001", text);
        connection.sendMessage(kItems, "");
        EXPECT_TRUE(framesUntil([&] { return !isWaiting(); }));
    }
    EXPECT_TRUE(heard.empty());
    // These are objects with members of the wrong type or out of range; they are passed on, and
    // the handlers have to cope with them.
    for (const char* text : {R"({"result":[1],"msg":{}})", R"({"result":1e99,"data":7})"}) {
        server.control("reply?command=98001", text);
        connection.sendMessage(kCreateRole, "{}");
        EXPECT_TRUE(hears({kCreateRole}));
    }
    // What is no frame at all ends the connection, and the next request makes a new one.
    server.control("bytes", std::string(100, '\xff'));
    ASSERT_TRUE(framesUntil([&] { return !connection.isOpen(); }));
    connection.sendMessage(kItems, "");
    // Looks at the last message alone, since the reply to the new login comes before it.
    EXPECT_TRUE(framesUntil([&] { return !heard.empty() && heard.back() == kItems; }));
}

TEST_F(SocketCommunicatorTest, ALoginThatWasGivenUpOnIsSentAgain) {
    enter();
    server.control("silence?command=9999");
    server.control("drop");
    ASSERT_TRUE(framesUntil([&] { return !connection.isOpen(); }));
    connection.sendMessage(kHeroes, "");
    // The heroes are held back until the login is answered, which doesn't happen here.
    EXPECT_TRUE(serverGets({kLoginAgain}));
    pass(18);
    ASSERT_EQ(box(), kLate);
    EXPECT_TRUE(player.tap("Btn_Cancel"));
    connection.sendMessage(kItems, "");
    // The new request starts with the login again and waits behind it. If the unanswered login
    // still counted as under way, nothing would be sent at all.
    EXPECT_TRUE(serverGets({kLoginAgain}));
}

TEST_F(SocketCommunicatorTest, WhatTheServerSentBeforeItClosedIsHeard) {
    enter();
    for (bool asksMeanwhile : {false, true}) {
        // Each round needs a connection of its own, because the one before it was dropped.
        connection.startSocket();
        ASSERT_TRUE(hears({kLoginAgain}));
        for (int command : {71, 72, 73})
            server.control("push?command=" + std::to_string(command), R"({"result":1})");
        server.control("drop");
        // No frame passes until the end has had time to arrive behind the pushes.
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        if (asksMeanwhile) connection.sendMessage(kHeroes, "");
        // A request made after the drop must not throw away what has already arrived: the three
        // pushes are heard first, then the replies from the new connection.
        EXPECT_TRUE(hears(asksMeanwhile ? Commands{71, 72, 73, kLoginAgain, kHeroes} : Commands{71, 72, 73}));
    }
}

}  // namespace
