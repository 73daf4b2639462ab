#include "modes/tower/floors/FloorLadder.h"

#include <cmath>

#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "modes/tower/TowerModel.h"
#include "ui/boxes/CustomTips.h"

using namespace engine;

bool FloorLadder::init(TOWER_TYPE mode, TowerFloor::OnTarget onTarget) {
    mMode = mode;
    mOnTarget = std::move(onTarget);
    setPositionY(Director::getInstance().getVisibleOrigin().y);
    if (TowerModel::getInstance()->getCurFloor(mode) > 1) initFloor();
    return true;
}

float FloorLadder::getBlockStep() const {
    const float height = Director::getInstance().getVisibleSize().height;
    return mMode == TOWER_TOWER ? height : -height;
}

void FloorLadder::follow() {
    const TowerModel* model = TowerModel::getInstance();
    const int floor = model->getCurFloor(mMode), shown = mShownFloor;
    if (shown == kNone) return initFloor();
    if (floor == shown + 1) return scrollFloor();
    if (floor == shown)
        updateBlocks();
    else
        initFloor();  // a new day, or a sweep that ended elsewhere
    if (shown != 1 && model->isFinished(mMode))
        CustomTips::show(mMode == TOWER_TOWER ? "已通关千层塔" : "已通关地底试炼");
}

void FloorLadder::initFloor() {
    removeAllChildren();
    mBlocks.clear();
    mShownFloor = TowerModel::getInstance()->getCurFloor(mMode);
    mLastBlockReached = false;
    const bool second = mShownFloor % 2 == 0;
    addBlock(mShownFloor - second, second ? -getBlockStep() / 2 : 0);
    addNextBlock();
    if (mLastBlockReached) mBlocks.front()->setPositionY(0);
}

void FloorLadder::addBlock(int firstFloor, float y) {
    auto* block = TowerFloor::create(mMode, firstFloor, mOnTarget);
    block->setPositionY(y);
    addChild(block);
    mBlocks.push_back(block);
    mBlockLastFloor = firstFloor + 1;
}

void FloorLadder::addNextBlock() {
    if (TowerModel::getInstance()->hasFloor(mMode, mBlockLastFloor + 1))
        addBlock(mBlockLastFloor + 1, mBlocks.back()->getPositionY() + getBlockStep());
    else
        mLastBlockReached = true;
}

void FloorLadder::scrollFloor() {
    const TowerModel* model = TowerModel::getInstance();
    // The server may have told it before.
    if (model->getCurFloor(mMode) == mShownFloor && !model->isFinished(mMode)) return;
    // A slide that is still under way would leave the next one without its block.
    if (mBlocks.empty() || mBlocks.back()->getRunningActionCount() > 0) return initFloor();
    mShownFloor = model->getCurFloor(mMode);
    updateBlocks();
    if (mLastBlockReached)
        return CustomTips::show(mMode == TOWER_TOWER ? "恭喜通关千层塔" : "恭喜通关地底试炼");
    auto slide = [this] { return easeSineInOut(moveBy(1, {0, -getBlockStep() / 2})); };
    mBlocks.front()->runAction(slide());
    mBlocks.back()->runAction(sequence({slide(), call([this] { reCreateFloor(); })}));
}

void FloorLadder::reCreateFloor() {
    if (std::abs(mBlocks.front()->getPositionY()) < std::abs(getBlockStep()) * 0.75f) return;
    mBlocks.front()->removeFromParent();
    mBlocks.pop_front();
    addNextBlock();
}

void FloorLadder::updateBlocks() {
    for (TowerFloor* block : mBlocks)
        block->updateFloorState();
}
