/// The common uses of item icons, one line each.
///
///     putItemIcon(root->need<Widget>("Pnl_Item"), {itemId, 5});
///     putItemRow(root->need<Widget>("Pnl_Rewards"), parseItemCounts(row->getStringData("reward")));
///
/// A place is a widget of a layout that holds nothing but its icons: its size says how large they are, and
/// filling it again replaces them. An item without a table row is left out.
#pragma once

#include <string>
#include <vector>

#include "Utils/ItemCount.h"
#include "ui/icons/UIToolHeader.h"

/// White, green, blue, purple, orange and red for the qualities 1 to 6; white for any other.
engine::Rgb getQualityColor(int quality);
/// Empty for an item without a row.
std::string getItemName(int itemId);
/// The lighter colours of heroes' names, with their outline; a quality outside 1 to 6 changes nothing.
void setHeroNameColor(engine::Text* label, int quality);

/// An icon with its count (none when negative) and its tooltip; null for an item without a row.
UIToolHeader* createItemIcon(ItemCount item);
/// The head of a hero with advance badge and stars, not touchable; with a level when that is 1 or more.
UIToolHeader* createHeroIcon(int resId, int templateId, int advanceLevel, int stars, int level = 0);

/// Fits any icon into the middle of the place, and gives it back. Null only empties the place.
UIToolHeader* putIcon(engine::Node* place, UIToolHeader* icon);
UIToolHeader* putItemIcon(engine::Node* place, ItemCount item);
/// Icons side by side, as high as the place, and smaller when they would not fit its width.
std::vector<UIToolHeader*> putItemRow(engine::Node* place, const ItemCounts& items,
                                      engine::Align align = engine::Align::Left, float gap = 12);
/// One icon in each of the places called `name` and 1 to `places`; those left over are emptied, and items beyond
/// them are not shown.
void putItemsInPlaces(engine::Widget* root, const std::string& name, int places, const ItemCounts& items);
