/*
 * Answers a request for the welfare hall with notYetOpen instead of building a scene.
 */
#include "ui/Screens.h"

void Screens::enterOperateAct() {
    notYetOpen();
}
