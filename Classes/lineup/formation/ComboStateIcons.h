/// The small pictures of a rush skill: the state that it needs, an arrow, and the state that it leaves.
#pragma once

#include <string>

#include "engine/base/Geometry.h"

namespace engine {
class Node;
class Picture;
}  // namespace engine

inline constexpr char kNoPicture[] = "Image/Icon/Small/-1.png";

/// A picture of the line-up screen, by its file's name.
std::string getFormationIconPath(const std::string& file);
std::string getComboStateIconPath(int state);

class ComboStateIcons {
public:
    /// The arrow goes to `middle`, the states so far to its left and right.
    void addTo(engine::Node* parent, engine::Vec2 middle, float spacing);
    void show(int preState, int postState);
    void hide();

private:
    engine::Picture* mPre = nullptr;
    engine::Picture* mArrow = nullptr;
    engine::Picture* mPost = nullptr;
};
