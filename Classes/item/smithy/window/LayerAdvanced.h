/// The popup that offers an advance for gold, in place of the materials or points that are missing.
#pragma once

#include <functional>

#include "ui/kit/PopupLayer.h"

struct tagJJ_Param;

class LayerAdvanced : public PopupLayer {
public:
    /// Called when the player agrees, and has that much gold.
    using Callback = std::function<void(int gold)>;

    static LayerAdvanced* create(const tagJJ_Param& advance, Callback onAgreed) {
        return engine::create<LayerAdvanced>(advance, std::move(onAgreed));
    }
    bool init(const tagJJ_Param& advance, Callback onAgreed);

private:
    using PopupLayer::init;
};
