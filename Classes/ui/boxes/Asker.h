/// Whoever asks by a box: the page or window over which it lies on the scene.
#pragma once

namespace engine {
class Node;
}

/// The box goes with its asker, however that goes: closed, left, or made anew for another account. So its callbacks may
/// hold him.
void goWithAsker(engine::Node* box, engine::Node* asker);
