/// What a screen needs of the server beyond the account, or of an account that is today's.
#pragma once

#include <functional>

namespace engine {
class Node;
}

/// Asks in the next frame, and again whenever the account has been loaded anew while the screen is on stage. For
/// `init` or `onEnter`: calling it again replaces the question.
void askServer(engine::Node* screen, std::function<void()> ask);
/// For a screen that knows all that it shows: only whenever the account has been loaded anew.
void askServerAgain(engine::Node* screen, std::function<void()> ask);

/// For what counts by the day. On another day than the one on which the account was loaded, that is done anew, and the
/// action follows if the screen is still there; else it comes at once.
void whenOfToday(engine::Node* screen, const std::function<void()>& action);
/// Only sees to it that the account will be today's.
void renewOnNewDay();
