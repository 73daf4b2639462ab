/*
 * Drives a row of digits that roll together and stop in order. The digits are added to the layer,
 * while the group keeps a list of them and a turn counter, mTurn. setRun() resets the counter;
 * setStop() hands out the targets; each digit's onArrived then raises the counter and so lets the
 * next one stop.
 */
#include "ui/text/RollNumGroup.h"

RollNumGroup* RollNumGroup::createWithGameLayer(engine::Layer* layer, int count) {
    auto* group = new RollNumGroup;
    return engine::handOver(group, group->initWithGameLayer(layer, count));
}

bool RollNumGroup::initWithGameLayer(engine::Layer* layer, int count) {
    if (!layer) return false;
    mGameLayer = layer;
    for (int i = 0; i < count; ++i) {
        auto* digit = RollNum::create();
        digit->onArrived = [group = engine::Weak<RollNumGroup>(this)](RollNum* sender) {
            if (group) group->getNotity(sender);
        };
        layer->addChild(digit, 999);
        mDigits.push_back(digit);
    }
    layer->addChild(this);
    giveTurn();
    return true;
}

// The digits are not children of this node, so each has to be moved as well: with x = 400 they
// stand at 400, 305, 210 and so on.
void RollNumGroup::setPosition(engine::Vec2 position) {
    Node::setPosition(position);
    for (size_t i = 0; i < mDigits.size(); ++i)
        mDigits[i]->setPosition(position.x - 95 * static_cast<float>(i), position.y);
}

void RollNumGroup::setRun() {
    mTurn = 0;
    for (size_t i = 0; i < mDigits.size(); ++i)
        mDigits[i]->setRun(static_cast<float>(i) * 0.5f);
    giveTurn();
}

// Takes the value apart from the units up: 305 on four digits gives 5, 0, 3, 0. Places beyond the
// last digit are dropped, and the sign is ignored.
void RollNumGroup::setStop(int value) {
    for (auto& digit : mDigits) {
        digit->setNumber(std::abs(value % 10));
        digit->setStop();
        value /= 10;
    }
}

void RollNumGroup::getNotity(engine::Ref*) {
    ++mTurn;
    giveTurn();
}

// Digits before the current turn keep their permission, so at mTurn = 1 the first two may stop.
void RollNumGroup::giveTurn() {
    for (size_t i = 0; i < mDigits.size(); ++i)
        mDigits[i]->setCanNotify(i <= mTurn);
}
