/// What there is one of: made on its first use, and gone when the player logs out (see DataCollection).
#pragma once

#include <utility>

/// `class BarrierModel : public Singleton<BarrierModel>`, with a private constructor and the base as a friend.
template <class T>
class Singleton {
public:
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

    static T* getInstance() {
        if (!mInstance) mInstance = new T;
        return mInstance;
    }
    static void destroyInstance() { delete std::exchange(mInstance, nullptr); }
    /// For destructors, which must not bring back to life what the logout has ended.
    static bool exists() { return mInstance != nullptr; }

protected:
    Singleton() = default;
    ~Singleton() = default;

private:
    static inline T* mInstance = nullptr;
};
