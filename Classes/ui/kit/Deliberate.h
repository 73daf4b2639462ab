/// Hasty fingers pay for nothing that nobody could read: screens and prices change under a finger that taps on.
#pragma once

#include <functional>
#include <vector>

namespace engine {
class Node;
class Widget;
}  // namespace engine

/// The name of the unseen node that holds a hasty finger back.
inline constexpr char kGlass[] = "glass";

/// For what costs something or can't be undone. When it has come to lie under a finger that taps on, or its price has
/// risen there, it takes no tap until it has stood for half a second and the finger has rested. What can be had
/// again for as much needs no rest, only to be seen, and every other tap counts at once. Buttons that take turns at one
/// place are named together.
void setDeliberate(const std::vector<engine::Widget*>& buttons, std::function<int()> price = nullptr);

/// For a window that opens by itself, such as an offer: it takes no tap at all until it has stood for half a second and
/// the finger, wherever it tapped, has rested a little longer. Call it whenever the window opens.
void awaitRestingFinger(engine::Node* window);
