/// The on/off switch of the settings screen.
#pragma once

#include "engine/ui/Switch.h"

class ButtonSwitch : public engine::Switch {
public:
    static ButtonSwitch* create(const char* mask, const char* on, const char* off, const char* thumb) {
        auto* button = engine::create<ButtonSwitch>();
        button->loadTextures(mask, on, off, thumb);
        return button;
    }

protected:
    engine::Widget* createFresh() const override { return engine::create<ButtonSwitch>(); }
};
