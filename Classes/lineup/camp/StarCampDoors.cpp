/*
 * Answers the star camp's entrance with notYetOpen(), without creating a scene.
 */
#include "ui/Screens.h"

void Screens::enterStarCamp() {
    notYetOpen();
}
