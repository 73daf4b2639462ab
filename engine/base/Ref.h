/// Reference counting for game objects: who keeps an object, and how long it lives when nobody does.
///
/// `create()` functions return an object that lives to the end of the frame unless someone keeps it:
/// a parent keeps its children, a field that owns holds an `Own`, a raw pointer never owns. What must not
/// keep an object, but outlive it safely, holds a `Weak`. Objects belong to the main thread.
#pragma once

#include <cstddef>
#include <memory>
#include <utility>

namespace engine {

class Ref {
public:
    Ref(const Ref&) = delete;
    Ref& operator=(const Ref&) = delete;

    /// For `Own` and the pool below; game code keeps objects with `Own`.
    void retain() { ++mCount; }
    void release();

    int getReferenceCount() const { return mCount; }

    /// How many objects there are, for finding leaks.
    static int getLivingCount();

    /// Timers of an object off stage stand still. Only nodes ever are.
    virtual bool isOnStage() const { return true; }

protected:
    Ref();
    virtual ~Ref();

private:
    template <class T>
    friend class Weak;

    int mCount = 1;
    std::shared_ptr<bool> mAlive;
};

/// A handle that keeps its object.
template <class T>
class Own {
public:
    Own() = default;
    Own(std::nullptr_t) {}
    Own(T* object) : mObject(object) {
        if (mObject) mObject->retain();
    }
    Own(const Own& other) : Own(other.mObject) {}
    Own(Own&& other) noexcept : mObject(std::exchange(other.mObject, nullptr)) {}
    template <class U>
    Own(const Own<U>& other) : Own(static_cast<T*>(other.get())) {}
    ~Own() { reset(); }

    Own& operator=(Own other) noexcept {
        std::swap(mObject, other.mObject);
        return *this;
    }

    void reset() {
        if (T* object = std::exchange(mObject, nullptr)) object->release();
    }

    T* get() const { return mObject; }
    T* operator->() const { return mObject; }
    T& operator*() const { return *mObject; }
    operator T*() const { return mObject; }

private:
    T* mObject = nullptr;
};

/// A handle that doesn't keep its object and knows when it is gone.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(T* object) : mObject(object) {
        if (!object) return;
        Ref* ref = object;
        if (!ref->mAlive) ref->mAlive = std::make_shared<bool>(true);
        mAlive = ref->mAlive;
    }

    T* get() const { return mAlive && *mAlive ? mObject : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }

private:
    T* mObject = nullptr;
    std::shared_ptr<bool> mAlive;
};

/// Keeps the object until the end of the frame, in place of whoever made it.
void releaseLater(Ref* object);

/// Ends the frame for all objects handed over so far. Called by the director, and by tests without one.
void releaseLeftovers();

/// The second half of two-phase creation: hands a freshly made object to the frame, or deletes it and gives
/// null when its `init` failed.
///     auto* box = new MessageBox;
///     return engine::handOver(box, box->init(text));
template <class T>
T* handOver(T* object, bool initialised) {
    if (!initialised) {
        static_cast<Ref*>(object)->release();
        return nullptr;
    }
    releaseLater(object);
    return object;
}

/// Two-phase creation in one call: the arguments go to `init`.
template <class T, class... Arguments>
T* create(Arguments&&... arguments) {
    T* object = new T;
    return handOver(object, object->init(std::forward<Arguments>(arguments)...));
}

}  // namespace engine
