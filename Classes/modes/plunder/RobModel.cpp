#include "modes/plunder/RobModel.h"

void RobModel::onCountDown(int seconds) {
    notify(ROB_COUNT_DOWN, &seconds);
}
