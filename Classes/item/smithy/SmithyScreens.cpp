#include "engine/scene/Director.h"
#include "item/smithy/window/SceneSmithy.h"
#include "ui/Screens.h"

void Screens::pushSmithy(int heroId, int itemId, EQUIP_ITEM_TYPE part) {
    if (auto* scene = SceneSmithy::create(heroId, itemId, part))
        engine::Director::getInstance().pushScene(scene);
}
