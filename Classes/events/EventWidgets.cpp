#include "events/EventWidgets.h"

#include "ui/Kit.h"

using namespace engine;

void showEventProgress(Text* label, int current, int target) {
    label->setString(format("(%d/%d)", current, target));
    label->setTextColor(current >= target ? Rgb{84, 221, 81} : Rgb{255, 255, 255});
}
