#include "engine/scene/Director.h"
#include "social/friends/LayerFriend.h"
#include "social/friends/SceneFriend.h"
#include "ui/Screens.h"
#include "ui/kit/StackingOrder.h"

void Screens::showFriends(engine::Node* parent) {
    if (auto* window = LayerFriend::create()) window->show(parent, stacking::kPopup);
}

void Screens::enterFriends() {
    if (auto* scene = SceneFriend::create()) engine::Director::getInstance().replaceScene(scene);
}
