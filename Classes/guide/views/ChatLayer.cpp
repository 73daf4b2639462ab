/*
 * Builds a dimmed view for a single dialogue line: the layout is chosen by the speaker's side,
 * then filled with figure, name and text. A tap removes the view and calls `GuideManager::next`,
 * which moves the tutorial on; a following line gets a new ChatLayer.
 */
#include "guide/views/ChatLayer.h"

#include "Utils/ResourceUtils.h"
#include "core/MainModel.h"
#include "core/tables/ItemIds.h"
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "ui/Kit.h"
#include "ui/icons/CardAnchor.h"
#include "ui/text/SimpleRichText.h"

using namespace engine;

namespace {

constexpr int kLeft = 1;
constexpr Rgb kWhite{255, 255, 255};

void showSpeaker(Widget* root, const std::string& name, int picture) {
    // The tables know only the male picture of the protagonist; it is swapped when the player's
    // sex is 1. Any other speaker keeps his own.
    if (picture == kMaleProtagonist && MainModel::getInstance()->getMainParam().sex == 1)
        picture = kFemaleProtagonist;
    auto* figure = root->need<Picture>("img_NPC");
    figure->loadTexture(ResourceUtils::getHeroCompleteCardPath(picture));
    figure->setAnchorPoint(getCardAnchor(picture));

    auto* label = root->need<Text>("Lab_npcmingzi");
    label->setTextColor(kWhite);
    label->setString(name);
}

void showLine(Widget* root, const std::string& line) {
    Widget* label = root->need("lab_duihua");
    // The layout's label only lends its size and place to the rich text, which can show the
    // markup.
    label->setVisible(false);
    auto* text = SimpleRichText::create();
    text->setAnchorPoint({0.5f, 0.5f});
    text->setContentSize(label->getContentSize());
    text->setPosition(label->getPosition());
    text->setString(line, 26, kWhite);
    if (Node* box = label->getParent()) box->addChild(text);
}

}  // namespace

bool ChatLayer::init(const std::string& line, const std::string& npcName, int npcPicture, int npcPosition) {
    if (!ColorLayer::init()) return false;
    setName("ChatLayer");
    setColor({0, 0, 0});
    setOpacity(160);
    Widget* root =
        loadLayout(this, npcPosition == kLeft ? "Image/UInewbieChat/UInewbieChat_left.ExportJson"
                                              : "Image/UInewbieChat/UInewbieChat_right.ExportJson");
    root->setTouchEnabled(false);
    showSpeaker(root, npcName, npcPicture);
    showLine(root, line);
    // Down 10 and up 10 again, so the mark ends each round of 0.7 seconds where it began and never
    // drifts.
    root->need("img_xiayibu")
        ->runAction(repeatForever(sequence({moveBy(0.35f, {0, -10}), moveBy(0.35f, {0, 10})})));

    auto* listener = addTouchListener(TouchListener::create());
    listener->swallows = true;
    // Claiming the touch here is what brings its end to `onEnded`.
    listener->onBegan = [](const Touch&) { return true; };
    listener->onEnded = [this](const Touch&) {
        removeFromParent();
        GuideManager::getInstance()->next();
    };
    return true;
}
