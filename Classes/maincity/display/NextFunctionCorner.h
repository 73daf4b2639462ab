/// The corner of the head-up display that shows the world boss while he is awake, and otherwise the function
/// that the player's level opens next. The node itself holds the window that tells more about that.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Node.h"

namespace engine {
class Widget;
}

/// A row of "OPEN_FUNCTION.d".
struct openFuncData {
    int id = 0;
    int level = 0;
    std::string name;
    std::string icon;
    std::string description;
};

class NextFunctionCorner : public engine::Node {
public:
    /// `display` is the layout that the corner's widgets are in.
    static NextFunctionCorner* create(engine::Widget* display, std::function<void()> enterBoss) {
        return engine::create<NextFunctionCorner>(display, std::move(enterBoss));
    }
    bool init(engine::Widget* display, std::function<void()> enterBoss);

    void setFuncState();

private:
    using Node::init;

    void setActiveState();
    void setNextFuncOpen();
    void show(const std::string& icon, const std::string& words, bool active);
    void showActiveAni(bool active);
    void showFuncOpenTips();

    engine::Widget* mCorner = nullptr;
    engine::Widget* mTips = nullptr;
    std::function<void()> mEnterBoss;
    openFuncData mNext;
    std::string mShownIcon;
};
