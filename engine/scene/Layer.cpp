/*
 * Sizes a layer to the design area, with a central anchor for turning and scaling but placed by
 * its corner.
 */
#include "engine/scene/Layer.h"

#include "engine/scene/Director.h"

namespace engine {

Layer::Layer() {
    setContentSize(Director::getInstance().getWinSize());
    setAnchorPoint({0.5f, 0.5f});
    setPlacedByCorner(true);
}

}  // namespace engine
