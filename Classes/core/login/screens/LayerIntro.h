/// The introduction: a film before the creation of the role.
#pragma once

#include "engine/scene/Layer.h"

namespace engine {
class VideoPlayer;
class Widget;
enum class TouchEventType;
enum class VideoEvent;
}  // namespace engine

class LayerIntro : public engine::Layer {
public:
    enum UI_INTRO_WIDGET { WIDGET_SKIP = 0 };

    static LayerIntro* create() { return engine::create<LayerIntro>(); }
    bool init() override;
    void onExit() override;

    /// Goes on to the creation of the role.
    void enterGame();

private:
    void onBtnClicked(engine::Widget* sender, engine::TouchEventType type, int widget);
    void onVideoPlayEvent(engine::VideoPlayer* sender, engine::VideoEvent event);
};
