#include "maincity/sign/LayerSign.h"
#include "ui/Screens.h"
#include "ui/kit/AccountView.h"

void Screens::showSign(engine::Node* parent) {
    AccountView::show(parent, LayerSign::create);
}
