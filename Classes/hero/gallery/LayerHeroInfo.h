/// Tells of a hero whom the player can't recruit yet, and where his fragments are found.
#pragma once

#include "ui/kit/PopupLayer.h"

class LayerHeroInfo : public PopupLayer {
public:
    static LayerHeroInfo* create(int templateId) { return engine::create<LayerHeroInfo>(templateId); }
    bool init(int templateId);

private:
    using PopupLayer::init;

    void showFragments(int templateId);
    void showKind(int templateId);

    int mChipId = -1;
};
