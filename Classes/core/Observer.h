/// How a model tells the screens that show it that something changed. An observer never has to be removed:
/// whichever of the two dies first, the other forgets it.
#pragma once

#include <type_traits>
#include <typeinfo>

#include "core/Listeners.h"

class Observable;

/// What comes with an event: a pointer that remembers its type.
class EventData {
public:
    EventData(std::nullptr_t = nullptr) {}
    template <class T>
        requires(!std::is_void_v<T>)
    EventData(T* data) : mData(data), mType(&typeid(T)), mIsConst(std::is_const_v<T>) {}

    /// Null when there is none; also, with a line in the log, when it is of another type.
    template <class T>
    T* as() const {
        return static_cast<T*>(const_cast<void*>(check(typeid(T), std::is_const_v<T>)));
    }
    explicit operator bool() const { return mData != nullptr; }

private:
    const void* check(const std::type_info& type, bool asConst) const;

    const void* mData = nullptr;
    const std::type_info* mType = nullptr;
    bool mIsConst = false;
};

/// What changed. The data belongs to the sender and lives as long as the call.
struct ObserverParam {
    Observable* sender = nullptr;
    EventData data;
    int id = -1;  ///< the model's own event, or the command of the reply that brought the change
};

class Observer : public ListenerBase {
public:
    virtual ~Observer() = default;
    /// Read the parameter with `eventOf`.
    virtual void updateSelf(void* param) = 0;

protected:
    static const ObserverParam& eventOf(void* param) { return *static_cast<ObserverParam*>(param); }
};

class Observable {
public:
    void addObserver(Observer* observer) { mObservers.add(observer); }
    void removeObserver(Observer* observer) { mObservers.remove(observer); }
    bool isObserverExist(Observer* observer) const { return mObservers.has(observer); }
    bool equals(const Observable& other) const { return this == &other; }

    /// Calls every observer in the order of their coming. Null stands for an event without id and data.
    void notifyObservers(void* param);
    /// The same for an event and its data.
    void notify(int event, EventData data = {});

private:
    Listeners<Observer> mObservers;
};
