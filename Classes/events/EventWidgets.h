/// What the task rows of all events have: a progress.
#pragma once

namespace engine {
class Text;
}

/// "(2/3)", green once the target is reached.
void showEventProgress(engine::Text* label, int current, int target);
