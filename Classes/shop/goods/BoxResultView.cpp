#include "shop/goods/BoxResultView.h"

#include "engine/anim/Armature.h"
#include "engine/scene/Actions.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

constexpr char kItemLight[] = "Image/Ani_TakeItem/Ani_TakeItem.ExportJson";
constexpr char kTenLight[] = "Image/Ani_TakeItemss/Ani_TakeItemss.ExportJson";
constexpr char kOpening[] = "opening";
constexpr int kTen = 10;

Armature* addLight(Node* holder, const char* file, Vec2 place) {
    Armature* light = Armature::load(file);
    light->setPosition(place);
    holder->addChild(light, -1);
    return light;
}

void playingAnimationOne(Node* cell) {
    addLight(cell, kItemLight, {cell->getContentSize().width / 2, 0})
        ->play("TakeItem_G", Armature::Loop::Forever);
}

void playOpening(Armature* light, const char* movement, std::function<void()> onOpened) {
    light->setName(kOpening);
    light->onMovement = [light, onOpened = std::move(onOpened)](MovementEvent, const std::string&) {
        light->removeFromParent();
        if (onOpened) onOpened();
    };
    light->play(movement, Armature::Loop::Once);
}

void playingOneItemAnimation(UIToolHeader* icon, int index, std::function<void()> onLanded) {
    constexpr float kApart = 0.15f, kFlight = 0.3f;
    icon->setScale(5);
    icon->setOpacity(0);
    icon->runAction(sequence({delay(index * kApart), together({scaleTo(kFlight, 0.87f), fadeIn(kFlight)}),
                              call(std::move(onLanded))}));
}

/// Empties a place of the view, and lets its item fly in if there is one.
void fillPlace(Widget* view, const ItemCounts& items, int index, bool glowsOnLanding) {
    Widget* cell = view->need(format("Pnl_Item%d", index + 1));
    Text* label = view->need<Text>(format("Lab_Item%d", index + 1));
    UIToolHeader* icon = index < std::ssize(items) ? createItemIcon(items[index]) : nullptr;
    putInto(cell, icon);
    label->setVisible(false);
    if (!icon) return;
    label->setString(getItemName(items[index].id));
    icon->setTipsEnabled(false);
    playingOneItemAnimation(icon, index, [=] {
        label->setVisible(true);
        icon->setTipsEnabled(true);
        if (glowsOnLanding) playingAnimationOne(cell);
    });
}

/// Shows one of the two views, and ends the openings that either may still be playing.
Widget* switchView(Widget* root, bool ten) {
    Widget *once = root->need("Pnl_Once"), *tenth = root->need("Pnl_Tenth");
    for (Widget* holder : {once->need("Pnl_Item1"), tenth})
        if (Node* opening = holder->getChildByName(kOpening)) opening->removeFromParent();
    once->setVisible(!ten);
    tenth->setVisible(ten);
    return ten ? tenth : once;
}

}  // namespace

void BoxResultView::updateOneChou(Widget* root, const ItemCounts& items, std::function<void()> onOpened) {
    Widget* view = switchView(root, false);
    fillPlace(view, items, 0, false);
    Widget* cell = view->need("Pnl_Item1");
    playOpening(addLight(cell, kItemLight, {cell->getContentSize().width / 2, 0}), "TakeItemone",
                [cell, onOpened = std::move(onOpened)] {
                    playingAnimationOne(cell);
                    if (onOpened) onOpened();
                });
}

void BoxResultView::updateTenChou(Widget* root, const ItemCounts& items, std::function<void()> onOpened) {
    Widget* view = switchView(root, true);
    for (int index = 0; index < kTen; ++index)
        fillPlace(view, items, index, true);
    playOpening(addLight(view, kTenLight, view->getContentSize().middle()), "Ani_TakeItems",
                std::move(onOpened));
}
