/// The common entrances and blinks of the interface, and the carousel of cards.
#pragma once

#include <functional>
#include <vector>

#include "engine/input/TouchDispatcher.h"
#include "ui/controls/ButtonUtils.h"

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
    /// For a window that tells what the player has won, called when all of it has come. `after` so many seconds the
    /// invitation blinks, and the next tap on the window leads on; until then the window takes the taps and does
    /// nothing. So a finger that taps on lets him see what it is, and isn't kept waiting once he has.
    static void inviteTap(engine::Widget* window, engine::Node* invitation, std::function<void()> onTap,
                          float after = engine::TouchDispatcher::kGlance,
                          const std::string& sound = kClickSound);

    /// Stacks the cards `spacing` apart; a touched one is laid open by moving those after it aside. `onCard`
    /// hears of the touches, with the card's place in the list.
    using CardCallback = std::function<void(engine::Node* card, engine::TouchEventType type, int index)>;
    static void runCommCardFlow(const std::vector<engine::Node*>& cards, float spacing, float cardWidth,
                                const CardCallback& onCard);
    /// Moves the cards, one after another from the given one on, to where they stand when one is selected.
    static void startFlowAnimationOneByOne(int from, int selected, const std::vector<engine::Node*>& cards,
                                           float spacing, float cardWidth);
};
