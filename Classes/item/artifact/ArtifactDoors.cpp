/*
 * Answers a request to enter the artifacts with notYetOpen() alone.
 */
#include "ui/Screens.h"

void Screens::enterArtifact() {
    notYetOpen();
}
