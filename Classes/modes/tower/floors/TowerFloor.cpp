#include "modes/tower/floors/TowerFloor.h"

#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "modes/tower/TowerModel.h"
#include "ui/Kit.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

constexpr char kClosedChest[] = "Image/UINewtower/Icon/btn_baoxiang_3.png";
constexpr char kOpenChest[] = "Image/UINewtower/Icon/btn_baoxiang_4.png";
constexpr int kTargetTagBase = 1000;
constexpr Size kHall{640, 360};  // each half of it
constexpr float kDais = 55, kResourceBar = 64;

/// Label and text stand side by side, together in the middle of their plate.
Widget* fillCondition(Widget* condition, int floor) {
    setText(condition, "Lab_Condition", TowerModel::getInstance()->getClearCondition(floor));
    Widget* label = condition->need("Img_Condition");
    Widget* text = condition->need("Lab_Condition");
    const float width = label->getContentSize().width + text->getContentSize().width;
    label->setPositionX(-width / 2);
    text->setPositionX(label->getBoundingBox().right());
    condition->need("Img_Plate")->setContentSize({width + 160, 44});
    return condition;
}

}  // namespace

bool TowerFloor::init(TOWER_TYPE mode, int firstFloor, OnTarget onTarget) {
    mMode = mode;
    mOnTarget = std::move(onTarget);
    const Director& director = Director::getInstance();
    setContentSize({director.getWinSize().width, director.getVisibleSize().height});
    setTouchEnabled(true);
    const float half = getContentSize().height / 2;
    addStorey(firstFloor, mode == TOWER_TOWER ? 0 : half);
    addStorey(firstFloor + 1, mode == TOWER_TOWER ? half : 0);
    updateFloorState();
    return true;
}

void TowerFloor::addStorey(int floor, float bottom) {
    const Size size{getContentSize().width, getContentSize().height / 2};
    const bool tower = mMode == TOWER_TOWER;
    Panel* hall = LayoutReader::need("Image/UINewtower/UINewtower_floor.ExportJson");
    hall->setContentSize(size);
    hall->setPositionY(bottom);
    addChild(hall);
    // The painted hall keeps its shape, and loses what juts out.
    hall->need("Pnl_Hall")->setContentSize(size);
    const float grown = std::max(size.width / kHall.width / 2, size.height / kHall.height);
    for (const char* side : {"Img_Left", "Img_Right"}) {
        setPicture(hall, side, tower ? "Image/Bg/img_bg_pata2.jpg" : "Image/Bg/img_bg_shilian2.jpg");
        hall->need(side)->setContentSize({kHall.width * grown, kHall.height * grown});
    }
    Storey storey{floor, hall->need("Img_Mask"), hall->need("Pnl_Hint"), nullptr, nullptr};
    storey.mask->setContentSize(size);
    // The floor that is current from the start is not seen to light up.
    storey.mask->setVisible(!TowerModel::getInstance()->isLogicCurFloor(mMode, floor));

    if (TowerModel::getInstance()->hasFloor(mMode, floor)) {
        setText(hall, "Lab_Storey", format(tower ? "第%d层" : "第负%d层", floor));
        storey.target = createTarget(floor);
        storey.target->setPosition(size.width / 2, kDais);
        // A wide screen has lower floors, and the upper one lies half behind the resource bar.
        constexpr float kUnseen = kDais + kResourceBar;
        storey.target->setScale(storey.target->getScale() *
                                std::min(1.0f, (size.height - kUnseen) / (kHall.height - kUnseen)));
        hall->addChild(storey.target, 5);
        const bool fights = TowerModel::getInstance()->getFightType(mMode, floor) == TOWER_FIGHT_BATTLE;
        setText(hall, "Lab_Hint", fights ? "点击对手，发起挑战" : "点击宝箱，领取奖励");
        if (tower) storey.condition = fillCondition(hall->need("Pnl_Condition"), floor);
    }
    mStoreys.push_back(storey);
}

Widget* TowerFloor::createTarget(int floor) {
    const TowerModel* model = TowerModel::getInstance();
    const TOWER_FIGHT_TYPE type = model->getFightType(mMode, floor);
    Widget* target;
    if (type == TOWER_FIGHT_REWARD) {
        target = Picture::create(kClosedChest);
        target->setScale(0.6f);
    } else {
        target = Panel::create();
        target->setContentSize({200, 200});
        auto* figure = SpineAnimation::createFighterWithResId(model->getOpResId(mMode, floor));
        figure->setAnimation(0, "wait", true);
        figure->setPositionX(100);
        target->addChild(figure);
    }
    target->setAnchorPoint({0.5f, 0});
    target->setName("Target_" + std::to_string(floor));
    target->setTag(kTargetTagBase + floor);
    target->setOpacity(0);
    target->runAction(fadeIn(0.2f));
    bindButtonNextFrame(
        target,
        [=, this] {
            if (TowerModel::getInstance()->isLogicCurFloor(mMode, floor)) mOnTarget(type);
        },
        "zhandou");
    return target;
}

void TowerFloor::updateFloorState() {
    const TowerModel* model = TowerModel::getInstance();
    const int currentFloor = model->getCurFloor(mMode);
    for (const Storey& storey : mStoreys) {
        const bool current = storey.floor == currentFloor;
        storey.mask->stopAllActions();
        if (current) {
            storey.mask->runAction(sequence({fadeOut(0.5f), hide()}));
        } else {
            storey.mask->setOpacity(255);
            storey.mask->setVisible(true);
        }
        if (!storey.target) continue;

        const bool finished = current && model->isFinished(mMode);
        storey.target->setColor(current ? Rgb{255, 255, 255} : Rgb{0, 0, 0});
        storey.target->setTouchEnabled(current);
        storey.hint->setVisible(current && !finished);
        if (storey.condition) storey.condition->setVisible(current);
        if (auto* chest = dynamic_cast<Picture*>(storey.target))
            chest->loadTexture(finished || storey.floor < currentFloor ? kOpenChest : kClosedChest);
        else
            storey.target->setVisible(!finished);
    }
}
