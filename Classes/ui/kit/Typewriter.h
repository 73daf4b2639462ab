/// A label that writes its line character by character, as in a talk box.
#pragma once

#include <functional>
#include <string>

namespace engine {
class Text;
}

/// Empties the label and begins; a line that is still being written is given up, with its `done`.
void animationTalkOut(engine::Text* label, const std::string& line, std::function<void()> done = nullptr);
void stopTalkOut(engine::Text* label);
