/// What the connection tells the player, until the interface kit's own boxes show it.
#pragma once

#include <functional>
#include <string>

namespace notices {

enum CustomPopType { CUSTOM_POP_OK = 0, CUSTOM_POP_OK_CANCEL = 1 };
enum CustomRetType { CUSTOM_RET_OK = 0, CUSTOM_RET_CANCEL = 1 };

struct CustomPop {
    using Callback = std::function<void(CustomPop* sender, CustomRetType ret)>;
    static void show(std::string text, Callback callback = nullptr, CustomPopType type = CUSTOM_POP_OK);

    /// The text of the box that waits for an answer, or "".
    static std::string text();
    static void press(CustomRetType ret);
};

struct LayerWaiting {
    static void showWaiting() { shown = true; }
    static void hideWaiting() { shown = false; }
    static inline bool shown = false;
};

}  // namespace notices

using namespace notices;
