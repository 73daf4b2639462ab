/*
 * Answers a wish to see the mail with the not-yet-open notice.
 */
#include "ui/Screens.h"

void Screens::showMail(engine::Node*) {
    notYetOpen();
}
