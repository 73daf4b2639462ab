/// A number like a slot machine's: its digits stop one after another, the units first.
#pragma once

#include <vector>

#include "engine/scene/Layer.h"
#include "ui/text/RollNum.h"

class RollNumGroup : public engine::Node {
public:
    /// The digits lie on the layer itself, over everything.
    static RollNumGroup* createWithGameLayer(engine::Layer* layer, int count);

    void setPosition(engine::Vec2 position);  ///< of the units digit
    void setRun();
    void setStop(int value);
    /// The digit whose turn it was has arrived.
    void getNotity(engine::Ref* sender);

    virtual engine::Layer* getGameLayer() const { return mGameLayer.get(); }
    virtual void setGameLayer(engine::Layer* layer) { mGameLayer = layer; }

private:
    bool initWithGameLayer(engine::Layer* layer, int count);
    void giveTurn();

    std::vector<engine::Own<RollNum>> mDigits;  ///< units first
    size_t mTurn = 0;
    engine::Weak<engine::Layer> mGameLayer;
};
