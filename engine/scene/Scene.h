/// A whole screen of the game: the root of what is on the stage. The director holds a stack of them.
#pragma once

#include "engine/scene/Layer.h"

namespace engine {

class Scene : public Layer {
public:
    static Scene* create() { return engine::create<Scene>(); }
};

}  // namespace engine
