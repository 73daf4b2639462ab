#include "ui/ButtonUtils.h"

#include "Utils/SoundUtils.h"
#include "engine/ui/Widget.h"

void bindButton(engine::Widget* button, std::function<void()> action) {
    button->addTouchEventListener([action = std::move(action)](engine::Widget*, engine::TouchEventType type) {
        if (type == engine::TouchEventType::Began) SoundUtils::playSoundEffect("dianji");
        if (type == engine::TouchEventType::Ended) action();
    });
}
