/// The timed activities side by side, each a card with its countdown that leads to it.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"

namespace engine {
class ScrollView;
class Widget;
}  // namespace engine

class MarvellousActiveLayer : public engine::Layer, public Observer {
public:
    static MarvellousActiveLayer* create() { return engine::create<MarvellousActiveLayer>(); }

    bool init() override;
    void onEnter() override;
    void updateSelf(void* param) override;

private:
    void setListView();
    void showArrows();
    void updateCountDown(bool padHours);

    engine::Widget* mRoot = nullptr;
    engine::ScrollView* mList = nullptr;
    bool listBuilt = false;  ///< later replies only bring new times
};
