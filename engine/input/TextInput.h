/// The keyboard, and the one receiver that has it: a text box. The application hands over the system's
/// events; a test types by itself.
#pragma once

#include <string>

#include "engine/base/Geometry.h"

union SDL_Event;

namespace engine {

class TextInput {
public:
    enum class Key { Backspace, Return };

    class Receiver {
    public:
        virtual void insertText(const std::string& utf8) = 0;
        virtual void pressKey(Key key) = 0;
        /// A finger came down somewhere, or the player put the keyboard away.
        virtual void keyboardLeaves(const Vec2* finger) = 0;

    protected:
        ~Receiver() = default;
    };

    /// Takes the keyboard from whoever has it. The place, on the stage, is where the system may show what is
    /// being composed.
    static void open(Receiver* receiver, Rect place);
    static void close(Receiver* receiver);
    static bool isOpen();

    static void type(const std::string& utf8);
    static void press(Key key);
    static void putAway();
    /// Before the finger reaches anybody else.
    static void fingerDown(Vec2 stagePoint);

    /// True when the event was the keyboard's.
    static bool handle(const SDL_Event& event);
};

}  // namespace engine
