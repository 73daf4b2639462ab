/*
 * Looks up a card's anchor by id; a missing row leaves `point` empty and so takes the same default
 * as a short list.
 */
#include "ui/icons/CardAnchor.h"

#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"

engine::Vec2 getCardAnchor(int id) {
    std::vector<float> point;
    if (const RowData* row = DataManager::getInstance()->searchCardAcPointById(id))
        StringFormat::parseCsvFloatVec(row->getStringData("point"), point);
    return point.size() >= 2 ? engine::Vec2{point[0], point[1]} : engine::Vec2{0.5f, 0.5f};
}
