/// What the two panels of the event's results have in common: they cover its screen, draw again, and close.
#pragma once

#include "engine/scene/Layer.h"
#include "shop/limited/LimitTimeHeroModel.h"

namespace engine {
class Widget;
}

class LimitResultLayer : public engine::Layer, public Observer {
public:
    ~LimitResultLayer() override;
    void updateSelf(void* param) override;

protected:
    /// Shows that one of the layout's two panels, binds its buttons, and gives it.
    engine::Widget* initPanel(const char* backdrop, const char* panel, const char* oneButton,
                              const char* tenButton);

    /// Shows what the next draws take, and the model's results.
    virtual void updateUI() = 0;
    virtual bool isBusy() const = 0;

private:
    void drawAgain(ChouKaType kind);
    void close();
};
