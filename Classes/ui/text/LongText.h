/// Texts of any length that are to be read to their end.
#pragma once

#include <string>

namespace engine {
class Widget;
}

/// Writes into a label that has a size of its own. What is too long for it scrolls there, beside a bar.
void setLongText(engine::Widget* root, const std::string& name, const std::string& text);
