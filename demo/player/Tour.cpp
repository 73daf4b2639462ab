#include "player/Tour.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>
#include <utility>

#include "core/JsonRead.h"
#include "core/login/DataCollection.h"
#include "core/login/LoginController.h"
#include "core/login/platform/AppDelegate.h"
#include "core/net/SocketCommunicator.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/draw/PictureLoading.h"
#include "engine/scene/Director.h"
#include "engine/ui/Widget.h"
#include "maincity/MainCityScene.h"
#include "player/Sight.h"
#include "ui/kit/StackingOrder.h"

using engine::Clock;
using engine::Director;
using engine::Node;
using namespace std::chrono_literals;

namespace {

constexpr float kLongestBattle = 900;
constexpr float kCrowdPatience = 0.4f;  // of the usual one

bool tellsOfMissing(const std::string& line) {
    if (line.starts_with("sound: no sound device")) return false;
    for (const char* tag : {"layout:", "picture:", "armature:", "skeleton:", "sound:", "text:"})
        if (line.starts_with(tag)) return true;
    return false;
}

bool readsExactly(const Node& thing, const std::string& words) {
    if (!thing.isVisible()) return false;
    if (sight::wordsOf(thing) == words && (!words.empty() || thing.getChildren().empty())) return true;
    return std::ranges::any_of(thing.getChildren(), [&](auto& child) { return readsExactly(*child, words); });
}

/// Hears a message that no module knows: what the server sent before it has reached the game.
class Mark : public ICommListener {
public:
    static constexpr int kCommand = 99999;

    Mark() { SocketCommunicator::getInstance()->addListener(this); }
    void onRecvMessage(int command, const char*) override { isHeard = isHeard || command == kCommand; }
    bool isHeard = false;
};

/// A tour expects the numbers of its own role. With the crowded one, what isn't seen soon is passed over.
void checkSight(const Tour::Use* use, float& patience, const std::function<void()>& check) {
    if (!use || !use->wantsCrowd()) return check();
    const float usual = std::exchange(patience, patience * kCrowdPatience);
    try {
        check();
    } catch (const Tour::Failure& failure) {
        std::fprintf(stderr, "passed over: %s\n", failure.what());
    }
    patience = usual;
}

}  // namespace

std::vector<ListedTour::Entry>& ListedTour::all() {
    static std::vector<Entry> tours;
    return tours;
}

Tour::Tour() : mServerTime(mServer.ask("time").asInt64()) {
    DataCollection::clearData();  // an earlier test's player, who never logged out
    engine::setLogSink([this](const std::string& line) {
        std::lock_guard lock(mMissingMutex);
        if (tellsOfMissing(line))
            mMissing.push_back(line);
        else if (!line.starts_with("sound:"))
            std::fprintf(stderr, "%s\n", line.c_str());
    });
}

Tour::~Tour() {
    if (mPlayer) LoginController::getInstance()->logoutAccount();
    mPlayer.reset();
    // What is still being decoded lies in this tour's folders, and the next one would hear that it has gone.
    while (engine::isLoadingPictures()) {
        std::this_thread::sleep_for(500us);
        Director::getInstance().getScheduler().runPosted();
    }
    engine::setLogSink({});
}

void Tour::fail(const std::string& what, Where where) const {
    throw Failure(std::filesystem::path(where.file_name()).filename().string() + ":" +
                  std::to_string(where.line()) + ": " + what + "; seen in " + sight::describe());
}

std::vector<std::string> Tour::getComplaints() {
    std::vector<std::string> complaints;
    for (int command : mServer.takeUnknownCommands())
        complaints.push_back("the server doesn't know the command " + std::to_string(command));
    std::lock_guard lock(mMissingMutex);
    complaints.insert(complaints.end(), mMissing.begin(), mMissing.end());
    std::erase_if(complaints, [this](const std::string& line) {
        return std::ranges::any_of(mExcused, [&](auto& words) { return line.find(words) != line.npos; });
    });
    return complaints;
}

// --- starting

void Tour::launch() {
    if (mPlayer) LoginController::getInstance()->logoutAccount();
    mPlayer.reset();
    mGame.reset();
    Clock::shiftWall(mServerTime - Clock::wallSeconds());
    mGame = std::make_unique<AppDelegate>();
    mPlayer = std::make_unique<Player>(*mGame, mScreen);
    mPlayer->setAfterFrame([this] { afterFrame(); });
}

void Tour::startAtLogo() {
    launch();
    mHasBegun = true;
    if (mUse) mUse->onBegun(*this);
}

void Tour::start(State state, Where where) {
    startAs(mUse && mUse->wantsCrowd() ? "crowded" : "seasoned", state, where);
}

void Tour::startFresh(State state, Where where) {
    startAs("fresh", state, where);
}

void Tour::startAs(const std::string& kind, State state, Where where) {
    mServer.control("role?kind=" + kind + "&user=" + std::to_string(mPhone.userId));
    for (const std::string& order : state) {
        const size_t blank = order.find(' ');
        mServer.control(order.substr(0, blank), blank == order.npos ? "" : order.substr(blank + 1));
    }
    mServerTime = mServer.ask("time").asInt64();
    restart(where);
    mHasBegun = true;
    if (mUse) mUse->onBegun(*this);
}

void Tour::restart(Where where) {
    launch();
    tap("Button_guanbi", where);
    tap("Btn_Enter", where);
    if (!waitUntil([this] { return isInCity(); })) fail("the city doesn't come", where);
    // The city's last request waits for a tick of the server's clock, and its busy layer would take a finger.
    pass(1.1f);
}

bool Tour::isInCity() const {
    return dynamic_cast<MainCityScene*>(Director::getInstance().getRunningScene()) != nullptr;
}

// --- time

void Tour::step() {
    if (!mPlayer) throw Failure("a tour begins with start(), startFresh() or startAtLogo()");
    if (mUse && mHasBegun) mUse->onStep(*this);
}

void Tour::afterFrame() {
    awaitReplies();
    keepServerInStep();
    if (mUse && mHasBegun) mUse->onFrame(*this);
}

void Tour::awaitReplies() {
    auto* connection = SocketCommunicator::getInstance();
    // A line that is sought for an account to be loaded covers the screen too.
    const auto isAwaited = [=] { return connection->isWaiting() || connection->isRenewing(); };
    if (!isAwaited()) mGaveUpOnReply = false;
    const auto start = std::chrono::steady_clock::now();
    for (auto nap = 200us; mReplyPatience > 0 && !mGaveUpOnReply && isAwaited();) {
        // Without a connection it's the player's turn: a box asks him.
        if (!connection->isOpen() || Director::getInstance().isPaused()) return;
        std::this_thread::sleep_for(nap);
        nap = std::min<std::chrono::microseconds>(nap * 3 / 2, 10ms);
        mPlayer->frameWithoutTime();
        if (mUse && mHasBegun && nap > 2ms) mUse->onWaiting(*this);
        mGaveUpOnReply = std::chrono::steady_clock::now() - start > mReplyPatience * 1s;
    }
}

void Tour::keepServerInStep() {
    // Its answer also shows that the server has had its turn: no heartbeat is missed on a busy machine.
    const int64_t behind = Clock::wallSeconds() - mServerTime;
    if (behind <= 0) return;
    mServer.control("clock?shift=" + std::to_string(behind));
    mServerTime += behind;
}

bool Tour::waitUntil(const std::function<bool()>& holds) {
    // Mostly it's an animation that is awaited. The longer it takes, the more real time the web service gets, and
    // in the end the loading of pictures as much as it needs.
    constexpr float kLook = 0.06f;
    for (float passed = 0; !holds(); passed += kLook) {
        if (passed > mPatience) return false;
        pass(kLook);
        // A battle is long, and waits for nobody.
        if (sight::nameOf(*Director::getInstance().getRunningScene()) == "SceneFight") continue;
        std::this_thread::sleep_for(passed < 4 ? 1ms : passed < 8 ? 10ms : 30ms);
        if (passed >= 4) awaitPictures();
    }
    return true;
}

void Tour::pass(float seconds) {
    for (long frames = std::lround(seconds / Player::kFrame); frames > 0; --frames)
        mPlayer->frame();
}

void Tour::skipTime(int64_t seconds) {
    Clock::shiftWall(seconds);
    keepServerInStep();
    pass(1.1f);  // the game reads its clock once a second
}

void Tour::awaitPictures() {
    while (engine::isLoadingPictures()) {
        std::this_thread::sleep_for(500us);
        mPlayer->frameWithoutTime();
    }
}

// --- what is seen

bool Tour::sees(const std::string& thing) const {
    return sight::find(thing) != nullptr;
}

Node& Tour::need(const std::string& thing, Where where) {
    step();
    Node* node = nullptr;
    if (!waitUntil([&] { return (node = sight::find(thing)) != nullptr; }))
        fail("there is no \"" + thing + "\"" + (sight::findAll(thing).empty() ? "" : " in view"), where);
    return *node;
}

void Tour::expect(const std::string& thing, Where where) {
    checkSight(mUse, mPatience, [&] { need(thing, where); });
}

void Tour::expectNo(const std::string& thing, Where where) {
    step();
    checkSight(mUse, mPatience, [&] {
        if (!waitUntil([&] { return !sees(thing); })) fail("\"" + thing + "\" is still there", where);
    });
}

void Tour::expectText(const std::string& thing, const std::string& words, Where where) {
    step();
    auto reads = [&] {
        Node* node = sight::find(thing);
        return node && readsExactly(*node, words);
    };
    checkSight(mUse, mPatience, [&] {
        if (!waitUntil(reads))
            fail("\"" + thing + "\" reads \"" + textOf(thing, where) + "\", not \"" + words + "\"", where);
    });
}

void Tour::expectThat(const std::string& what, const std::function<bool()>& holds, Where where) {
    step();
    checkSight(mUse, mPatience, [&] {
        if (!waitUntil(holds)) fail("it isn't so that " + what, where);
    });
}

std::string Tour::textOf(const std::string& thing, Where where) {
    Node& node = need(thing, where);
    if (std::string own = sight::wordsOf(node); !own.empty()) return own;
    for (Node* inner : sight::everything())
        if (sight::isWithin(*inner, node) && !sight::wordsOf(*inner).empty()) return sight::wordsOf(*inner);
    return "";
}

void Tour::picture(const std::string& name, float after) {
    pass(after);
    mPlayer->rehearseDrawing();
    if (mUse) mUse->onPicture(*this, name);
}

// --- longer ways

void Tour::fightUntil(const std::string& thing, Where where) {
    step();
    for (float passed = 0, loading = 0; !sees(thing); passed += 0.5f) {
        // Before a battle there is only its loading to wait for.
        if (passed > mPatience &&
            !sight::nameOf(*Director::getInstance().getRunningScene()).starts_with("SceneFight"))
            fail("there is no battle, and no \"" + thing + "\"", where);
        if (passed > kLongestBattle) fail("the battle doesn't end with \"" + thing + "\"", where);
        auto* automatic = dynamic_cast<engine::Widget*>(sight::find("btn_zidong"));
        if (automatic && automatic->isBright() && !tryPress(*automatic)) release();
        pass(0.5f);
        awaitPictures();
        // After a bad reply the loading scene may stand for good.
        if (sight::nameOf(*Director::getInstance().getRunningScene()).ends_with("Loading") &&
            (loading += 0.5f) > mPatience)
            fail("the loading doesn't end", where);
    }
}

// --- behind the scenes

void Tour::show(engine::Own<Node> node, engine::Vec2 place) {
    step();
    if (!node) throw Failure("there is nothing to show: its create() gave null");
    if (mUse) mUse->onFinger(*this);
    if (place != engine::Vec2{}) node->setPosition(place);
    if (!node->getParent())
        Director::getInstance().getRunningScene()->addChild(node, stacking::kConfirmation - 1);
    mPlayer->frame();
}

std::string Tour::control(const std::string& action, const std::string& body) {
    for (const char* withholds : {"silence", "stall", "join"})
        if (action.starts_with(withholds)) mReplyPatience = 0;
    if (action == "resume") mReplyPatience = kReplyPatience;
    std::string answer = mServer.control(action, body);
    if (mPlayer) hearServer();
    return answer;
}

void Tour::hearServer() {
    Mark mark;
    mServer.control("push?command=" + std::to_string(Mark::kCommand), "{}");
    const auto start = std::chrono::steady_clock::now();
    // A server that withholds its answers, or a game that has been sent away, may never hear it.
    while (!mark.isHeard && SocketCommunicator::getInstance()->isOpen() &&
           std::chrono::steady_clock::now() - start < (mReplyPatience > 0 ? 2s : 20ms)) {
        std::this_thread::sleep_for(200us);
        mPlayer->frameWithoutTime();
    }
    pass(10 * Player::kFrame);
}

int Tour::timesSent(int command) {
    return static_cast<int>(std::ranges::count(mServer.receivedCommands(), command));
}
