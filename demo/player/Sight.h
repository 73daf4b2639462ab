/// What a player sees on the stage, and how he calls it.
///
///     "Btn_Buy"               by its name, or by the words on it; a part of the words will do
///     "Panel_shop/Btn_Buy"    somewhere below that panel
///     "Btn_Buy#2"             the second of them, as one reads: from the top, from the left
///     "Item#3/Btn_Buy"        a number can stand at every step
///     "Btn_Buy@铁剑"          the one that stands with those words, in the same row or card
///
/// Of several that fit it's the topmost one in view.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {
class Node;
}

namespace sight {

/// All that isn't hidden, the topmost first; also what is scrolled out of view.
std::vector<engine::Node*> everything();
/// All that is called so, also out of view, the topmost first.
std::vector<engine::Node*> findAll(const std::string& thing);
/// The topmost one in view; else null.
engine::Node* find(const std::string& thing);

engine::Vec2 middleOf(const engine::Node& node);  ///< on the stage
engine::Rect areaOf(const engine::Node& node);    ///< on the stage, as far as the screen shows it
/// Its middle is on the screen, and no list cuts it off. It may be covered.
bool isInView(const engine::Node& node);
bool isInView(const engine::Node& node, engine::Vec2 place);         ///< a place on it
bool isWithin(const engine::Node& node, const engine::Node& other);  ///< is it, or is below it
/// Of a text, digits, a rich text, a text box or a button's title.
std::string wordsOf(const engine::Node& node);

std::string classOf(const engine::Node& node);
std::string nameOf(const engine::Node& node);  ///< its class where it has no name
/// The scene with its controls and words, the topmost first: for the message of a step that failed.
std::string describe();

}  // namespace sight
