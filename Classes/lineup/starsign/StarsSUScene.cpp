#include "lineup/starsign/StarsSUScene.h"

#include "lineup/starsign/StarsSuLayer.h"

bool StarsSUScene::init(bool isPushed) {
    return initWith([isPushed] { return StarsSuLayer::create(isPushed); }, "main_3");
}
