#include "modes/RobModel.h"

void RobModel::onCountDown(int seconds) {
    ObserverParam event{this, &seconds, ROB_COUNT_DOWN};
    notifyObservers(&event);
}
