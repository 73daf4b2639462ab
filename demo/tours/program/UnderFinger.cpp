// What costs something and has come to lie where a button was tapped: who calmly taps there once more would pay for it.
#include <algorithm>
#include <cmath>
#include <vector>

#include "Inspection.h"
#include "engine/base/Clock.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/ui/Widget.h"
#include "player/Sight.h"

using engine::Clock;
using engine::Director;
using engine::Node;
using engine::Rect;
using engine::Vec2;
using Phase = engine::TouchDispatcher::Phase;

namespace {

constexpr double kCalm = 0.9;  // seconds between the two taps
constexpr float kLeastOverlap = 8;

/// What may lie there, although it costs something.
constexpr struct {
    const char *tapped, *lies;
} kExceptions[] = {
    // The next step of the same button.
    {"Button_juexing", "Button_tupo"},
    {"img_disha", "btn_kaiyici"},
    {"img_tiangang", "btn_kaiyici"},
    // It only leads to a store that asks.
    {"Btn_Pay", "Button_rmb"},
    {"Btn_Buy1", "Button_rmb"},
    {"Btn_OK", "Btn_Vip_OK"},
    // It only says what is missing, or that the round is over.
    {"Button_zhenfa", "Btn_Str"},
    {"Panel_result", "LatticeItemInfo"},
};

bool isException(const std::string& tapped, const std::string& lies) {
    return std::ranges::any_of(kExceptions,
                               [&](auto& pair) { return tapped == pair.tapped && lies == pair.lies; });
}

Rect commonPart(const Rect& a, const Rect& b) {
    const float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    return {left, bottom, std::min(a.right(), b.right()) - left, std::min(a.top(), b.top()) - bottom};
}

/// Where the finger may have been for the same tap: anywhere on a button or a card; on a sheet that covers much of the
/// screen only thereabouts.
Rect reachOf(const Node& pressed, Vec2 finger) {
    constexpr float kSheet = 0.25f, kWidth = 200, kHeight = 80;
    const Rect area = sight::areaOf(pressed), screen = Director::getInstance().getView()->getVisibleArea();
    if (area.width * area.height < kSheet * screen.width * screen.height) return area;
    return commonPart(area, {finger.x - kWidth / 2, finger.y - kHeight / 2, kWidth, kHeight});
}

class Watcher : public Inspector {
public:
    void onFrame(Tour& tour) override {
        const auto& touches = Director::getInstance().getTouches();
        if (mState == State::Looking) return;
        if (const auto holders = touches.getHolders(); !holders.empty()) {
            Node* pressed = holders.front().node;
            if (mState != State::Down) mReach = reachOf(*pressed, tour.getFinger());
            mPressed = pressed;
            mName = sight::nameOf(*pressed);
            mState = State::Down;
        } else if (mState == State::Down && !touches.isDown()) {
            mState = touches.getTap().isTaken ? State::Waiting : State::Idle;
            mTapped = Clock::seconds();
        } else if (mState == State::Waiting && Clock::seconds() >= mTapped + kCalm) {
            mState = State::Looking;
            look(tour);
            mState = State::Idle;
        }
    }
    void onFinger(Tour& tour) override {
        while (mState == State::Waiting)
            tour.player().frame();
    }

private:
    enum class State { Idle, Down, Waiting, Looking };

    void look(Tour& tour) {
        std::vector<engine::Own<Node>> things;
        for (Node* thing : sight::everything())
            things.emplace_back(thing);
        for (const auto& thing : things) {
            const auto* widget = dynamic_cast<const engine::Widget*>(thing.get());
            if (!widget || !widget->isGuarded() || !widget->isTouchEnabled() || widget == mPressed.get())
                continue;
            const Rect part = commonPart(sight::areaOf(*widget), mReach);
            if (part.width < kLeastOverlap || part.height < kLeastOverlap ||
                isException(mName, sight::nameOf(*widget)) || !takesFinger(tour, *widget, part))
                continue;
            const float share = part.width * part.height / (mReach.width * mReach.height);
            faults.insert(sight::nameOf(*widget) + " lies on " + std::to_string(std::lround(share * 100)) +
                          "% of where " + mName + " was, in " +
                          sight::nameOf(*Director::getInstance().getRunningScene()));
        }
    }

    static bool takesFinger(Tour& tour, const Node& thing, const Rect& part) {
        auto& touches = Director::getInstance().getTouches();
        const Vec2 middle{part.x + part.width / 2, part.y + part.height / 2};
        touches.add(Phase::Began, 0, middle);
        tour.player().frame();
        const auto holders = touches.getHolders();
        const bool takes = !holders.empty() && sight::isWithin(*holders.front().node, thing);
        touches.add(Phase::Cancelled, 0, middle);
        tour.player().frame();
        return takes;
    }

    engine::Weak<Node> mPressed;
    std::string mName;
    Rect mReach;
    State mState = State::Idle;
    double mTapped = 0;
};

}  // namespace

int playUnderFinger(const Options& options) {
    return inspectTours(options, [](Tour&, const std::string&) { return std::make_unique<Watcher>(); });
}
