/*
 * Builds icons for items and heroes and fits them into places of a layout, alone or in a row. The
 * icons it places share one child name, by which removeIcons finds them when a place is filled
 * again. Both ways of filling clear the place first and then leave scaling and centring to
 * addIcon.
 */
#include "ui/icons/ItemIcons.h"

#include "Utils/DisplayConstants.h"
#include "Utils/ResourceUtils.h"
#include "core/tables/DataManager.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace {

constexpr char kIconName[] = "UIToolHeader";

void removeIcons(Node* place) {
    // A row leaves several children of the same name, and each lookup yields one, hence the loop.
    while (Node* icon = place->getChildByName(kIconName))
        place->removeChild(icon);
}

void addIcon(Node* place, UIToolHeader* icon, float side, Vec2 middle) {
    float ownSide = icon->getContentSize().height;
    // The height stands for the icon's side: one 120 high in a place of 60 is scaled by 0.5. A
    // side of 0 leaves the scale alone, which also avoids dividing by zero.
    if (side > 0 && ownSide > 0) icon->setScale(side / ownSide);
    icon->setAnchorPoint({0.5f, 0.5f});
    icon->setPosition(middle);
    place->addChild(icon, 0, kIconName);
}

}  // namespace

Rgb getQualityColor(int quality) {
    constexpr Rgb kColors[] = {kQualityWhite,  kQualityGreen,  kQualityBlue,
                               kQualityPurple, kQualityOrange, kQualityRed};
    return quality >= 1 && quality <= std::ssize(kColors) ? kColors[quality - 1] : kQualityWhite;
}

std::string getItemName(int itemId) {
    RowData* item = DataManager::getInstance()->searchToolById(itemId);
    return item ? item->getStringData("itemName") : "";
}

void setHeroNameColor(Text* label, int quality) {
    struct Colors {
        Rgb text, outline;
    };
    constexpr Colors kColors[] = {
        {{255, 255, 255}, {98, 62, 23}},  {{169, 255, 93}, {16, 96, 20}},   {{132, 255, 239}, {43, 63, 130}},
        {{231, 157, 255}, {65, 23, 107}}, {{250, 255, 106}, {101, 39, 12}}, {{255, 0, 0}, {99, 6, 6}},
    };
    if (quality < 1 || quality > std::ssize(kColors)) return;
    label->setTextColor(kColors[quality - 1].text);
    label->setOutline(kColors[quality - 1].outline, 2);
}

UIToolHeader* createItemIcon(ItemCount item) {
    auto* icon = UIToolHeader::create(item.id);
    if (!icon) return nullptr;
    icon->setNumEx(item.count);
    icon->setToolId(item.id);
    icon->setTipsEnabled(true);
    return icon;
}

UIToolHeader* createHeroIcon(int resId, int templateId, int advanceLevel, int stars, int level) {
    auto* icon = UIToolHeader::create(ResourceUtils::getSmallIconPath(resId), UIToolHeader::kNoTool);
    // Without a row for this advance level the icon keeps the quality it was created with.
    if (RowData* step = DataManager::getInstance()->searchHeroAdvanceById(templateId, advanceLevel))
        icon->setIconQua(step->getIntData("qua"));
    icon->setQuaCornerIcon(templateId, advanceLevel, false);
    icon->setStarsNum(stars, kStarsInsideBottom);
    icon->setLvl(level);
    return icon;
}

UIToolHeader* putIcon(Node* place, UIToolHeader* icon) {
    // Done before the check for null, so that a null icon still empties the place.
    removeIcons(place);
    Size size = place->getContentSize();
    if (icon) addIcon(place, icon, std::min(size.width, size.height), size.middle());
    return icon;
}

UIToolHeader* putItemIcon(Node* place, ItemCount item) {
    return putIcon(place, createItemIcon(item));
}

std::vector<UIToolHeader*> putItemRow(Node* place, const ItemCounts& items, Align align, float gap) {
    removeIcons(place);
    std::vector<UIToolHeader*> icons;
    for (ItemCount item : items)
        if (UIToolHeader* icon = createItemIcon(item)) icons.push_back(icon);
    if (icons.empty()) return icons;

    auto [width, height] = place->getContentSize();
    // There is one gap fewer than icons. Four icons at height 100 and gap 12 want 436; in a width
    // of 218 shrink is 0.5, each side 50 and each gap 6, which fills the width exactly.
    float wanted = icons.size() * (height + gap) - gap;
    float shrink = wanted > width ? width / wanted : 1;
    float side = height * shrink, spare = width - wanted * shrink;
    // Spare is 0 once the row has been shrunk, so the alignment matters only for a row that fits.
    float x = align == Align::Left ? 0 : align == Align::Middle ? spare / 2 : spare;
    for (UIToolHeader* icon : icons) {
        addIcon(place, icon, side, {x + side / 2, height / 2});
        x += side + gap * shrink;
    }
    return icons;
}

void putItemsInPlaces(Widget* root, const std::string& name, int places, const ItemCounts& items) {
    for (int i = 0; i < places; ++i)
        putIcon(root->need(name + std::to_string(i + 1)),
                i < std::ssize(items) ? createItemIcon(items[i]) : nullptr);
}
