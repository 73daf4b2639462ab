#include "ui/boxes/CustomPop.h"

#include "Utils/ResourceLoader.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutReader.h"
#include "ui/boxes/Asker.h"
#include "ui/controls/ButtonUtils.h"
#include "ui/kit/Deliberate.h"
#include "ui/kit/StackingOrder.h"
#include "ui/text/LongText.h"

using engine::Button;
using engine::Director;

void CustomPop::show(std::string text, Callback callback, CustomPopType type) {
    create(std::move(text), std::move(callback), type);
}

void CustomPop::showUtf8(std::string text, Callback callback, CustomPopType type) {
    show(std::move(text), std::move(callback), type);
}

CustomPop* CustomPop::ask(engine::Node* asker, std::string question, Callback callback, CustomPopType type) {
    CustomPop* box = create(std::move(question), std::move(callback), type);
    if (box) goWithAsker(box, asker);
    return box;
}

void CustomPop::confirm(engine::Node* asker, std::string question, std::function<void()> onOk,
                        CustomPopType type) {
    auto onAnswer = [onOk = std::move(onOk)](CustomPop*, CustomRetType answer) {
        if (answer == CUSTOM_RET_OK) onOk();
    };
    if (CustomPop* box = ask(asker, std::move(question), onAnswer, type))
        setDeliberate({box->mRoot->need("Btn_OK")});
}

CustomPop* CustomPop::create(std::string text, Callback callback, CustomPopType type) {
    auto* box = new CustomPop;
    return engine::handOver(box, box->init(std::move(text), std::move(callback), type));
}

bool CustomPop::standsOn(const engine::Node& scene) {
    return std::any_of(scene.getChildren().begin(), scene.getChildren().end(),
                       [](const auto& child) { return dynamic_cast<const CustomPop*>(child.get()); });
}

bool CustomPop::isSaying(const std::string& text) {
    const auto* scene = Director::getInstance().getRunningScene();
    return scene && std::ranges::any_of(scene->getChildren(), [&](const auto& child) {
               const auto* box = dynamic_cast<const CustomPop*>(child.get());
               return box && box->isVisible() && box->mText == text;
           });
}

bool CustomPop::init(std::string text, Callback callback, CustomPopType type) {
    auto* scene = Director::getInstance().getRunningScene();
    if (!scene || !ColorLayer::init()) return false;
    mText = text;
    mCallback = std::move(callback);
    mType = type;
    setColor({0, 0, 0});
    setOpacity(200);
    if (!initUI(text)) return false;
    setPosition(scene->getPosition());
    scene->addChild(this, stacking::kMessage);
    return true;
}

bool CustomPop::initUI(const std::string& text) {
    auto* root = engine::LayoutReader::load("Image/UICustomPop/UICustomPop.ExportJson");
    if (!root) return false;
    root->setContentSize(Director::getInstance().getWinSize());
    root->need<engine::Widget>("Pnl_Custom_Pop")->setContentSize(Director::getInstance().getVisibleSize());
    setLongText(root, "Lab_Text", text);
    initButtons(*root);
    addChild(root);
    mRoot = root;
    return true;
}

void CustomPop::initButtons(engine::Widget& root) {
    auto* ok = root.need<Button>("Btn_OK");
    auto* cancel = root.need<Button>("Btn_Cancel");
    auto* close = root.need<Button>("Btn_Close");
    close->setVisible(mType == CUSTOM_POP_OK_CANCEL_CLOSE);

    Button* recharge = nullptr;
    if (mType == CUSTOM_POP_OK) {
        cancel->setVisible(false);
        ok->setPositionX((ok->getPositionX() + cancel->getPositionX()) / 2);
    } else if (mType == CUSTOM_POP_RECHARGE) {
        const char* picture = "Image/UINewtower/Icon/btn_recharge_1.png";
        ok->setVisible(false);
        recharge = Button::create(picture, picture);
        recharge->setName("Btn_Recharge");
        recharge->setPosition(ok->getPosition());
        if (ok->getParent()) ok->getParent()->addChild(recharge);
    }

    const std::pair<Button*, CustomRetType> buttons[] = {{ok, CUSTOM_RET_OK},
                                                         {cancel, CUSTOM_RET_CANCEL},
                                                         {close, CUSTOM_RET_CLOSE},
                                                         {recharge, CUSTOM_RET_RECHARGE}};
    for (auto [button, ret] : buttons) {
        if (button) bindButton(button, [this, ret = ret] { onBtnClick(ret); });
    }
}

void CustomPop::onBtnClick(CustomRetType ret) {
    setVisible(false);
    if (mCallback) mCallback(this, ret);
    scheduleUpdate();
}

void CustomPop::update(float) {
    unscheduleUpdate();
    removeFromParent();
}

void CustomPop::onEnter() {
    runAction(engine::sequence({engine::scaleTo(0.05f, 1.15f), engine::scaleTo(0.05f, 1.1f)}));
}

void CustomPop::onExit() {
    engine::LayoutReader::destroyInstance();
    ResourceLoader::removeUIResource("UICustomPop");
}
