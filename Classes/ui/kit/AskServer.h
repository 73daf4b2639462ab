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
/// action follows once all that the screen asks for is answered too. It is forgotten when the screen has gone, when
/// something else is pressed, after a time-out, and when more than the day's counts has changed.
void whenOfToday(engine::Node* screen, const std::function<void()>& action);
/// The same, to be bound to a button.
std::function<void()> ofToday(engine::Node* screen, std::function<void()> action);
/// For whoever enters a page: on another day, or when the server may have told what nobody heard, the account is loaded
/// anew.
void renewWhenOld();
