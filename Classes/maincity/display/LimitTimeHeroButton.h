/// Keeps the city's button of the limited-time event: it is there while an event is shown, and has a red dot
/// when a free draw or a score box waits.
#pragma once

#include "engine/scene/Node.h"
#include "shop/limited/LimitTimeHeroController.h"

namespace engine {
class Widget;
}

class LimitTimeHeroButton : public engine::Node, public Observer {
public:
    /// Asks for the events, once a login.
    static LimitTimeHeroButton* create(engine::Widget* button) {
        return engine::create<LimitTimeHeroButton>(button);
    }
    bool init(engine::Widget* button);
    void updateSelf(void* param) override;

private:
    using Node::init;

    void setLimitTimeHeroFlag();

    engine::Widget* mButton = nullptr;
};
