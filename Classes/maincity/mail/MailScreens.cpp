#include "maincity/mail/LayerMail.h"
#include "ui/Screens.h"

void Screens::showMail(engine::Node* parent) {
    if (auto* window = LayerMail::create()) window->show(parent, 10);
}
