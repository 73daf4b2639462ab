/// A sheet as large as the window, on which a screen puts its things.
#pragma once

#include "engine/scene/Node.h"

namespace engine {

class Layer : public Node {
public:
    Layer();
    static Layer* create() { return engine::create<Layer>(); }
};

}  // namespace engine
