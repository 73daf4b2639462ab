/// The message box: a text and one to three buttons. It stands over the running scene until one is pressed.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/ColorLayer.h"

namespace engine {
class Button;
class Widget;
}  // namespace engine

enum CustomPopType {
    CUSTOM_POP_OK = 0,
    CUSTOM_POP_OK_CANCEL = 1,
    CUSTOM_POP_OK_CANCEL_CLOSE = 2,
    CUSTOM_POP_RECHARGE = 3,  ///< cancel, and a recharge button in the place of OK
};

/// The button that closed the box.
enum CustomRetType {
    CUSTOM_RET_OK = 0,
    CUSTOM_RET_CANCEL = 1,
    CUSTOM_RET_CLOSE = 2,
    CUSTOM_RET_RECHARGE = 3,
};

class CustomPop : public engine::ColorLayer {
public:
    /// Called once, before the box goes.
    using Callback = std::function<void(CustomPop* sender, CustomRetType ret)>;

    static void show(std::string text, Callback callback = nullptr, CustomPopType type = CUSTOM_POP_OK);
    static void showUtf8(std::string text, Callback callback = nullptr, CustomPopType type = CUSTOM_POP_OK);
    /// For a page or window, which the question goes with.
    static CustomPop* ask(engine::Node* asker, std::string question, Callback callback, CustomPopType type);
    /// The same for what costs something or can't be undone: acts on OK alone, and as `setDeliberate` tells.
    static void confirm(engine::Node* asker, std::string question, std::function<void()> onOk,
                        CustomPopType type = CUSTOM_POP_OK_CANCEL);
    /// The box, on the running scene already; null without a scene to stand on, or without its layout.
    static CustomPop* create(std::string text, Callback callback, CustomPopType type);
    /// Whether a box on that scene waits for its answer. It would go with the scene, unanswered.
    static bool standsOn(const engine::Node& scene);
    /// Whether one with this text waits on the running scene.
    static bool isSaying(const std::string& text);

    void onEnter() override;
    void onExit() override;
    void update(float) override;

protected:
    virtual bool init(std::string text, Callback callback, CustomPopType type);

private:
    using ColorLayer::init;

    bool initUI(const std::string& text);
    void initButtons(engine::Widget& root);
    void onBtnClick(CustomRetType ret);

    std::string mText;
    Callback mCallback;
    CustomPopType mType = CUSTOM_POP_OK;
    engine::Widget* mRoot = nullptr;
};
