#include "modes/tower/TowerVisit.h"

#include "modes/tower/SceneTower.h"

TowerVisit TowerVisit::current() {
    return {SceneTower::mIsPushScene};
}

void TowerVisit::restore() const {
    SceneTower::mIsPushScene = pushed;
}
