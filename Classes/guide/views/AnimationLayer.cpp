/*
 * Ends the step by itself, without a tap, when the armature's movement completes.
 */
#include "guide/views/AnimationLayer.h"

#include "engine/anim/Armature.h"
#include "guide/GuideManager.h"

using namespace engine;

bool AnimationLayer::init(const std::string& armatureName, const std::string& movementName) {
    if (!ModalLayer::init()) return false;
    setName(armatureName);
    setOpacity(0);
    auto* story = Armature::load("Image/AniStory/" + armatureName + "/" + armatureName + ".ExportJson");
    story->onMovement = [this](MovementEvent event, const std::string&) {
        if (event != MovementEvent::Complete) return;
        // The layer goes first, since `next` may put the following step's view on the scene at
        // once. `next` is reached through the singleton, not through this layer.
        dispose();
        GuideManager::getInstance()->next();
    };
    addChild(story);
    story->play(movementName);
    return true;
}
