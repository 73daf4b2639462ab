/// The arena's scene.
#pragma once

#include "modes/arena/PvpLayer.h"
#include "ui/kit/ScreenScene.h"

class PvpScene : public ScreenScene {
public:
    static PvpScene* create(bool pushed) { return engine::create<PvpScene>(pushed); }
    bool init(bool pushed) {
        m_isPushScene = pushed;
        return initWith([pushed] { return PvpLayer::create(pushed); }, "main_2");
    }

    /// How the last one was opened: a battle replaces it, and builds it again in the same way.
    static inline bool m_isPushScene = false;

private:
    using ScreenScene::init;
};
