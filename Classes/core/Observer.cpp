#include "core/Observer.h"

#include "engine/base/Log.h"

const void* EventData::check(const std::type_info& type, bool asConst) const {
    if (!mData || (type == *mType && (asConst || !mIsConst))) return mData;
    engine::logError("Observer", "an event's %s%s was read as %s", mIsConst ? "const " : "", mType->name(),
                     type.name());
    return nullptr;
}

void Observable::notifyObservers(void* param) {
    ObserverParam nothing;
    auto* event = param ? static_cast<ObserverParam*>(param) : &nothing;
    mObservers.forEach([&](Observer& observer) {
        event->sender = this;
        observer.updateSelf(event);
    });
}

void Observable::notify(int event, EventData data) {
    ObserverParam param{this, data, event};
    notifyObservers(&param);
}
