#include "engine/input/TouchDispatcher.h"

#include <algorithm>
#include <limits>

#include "engine/base/Clock.h"
#include "engine/input/TextInput.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

constexpr double kAlways = std::numeric_limits<double>::infinity();
// Between two taps that belong together, at most:
constexpr double kRest = 0.5;    // seconds
constexpr float kOnePlace = 30;  // points

bool isGone(const Weak<Node>& hit) {
    const Node* node = hit.get();
    return !node || !node->isOnStage() || !node->isInSight() ||
           std::ranges::none_of(node->getTouchListeners(), [](auto& listener) { return listener->enabled; });
}

}  // namespace

void TouchDispatcher::add(Phase phase, int64_t finger, Vec2 position) {
    mEvents.push_back({phase, finger, position});
}

void TouchDispatcher::cancel() {
    mEvents = {{Phase::Cancelled, mFinger, mTouch.position}};
}

std::vector<TouchDispatcher::Holder> TouchDispatcher::getHolders() const {
    std::vector<Holder> holders;
    for (const Claim& claim : mClaims)
        if (claim.node.get()) holders.push_back({claim.node.get(), claim.listener->swallows});
    return holders;
}

void TouchDispatcher::passOn(Node* node, TouchListener* listener) {
    mHeir = {node, listener};
}

void TouchDispatcher::tap(Node& scene, Vec2 position) {
    if (mIsDown) return;
    const Touch touch = mTouch;
    const Tap tap = mTap;
    begin(scene, {Phase::Began, mFinger, position});
    mTap = {.down = kAlways, .since = kAlways};
    goOn({Phase::Ended, mFinger, position});
    mTouch = touch;
    mTap = tap;
}

void TouchDispatcher::dispatch(Node* scene, const std::function<bool()>& isBlocked) {
    if (mEvents.empty()) return;
    auto events = std::move(mEvents);
    mEvents.clear();
    bool lifted = false;
    for (auto& event : events) {
        const bool blocked = isBlocked(), counts = mIsDown && event.finger == mFinger;
        if (event.phase != Phase::Began) {
            if (!counts) continue;
            if (blocked && event.phase == Phase::Ended) event.phase = Phase::Cancelled;
            goOn(event);
            lifted = lifted || !mIsDown;
        } else if (scene && !blocked && !lifted && (counts || !mIsDown)) {
            TextInput::fingerDown(event.position);
            begin(*scene, event);
        }
    }
}

void TouchDispatcher::collect(Node& node, std::vector<Claim>& inDrawingOrder) {
    if (!node.isVisible()) return;
    static const std::vector<Own<Node>> none;
    auto& children = node.mChildrenTouchable ? node.sortedChildren() : none;
    size_t i = 0;
    for (; i < children.size() && children[i]->getZOrder() < 0; ++i)
        collect(*children[i], inDrawingOrder);
    for (auto& listener : node.getTouchListeners())
        if (listener->enabled) inDrawingOrder.push_back({&node, listener});
    for (; i < children.size(); ++i)
        collect(*children[i], inDrawingOrder);
}

bool TouchDispatcher::isLive(const Claim& claim) {
    Node* node = claim.node.get();
    if (!node || !node->isOnStage()) return false;
    for (Node* above = node->getParent(); above; above = above->getParent())
        if (!above->mChildrenTouchable) return false;
    for (auto& listener : node->getTouchListeners())
        if (listener == claim.listener) return true;
    return false;
}

void TouchDispatcher::begin(Node& scene, const Event& event) {
    const double now = Clock::seconds();
    const bool goesOn =
        mTapEnded >= 0 && now - mTapEnded < kRest && (event.position - mTouch.start).length() < kOnePlace;
    const Tap before = goesOn ? mTap : Tap{.since = now};
    mTap = {.down = now,
            .since = before.since,
            .foundGone = goesOn && std::ranges::any_of(mHit, isGone) ? now : before.foundGone,
            .isSecond = before.isTaken && !before.isSecond};
    mIsDown = true;
    mIsDrag = false;
    mFinger = event.finger;
    mTouch = {event.position, event.position};
    mClaims.clear();
    const Touch touch = mTouch;
    std::vector<Claim> claims;

    std::vector<Claim> candidates;
    collect(scene, candidates);
    for (auto claim = candidates.rbegin(); claim != candidates.rend(); ++claim) {
        // An earlier handler may have hidden, removed or switched off what comes now.
        if (!isLive(*claim) || !claim->listener->enabled || !claim->listener->onBegan) continue;
        Own<Node> keep(claim->node.get());
        auto handler = claim->listener->onBegan;  // it may be replaced while it runs
        if (!handler(touch)) continue;
        claims.push_back(*claim);
        if (claim->listener->swallows) break;
    }
    if (mIsDown) mClaims = std::move(claims);
}

bool TouchDispatcher::isMeant(const Claim& claim) const {
    const auto isSame = [&](const Weak<Node>& hit) { return hit.get() == claim.node.get(); };
    const bool isSeen = claim.node->getInSightSince() <= mTap.down - kGlance;
    const bool counts = !mTap.isSecond || (claim.listener->isRepeating && std::ranges::any_of(mHit, isSame));
    return (mIsDrag || (isSeen && counts)) && (!claim.listener->isMeant || claim.listener->isMeant());
}

void TouchDispatcher::goOn(const Event& event) {
    mTouch.position = event.position;
    const Touch touch = mTouch;
    mIsDown = event.phase == Phase::Moved;
    mIsDrag = mIsDrag || (touch.position - touch.start).length() >= kOnePlace;
    const bool isTap = event.phase == Phase::Ended && !mIsDrag;
    const std::vector<Claim> claims = std::move(mClaims);
    mClaims.clear();

    bool cutOff = false, isTaken = isTap;
    std::vector<Claim> remaining;
    for (auto& claim : claims) {
        if (!isLive(claim)) continue;
        Own<Node> keep(claim.node.get());
        auto& listener = *claim.listener;
        const bool isRefused = event.phase == Phase::Ended && !cutOff && !isMeant(claim);
        isTaken = isTaken && !isRefused;
        auto handler = cutOff || isRefused || event.phase == Phase::Cancelled ? listener.onCancelled
                       : event.phase == Phase::Ended                          ? listener.onEnded
                                                                              : listener.onMoved;
        mHeir = {};
        if (handler) handler(touch);
        if (!cutOff) remaining.push_back(mHeir.listener ? mHeir : claim);
        cutOff = cutOff || listener.swallows;
    }
    if (mIsDown) {
        mClaims = std::move(remaining);
        return;
    }
    mTap.isTaken = isTaken;
    mTapEnded = mIsDrag ? -1 : Clock::seconds();
    mHit.clear();
    for (auto& claim : claims)
        mHit.push_back(claim.node);
}

}  // namespace engine
