/*
 * Shows a prize as a small card: a hero with stars, a hero's chip, or any other item with its
 * picture. init looks up the item, and for a hero his character row too, and picks the pictures
 * from them. Name and count are left to the two setters, which the caller uses afterwards.
 */
#include "ui/icons/UICardPrize.h"

#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "engine/system/Files.h"
#include "hero/HeroParam.h"
#include "ui/Kit.h"

using namespace engine;

bool UICardPrize::init(int itemId) {
    Panel* root = LayoutReader::need("Image/UICommon/Card_prize.ExportJson");
    addChild(root);
    setContentSize(root->getContentSize());

    RowData* item = DataManager::getInstance()->searchToolById(itemId);
    int type = item ? item->getIntData("itemTyp") : 0;
    RowData* hero = type == kItemHero ? DataManager::getInstance()->searchCharacterById(itemId) : nullptr;
    // A hero needs his character row, since his grade comes from there; for the rest the item's
    // row is enough.
    bool known = type == kItemHero ? hero : item;
    setShown(root, "img_back", known);
    setShown(root, "img_card", known);
    setShown(root, "img_chip", type == kItemHeroChip);
    setShown(root, "star_Panel", hero);
    // An unknown id still makes a card, with back, picture and stars hidden.
    if (!known) return true;

    // Stars for a hero and quality for the rest, on one scale for the card's back: a hero of 4
    // stars and an item of quality 4 both use img_kapai_xiao_4.png.
    int grade = hero ? hero->getIntData("stars") : item->getIntData("itemQua");
    setPicture(root, "img_back",
               ResourceUtils::getIconGlobalPath("img_kapai_xiao_" + std::to_string(grade) + ".png"));
    for (int star = 1; star <= kMaxHeroStars; ++star)
        setShown(root, "star_" + std::to_string(star), hero && star <= grade);

    auto* picture = root->need<Picture>("img_card");
    if (type == kItemHero || type == kItemHeroChip) {
        picture->loadTexture(ResourceUtils::getHalfCardPath(item->getIntData("resId")));
    } else {
        // An icon at twice its size, or where there is one, a picture as sharp as the heroes'.
        const std::string large = ResourceUtils::getHalfCardPath(item->getIntData("resId"));
        const bool isSharp = Files::exists(large);
        picture->loadTexture(isSharp ? large : ResourceUtils::getSmallIconPath(item->getIntData("resId")));
        picture->setScale(isSharp ? 1 : 2);
        // Added to the layout's own position, so it must run only once per card.
        picture->setPositionY(picture->getPositionY() + 30);
    }
    return true;
}

void UICardPrize::setCardCount(int count) {
    auto* text = need<Text>("count");
    // A single prize shows no number; the text first appears at 2.
    text->setVisible(count >= 2);
    text->setString("数量：" + std::to_string(count));
    setTextAddStroke(text, {0, 0, 0}, 3);
}

void UICardPrize::setCardName(const std::string& name) {
    auto* text = need<Text>("name");
    text->setString(name);
    setTextAddStroke(text, {121, 3, 3}, 2);
}
