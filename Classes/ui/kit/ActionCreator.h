/// The common entrances and blinks of the interface, and the carousel of cards.
#pragma once

#include <functional>
#include <vector>

namespace engine {
class Node;
enum class TouchEventType;
}  // namespace engine

class ActionCreator {
public:
    /// A button pops up to the scale that it has.
    static void runCommBtnAction(engine::Node* node, const std::function<void()>& done);
    /// A dialog grows from nothing to its full size.
    static void runCommDlgAction(engine::Node* node, const std::function<void()>& done);
    /// Blinks for ever: the mark that invites a tap.
    static void runCommContinueAction(engine::Node* node);

    /// Stacks the cards `spacing` apart; a touched one is laid open by moving those after it aside. `onCard`
    /// hears of the touches, with the card's place in the list.
    using CardCallback = std::function<void(engine::Node* card, engine::TouchEventType type, int index)>;
    static void runCommCardFlow(const std::vector<engine::Node*>& cards, float spacing, float cardWidth,
                                const CardCallback& onCard);
    /// Moves the cards, one after another from the given one on, to where they stand when one is selected.
    static void startFlowAnimationOneByOne(int from, int selected, const std::vector<engine::Node*>& cards,
                                           float spacing, float cardWidth);
};
