#include "events/EventWidgets.h"

#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

void showEventProgress(Text* label, int current, int target) {
    label->setString(format("(%d/%d)", current, target));
    label->setTextColor(current >= target ? Rgb{84, 221, 81} : Rgb{255, 255, 255});
}

void putEventRewards(Widget* row, const std::string& name, int places, const ItemCounts& rewards) {
    for (int i = 0; i < places; ++i)
        putIcon(row->need(name + std::to_string(i + 1)),
                i < std::ssize(rewards) ? createItemIcon(rewards[i]) : nullptr);
}
