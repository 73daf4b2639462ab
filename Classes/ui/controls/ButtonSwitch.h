/// The on/off switch of the settings screen.
#pragma once

#include "engine/ui/Switch.h"

namespace engine {
class Sprite;
}

class ButtonSwitch : public engine::Switch {
public:
    static ButtonSwitch* create(const char* mask, const char* on, const char* off, const char* thumb);
    /// Takes the pictures of ready sprites; false when one is missing. A label, which may be null, stands beside
    /// the thumb in its state.
    bool initSprite(engine::Sprite* mask, engine::Sprite* on, engine::Sprite* off, engine::Sprite* thumb,
                    Node* onLabel, Node* offLabel);

    void visit(engine::Renderer& renderer, const engine::Transform& parent, engine::Tint tint) override;

protected:
    engine::Widget* createFresh() const override { return engine::create<ButtonSwitch>(); }
};
