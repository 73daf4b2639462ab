/// The base of the two dialogs that celebrate a hero's growth: they share a layout, each with a panel of its own.
#pragma once

#include <functional>
#include <string>

#include "ui/boxes/ModalLayer.h"

namespace engine {
class Widget;
}
class HeroParam;

class LayerHeroResult : public ModalLayer {
protected:
    /// Shows that panel alone. False when the layout is missing.
    bool initResult(const std::string& panel);
    engine::Widget* getPanel() const { return mPanel; }

    void showHero(const HeroParam& hero);
    /// The light behind everything; `then` is called when its opening has given way to its loop.
    void playLight(const std::string& opening, const std::string& loop, std::function<void()> then);
    /// Once all was seen: a tap beside it closes it from now on.
    void unlock();

private:
    engine::Widget* mRoot = nullptr;
    engine::Widget* mPanel = nullptr;
};
