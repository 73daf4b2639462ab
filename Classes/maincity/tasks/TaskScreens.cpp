#include "maincity/tasks/MainTaskLayer.h"
#include "ui/Screens.h"

void Screens::showTasks(engine::Node* parent) {
    if (auto* window = MainTaskLayer::create()) window->show(parent, 0);
}
