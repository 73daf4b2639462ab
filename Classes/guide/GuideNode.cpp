/*
 * Builds one tutorial step from its table row and hands it over, or gives null when the table has
 * no such id. `next` and `chatIndex` are not read here and keep their defaults.
 */
#include "guide/GuideNode.h"

#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"

GuideNode* GuideNode::create(int id) {
    RowData* row = DataManager::getInstance()->searchGuideById(id);
    if (!row) return nullptr;
    auto* node = new GuideNode;
    const std::pair<const char*, int GuideNode::*> numbers[] = {
        {"id", &GuideNode::id},
        {"actCond", &GuideNode::actCond},
        {"chainGro", &GuideNode::chainGro},
        {"leadGro", &GuideNode::leadGro},
        {"actTpy", &GuideNode::actTpy},
        {"rearId", &GuideNode::rearId},
        {"lvlId", &GuideNode::lvlId},
        {"lvlRound", &GuideNode::lvlRound},
        {"interId", &GuideNode::interId},
        {"backInter", &GuideNode::backInter},
        {"scrollArea", &GuideNode::scrollArea},
        {"clearInter", &GuideNode::clearInter},
    };
    // Has to run before the dialogue test below, which relies on `actTpy` being filled in.
    for (auto [column, field] : numbers)
        node->*field = row->getIntData(column);
    // The column counts the other way round: 0 marks a key point, 1 doesn't.
    node->keyPoint = row->getIntData("keyPoint") == 0;
    node->manTpy = row->getIntData("manTpy") == 1;
    node->canvName = row->getStringData("canvName");
    node->canvName1 = row->getStringData("canvName1");
    if (node->actTpy == Dialogue)
        StringFormat::parseCsvStringVec(row->getStringData("chatGro"), node->chatGro);
    return engine::handOver(node, true);
}
