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

/// For a tap that needs the account as it is: gives true when the player has that before him. He hasn't on another day
/// than the one on which it was loaded, after an answer that never came, and while it is being loaded. Then he waits
/// until it has been loaded anew, and his tap was for that: he decides again by what he sees then.
bool ensureUpToDate();
/// Does it only if that gives true; to be bound to a button that counts by the day. What costs something is
/// `setDeliberate`, which asks the same.
std::function<void()> ofToday(std::function<void()> action);
/// For whoever enters a page: on another day, or when the server may have told what nobody heard, the account is loaded
/// anew.
void renewWhenOld();
