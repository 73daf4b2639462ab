/// A child with the phone in its hands: taps, drags, holds and types wherever that leads, with one finger or two,
/// on a network that lags and breaks. Every so often it has to find back to the city.
///
///     start();
///     Restless(*this, seed).play(600);
///
/// A dead end throws `Tour::Failure`; the sanitizers see to the rest. A seed gives the same game again, but for
/// the moments at which pushes, web answers and new connections come.
#pragma once

#include <random>
#include <set>

#include "engine/base/Ref.h"
#include "player/Curiosity.h"
#include "player/Tour.h"

class Restless : private Tour::Use {
public:
    /// Hears of each deed before it is done.
    using Diary = std::function<void(const std::string& line)>;

    /// The tour has started, and stands in the city.
    Restless(Tour& tour, unsigned seed, Diary diary = nullptr);
    ~Restless() override;

    /// From now on the network neither lags nor breaks.
    void steadyNetwork() { mIsSteady = true; }
    /// For so many seconds of the game at least. It ends in the city.
    void play(float seconds);
    /// The classes of the scenes and layers that it has seen.
    const std::set<std::string>& getScreens() const { return mScreens; }

private:
    struct Target {
        engine::Own<engine::Node> node;
        std::string name;  ///< the same whenever its screen is opened
    };

    void onFrame(Tour&) override;
    void act();
    void goHome();
    void note(const std::string& deed, engine::Vec2 place = {});

    // Choosing.
    int roll(int sides) { return static_cast<int>(mDice() % static_cast<unsigned>(sides)); }
    float between(float low, float high);
    engine::Vec2 anywhere();
    std::vector<Target> look();
    size_t choose(const std::vector<Target>& targets);

    // Fingers.
    /// Puts the finger on a control that gets it, or anywhere when there is none.
    engine::Vec2 pressControl(const std::string& deed, int finger = 0);
    void scrollTowards(const engine::Node& node);
    void putDown(engine::Vec2 place, int finger = 0);
    void move(engine::Vec2 from, engine::Vec2 to, int frames);
    void lift(engine::Vec2 place, int finger = 0);

    // Deeds.
    void tapControl();
    void tapTwice();
    void tapOn();
    void tapAnything();
    void tapAnywhere();
    void hold();
    void dragControl();
    void dragAnywhere();
    void useTwoFingers();
    void type();
    void watchBattle();
    void lag();
    void loseConnection();
    void putPhoneAway();

    Tour& mTour;
    std::mt19937 mDice;
    Diary mDiary;
    Curiosity mCuriosity;
    std::set<std::string> mScreens;
    const std::string mHomeServer;
    double mPlayed = 0;   // seconds
    int64_t mSecond = 0;  // of the wall clock, at the last frame
    bool mLags = false, mIsSteady = false;
};
