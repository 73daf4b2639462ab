/// Makes a button of a layout an animated one: it turns invisible and carries a looping armature that shrinks
/// under a finger.
#pragma once

#include <string>

#include "engine/ui/Button.h"

class AniButton : public engine::Button {
public:
    /// Already inside `layoutButton`. The armature is "Image/NAME/NAME.ExportJson"; the callback hears only of
    /// clicks.
    static AniButton* create(engine::Widget* layoutButton, const std::string& name, TouchHandler callback);

private:
    void initWithButton(const std::string& name, TouchHandler callback);
};
