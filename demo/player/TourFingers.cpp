// A tour's hand: reaching a thing, and making sure that it is the one that gets the finger. It is an ordinary one:
// it lands beside the middle, slips a little, and drags in small steps, as a mouse does.
#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/draw/View.h"
#include "engine/input/TextInput.h"
#include "engine/scene/Director.h"
#include "engine/ui/ScrollView.h"
#include "player/Sight.h"
#include "player/Tour.h"

using engine::Director;
using engine::Node;
using engine::Rect;
using engine::ScrollView;
using engine::Vec2;
using Phase = engine::TouchDispatcher::Phase;

namespace {

// Bounds the swipes of one `reach` over all its looks together, and in `scrollTo` those of each
// direction.
constexpr int kMostSwipes = 200;
constexpr float kStep = 2;  // of a drag, between two reports
// The slip's farthest length in any direction. A roll can be as long as the square root of 2, at
// the corner (1, 1), so `press` and `tapAt` divide by that before they slide.
constexpr float kFarthestSlip = 4;
// A thing 50 wide is hit at most 15 beside its middle; one 200 wide would allow 60, and is held to
// 30.
constexpr float kOffMiddle = 0.3f, kMostOffMiddle = 30;  // the one in shares of a thing's size

Vec2 middleOf(Rect area) {
    return {area.x + area.width / 2, area.y + area.height / 2};
}

/// The part of a way that a list can go.
Vec2 along(const ScrollView& list, Vec2 way) {
    using enum ScrollView::Direction;
    const auto direction = list.getDirection();
    return {direction == Horizontal || direction == Both ? way.x : 0,
            direction == Vertical || direction == Both ? way.y : 0};
}

/// A finger may slip there, and still be on the part that can be seen.
bool isFreeAt(const Node& node, Vec2 place) {
    // Two opposite corners of the slip's square stand for the whole of it.
    constexpr Vec2 slip{kFarthestSlip, kFarthestSlip};
    return sight::isInView(node, place - slip) && sight::isInView(node, place + slip);
}

// Asks those who hold the finger now, so it has to be called while the finger is down.
bool isOnRepeating() {
    const auto isSo = [](auto& holder) {
        auto* widget = dynamic_cast<engine::Widget*>(holder.node);
        return widget && widget->isRepeating();
    };
    return std::ranges::any_of(Director::getInstance().getTouches().getHolders(), isSo);
}

bool hasOwnTouch(const Node& node) {
    return std::ranges::any_of(node.getTouchListeners(), [](auto& listener) { return listener->enabled; });
}

}  // namespace

// --- one finger

void Tour::putDown(Vec2 place) {
    if (mUse && mHasBegun) mUse->onFinger(*this);
    // The place is kept in `mFinger`, from which slides, releases and second taps go on. The frame
    // after it lets `tryPress` ask at once who holds the finger.
    Director::getInstance().getTouches().add(Phase::Began, 0, mFinger = place);
    mPlayer->frame();
}

void Tour::slide(Vec2 way) {
    const Vec2 from = mFinger;
    // A way of 5 gives 3 reports, each under 2 apart. A way of nothing still gives one, at the
    // same place.
    const int steps = std::max(1, static_cast<int>(std::ceil(way.length() / kStep)));
    for (int i = 1; i <= steps; ++i) {
        // Reckoned from the start each time, so that rounding doesn't add up and the last report
        // lies at the way's end.
        mFinger = from + way * (static_cast<float>(i) / static_cast<float>(steps));
        Director::getInstance().getTouches().add(Phase::Moved, 0, mFinger);
    }
}

// Spreads the way over eight frames: 80 make 10 a frame, in five reports of 2.
void Tour::moveBy(Vec2 way) {
    constexpr int kFrames = 8;
    for (int i = 0; i < kFrames; ++i) {
        slide(way * (1.0f / kFrames));
        mPlayer->frame();
    }
}

Vec2 Tour::roll() {
    // `mChance` takes its seed from `sHand` when the tour is made, so `setHand` has no effect on a
    // tour that exists already. The same seed and the same steps give the same rolls.
    auto share = [this] { return std::uniform_real_distribution<float>(-1, 1)(mChance); };
    const float x = share();
    return {x, share()};
}

Vec2 Tour::placeOn(const Node& node, Vec2 aim) {
    const engine::Size size = node.getContentSize();
    auto off = [](float share, float length) {
        return share * std::min(kOffMiddle * length, kMostOffMiddle);
    };
    // Measured in the node's own space, and turned into a place on the screen below. An aim of (1,
    // -0.5) on a thing of 200 by 40 gives (30, -6).
    const Vec2 way{off(aim.x, size.width), off(aim.y, size.height)};
    // Nobody aims at what a list cuts off.
    for (float part : {1.0f, 0.5f, 0.25f}) {
        const Vec2 place = node.convertToWorldSpace(size.middle() + way * part);
        if (isFreeAt(node, place)) return place;
    }
    return sight::middleOf(node);
}

void Tour::release() {
    Director::getInstance().getTouches().add(Phase::Ended, 0, mFinger);
    pass(3 * Player::kFrame);  // popups go, and buildings open, on the next frame
}

// Cancelled, not ended: `tryPress` takes back a finger with it that went to something else, and
// that must not count as a tap there.
void Tour::liftFinger() {
    Director::getInstance().getTouches().add(Phase::Cancelled, 0, mFinger);
    pass(2 * Player::kFrame);
}

void Tour::swipe(Rect area, Vec2 way) {
    // Long enough to be no tap, and with a rest at its end, so that nothing glides on.
    constexpr float kShortest = 60;
    // A way of 20 becomes 60 in the same direction. A way of nothing stays so, as it has no
    // direction and can't be divided by.
    if (float length = way.length(); length > 0 && length < kShortest) way = way * (kShortest / length);
    way = {std::clamp(way.x, -0.7f * area.width, 0.7f * area.width),
           std::clamp(way.y, -0.7f * area.height, 0.7f * area.height)};
    // Starts half the way before the middle. As the way is at most 0.7 of the area, the finger
    // stays between 0.15 and 0.85 of it.
    putDown(middleOf(area) - way * 0.5f);
    moveBy(way);
    pass(0.2f);
    release();
}

// --- reaching

bool Tour::bringIntoView(const Node& node) {
    // From the innermost list outwards. A list that is itself out of view is passed over, and so
    // is one that already has the thing within 30 of its middle, as far as it can scroll: then a
    // list further out has to move.
    for (Node* above = node.getParent(); above; above = above->getParent()) {
        auto* list = dynamic_cast<ScrollView*>(above);
        if (!list || !sight::isInView(*list)) continue;
        const Rect area = sight::areaOf(*list);
        const Vec2 way = along(*list, middleOf(area) - sight::middleOf(node));
        if (way.length() < 30) continue;
        // The swipe runs frames, in which a list may throw the row away; it is still asked for its
        // place afterwards.
        const engine::Own<Node> keep(const_cast<Node*>(&node));
        const Vec2 before = sight::middleOf(node);
        swipe(area, way);
        // False tells `reach` that swiping doesn't help, as when the list is at its end. A node
        // that has left the stage counts as progress, since its list may have made another in its
        // place.
        return !node.isOnStage() || (sight::middleOf(node) - before).length() > 1;
    }
    return false;
}

Node& Tour::reach(const std::string& thing, Where where) {
    // Weak, because frames pass between two looks and the node may go in one of them.
    engine::Weak<Node> last;
    Vec2 lastPlace;
    int looks = 0, swipes = 0;
    auto isReached = [&] {
        Node* node = sight::find(thing);
        while ((!node || !isFreeAt(*node, sight::middleOf(*node))) && swipes++ < kMostSwipes) {
            std::vector<Node*> hidden = node ? std::vector{node} : sight::findAll(thing);
            if (hidden.empty() || !bringIntoView(*hidden.front())) break;
            node = sight::find(thing);
        }
        if (!node) return false;
        // What never stands still, such as a floating card, is taken as it goes.
        const Vec2 place = sight::middleOf(*node);
        // The first look can't succeed, as there is nothing to compare with. The same node has to
        // be found twice in a row less than 1 apart, or be found moving for the 26th time.
        const bool still = node == last.get() && ((place - lastPlace).length() < 1 || ++looks > 25);
        last = node;
        lastPlace = place;
        return still;
    };
    if (!waitUntil(isReached))
        fail("there is no \"" + thing + "\"" + (sight::findAll(thing).empty() ? "" : " in reach"), where);
    // Still there: the look that succeeded has just set it, and no frame has run since.
    return *last.get();
}

std::optional<std::string> Tour::tryPress(Node& node, Vec2 aim) {
    const engine::Own<Node> keep(&node);
    // The order and the listeners are noted before the finger comes down, since the touch itself
    // may change what is on the stage.
    const std::vector<Node*> topmostFirst = sight::everything();
    const bool isControl = hasOwnTouch(node);
    putDown(placeOn(node, aim));
    const auto holders = Director::getInstance().getTouches().getHolders();
    // What goes from the stage at the touch is taken to have had it. The finger stays down here
    // too, so the caller still has to release it.
    if (!node.isOnStage()) return {};
    for (auto& holder : holders)
        if (sight::isWithin(*holder.node, node)) return {};

    std::string obstacle = "nothing takes a finger there";
    if (!holders.empty()) {
        // Words and pictures take no finger themselves: it's for what lies under them.
        Node* first = holders.front().node;
        // An earlier place in the list means further up. A thing without a touch of its own passes
        // if the holder lies under it, or lies above and lets the touch through; a control has to
        // hold the finger itself, or something within it.
        const bool covers = std::ranges::find(topmostFirst, first) < std::ranges::find(topmostFirst, &node);
        if (!isControl && (!covers || !holders.front().swallows)) return {};
        obstacle = sight::nameOf(*holders.back().node) + " takes the finger";
    }
    liftFinger();
    return obstacle;
}

void Tour::glanceAt(const Node& node) {
    constexpr double kGlance = 0.3;
    // Waits for the rest of the glance: what has been in sight for 0.1 seconds is given 0.2 more.
    pass(static_cast<float>(node.getInSightSince() + kGlance - engine::Clock::seconds()));
}

void Tour::press(const std::string& thing, Where where) {
    step();
    constexpr float kRetry = 0.2f;
    // Rolled once, so that all tries aim at the same spot of the thing.
    const Vec2 aim = roll();
    for (float passed = 0;; passed += kRetry) {
        // Looked for anew in each try, as the screen may have changed, and held because the glance
        // runs frames.
        const engine::Own<Node> node(&reach(thing, where));
        glanceAt(*node);
        const auto obstacle = tryPress(*node, aim);
        // The slip is reported without a frame of its own, and the finger is left down for the
        // caller to release.
        if (!obstacle) return slide(roll() * (kFarthestSlip / std::sqrt(2.0f)));
        if (passed > mPatience / 2) fail("\"" + thing + "\" can't be touched: " + *obstacle, where);
        // At a list's edge it may lie under the list's frame.
        if (passed > 1 && passed < 2 && node->isOnStage()) bringIntoView(*node);
        pass(kRetry);
    }
}

// --- the verbs

void Tour::tap(const std::string& thing, Where where) {
    tapInEarnest([&] { press(thing, where); });
}

void Tour::tapInEarnest(const std::function<void()>& putDown) {
    constexpr float kDoubleClick = 0.12f;
    putDown();
    // Has to be asked before the release, when there are no holders left to ask.
    const bool once = !mDoubleClicks || isOnRepeating();
    release();
    if (mPlayer->wasTapTaken()) {
        if (once) return;
        pass(kDoubleClick);
        // Goes straight to the player at the same place, without looking again: like a real second
        // click, it hits whatever the first one has opened there.
        return mPlayer->tap(mFinger);
    }
    // It came too early to count, or had the account loaded first.
    pass(Player::kReading);
    // The whole way again, so that a `press` finds its thing anew. This second try isn't checked.
    putDown();
    release();
}

void Tour::hold(const std::string& thing, float seconds, Where where) {
    press(thing, where);
    pass(seconds);
    release();
}

void Tour::drag(const std::string& thing, const std::string& onto, Where where) {
    // Measured before the press, which may move the thing. The way goes from middle to middle, so
    // a finger 10 right of the thing's middle ends about 10 right of the target's.
    const Vec2 from = sight::middleOf(reach(thing, where));
    press(thing, where);
    // The target is looked for with the finger already down, so it may be something that shows up
    // only during a drag.
    moveBy(sight::middleOf(need(onto, where)) - from);
    release();
}

void Tour::dragBy(const std::string& thing, Vec2 way, Where where) {
    step();
    // Unlike `press`, it doesn't ask who got the finger.
    putDown(placeOn(reach(thing, where), roll()));
    moveBy(way);
    release();
}

void Tour::scrollTo(const std::string& list, const std::string& thing, Where where) {
    const engine::Own<ScrollView> view(dynamic_cast<ScrollView*>(&need(list, where)));
    if (!view) fail("\"" + list + "\" is no list", where);
    const Rect area = sight::areaOf(*view);
    // To its end first, then back to its beginning.
    for (float sign : {1.0f, -1.0f}) {
        for (int swipes = 0; swipes < kMostSwipes; ++swipes) {
            if (sees(thing)) return;
            const Vec2 before = view->getInnerContainer()->getPosition();
            // Left and up for the end, right and down for the beginning; `swipe` cuts the way to
            // 0.7 of the list.
            swipe(area, along(*view, {-sign * area.width, sign * area.height}));
            waitUntil([&] { return !view->isScrolling(); });
            // A swipe that moved nothing means that this end is reached. The position counts only
            // once the list has come to rest.
            if ((view->getInnerContainer()->getPosition() - before).length() < 1) break;
        }
    }
    if (!sees(thing)) fail("there is no \"" + thing + "\" in \"" + list + "\"", where);
}

void Tour::type(const std::string& box, const std::string& text, Where where) {
    tap(box, where);
    // Counted in bytes, which are never fewer than the characters: a Chinese one in UTF-8 makes
    // three.
    const size_t held = textOf(box, where).size();  // a box may fill itself when it gets the keyboard
    if (!engine::TextInput::isOpen()) fail("\"" + box + "\" opens no keyboard", where);
    for (size_t i = 0; i < held; ++i)
        engine::TextInput::press(engine::TextInput::Key::Backspace);
    mPlayer->type(text);
    engine::TextInput::putAway();
    mPlayer->frame();
}

void Tour::enterBuilding(Building building, Where where) {
    tap("b" + std::to_string(building) + "_title", where);
}

void Tour::tapOver(const std::string& thing, Where where) {
    // `reach` still brings it into view, but nobody asks who gets the finger.
    tapAt(placeOn(reach(thing, where), roll()));
}

void Tour::tapAt(Vec2 place) {
    step();
    tapInEarnest([&] {
        putDown(place);
        slide(roll() * (kFarthestSlip / std::sqrt(2.0f)));
    });
}

void Tour::tapEmptySpace() {
    const Rect screen = Director::getInstance().getView()->getVisibleArea();
    // 6 from the edge is more than the farthest slip of 4, so the finger stays on the screen.
    tapAt({screen.x + 6, screen.y + screen.height * 0.45f});
}
