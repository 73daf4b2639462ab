/// The smithy, pushed over the hero's screen for one of the things that he wears.
#pragma once

#include "item/smithy/window/LayerSmithy.h"
#include "ui/kit/ScreenScene.h"

class SceneSmithy : public ScreenScene {
public:
    static SceneSmithy* create(int heroId, int itemId, EQUIP_ITEM_TYPE part) {
        return engine::create<SceneSmithy>(heroId, itemId, part);
    }
    bool init(int heroId, int itemId, EQUIP_ITEM_TYPE part) {
        const auto makeLayer = [heroId, itemId, part] {
            LayerSmithy* layer = LayerSmithy::create();
            if (layer) layer->initSmithyData(heroId, itemId, part);
            return layer;
        };
        return initWith(makeLayer, "", "");  // it sounds at its first entry only
    }

private:
    using ScreenScene::init;
};
