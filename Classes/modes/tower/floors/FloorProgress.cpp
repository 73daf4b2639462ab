#include "modes/tower/floors/FloorProgress.h"

#include <algorithm>

#include "ui/Kit.h"

ProgressMarks calcProgressNode(int floorCount) {
    auto inFives = [floorCount](int percent) { return (floorCount * percent / 100 + 4) / 5 * 5; };
    return {1, inFives(20), inFives(50), inFives(80), floorCount};
}

float calcCursorPosition(int floorCount, int floor) {
    ProgressMarks marks = calcProgressNode(floorCount);
    floor = std::clamp(floor, 1, std::max(floorCount, 1));
    if (auto mark = std::ranges::find(marks, floor); mark != marks.end())
        return static_cast<float>(mark - marks.begin());
    // With few floors a rounded mark lies beyond the last one.
    std::ranges::sort(marks);
    const auto above = std::ranges::upper_bound(marks, floor), below = above - 1;
    return static_cast<float>(below - marks.begin()) + share(floor - *below, *above - *below);
}

void showFloorProgress(engine::Widget* page, TOWER_TYPE mode, int floorCount, int floor) {
    const ProgressMarks marks = calcProgressNode(floorCount);
    for (size_t i = 0; i < marks.size(); ++i)
        setText(page, "Lab_Node_" + std::to_string(i + 1), marks[i]);
    const float step = page->need("Img_Bar")->getContentSize().height / (mode == TOWER_TOWER ? 4 : -4);
    const float start = page->need("Lab_Node_1")->getPositionY();
    page->need("Img_Cursor")->setPosition(30, start + step * calcCursorPosition(floorCount, floor));
}
