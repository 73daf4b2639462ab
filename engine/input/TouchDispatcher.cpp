#include "engine/input/TouchDispatcher.h"

#include "engine/input/TextInput.h"
#include "engine/scene/Node.h"

namespace engine {

void TouchDispatcher::add(Phase phase, int finger, Vec2 position) {
    mEvents.push_back({phase, finger, position});
}

TouchDispatcher::Finger* TouchDispatcher::find(int id) {
    auto found =
        std::find_if(mFingers.begin(), mFingers.end(), [id](auto& finger) { return finger.touch.id == id; });
    return found == mFingers.end() ? nullptr : &*found;
}

bool TouchDispatcher::isDown(int finger) const {
    return const_cast<TouchDispatcher*>(this)->find(finger) != nullptr;
}

std::vector<TouchDispatcher::Holder> TouchDispatcher::getHolders(int id) const {
    std::vector<Holder> holders;
    for (const Finger& finger : mFingers)
        for (const Claim& claim : finger.claims)
            if (finger.touch.id == id && claim.node.get())
                holders.push_back({claim.node.get(), claim.listener->swallows});
    return holders;
}

void TouchDispatcher::passOn(Node* node, TouchListener* listener) {
    mHeir = {node, listener};
}

void TouchDispatcher::dispatch(Node* scene, const std::function<bool()>& isBlocked) {
    if (mEvents.empty()) return;
    auto events = std::move(mEvents);
    mEvents.clear();
    // One finger counts at a time: another that comes down meanwhile, or in the frame in which it is lifted, is
    // ignored until it has gone. So nothing is pressed that was chosen before the player saw what he had set off.
    bool lifted = false;
    for (auto& event : events) {
        const bool blocked = isBlocked();
        if (blocked && event.phase == Phase::Ended) event.phase = Phase::Cancelled;
        if (event.phase != Phase::Began) {
            const bool counts = find(event.finger) != nullptr;
            goOn(event);
            lifted = lifted || (counts && mFingers.empty());
        } else if (scene && !blocked && !lifted && (mFingers.empty() || find(event.finger))) {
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
    std::erase_if(mFingers, [&](auto& finger) { return finger.touch.id == event.finger; });
    Touch touch{event.finger, event.position, event.position, event.position};
    mFingers.push_back({touch, {}});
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
    if (Finger* finger = find(event.finger)) finger->claims = std::move(claims);
}

void TouchDispatcher::goOn(const Event& event) {
    Finger* found = find(event.finger);
    if (!found) return;
    found->touch.previous = found->touch.position;
    found->touch.position = event.position;
    bool over = event.phase != Phase::Moved;
    Finger finger = *found;  // the list may change under the handlers
    if (over) mFingers.erase(mFingers.begin() + (found - mFingers.data()));

    bool cutOff = false;
    std::vector<Claim> remaining;
    for (auto& claim : finger.claims) {
        if (!isLive(claim)) continue;
        Own<Node> keep(claim.node.get());
        auto& listener = *claim.listener;
        auto handler = cutOff || event.phase == Phase::Cancelled ? listener.onCancelled
                       : event.phase == Phase::Ended             ? listener.onEnded
                                                                 : listener.onMoved;
        mHeir = {};
        if (handler) handler(finger.touch);
        if (!cutOff) remaining.push_back(mHeir.listener ? mHeir : claim);
        cutOff = cutOff || listener.swallows;
    }
    if (over) return;
    if (Finger* now = find(event.finger)) now->claims = std::move(remaining);
}

}  // namespace engine
