/// One item on the treasure wheel.
#pragma once

#include "Utils/ItemCount.h"
#include "engine/scene/Node.h"

class TreasureNode : public engine::Node {
public:
    static TreasureNode* create(ItemCount item) { return engine::create<TreasureNode>(item); }
    bool init(ItemCount item);

    ItemCount getItem() const { return mItem; }
    bool isOpened() const { return mOpened; }
    void setOpened();

private:
    using Node::init;

    ItemCount mItem;
    bool mOpened = false;
};
