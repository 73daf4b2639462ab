/*
 * Plays at random for a stretch of game time, by way of a `Tour`. `play` alternates outings with
 * ways home; in an outing `act` draws one deed after another by weight. Most deeds go through
 * `pressControl`, which lists what can be touched with `look`, picks from it with `choose` and
 * puts a finger down. `onFrame` moves `mPlayed` on, the time by which outings end and the diary is
 * dated. One seed serves both its own dice and the server's.
 */
#include "player/Restless.h"

#include <algorithm>
#include <typeindex>

#include "Utils/Format.h"
#include "core/CLocalData.h"
#include "engine/base/Clock.h"
#include "engine/draw/View.h"
#include "engine/input/TextInput.h"
#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/ui/ScrollView.h"
#include "player/Sight.h"

using engine::Director;
using engine::Node;
using engine::Rect;
using engine::TextInput;
using engine::Vec2;
using Phase = engine::TouchDispatcher::Phase;

namespace {

constexpr float kShortestOuting = 20, kLongestOuting = 100;  // seconds between two ways home
constexpr int kMostProbes = 6;
constexpr float kReplyPatience = 10;

// Words that a text box may stumble over: a number too big for 64 bits, format signs, quotes and
// brackets, a line break, a path upwards, 300 letters in a row.
const std::string kWords[] = {
    "a",        "7",     "0",        "-1",   "99999999999999999999", "云",         "逍遥剑客",
    " ",        "%s%n%", "\"\\{[,|", "<b>#", "第一行\n第二行",       "../../name", std::string(300, 'W'),
    "天下第一",
};

engine::TouchDispatcher& touches() {
    return Director::getInstance().getTouches();
}

Rect screen() {
    return Director::getInstance().getView()->getVisibleArea();
}

std::string lastServer() {
    return CLocalData::getInstance()->getStringForKeyValue(CLocalData::LastServer);
}

bool isFighting() {
    // Needs a running scene. A battle that is paused, or shows neither button, doesn't count.
    Director& director = Director::getInstance();
    return sight::classOf(*director.getRunningScene()) == "SceneFight" && !director.isPaused() &&
           (sight::find("btn_zidong") || sight::find("btn_shoudong"));
}

/// The class of one of the game's own scenes or layers; else empty.
const std::string& screenClassOf(const Node& node) {
    // Kept by type: the first node of a type that comes by decides for all the others. The map is
    // static and its entries stay in place, so the returned reference remains good.
    static std::map<std::type_index, std::string> known;
    auto [entry, isNew] = known.try_emplace(typeid(node));
    if (isNew && (dynamic_cast<const engine::Layer*>(&node) || !node.getParent())) {
        const std::string name = sight::classOf(node);
        if (!name.starts_with("engine::")) entry->second = name;
    }
    return entry->second;
}

/// A building of the city or a chapter on the map: their layers take the fingers for them.
bool isLandmark(const Node& node) {
    // "b12" is one; "b" alone and "btn_3" are not.
    const std::string& name = node.getName();
    if (name.starts_with("Chapter_")) return true;
    return name.size() > 1 && name[0] == 'b' && name.find_first_not_of("0123456789", 1) == name.npos;
}

bool takesFingers(const Node& node) {
    // A node that is no widget needs only a listener; a widget must also be enabled, for touch and
    // as a whole.
    if (node.getTouchListeners().empty()) return false;
    auto* widget = dynamic_cast<const engine::Widget*>(&node);
    return !widget || (widget->isTouchEnabled() && widget->isEnabled());
}

/// A popup's shade, or the like: what lies under it is out of reach.
bool coversAll(const Node& node) {
    // One point is allowed for rounding. A scroll view as big as the screen is no shade, even if
    // it swallows touches.
    const Rect area = sight::areaOf(node);
    return area.width >= screen().width - 1 && area.height >= screen().height - 1 &&
           !dynamic_cast<const engine::ScrollView*>(&node) &&
           std::ranges::any_of(node.getTouchListeners(),
                               [](auto& it) { return it->enabled && it->swallows; });
}

/// Its screen, its parent and itself. Long numbers are ids: the rows of a list count as one control.
std::string nameOfControl(const Node& node) {
    std::string name = sight::nameOf(node);
    if (node.getParent()) name = node.getParent()->getName() + "/" + name;
    // Buildings keep their full number and get no screen in front: "b12" and "b13" are two
    // controls, not two rows of a list.
    if (isLandmark(node) && node.getName()[0] == 'b') return name;
    std::string plain;
    // Drops runs of two or more digits and keeps single ones: "Row_10452/Btn_Buy" becomes
    // "Row_/Btn_Buy", while "Item_3/Btn_Buy" stays as it is.
    for (size_t i = 0; i < name.size();) {
        const size_t digits = std::min(name.find_first_not_of("0123456789", i), name.size()) - i;
        if (digits < 2) plain += name[i];
        i += std::max<size_t>(digits, 1);
    }
    const Node* above = &node;
    // Climbs to the nearest of the game's own screens, or to the root if there is none; then the
    // name begins with a space.
    while (above->getParent() && screenClassOf(*above).empty())
        above = above->getParent();
    return screenClassOf(*above) + " " + plain;
}

engine::ScrollView* listAround(const Node& node) {
    for (Node* above = node.getParent(); above; above = above->getParent())
        if (auto* list = dynamic_cast<engine::ScrollView*>(above)) return list;
    return nullptr;
}

}  // namespace

Restless::Restless(Tour& tour, unsigned seed, Diary diary)
    : mTour(tour), mDice(seed), mDiary(std::move(diary)), mHomeServer(lastServer()) {
    // The tour holds this pointer until the destructor takes it back, so the tour has to outlive
    // this object.
    mTour.setUse(this);
    mTour.server().control("dice?seed=" + std::to_string(seed));
}

Restless::~Restless() {
    mTour.setUse(nullptr);
}

void Restless::play(float seconds) {
    // `goHome` is the step of the loop, so the last outing ends in the city too. The end is only
    // tested between deeds, and the last deed or way home may run past it.
    for (const double end = mPlayed + seconds; mPlayed < end; goHome()) {
        const double homeAt = std::min(end, mPlayed + between(kShortestOuting, kLongestOuting));
        while (mPlayed < homeAt)
            act();
    }
}

// `exchange` stores the new second and gives the old one, so the server's timers run once for each
// new second of the stepped clock, about every 50 frames. A jump over many seconds runs them once.
void Restless::onFrame(Tour&) {
    mPlayed += Player::kFrame;
    // The residents' doings roll the server's dice, which mustn't depend on the machine's pace.
    if (const int64_t now = engine::Clock::wallSeconds(); std::exchange(mSecond, now) != now)
        mTour.server().control("timers");
    mTour.awaitPictures();
}

void Restless::act() {
    struct Deed {
        int perMille;
        void (Restless::*perform)();
    };
    // The weights must add up to 1000, as they do now: with less, the search below could run past
    // the end of the table.
    static constexpr Deed kDeeds[] = {
        {2, &Restless::loseConnection}, {3, &Restless::putPhoneAway},   {25, &Restless::lag},
        {25, &Restless::hold},          {30, &Restless::dragControl},   {40, &Restless::dragAnywhere},
        {40, &Restless::tapAnywhere},   {60, &Restless::useTwoFingers}, {70, &Restless::tapAnything},
        {40, &Restless::tapTwice},      {60, &Restless::tapOn},         {605, &Restless::tapControl},
    };
    const Deed* deed = kDeeds;
    // Takes weights off the lot until it falls within one. Lot 30 loses 2, 3 and 25, is 0 at the
    // fourth entry and so means `hold`.
    for (int lot = roll(1000); lot >= deed->perMille; ++deed)
        lot -= deed->perMille;
    if (isFighting() && roll(3) == 0)
        watchBattle();
    else
        (this->*deed->perform)();
    if (TextInput::isOpen() && roll(5) > 0) type();

    // Mostly as long as a popup takes to come; often not at all; now and then until a show is over.
    const int haste = roll(20);
    // Of 20 lots, 4 wait up to 0.1 s, 15 wait 0.25 to 0.6 s and one waits 1 to 5 s.
    mTour.pass(haste < 4 ? between(0, 0.1f) : haste < 19 ? between(0.25f, 0.6f) : between(1, 5));
    if (roll(4) == 0) mTour.player().rehearseDrawing();
}

void Restless::goHome() {
    note("seeks the city");
    mCuriosity.loseThread();
    try {
        mTour.backToCity();
    } catch (const Tour::Failure&) {
        // The way back knows no list of servers, and the chosen one may be full or closed.
        if (!mTour.sees("Btn_Zone")) throw;
        // Gets here only if the server button is in sight; other failures are passed on, and so is
        // one of the second way back. A message may lie over the button and is closed first.
        note("chooses an open server");
        if (mTour.sees("Btn_OK")) mTour.tap("Btn_OK");
        for (const char* thing : {"Btn_Zone", "011区-020区", "Pnl_Zone_List/初入江湖"})
            mTour.tap(thing);
        mTour.backToCity();
    }
    if (lastServer() == mHomeServer) return;
    note("has strayed to another server, and starts the game anew");
    // Stored before the restart, so that the new game finds the home server as its last one.
    CLocalData::getInstance()->setStringForKeyValue(CLocalData::LastServer, mHomeServer);
    mTour.restart();
}

void Restless::note(const std::string& deed, Vec2 place) {
    // Gives lines such as "12.34 s, SceneFight: taps at 640,360". The place 0,0 stands for none
    // and is left out.
    if (!mDiary) return;
    mDiary(format("%.2f s, %s: %s", mPlayed,
                  sight::classOf(*Director::getInstance().getRunningScene()).c_str(), deed.c_str()) +
           (place == Vec2{} ? "" : format(" at %.0f,%.0f", place.x, place.y)));
}

// --- choosing

float Restless::between(float low, float high) {
    // 1001 steps, so both ends can come up: a roll of 500 between 0.25 and 0.6 gives 0.425.
    return low + (high - low) * static_cast<float>(roll(1001)) / 1000;
}

Vec2 Restless::anywhere() {
    // Braces fix the order of the two rolls, x before y; as arguments in round brackets they could
    // come in either order, and a seed would lose its meaning.
    return {between(screen().x, screen().right()), between(screen().y, screen().top())};
}

// Goes from the topmost node down. A shade is still a target itself, but nothing under it is; the
// loop runs on all the same, to note the screens below. What is out of view counts only inside a
// list, where it can be scrolled to.
std::vector<Restless::Target> Restless::look() {
    std::vector<Target> targets;
    std::vector<std::string> names;
    bool covered = false;
    for (Node* node : sight::everything()) {
        if (const std::string& name = screenClassOf(*node); !name.empty()) mScreens.insert(name);
        if (covered || (!takesFingers(*node) && !isLandmark(*node))) continue;
        if (!sight::isInView(*node) && !listAround(*node)) continue;
        names.push_back(nameOfControl(*node));
        targets.push_back({node, names.back()});
        covered = coversAll(*node);
    }
    mCuriosity.see(names);
    return targets;
}

// The weight is the appeal cubed, shared among those of one name, so that a long list weighs no
// more than a single control. The targets must not be empty.
size_t Restless::choose(const std::vector<Target>& targets) {
    std::map<std::string, int> namesakes;
    for (const Target& target : targets)
        ++namesakes[target.name];
    std::vector<float> sums;
    float sum = 0;
    for (const Target& target : targets)
        sums.push_back(sum += std::pow(mCuriosity.getAppeal(target.name), 3) / namesakes[target.name]);
    // With appeal 2 for one control and for two rows of one name, the weights are 8, 4 and 4 and
    // the sums 8, 12 and 16. A draw of 0.6 gives 9.6 and so the second target; a draw of 1 still
    // finds the last.
    return std::ranges::lower_bound(sums, between(0, 1) * sum) - sums.begin();
}

// --- fingers

Vec2 Restless::pressControl(const std::string& deed, int finger) {
    // Returns with the finger still down, and the caller has to lift or cancel it. Every probe
    // looks anew, since frames have run since the last one.
    for (int probes = 0; probes < kMostProbes; ++probes) {
        const std::vector<Target> targets = look();
        if (targets.empty()) break;
        const Target& target = targets[choose(targets)];
        const Node& node = *target.node;
        // Only the first finger scrolls: a swipe is made with finger 0, which is already down when
        // the second one is placed.
        for (int swipes = 0; swipes < 4 && finger == 0 && node.isOnStage() && !sight::isInView(node);
             ++swipes)
            scrollTowards(node);
        // Told before the check, so a control that can't be brought into view counts as used as
        // well.
        mCuriosity.use(target.name);
        if (!node.isOnStage() || !sight::isInView(node)) continue;

        // Somewhere in the middle 30 percent each way: for a button 100 wide, from 35 to 65.
        const engine::Size size = node.getContentSize();
        const Vec2 place = node.convertToWorldSpace(
            {size.width * between(0.35f, 0.65f), size.height * between(0.35f, 0.65f)});
        note(deed + " " + target.name, place);
        putDown(place, finger);
        // Something may lie over the control, so the finger counts only if the control or a part
        // of it has taken it. A landmark can't be tested like this, because its layer holds the
        // finger; during a lag any holder will do.
        auto isMeant = [&](auto& holder) { return sight::isWithin(*holder.node, node); };
        // A second finger is nobody's.
        if (mLags || finger != 0 || isLandmark(node) || std::ranges::any_of(touches().getHolders(), isMeant))
            return place;
        // Cancelled rather than ended, so that whatever got the finger by mistake doesn't take it
        // for a tap.
        touches().add(Phase::Cancelled, finger, place);
        mTour.player().frame();
    }
    const Vec2 place = anywhere();
    note(deed + " the screen", place);
    putDown(place, finger);
    return place;
}

void Restless::scrollTowards(const Node& node) {
    const engine::ScrollView* list = listAround(node);
    if (!list) return;
    const Rect area = sight::areaOf(*list);
    if (area.width <= 0 || area.height <= 0) return;
    const Vec2 middle{area.x + area.width / 2, area.y + area.height / 2};
    // Half the distance, because the finger goes from `middle - half` to `middle + half`. For a
    // row 300 points off the middle of a list 400 high, half is 150 and the swipe 300. Farther
    // rows are cut to 160 either way, which keeps the finger inside the list, and need several
    // swipes.
    const Vec2 off = (middle - sight::middleOf(node)) * 0.5f;
    const Vec2 half{std::clamp(off.x, -0.4f * area.width, 0.4f * area.width),
                    std::clamp(off.y, -0.4f * area.height, 0.4f * area.height)};
    note("scrolls " + sight::nameOf(*list), middle - half);
    putDown(middle - half);
    move(middle - half, middle + half, 4);
    mTour.pass(0.14f);  // so that nothing glides on
    lift(middle + half);
}

void Restless::putDown(Vec2 place, int finger) {
    touches().add(Phase::Began, finger, place);
    mTour.player().frame();
}

// Spreads the way evenly over the frames and ends at `to`. The finger must be down already and is
// still down afterwards.
void Restless::move(Vec2 from, Vec2 to, int frames) {
    for (int i = 1; i <= frames; ++i) {
        touches().add(Phase::Moved, 0,
                      from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
        mTour.player().frame();
    }
}

void Restless::lift(Vec2 place, int finger) {
    touches().add(Phase::Ended, finger, place);
    mTour.player().frame();
}

// --- deeds

void Restless::tapControl() {
    const Vec2 place = pressControl("taps");
    lift(place);
    const bool isDouble = roll(3) == 0;
    // One control in three gets a quick second tap. Otherwise a tap that counted is left alone,
    // and one that came too early is repeated three times in four, after the time a person needs
    // to read.
    if (!isDouble && (mTour.player().wasTapTaken() || roll(4) == 0)) return;
    note(isDouble ? "and once more" : "and once more, having read it");
    mTour.pass(isDouble ? between(0.06f, 0.4f) : Player::kReading);
    mTour.player().tap(place);
}

void Restless::tapOn() {
    const Vec2 place = pressControl("taps on at");
    lift(place);
    const float pace = between(0.06f, 0.8f);
    // 2 to 11 more taps at one pace and place, whatever has come up there meanwhile.
    for (int taps = 2 + roll(10); taps > 0; --taps) {
        mTour.pass(pace);
        mTour.player().tap(place);
    }
}

void Restless::tapTwice() {
    const Vec2 place = pressControl("taps again and again");
    for (int again = 1 + roll(3); again > 0; --again) {
        // A slow frame brings several of a finger's deeds at once.
        touches().add(Phase::Ended, 0, place);
        // On a roll of 0 `pass` runs no frame, and the finger's next touch joins this one in the
        // same frame.
        mTour.pass(static_cast<float>(roll(5)) * Player::kFrame);
        touches().add(Phase::Began, 0, place);
        mTour.pass(static_cast<float>(roll(2)) * Player::kFrame);
    }
    lift(place);
}

/// For what its layer takes the fingers for: cards, figures, places on a map.
void Restless::tapAnything() {
    std::vector<Node*> things = sight::everything();
    std::erase_if(things, [](Node* node) { return node->getName().empty(); });
    // Any named node may come up, even one that takes no fingers; the tap goes to its middle, and
    // what lies on top there gets it.
    const Node* thing = things.empty() ? nullptr : things[roll(static_cast<int>(things.size()))];
    if (!thing || !sight::isInView(*thing)) return tapAnywhere();
    const Vec2 place = sight::middleOf(*thing);
    note("taps over " + thing->getName(), place);
    mCuriosity.loseThread();
    mTour.player().tap(place);
}

void Restless::tapAnywhere() {
    const Vec2 place = anywhere();
    note("taps", place);
    mCuriosity.loseThread();
    mTour.player().tap(place);
}

void Restless::hold() {
    const Vec2 place = pressControl("holds");
    mTour.pass(between(0.4f, 3));
    // One hold in eight is cancelled, as when the system takes the finger away.
    touches().add(roll(8) == 0 ? Phase::Cancelled : Phase::Ended, 0, place);
    mTour.player().frame();
}

void Restless::dragControl() {
    const Vec2 from = pressControl("drags"), to = anywhere();
    // One drag in three rests first, so that it begins as a hold.
    if (roll(3) == 0) mTour.pass(0.5f);
    move(from, to, 2 + roll(12));
    lift(to);
}

void Restless::dragAnywhere() {
    const Vec2 from = anywhere(), to = anywhere();
    note(format("drags to %.0f,%.0f, beginning", to.x, to.y), from);
    putDown(from);
    move(from, to, 2 + roll(12));
    lift(to);
}

/// The second one comes up in the same frame, or after what the first has set off.
void Restless::useTwoFingers() {
    // An initializer list is worked through in order, so finger 0 is down before finger 1 comes.
    // Each place has the index of its finger.
    Vec2 places[] = {pressControl("puts one finger on"), pressControl("puts another on", 1)};
    if (roll(4) == 0) {
        // `exchange` gives the old place and stores the new one, so that the first finger is later
        // lifted where it has come to.
        const Vec2 from = std::exchange(places[0], anywhere());
        move(from, places[0], 4);
    }
    const int first = roll(2);
    touches().add(Phase::Ended, first, places[first]);
    // With 0 no frame runs in between, and `lift` sends both fingers up in one.
    const float later = roll(2) == 0 ? 0 : between(0, 0.6f);
    note(format("lifts finger %d, and the other %.2f s later", first + 1, later));
    mTour.pass(later);
    lift(places[1 - first], 1 - first);
}

void Restless::type() {
    const std::string& words = kWords[roll(std::size(kWords))];
    note("types \"" + words.substr(0, std::min<size_t>(words.find('\n'), 24)) + "\"");
    // Half the time nothing is erased, otherwise up to 19 characters.
    for (int erased = roll(2) * roll(20); erased > 0; --erased)
        TextInput::press(TextInput::Key::Backspace);
    mTour.player().type(words);
    // A third each: confirmed, put away, or left open for the deeds that follow.
    if (const int end = roll(3); end == 0)
        TextInput::press(TextInput::Key::Return);
    else if (end == 1)
        TextInput::putAway();
}

/// Left to its fingers, hardly a battle would come to its end.
void Restless::watchBattle() {
    note("watches the battle");
    if (const Node* automatic = sight::find("btn_zidong")) mTour.player().tap(sight::middleOf(*automatic));
    // Looks again after every second and stops as soon as the battle is over or paused; 39 s at
    // most.
    for (int seconds = roll(40); seconds > 0 && isFighting(); --seconds)
        mTour.pass(1);
}

/// It goes on while its requests are under way.
void Restless::lag() {
    // `act` may draw this deed again while it is going on, and a lag within a lag would resume the
    // server too early.
    if (mLags || mIsSteady) return;
    note("the network lags");
    mLags = true;
    mTour.server().control("stall");
    // Without patience the tour doesn't wait for replies that are held back, so the 2 to 6 deeds
    // below really happen during the lag.
    mTour.setReplyPatience(0);
    for (int deeds = 2 + roll(5); deeds > 0; --deeds)
        act();
    note("the network is back");
    mTour.server().control("resume");
    mTour.setReplyPatience(kReplyPatience);
    mLags = false;
    mTour.player().frame();
}

void Restless::loseConnection() {
    if (mIsSteady) return;
    note("loses the connection");
    mTour.server().control("drop");
    mTour.hearServer();
}

/// For hours, so that days end and events close under open screens.
void Restless::putPhoneAway() {
    // From one minute to twelve hours.
    const int minutes = 1 + roll(12 * 60);
    note(format("puts the phone away for %d minutes", minutes));
    mTour.skipTime(minutes * 60);
}
