#include "ui/kit/Layouts.h"

#include "Utils/DisplayConstants.h"
#include "Utils/Share.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/ui/Button.h"
#include "engine/ui/DigitText.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextBox.h"

using namespace engine;

Panel* loadLayout(Node* parent, const std::string& path, const std::string& backdrop) {
    Panel* root = LayoutReader::need(path);
    fitToScreen(root);
    if (!backdrop.empty()) root->setBackgroundImage(backdrop);
    parent->addChild(root);
    return root;
}

void fitToScreen(Widget* root) {
    root->setContentSize(Director::getInstance().getVisibleSize());
    root->setPosition(Director::getInstance().getVisibleOrigin());
}

void setText(Widget* root, const std::string& name, const std::string& text) {
    Widget* widget = root->find(name);
    if (auto* label = dynamic_cast<Text*>(widget)) return label->setString(text);
    if (auto* digits = dynamic_cast<DigitText*>(widget)) return digits->setString(text);
    if (auto* box = dynamic_cast<TextBox*>(widget)) return box->setString(text);
    if (auto* button = dynamic_cast<Button*>(widget)) return button->setTitleText(text);
    root->need<Text>(name)->setString(text);
}

void setText(Widget* root, const std::string& name, int64_t number) {
    setText(root, name, std::to_string(number));
}

void setPicture(Widget* root, const std::string& name, const std::string& path) {
    Widget* widget = root->find(name);
    if (auto* button = dynamic_cast<Button*>(widget)) return button->loadTextureNormal(path);
    if (auto* panel = dynamic_cast<Panel*>(widget)) return panel->setBackgroundImage(path);
    root->need<Picture>(name)->loadTexture(path);
}

void setShown(Widget* root, const std::string& name, bool shown) {
    root->need<Widget>(name)->setVisible(shown);
}

void setBar(Widget* root, const std::string& name, double part, double whole) {
    root->need<LoadingBar>(name)->setPercent(100 * share(part, whole));
}

void putInto(Node* holder, Node* node) {
    const Own<Node> kept = node;  // it may be in there already
    holder->removeAllChildren();
    if (!node) return;
    placeMiddle(node, holder->getContentSize().middle());
    holder->addChild(node);
}

void placeMiddle(Node* node, Vec2 point) {
    const Rect box = node->getBoundingBox();
    node->setPosition(node->getPosition() + point - Vec2{box.x + box.width / 2, box.y + box.height / 2});
}

Picture* addPicture(Node* parent, const std::string& path, Vec2 point, int zOrder) {
    Picture* picture = Picture::create(path);
    picture->setPosition(point);
    parent->addChild(picture, zOrder);
    return picture;
}

Text* addText(Node* parent, const std::string& text, float size, Rgb color, Vec2 point, int zOrder) {
    Text* label = Text::create(text, kCommonFont, size);
    label->setTextColor(color);
    label->setPosition(point);
    parent->addChild(label, zOrder);
    return label;
}

void slideIn(Node* node, Vec2 from, float seconds, std::function<void()> done) {
    node->setPosition(node->getPosition() + from);
    Action* slide = easeSineOut(moveBy(seconds, -from));  // relative moves add up
    node->runAction(done ? sequence({slide, call(std::move(done))}) : slide);
}
