/*
 * Presses buttons while the player's situation is in doubt, and finds out from the server whether
 * that changed what he owns. The first tap takes stock, and later taps add to the same list of
 * pressed things. `pressNext` picks what to press and then follows the questions that come up.
 * `compare` belongs at the end, when the server answers again: it waits for the answers, takes
 * stock once more and throws if anything differs.
 */
#include "player/DoubtCheck.h"

#include <algorithm>

#include "core/JsonRead.h"
#include "core/net/SocketCommunicator.h"
#include "engine/ui/Widget.h"
#include "player/Sight.h"

using engine::Node;

namespace {

constexpr float kReading = 1;  // seconds: nobody calls him hasty
constexpr int kMostQuestions = 3;

/// Also one that takes no more than one of the day's turns.
bool costsSomething(const engine::Widget& widget) {
    static const std::set<std::string> kTurns = {"Btn_Fight", "Button_give", "Button_get"};
    return widget.isGuarded() || kTurns.contains(widget.getName());
}

/// His, and the day's counts. What comes back by itself is left out.
Json::Value readPossessions(Tour& tour) {
    const Json::Value role = tour.server().ask("read");
    Json::Value own;
    for (const char* part : {"record", "heroes", "items", "today"})
        own[part] = role[part];
    for (const char* points : {"power", "energy"})
        own["record"].removeMember(points);
    // Fates lie in the role's state and not in its record, so they are fetched separately.
    own["fates"] = role["state"]["fate"];
    return own;
}

/// "record/gold 100 → 80, …"
std::string tellDifferences(const std::string& path, const Json::Value& before, const Json::Value& after) {
    constexpr size_t kLongestValue = 40;
    if (before == after) return "";
    std::string differences;
    // Arrays of equal length are compared place by place, which gives paths such as
    // "/heroes/0/level". If the length has changed, both are told as a whole by the branch below,
    // cut to 40 bytes each.
    if (before.isArray() && before.size() == after.size()) {
        for (Json::ArrayIndex i = 0; i < after.size(); ++i)
            differences += tellDifferences(path + "/" + std::to_string(i), before[i], after[i]);
        return differences;
    }
    if (!before.isObject() || !after.isObject()) {
        const auto brief = [](const Json::Value& value) {
            return json::write(value).substr(0, kLongestValue);
        };
        return path + " " + brief(before) + " → " + brief(after) + ", ";
    }
    for (const std::string& key : after.getMemberNames())
        differences += tellDifferences(path + "/" + key, before[key], after[key]);
    return differences;
}

}  // namespace

std::string DoubtCheck::idOf(const Node& thing) {
    // Rounded, so that a tiny shift doesn't make it another thing: a button at 100.4, 200 ends in
    // "100,200".
    const engine::Vec2 place = sight::middleOf(thing);
    return sight::nameOf(thing) + std::to_string(std::lround(place.x)) + "," +
           std::to_string(std::lround(place.y));
}

void DoubtCheck::press(const std::string& thing) {
    if (const Node* node = sight::find(thing)) tap(*node);
}

bool DoubtCheck::pressNext() {
    bool pressed = false;
    // The first press and up to three answers to what it brings up, so four taps at most. It stops
    // early when the game shows that it is waiting or nothing untried is left.
    for (int questions = 0; questions <= kMostQuestions; ++questions) {
        const Node* thing = mTour.sees("LayerWaiting") ? nullptr : findNext();
        if (!thing) break;
        tap(*thing);
        pressed = true;
    }
    return pressed;
}

void DoubtCheck::tap(const Node& thing) {
    // Stock is taken before the first tap only, so that `compare` covers the presses together.
    // Others have to rest before the reading, or their doings would count as his.
    if (mBefore.isNull()) {
        mTour.server().control("rest");  // what others do meanwhile is not his finger's doing
        mBefore = readPossessions(mTour);
    }
    mPressed += sight::nameOf(thing) + " ";
    mTour.pass(kReading);
    mTour.player().tap(sight::middleOf(thing));
    mTour.pass(kReading);
}

const Node* DoubtCheck::findNext() {
    const Node* next = nullptr;
    for (const Node* node : sight::everything()) {
        const auto* widget = dynamic_cast<const engine::Widget*>(node);
        if (!widget || !widget->isTouchEnabled() || !sight::isInView(*node)) continue;
        const std::string id = idOf(*node);
        if (mTried.contains(id)) continue;
        // The asker wins even if something costly was found earlier in the walk, which is why the
        // loop goes on after its first find.
        if (id == mAsker) {
            next = node;
            break;
        }
        if (!next && costsSomething(*widget)) next = node;
    }
    // Noted before the tap, so a button that is still there afterwards isn't chosen again and the
    // caller's loop comes to an end.
    if (next) mTried.insert(idOf(*next));
    return next;
}

void DoubtCheck::compare() {
    auto* connection = SocketCommunicator::getInstance();
    mTour.hearServer();
    mTour.expectThat("all is answered",
                     [&] { return !connection->isWaiting() && !mTour.sees("LayerWaiting"); });
    // Once more after the wait, so that the game has taken in what came meanwhile before the
    // server is asked.
    mTour.hearServer();
    const std::string differences = tellDifferences("", mBefore, readPossessions(mTour));
    if (!differences.empty()) throw Tour::Failure("in doubt, " + mPressed + "did something: " + differences);
    mPressed.clear();
}
