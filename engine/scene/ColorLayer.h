/// A layer filled with one colour. Its colour and opacity are its own: they don't reach the children.
#pragma once

#include "engine/scene/Layer.h"

namespace engine {

class ColorLayer : public Layer {
public:
    ColorLayer();
    static ColorLayer* create() { return engine::create<ColorLayer>(); }
    static ColorLayer* create(Rgb color, int opacity);
    static ColorLayer* create(Rgb color, int opacity, Size size);

    void draw(Renderer& renderer, const Transform& world, Tint tint) override;
};

}  // namespace engine
