/*
 * Shows a hero's new level in a popup that opens in stages: hero and level first, then the rewards
 * if there are any, and after them the invitation to tap it away. Texts and icons are filled in
 * before the timeline starts, and the hero's record is read but not kept.
 */
#include "affection/popups/LoveGoodWillPrize.h"

#include "affection/LoveRules.h"
#include "affection/LoveWidgets.h"
#include "engine/scene/Actions.h"
#include "guide/GuideManager.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Armatures.h"

using namespace engine;

namespace {

constexpr int kGuide = 10023;
constexpr int kSlots = 3;

}  // namespace

bool LoveGoodWillPrize::init(const LOVE_HERO_INFO& hero, const ItemCounts& rewards) {
    if (!initPopup("Image/UIqingyuan/UIupgrade.ExportJson")) return false;
    setOpacity(kFestiveShade);
    setPnlInformation(hero);
    setPnlPrize(rewards);
    setAnimationLoveFeelUp(!rewards.empty());
    return true;
}

void LoveGoodWillPrize::setPnlInformation(const LOVE_HERO_INFO& hero) {
    Widget* root = getRoot();
    putIcon(root->need("Pnl_hero"), UIToolHeader::create(hero.petId));
    setText(root, "Lab_name", getItemName(hero.petId));
    setPicture(root, "Img_love", love::getRelationPath(hero.loveType));
    setText(root, "Lab_level", format("LV%d", love::getShownLevel(hero.level)));
    // This arrow marks a higher relation, so a level-up within the same relation hides it.
    setShown(root, "Img_up1", hero.lastLoveType < hero.loveType);
    for (const char* arrow : {"Img_up1", "Img_up2"})
        root->need(arrow)->runAction(
            repeatForever(sequence({moveBy(0.5f, {0, 10}), moveBy(0.5f, {0, -10})})));
}

void LoveGoodWillPrize::setPnlPrize(const ItemCounts& rewards) {
    for (int i = 0; i < std::min<int>(kSlots, std::ssize(rewards)); ++i) {
        // A single reward goes to Pnl_item2, two fill Pnl_item1 and Pnl_item2, three fill all the
        // places; a fourth is dropped by the loop's bound.
        Widget* slot = getRoot()->need(format("Pnl_item%d", rewards.size() == 1 ? 2 : i + 1));
        if (!putItemIcon(slot, rewards[i])) continue;
        addText(slot, getItemName(rewards[i].id), 24, {255, 255, 255},
                {slot->getContentSize().width / 2, -20})
            ->setOutline({121, 3, 3}, 2);
    }
}

void LoveGoodWillPrize::setAnimationLoveFeelUp(bool hasRewards) {
    Widget* title = getRoot()->need("Img_title");
    addCaptionLight(title, "Anihaogan");

    // Each stage starts when the one before has faded in: the information at 0.3 s, the rewards at
    // 0.7 s, the tap at 1.1 s. Without rewards the tap comes at 0.7 s.
    float seconds = 0.3f;
    auto fadeInNext = [&](const char* name) {
        Widget* panel = getRoot()->need(name);
        panel->setOpacity(0);
        panel->runAction(sequence({delay(seconds), engine::show(), fadeIn(0.4f)}));
        seconds += 0.4f;
    };
    fadeInNext("Pnl_information");
    if (hasRewards) fadeInNext("Pnl_reward");
    auto invite = [this] {
        ActionCreator::inviteTap(
            getRoot(), getRoot()->need("Img_back"), [this] { dispose(); }, 0);
        GuideManager::getInstance()->startGuide(kGuide);
    };
    runAction(sequence({delay(seconds), call(invite)}));
}
