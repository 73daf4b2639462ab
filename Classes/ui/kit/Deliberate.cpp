#include "ui/kit/Deliberate.h"

#include <algorithm>
#include <climits>
#include <memory>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "engine/ui/Widget.h"
#include "ui/kit/AskServer.h"

using engine::Clock;
using engine::Node;
using engine::Touch;
using engine::TouchDispatcher;
using engine::Widget;

namespace {

constexpr double kRest = TouchDispatcher::kRest;
constexpr double kUnseen = 0.25;  // seconds out of sight after which a button is a new one
/// Longer than the pauses of a hand that taps on, however slowly, without looking.
constexpr double kRestOfAnyHand = 0.8;

const TouchDispatcher::Series& lastTaps() {
    return engine::Director::getInstance().getTouches().getSeries();
}

/// What may be had for a tap, on one button or on several that take turns.
class Offer {
public:
    explicit Offer(std::function<int()> price) : mGetPrice(std::move(price)) {}

    /// In every frame in which the player sees it, with its length.
    void see(float frame) {
        const double now = Clock::seconds();
        if (now - mSeen > frame + kUnseen) mSince = now, mPaid = -1;
        mSeen = now;
        readPrice();
    }

    bool isMeantBy(const Touch& finger) {
        readPrice();  // it may have risen in this very frame
        const TouchDispatcher::Series& taps = lastTaps();
        const double now = Clock::seconds();
        const bool isRead = now - mSince >= kRest;
        const bool hasRested = isRead && now - taps.lifted >= kRest;
        const bool wasHere = taps.began >= 0 && mTapped >= taps.began;  // on any of the buttons
        const bool hasCome =
            !wasHere && (finger.position - taps.place).length() >= TouchDispatcher::kOnePlace;
        if (!wasHere || hasRested) mPaid = -1;
        // It may be had again for as much, once what it brought has been seen.
        const bool goesOn = mPaid >= 0 && (mTaken >= mSince || (isRead && mPrice <= mPaid));
        mTapped = now;
        if (!hasCome && !hasRested && !goesOn) return false;
        mTaken = now;
        mPaid = std::max(mPaid, mPrice);
        return true;
    }

private:
    void readPrice() {
        const int price = mGetPrice ? mGetPrice() : 0;
        if (price > mPrice || mSince < 0) mSince = Clock::seconds();
        mPrice = price;
    }

    std::function<int()> mGetPrice;
    int mPrice = 0;
    int mPaid = -1;  // at most, since the finger has come or rested
    double mSeen = -1, mSince = -1, mTapped = -1, mTaken = -1;
};

Node* layGlass(Node* over, std::function<bool(const Touch&)> holdsBack) {
    if (Node* earlier = over->getChildByName(kGlass)) earlier->removeFromParent();
    Node* glass = Node::create();
    auto* listener = glass->addTouchListener(engine::TouchListener::create());
    listener->swallows = true;
    listener->onBegan = std::move(holdsBack);
    over->addChild(glass, INT_MAX, kGlass);
    return glass;
}

}  // namespace

void setDeliberate(const std::vector<Widget*>& buttons, std::function<int()> price, bool anyway) {
    const auto offer = std::make_shared<Offer>(std::move(price));
    for (Widget* button : buttons) {
        Node* glass = layGlass(button, [=](const Touch& finger) {
            if (!button->isTouchEnabled() || !button->isHit(finger.position)) return false;
            return !(anyway || isUpToDate()) || !offer->isMeantBy(finger);
        });
        const auto look = [=](float frame) {
            if (button->isInSight()) offer->see(frame);
        };
        glass->schedule("Offer::see", look, {.realTime = true});
    }
}

void awaitRestingFinger(Node* window, const std::vector<Widget*>& ways) {
    const double opened = Clock::seconds();
    layGlass(window, [=](const Touch& finger) {
        const double now = Clock::seconds();
        if (now - opened < kRest) return true;
        if (std::ranges::any_of(ways, [&](Widget* way) { return way->isHit(finger.position); })) return false;
        if (now - lastTaps().lifted < kRestOfAnyHand) return true;
        window->getChildByName(kGlass)->removeFromParent();
        return false;
    });
}
