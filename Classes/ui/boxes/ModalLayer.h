/// The base of all popup windows: a dimmed sheet that takes every touch below it.
#pragma once

#include "engine/input/TouchListener.h"
#include "engine/scene/ColorLayer.h"

/// The opacity of the sheet below what is celebrated without a window: nothing shows through.
constexpr int kFestiveShade = 240;

class ModalLayer : public engine::ColorLayer {
public:
    /// Each popup has its own: an inherited one would make a mere sheet of colour.
    static ModalLayer* create() = delete;
    bool init() override;

    void show(engine::Node* parent, int zOrder);
    /// Closes the popup on the next tick of the scheduler. From now on nothing in it hears of a touch.
    void dispose();
    /// A touch that no widget of the popup took closes it.
    void setClickEmptyDispose(bool closes) { mClickEmptyDispose = closes; }

protected:
    virtual bool onTouchBegan(const engine::Touch& touch);
    virtual void onTouchEnded(const engine::Touch& touch);

private:
    void callBackDispose(float);

    bool mClickEmptyDispose = false;
    bool mDisposing = false;
};
