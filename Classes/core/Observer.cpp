#include "core/Observer.h"

#include <algorithm>

void Observable::addObserver(Observer* observer) {
    if (observer && !isObserverExist(observer)) mObservers.push_back(observer);
}

void Observable::removeObserver(Observer* observer) {
    std::erase(mObservers, observer);
}

bool Observable::isObserverExist(Observer* observer) const {
    return std::find(mObservers.begin(), mObservers.end(), observer) != mObservers.end();
}

void Observable::notifyObservers(void* param) {
    ObserverParam nothing;
    auto* event = param ? static_cast<ObserverParam*>(param) : &nothing;
    // A screen that goes away while it is told must not pull the list from under the others.
    auto observers = mObservers;
    for (Observer* observer : observers) {
        if (!isObserverExist(observer)) continue;
        event->sender = this;
        observer->updateSelf(event);
    }
}

void Observable::notify(int event, void* data) {
    ObserverParam param{this, data, event};
    notifyObservers(&param);
}
