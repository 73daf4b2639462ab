/// Plays the real game as a person does: looks for a thing on the screen, puts a finger on it, waits for what
/// comes. His fingers wait for nothing; a `Tour` has verbs that do.
///
///     AppDelegate game;
///     Player player(game);
///     player.waitFor("Btn_Enter");
///     player.tap("Btn_Enter");
///     player.savePicture("city.png");
///
/// Time is stepped by hand and nothing is drawn until a picture is asked for, so that a minute of the game
/// costs a moment. Things go by their names in the layouts or by the words on them; "Item_3/Btn_Buy"
/// is the button somewhere below the item.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Geometry.h"

namespace engine {
class Application;
class Batcher;
class Node;
}  // namespace engine

class Player {
public:
    /// Starts the game on a screen of its own in memory.
    explicit Player(engine::Application& game, engine::Size screen = {1280, 720});
    /// Ends all its scenes.
    ~Player();
    Player(const Player&) = delete;
    Player& operator=(const Player&) = delete;

    // What can be seen. Of several things with one name it's the topmost.
    engine::Node* find(const std::string& name) const;  ///< visible, with its middle on the screen; else null
    bool sees(const std::string& name) const { return find(name) != nullptr; }
    bool reads(const std::string& words) const;  ///< stands in some text on the screen
    std::string textOf(const std::string& name) const;
    /// All that can be seen now, by name: for the message of a test that waited in vain.
    std::string describe() const;

    // Fingers. A tap goes to the middle of the thing: what covers it gets the finger. One that came too early to count
    // is made again after a moment, as people do. False when there is no such thing to be seen.
    bool tap(const std::string& name);
    bool tapWords(const std::string& words);  ///< the text that holds them
    void tap(engine::Vec2 place);
    void drag(engine::Vec2 from, engine::Vec2 to, float seconds = 0.3f);
    void type(const std::string& text);  ///< into the text box that has the keyboard
    /// Whether the last finger's tap was taken for one.
    bool wasTapTaken() const;
    static constexpr float kReading = 0.6f;  ///< seconds: after them every tap counts

    // Time, in seconds of the game. While something is awaited a little real time passes too, for servers and
    // other threads.
    void pass(float seconds);
    bool waitUntil(const std::function<bool()>& condition, float atMost = 30);
    bool waitFor(const std::string& name, float atMost = 30);
    bool waitForWords(const std::string& words, float atMost = 30);

    /// Draws the screen as it is now. False, with a line in the log, when it can't be drawn or written.
    bool savePicture(const std::string& path);
    /// All of drawing but the driver's part, which needs no screen. Gives the number of draw calls.
    int rehearseDrawing();

    // Single frames.
    static constexpr float kFrame = 0.02f;
    void frame();
    void frameWithoutTime();
    void setAfterFrame(std::function<void()> hook) { mAfterFrame = std::move(hook); }
    /// The processor time that frames and rehearsed drawing have taken on this thread, in seconds.
    double getBusyTime() const { return mBusyTime; }

private:
    std::function<void()> mAfterFrame;
    std::unique_ptr<engine::Batcher> mBatcher;
    double mBusyTime = 0;
};
