/// The medals of rankings, the badges of VIP levels, and the red dots of buttons.
#pragma once

#include <string>

namespace engine {
class Widget;
}

/// Places count from 1. The first three have medals of their own.
bool hasMedal(int place);
/// For any other place a blank one, to write its number on.
std::string getMedalPath(int place);
/// Fills the picture `medal` and the text `label`, which shows only on a blank medal.
void showRank(engine::Widget* root, const std::string& medal, const std::string& label, int place);

std::string getVipBadgePath(int level);

/// A dot that the layout lacks: made when it is first shown, `inset` points inside the button's upper right corner.
void showRedDot(engine::Widget* button, const std::string& name, bool shown, float inset = 0);
