#include "campaign/barrier/BarrierNode.h"

#include "engine/scene/Actions.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

const std::string kFolder = "Image/UIBarrier/Barrier/";
constexpr Vec2 kPlate{0, 230};

}  // namespace

bool BarrierNode::init(const tagUI_BARRIER_PARAM& param, std::function<void()> onTap) {
    mLevel = param.level;
    mOpened = param.opened;
    mCard = Widget::create();
    addChild(mCard);

    addPicture(mCard, kFolder + format("%d.jpg", param.resId), {0, 0});
    if (param.hasBoss) {
        Picture* boss = addPicture(mCard, format("Image/Icon/BossShow/%d.png", param.bossShow), {0, 0});
        if (!mOpened) boss->setColor({105, 105, 105});
    }
    if (!mOpened) {
        addPicture(mCard, kFolder + "img_guanqia_weikaiqi.png", {0, 0});
        addPicture(mCard, kFolder + "img_suo.png", {0, 0})->setName("Img_Lock");
    }
    addPicture(mCard, kFolder + "img_guanqiaming_1.png", kPlate, 1);
    addText(mCard, param.name, 20, {255, 250, 111}, kPlate, 2);
    addStars(param.star);
    if (param.star == 0 && !param.rewardFirst.empty()) addFirstRewards(param.rewardFirst);

    mFrame = addPicture(mCard, "", {0, 0}, 4);
    mFrame->setName(format("Barrier_%d", param.barrierId));
    bindButton(mFrame, std::move(onTap), "");
    updateFrame();
    mNewMark = addPicture(mCard, kFolder + "img_xinkaiqi.png", kPlate + Vec2{80, 25}, 4);
    mNewMark->setName("Img_New");
    updateNewFlag(false);
    return true;
}

void BarrierNode::addStars(int stars) {
    for (int i = 0; i < 3; ++i) {
        const Vec2 place = kPlate + Vec2{75.f * (i - 1), 10.f * (i % 2 - 1) - 72};
        addPicture(mCard, kFolder + (i < stars ? "img_star3.png" : "img_star4.png"), place, 2)
            ->setRotation(15.f * (i - 1));
    }
}

void BarrierNode::addFirstRewards(const ItemAmounts& rewards) {
    const Vec2 heading = kPlate - Vec2{0, 400}, line = heading - Vec2{0, 15};
    addPicture(mCard, kFolder + "img_shoucitongguan.png", heading, 2);
    addPicture(mCard, kFolder + "img_xiaobiaoti_xian2.png", line, 2)->setScale(0.5f);
    float x = 85 * (1 - static_cast<float>(rewards.size())) / 2;
    for (auto [id, count] : rewards) {
        if (UIToolHeader* icon = createItemIcon({id, count})) {
            icon->setScale(0.7f);
            icon->setPosition(line + Vec2{x, -45});
            mCard->addChild(icon, 2);
        }
        x += 85;
    }
}

void BarrierNode::updateSelected(bool selected) {
    if (!mOpened || selected == mSelected) return;
    mSelected = selected;
    updateFrame();
    updatePopUp();
    updateNewFlag(false);
}

void BarrierNode::updateFrame() {
    const int look = !mOpened ? 3 : mSelected ? 2 : 1;
    mFrame->loadTexture(kFolder + format("img_frame_%d_%d.png", mLevel + 1, look));
}

void BarrierNode::updatePopUp() {
    mCard->stopAllActions();
    mCard->runAction(mSelected ? moveTo(0.1f, {0, 10}) : moveTo(0.05f, {0, 0}));
}

void BarrierNode::updateNewFlag(bool isNew) {
    mNewMark->setVisible(isNew && mOpened);
}
