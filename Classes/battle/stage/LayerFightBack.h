/// The battlefield: up to five pictures behind one another, which tilt for a skill's close-up and can give
/// way to another field.
#pragma once

#include <functional>

#include "engine/scene/Layer.h"

namespace engine {
class Sprite;
}

class LayerFightBack : public engine::Layer {
public:
    /// The foreground goes onto the stage, in front of the fighters; without a stage there is none.
    static LayerFightBack* create(int id, engine::Node* stage) {
        return engine::create<LayerFightBack>(id, stage);
    }
    bool init(int id, engine::Node* stage);

    void change(int id);
    /// Through a second of black.
    void changeWithFade(int id, const std::function<void()>& callback);

    // Each calls back when the pictures have come to rest.
    void start3dEffect(const std::function<void()>& callback) { tilt(true, callback); }
    void return3dEffect(const std::function<void()>& callback) { tilt(false, callback); }

private:
    using Node::init;
    void tilt(bool close, const std::function<void()>& callback);

    engine::Sprite* mFarBack = nullptr;
    engine::Sprite* mBack = nullptr;
    engine::Sprite* mMiddleBack = nullptr;
    engine::Sprite* mMiddleFront = nullptr;
    engine::Weak<engine::Sprite> mForeground;
    engine::Sprite* mOverlay = nullptr;
};
