#include "ui/kit/Deliberate.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "engine/ui/Widget.h"
#include "ui/kit/AskServer.h"

using engine::Clock;
using engine::Widget;

namespace {

constexpr double kReading = 0.5;  // seconds

/// What the player had last, on whichever button: ten more cards lie elsewhere than the first ten.
Offer gLast;

/// What may be had for a tap, on one button or on several that take turns.
class Deal {
public:
    explicit Deal(std::function<Offer()> getOffer) : mGetOffer(std::move(getOffer)) {}

    /// In every frame, as the player does.
    void look() {
        const Offer now = mGetOffer ? mGetOffer() : Offer(), before = mOffer.value_or(now);
        const Offer* had = findHad(now);
        if (now.price > before.price) {
            const bool isKnown = had && now.price <= had->price;  // he only has to see that it is there again
            mRisen = Clock::seconds() - (isKnown ? kReading - engine::TouchDispatcher::kGlance : 0);
        }
        if (now.what != before.what) mChanged = Clock::seconds();
        mOffer = now;
    }

    bool isMeant(const Widget& button) {
        look();  // it may have changed in this very frame
        const auto& tap = engine::Director::getInstance().getTouches().getTap();
        const double came = std::max({mChanged, button.getInSightSince(), tap.foundGone});
        const Offer* had = findHad(*mOffer);
        const bool isNew = !had && came > tap.since;
        // What has risen behind a window couldn't be read there.
        const double risen = had && mOffer->price > had->price ? std::max(mRisen, tap.foundGone) : mRisen;
        if (isNew || risen > tap.down - kReading || !ensureUpToDate()) return false;
        mHad = gLast = *mOffer;
        return true;
    }

private:
    /// The same thing, at whatever price the player had it last here; null when he never had.
    const Offer* findHad(const Offer& offer) const {
        if (mHad && mHad->what == offer.what) return &*mHad;
        return offer.what != 0 && offer == gLast ? &gLast : nullptr;
    }

    std::function<Offer()> mGetOffer;
    std::optional<Offer> mOffer, mHad;
    double mRisen = -kReading, mChanged = Clock::seconds();
};

}  // namespace

void setDeliberate(const std::vector<Widget*>& buttons, std::function<Offer()> getOffer) {
    const auto deal = std::make_shared<Deal>(std::move(getOffer));
    for (Widget* button : buttons) {
        button->setGuard([=] { return deal->isMeant(*button); });
        button->schedule("Deal::look", [=](float) { deal->look(); }, {.realTime = true});
    }
}
