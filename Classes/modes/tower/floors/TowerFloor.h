/// A block of two floors that fills the screen: the tower's first floor is its lower half, the trial's its upper.
#pragma once

#include <functional>
#include <vector>

#include "engine/ui/Panel.h"
#include "modes/tower/TowerRecords.h"

class TowerFloor : public engine::Panel {
public:
    /// Hears of a tap on what stands on the current floor.
    using OnTarget = std::function<void(TOWER_FIGHT_TYPE)>;

    static TowerFloor* create(TOWER_TYPE mode, int firstFloor, OnTarget onTarget) {
        return engine::create<TowerFloor>(mode, firstFloor, std::move(onTarget));
    }
    bool init(TOWER_TYPE mode, int firstFloor, OnTarget onTarget);

    /// Lights the current floor and dims any other.
    void updateFloorState();

private:
    using Panel::init;

    struct Storey {
        int floor;
        engine::Widget* mask;
        engine::Widget* hint;    ///< that his figure or chest is to be tapped
        engine::Widget* target;  ///< null above the last floor
        engine::Widget* condition;
    };

    void addStorey(int floor, float bottom);
    engine::Widget* createTarget(int floor);

    TOWER_TYPE mMode = TOWER_TOWER;
    OnTarget mOnTarget;
    std::vector<Storey> mStoreys;
};
