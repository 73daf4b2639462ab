#include "modes/tower/trial/TreasureNode.h"

#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

bool TreasureNode::init(ItemCount item) {
    mItem = item;
    if (UIToolHeader* icon = createItemIcon(item)) {
        icon->setScale(0.76f);
        addChild(icon);
    }
    addText(this, getItemName(item.id), 20, {255, 255, 255}, {0, -52})->setOutline({121, 3, 3}, 2);
    return true;
}

void TreasureNode::setOpened() {
    mOpened = true;
    addPicture(this, "Image/UINewtower/Icon/img_yihuoqu.png", {})->setName("Img_Opened");
}
