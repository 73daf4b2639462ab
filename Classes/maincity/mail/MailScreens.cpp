/*
 * Opens the mail window through AccountView, which is given LayerMail::create to build it.
 */
#include "maincity/mail/LayerMail.h"
#include "ui/Screens.h"
#include "ui/kit/AccountView.h"

void Screens::showMail(engine::Node* parent) {
    AccountView::show(parent, LayerMail::create, 10);
}
