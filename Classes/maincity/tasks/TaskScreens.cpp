#include "maincity/tasks/MainTaskLayer.h"
#include "ui/Screens.h"
#include "ui/kit/AccountView.h"

void Screens::showTasks(engine::Node* parent) {
    AccountView::show(parent, MainTaskLayer::create);
}
