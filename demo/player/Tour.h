/// What a player does in one module, step by step, in the real game on a demo server of its own. The same tour
/// gives the module's pictures, its test, its runs with failing requests and its timings.
///
///     TOUR(shop, buying) {
///         start();
///         enterBuilding(BUILDING_MARKET);
///         picture("shelves");
///         tap("Btn_Buy@铁剑");
///         expect("购买成功");
///         backToCity();
///     }
///
/// Sight.h tells how things are called. Every step waits for what it needs, and the game's time stands still
/// while a reply is on its way: a tour runs the same on a busy machine. A step that can't be done throws
/// `Tour::Failure`, which names its line and what was seen instead. Tests have the same verbs through
/// tests/support/InCity.h.
#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <random>
#include <source_location>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "maincity/Building.h"
#include "player/Phone.h"
#include "player/Player.h"
#include "support/DemoServer.h"

class Tour {
public:
    using Where = std::source_location;
    using State = std::initializer_list<std::string>;
    struct Failure : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    /// One of the uses of a tour: hears of its course, and may end it by throwing.
    class Use {
    public:
        virtual ~Use() = default;
        virtual bool wantsCrowd() const { return false; }
        virtual void onBegun(Tour&) {}   ///< in the city, or at the logo for a tour that starts there
        virtual void onStep(Tour&) {}    ///< before a finger comes down, or something is expected
        virtual void onFinger(Tour&) {}  ///< before one comes down, or something is shown
        virtual void onFrame(Tour&) {}
        virtual void onWaiting(Tour&) {}  ///< again and again while a reply is late
        virtual void onPicture(Tour&, const std::string& /*name*/) {}
    };

    Tour();
    virtual ~Tour();

    // --- The first step. It is Wednesday, 10 March 2027, ten in the morning.

    /// In the city, as the seasoned role. His state is set before he logs in, by the controls of
    /// demo/server/commands/Controls.cpp: `start({"set?gold=0&vipLevel=3", "give?id=12001&amount=5"})`. What
    /// follows a blank is the control's body.
    void start(State state = {}, Where = Where::current());
    /// In the city, as a role that has done nothing yet.
    void startFresh(State state = {}, Where = Where::current());
    void startAtLogo();
    void setScreen(engine::Size pixels) { mScreen = pixels; }  ///< before the start
    /// Where the fingers land beside the middle of things, and how they slip, in the tours that come.
    static void setHand(unsigned seed) { sHand = seed; }
    /// From now on he double-clicks everything, but what is made for repeating.
    void setDoubleClicking(bool doubleClicks) { mDoubleClicks = doubleClicks; }
    /// Ends the game, starts it again with what it has stored, and enters the city as the same role.
    void restart(Where = Where::current());

    // --- Fingers. They wait until the thing is there, stands still and gets the finger, and drag its list
    // or the city until it is in reach.

    void tap(const std::string& thing, Where = Where::current());
    void hold(const std::string& thing, float seconds, Where = Where::current());
    /// The finger stays down until `release`: for what is shown only so long.
    void press(const std::string& thing, Where = Where::current());
    void release();
    void drag(const std::string& thing, const std::string& onto, Where = Where::current());
    void dragBy(const std::string& thing, engine::Vec2 way, Where = Where::current());
    /// Drags a list until the thing is in view: for lists that make their rows only as they come.
    void scrollTo(const std::string& list, const std::string& thing, Where = Where::current());
    /// Taps a text box, and writes this in place of what it held.
    void type(const std::string& box, const std::string& text, Where = Where::current());
    /// Taps the name plate of one of the city's buildings.
    void enterBuilding(Building building, Where = Where::current());
    // Whatever lies there gets the finger: for what is covered or switched off, or has no name.
    void tapOver(const std::string& thing, Where = Where::current());
    void tapAt(engine::Vec2 place);
    void tapEmptySpace();  ///< at the screen's left edge

    // --- What is seen. What a popup covers still counts.

    void expect(const std::string& thing, Where = Where::current());
    void expectNo(const std::string& thing, Where = Where::current());  ///< waits until it has gone
    /// The thing, or a text in it, reads exactly so.
    void expectText(const std::string& thing, const std::string& words, Where = Where::current());
    void expectThat(const std::string& what, const std::function<bool()>& holds, Where = Where::current());
    bool sees(const std::string& thing) const;  ///< now, without waiting
    std::string textOf(const std::string& thing, Where = Where::current());
    engine::Node& need(const std::string& thing, Where = Where::current());
    /// A picture of the screen, after the time that its entrance takes.
    void picture(const std::string& name, float after = 0.6f);
    /// A missing widget, picture, armature, sound or glyph fails the tour, unless its line in the log holds
    /// these words.
    void missingOnPurpose(const std::string& words) { mExcused.push_back(words); }

    // --- Time, on the game's clock and the server's alike.

    void pass(float seconds);        ///< frame by frame
    void skipTime(int64_t seconds);  ///< in one jump: for hours and days
    void awaitPictures();            ///< they load in real time; the game's time stands still meanwhile

    // --- Longer ways.

    /// Lets a battle fight by itself until something is seen, such as a button of its result.
    void fightUntil(const std::string& thing, Where = Where::current());
    /// Finds the way by visible controls alone: back, close, cancel, OK, empty space, waiting, the login.
    void backToCity(Where = Where::current());
    bool isInCity() const;  ///< its scene, whatever stands on it

    // --- Behind the scenes.

    /// Puts a widget on the stage, over the running scene.
    void show(engine::Own<engine::Node> node, engine::Vec2 place = {});
    /// Directs the server, as `DemoServer::control` does, and lets the game hear what it pushes.
    std::string control(const std::string& action, const std::string& body = "");
    int timesSent(int command);
    DemoServer& server() { return mServer; }
    Phone& phone() { return mPhone; }
    Player& player() { return *mPlayer; }  ///< his fingers wait for nothing

    // --- For those who run tours.

    bool hasStarted() const { return mPlayer != nullptr; }
    void setUse(Use* use) { mUse = use; }
    /// How long a step waits, in seconds of the game.
    void setPatience(float seconds) { mPatience = seconds; }
    /// For so many real seconds the game's time stands still for a reply; 0 for a server that won't answer.
    void setReplyPatience(float seconds) { mReplyPatience = seconds; }
    engine::Vec2 getFinger() const { return mFinger; }  ///< where it is, or was last
    /// Takes the finger away if it is down, as a call on the phone does.
    void liftFinger();
    /// Lets the game hear what the server has sent by itself until now.
    void hearServer();
    /// What was missing, and the commands that the server didn't know.
    std::vector<std::string> getComplaints();

private:
    class WayBack;

    [[noreturn]] void fail(const std::string& what, Where where) const;
    void launch();
    void startAs(const std::string& kind, State state, Where where);
    void step();
    void afterFrame();
    void awaitReplies();
    void keepServerInStep();
    bool waitUntil(const std::function<bool()>& holds);

    engine::Node& reach(const std::string& thing, Where where);
    bool bringIntoView(const engine::Node& node);
    /// Leaves the finger down when the node gets it; else takes it back, and tells who was in the way.
    std::optional<std::string> tryPress(engine::Node& node, engine::Vec2 aim = {});
    void glanceAt(const engine::Node& node);
    void tapInEarnest(const std::function<void()>& putDown);
    void putDown(engine::Vec2 place);
    void slide(engine::Vec2 way);  ///< in the next frame
    void moveBy(engine::Vec2 way);
    engine::Vec2 roll();  ///< from -1 to 1
    static engine::Vec2 placeOn(const engine::Node& node, engine::Vec2 aim);
    void swipe(engine::Rect area, engine::Vec2 way);

    DemoServer mServer;
    Phone mPhone;
    std::unique_ptr<engine::Application> mGame;
    std::unique_ptr<Player> mPlayer;
    Use* mUse = nullptr;
    engine::Size mScreen{1280, 720};
    static inline unsigned sHand = 1;
    std::minstd_rand mChance{sHand};
    bool mDoubleClicks = false;
    engine::Vec2 mFinger;
    float mPatience = 20;
    static constexpr float kReplyPatience = 10;
    float mReplyPatience = kReplyPatience;
    bool mGaveUpOnReply = false;
    bool mHasBegun = false;
    int64_t mServerTime = 0;  // it stands until it is shifted
    std::vector<std::string> mExcused;
    std::mutex mMissingMutex;  // the log speaks on any thread
    std::vector<std::string> mMissing;
};

/// A tour as its file registers it.
class ListedTour : public Tour {
public:
    struct Entry {
        std::string module, name;
        std::unique_ptr<ListedTour> (*create)();
        bool isLong;
    };
    static std::vector<Entry>& all();

    virtual void play() = 0;
};

/// The module names the pictures' folder; a module may have any number of tours.
#define TOUR(module, name) LISTED_TOUR(module, name, false)
/// One that crosses many modules. It is a test and gives pictures; faults and timings are left to their own tours.
#define LONG_TOUR(module, name) LISTED_TOUR(module, name, true)

#define LISTED_TOUR(module, name, isLong)                                                              \
    namespace {                                                                                        \
    struct Tour_##module##_##name : ListedTour {                                                       \
        static std::unique_ptr<ListedTour> create() {                                                  \
            return std::make_unique<Tour_##module##_##name>();                                         \
        }                                                                                              \
        void play() override;                                                                          \
    };                                                                                                 \
    const bool listed_##module##_##name =                                                              \
        (ListedTour::all().push_back({#module, #name, Tour_##module##_##name::create, isLong}), true); \
    }                                                                                                  \
    void Tour_##module##_##name::play()
