#include "engine/scene/Director.h"
#include "social/friends/LayerFriend.h"
#include "social/friends/SceneFriend.h"
#include "ui/Screens.h"

void Screens::showFriends(engine::Node* parent) {
    constexpr int kOverTheCity = 90;
    if (auto* window = LayerFriend::create()) window->show(parent, kOverTheCity);
}

void Screens::enterFriends() {
    if (auto* scene = SceneFriend::create()) engine::Director::getInstance().replaceScene(scene);
}
