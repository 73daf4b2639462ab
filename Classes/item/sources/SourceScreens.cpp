/*
 * Opens the popup of an item's sources over a given node, or nothing without one.
 */
#include "item/sources/LayerEquipSource.h"
#include "ui/Screens.h"

void Screens::showItemSource(engine::Node* parent, int templateId, int zOrder) {
    auto* popup = parent ? LayerEquipSource::create() : nullptr;
    if (!popup) return;
    parent->addChild(popup, zOrder);
    popup->showSrc(templateId);
}
