/*
 * Runs the game frame by frame, with a clock stepped by hand and a view in memory. The constructor
 * sets up both before it launches the game; the destructor ends the scenes before it lets the
 * clock run again. Looking goes through the visible nodes from the topmost down, and fingers add
 * touches to the director's dispatcher and then run a frame. Passing and waiting are loops of such
 * frames with short real sleeps between them.
 */
#include "player/Player.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/draw/Batcher.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/View.h"
#include "engine/input/TextInput.h"
#include "engine/scene/Director.h"
#include "engine/system/Application.h"
#include "engine/ui/Text.h"
#include "player/Sight.h"

using engine::Director;
using engine::Node;
using sight::middleOf;
using Phase = engine::TouchDispatcher::Phase;

namespace {

double secondsOn(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

double threadTime() {
    return secondsOn(CLOCK_THREAD_CPUTIME_ID);
}

/// Waits, as drawing does, for the pictures that other threads are still decoding, and gives the seconds: no more
/// than all threads have worked meanwhile, since the rest went to the machine's other programs.
double awaitPictures(const engine::Batcher& batcher) {
    const double start = secondsOn(CLOCK_MONOTONIC), worked = secondsOn(CLOCK_PROCESS_CPUTIME_ID);
    // `getPixels` is called only for its waiting. A batch may have no texture, but one it has must
    // be a `PixelTexture`, since the cast doesn't check.
    for (const engine::Batch& batch : batcher.getBatches())
        if (auto* texture = static_cast<engine::PixelTexture*>(batch.texture.get())) texture->getPixels();
    // If 0.5 s went by while all threads together worked 0.2 s, this gives 0.2.
    return std::min(secondsOn(CLOCK_MONOTONIC) - start, secondsOn(CLOCK_PROCESS_CPUTIME_ID) - worked);
}

/// Calls for every visible node, the topmost first, until one answers true.
Node* findVisible(const std::function<bool(Node&)>& wanted) {
    for (Node* node : sight::everything())
        if (wanted(*node)) return node;
    return nullptr;
}

bool isOnScreen(const Node& node) {
    return Director::getInstance().getView()->getVisibleArea().contains(middleOf(node));
}

/// By its name or its words. "a/b" is a b with an a somewhere above it.
bool isCalled(const Node& node, const std::string& name) {
    // "Item_3/Btn_Buy" is split at its last slash: the node must be "Btn_Buy". Without a slash
    // `npos + 1` wraps round to 0, and the whole name is taken. Words that hold a slash themselves
    // are for `reads` and `tapWords`, which don't split.
    size_t slash = name.rfind('/');
    std::string last = name.substr(slash + 1);
    auto* text = dynamic_cast<const engine::Text*>(&node);
    if (node.getName() != last && !(text && text->getString() == last)) return false;
    if (slash == std::string::npos) return true;
    // Tries every ancestor, so other nodes may lie between the two. The rest of the name may hold
    // slashes again, which the recursion takes off one by one.
    for (Node* above = node.getParent(); above; above = above->getParent())
        if (isCalled(*above, name.substr(0, slash))) return true;
    return false;
}

/// The topmost text that holds the words.
Node* findWords(const std::string& words) {
    return findVisible([&](Node& node) {
        auto* text = dynamic_cast<engine::Text*>(&node);
        return text && text->getString().find(words) != std::string::npos && isOnScreen(node);
    });
}

}  // namespace

Player::Player(engine::Application& game, engine::Size screen) {
    // Starts from the real time, and before the launch, so that the game reads the stepped clock
    // from its beginning.
    engine::Clock::takeByHand(engine::Clock::wallSeconds());
    Director::getInstance().setView(engine::View::createInMemory(screen));
    // A failed launch is only logged: the constructor goes on, and what is looked for later won't
    // be found.
    if (!game.applicationDidFinishLaunching()) engine::logError("player", "the game doesn't start");
    frame();
}

Player::~Player() {
    Director::getInstance().end();
    engine::Clock::letRun();
}

// --- looking

Node* Player::find(const std::string& name) const {
    return findVisible([&](Node& node) { return isCalled(node, name) && isOnScreen(node); });
}

bool Player::reads(const std::string& words) const {
    return findWords(words) != nullptr;
}

std::string Player::textOf(const std::string& name) const {
    // The cast of a null pointer is null, so a missing thing and a topmost one that is no text
    // both give an empty string.
    auto* text = dynamic_cast<engine::Text*>(find(name));
    return text ? text->getString() : "";
}

std::string Player::describe() const {
    std::string all;
    // The callback answers false for every node, which makes `findVisible` go through them all.
    // The list reads like: Btn_OK, Title "Shop".
    findVisible([&](Node& node) {
        if (node.getName().empty() || !isOnScreen(node)) return false;
        all += (all.empty() ? "" : ", ") + node.getName();
        auto* text = dynamic_cast<engine::Text*>(&node);
        if (text && !text->getString().empty()) all += " \"" + text->getString() + "\"";
        return false;
    });
    return all;
}

// --- fingers

bool Player::tap(const std::string& name) {
    Node* node = find(name);
    if (!node) {
        engine::logError("player", "there is no %s to tap; there are: %s", name.c_str(), describe().c_str());
        return false;
    }
    tap(middleOf(*node));
    if (wasTapTaken()) return true;
    // The first tap came too early to count. The thing is looked up anew after the wait, since the
    // frames in between may have moved or removed it; the answer is true even then, for it was
    // there to be tapped.
    pass(kReading);
    if (Node* still = find(name)) tap(middleOf(*still));
    return true;
}

// Taps once, without the second try that `tap` makes by name.
bool Player::tapWords(const std::string& words) {
    Node* node = findWords(words);
    if (node) tap(middleOf(*node));
    return node != nullptr;
}

void Player::tap(engine::Vec2 place) {
    // Finger down and finger up get a frame each, so the game sees the touch last one step of 0.02
    // s.
    auto& touches = Director::getInstance().getTouches();
    touches.add(Phase::Began, 0, place);
    frame();
    touches.add(Phase::Ended, 0, place);
    frame();
}

void Player::drag(engine::Vec2 from, engine::Vec2 to, float seconds) {
    auto& touches = Director::getInstance().getTouches();
    touches.add(Phase::Began, 0, from);
    frame();
    // A mouse reports every two points of its way, a quick one several times a frame.
    const int frames = std::max(1, static_cast<int>(seconds / kFrame));
    // By default a drag takes 15 frames. Over 300 points that makes 150 / 15 + 1 = 11 reports a
    // frame, 165 in all; the added one keeps a short drag from having none.
    const int reports = static_cast<int>((to - from).length() / 2) / frames + 1;
    for (int i = 1; i <= frames * reports; ++i) {
        touches.add(Phase::Moved, 0,
                    from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames * reports)));
        if (i % reports == 0) frame();
    }
    touches.add(Phase::Ended, 0, to);
    frame();
}

void Player::type(const std::string& text) {
    engine::TextInput::type(text);
    frame();
}

bool Player::wasTapTaken() const {
    return Director::getInstance().getTouches().getTap().isTaken;
}

// --- time

void Player::frame() {
    // The clock moves first, so the frame works with its new time, and the hook comes last. The
    // hook must not call `frame`, which would call the hook again.
    engine::Clock::step(kFrame);
    frameWithoutTime();
    if (mAfterFrame) mAfterFrame();
}

void Player::frameWithoutTime() {
    // Counts processor time of this thread alone, so sleeping and the work of other threads stay
    // out of it.
    const double before = threadTime();
    Director::getInstance().frame(false);
    mBusyTime += threadTime() - before;
}

void Player::pass(float seconds) {
    for (float passed = 0; passed < seconds; passed += kFrame) {
        frame();
        // Heartbeats and their answers need some real time.
        std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
}

// The condition is tested before the first frame, so one that holds already costs no time, and
// again after every frame. With `atMost` 0 one frame still runs. The real sleep grows from 1 ms at
// the start to 7 ms after 3 s and stays at 11 ms from 5 s on.
bool Player::waitUntil(const std::function<bool()>& condition, float atMost) {
    for (float passed = 0; !condition(); passed += kFrame) {
        if (passed > atMost) return false;
        frame();
        // The longer it takes, the more real time the others get: the machine may be busy.
        std::this_thread::sleep_for(
            std::chrono::milliseconds(1 + std::min(static_cast<int>(passed * 2), 10)));
    }
    return true;
}

bool Player::waitFor(const std::string& name, float atMost) {
    return waitUntil([&] { return sees(name); }, atMost);
}

bool Player::waitForWords(const std::string& words, float atMost) {
    return waitUntil([&] { return reads(words); }, atMost);
}

// --- pictures

bool Player::savePicture(const std::string& path) {
    // Ordinary frames don't draw, so the screen has to be drawn here before it can be saved.
    Director::getInstance().draw();
    bool saved = Director::getInstance().getView()->savePicture(path);
    if (!saved) engine::logError("player", "can't save the picture %s", path.c_str());
    return saved;
}

int Player::rehearseDrawing() {
    Director& director = Director::getInstance();
    if (!director.getRunningScene()) return 0;
    // Made at the first rehearsal and kept for the later ones.
    if (!mBatcher) mBatcher = std::make_unique<engine::Batcher>();
    const double before = threadTime();
    const engine::Rect area = director.getView()->getVisibleArea();
    mBatcher->begin({area, director.getView()->getFrameSize(), area, director.getWinSize().middle(),
                     director.getEyeHeight()});
    director.getRunningScene()->visit(*mBatcher, {}, {});
    mBatcher->regroup();
    // This thread's time is closed here, before the waiting begins: `awaitPictures` measures the
    // whole process, and an overlap would count work twice.
    mBusyTime += threadTime() - before;
    mBusyTime += awaitPictures(*mBatcher);
    mBatcher->end();
    return mBatcher->getDrawCalls();
}
