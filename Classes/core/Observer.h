/// How a model tells the screens that show it that something changed.
#pragma once

#include <vector>

class Observable;

/// What changed. The data belongs to the sender and lives as long as the call.
struct ObserverParam {
    Observable* sender = nullptr;
    void* data = nullptr;
    int id = -1;  ///< the model's own event, or the command of the reply that brought the change
};

class Observer {
public:
    virtual ~Observer() = default;
    /// The parameter is an `ObserverParam`.
    virtual void updateSelf(void* param) = 0;
};

class Observable {
public:
    void addObserver(Observer* observer);
    void removeObserver(Observer* observer);
    bool isObserverExist(Observer* observer) const;
    bool equals(const Observable& other) const { return this == &other; }

    /// Calls every observer in the order of their coming. Null stands for an event without id and data.
    void notifyObservers(void* param);
    /// The same for an event and its data.
    void notify(int event, void* data = nullptr);

private:
    std::vector<Observer*> mObservers;
};
