/// A label that writes its line character by character, as in a talk box.
#pragma once

#include <string>

namespace engine {
class Text;
}

/// Empties the label and begins; a line that is still being written is given up.
void animationTalkOut(engine::Text* label, const std::string& line);
void stopTalkOut(engine::Text* label);
