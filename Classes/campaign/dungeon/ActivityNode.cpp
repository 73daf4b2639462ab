#include "campaign/dungeon/ActivityNode.h"

#include "core/tables/DataManager.h"
#include "ui/Kit.h"
#include "ui/icons/UIToolHeader.h"

using namespace engine;

namespace {

const std::string kFolder = "Image/UIActivity/Img/";

}  // namespace

int ActivityNode::getResId(int activityId) {
    const RowData* row = DataManager::getInstance()->searchActivityShowById(activityId);
    return row ? row->getIntData("resId") : -1;
}

std::string ActivityNode::getTips(ACTIVITY_TYPE type) {
    switch (type) {
        case ACTIVITY_HEROES:
            return "Tips:与敌方阵容相同可降低难度！";
        case ACTIVITY_EXP:
            return "Tips:挑战成功可以获得大量经验丹！";
        case ACTIVITY_COIN:
            return "Tips:挑战成功可以获得大量银币！";
    }
    return "";
}

bool ActivityNode::init(const tagUI_ACTIVITY_NODE_PARAM& param, std::function<void()> onEnterClicked) {
    mActivityId = param.activityId;
    mType = static_cast<ACTIVITY_TYPE>(param.type);
    setName(format("Activity_%d", mActivityId));
    Picture* card = addPicture(this, kFolder + format("%d.png", getResId(mActivityId)), {0, 0});
    card->setAnchorPoint({0, 0});
    setContentSize(card->getContentSize());
    addIcons(param.monsters, 310);
    addIcons(param.rewards, 190);
    mCount = addText(this, "", 30, {255, 255, 255}, {375, 612});
    mCount->setName("Lab_Times");
    mCount->setOutline({119, 7, 7}, 3);
    updateState({.usable = param.usable, .total = param.total});

    mSelection = Node::create();
    addChild(mSelection, 2);
    addPicture(mSelection, kFolder + "img_bg_xuanzhong.png", {0, 0})->setAnchorPoint({0, 0});
    auto* enter = Button::create(kFolder + "btn_jinruguanqia_1.png", kFolder + "btn_jinruguanqia_2.png");
    enter->setPosition(getContentSize().width / 2 + 10, 110);
    bindButton(enter, std::move(onEnterClicked));
    mSelection->addChild(enter, 0, "Btn_Enter");
    addText(mSelection, getTips(mType), 20, {218, 219, 93}, enter->getPosition() - Vec2{0, 60})
        ->setOutline({0, 0, 0}, 2);
    setSelected(false);
    return true;
}

void ActivityNode::addIcons(const std::vector<int>& itemIds, float y) {
    float x = 95;
    for (int id : itemIds) {
        UIToolHeader* icon = UIToolHeader::create(id);
        if (!icon) continue;
        icon->checkChip(id);
        icon->setScale(0.6f);
        icon->setPosition(x, y);
        addChild(icon);
        x += 70;
    }
}

void ActivityNode::updateState(const tagActivityState& state) {
    mCount->setString(format("%d/%d", state.usable, state.total));
}

void ActivityNode::setSelected(bool selected) {
    mSelection->setVisible(selected);
}
