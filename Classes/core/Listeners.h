/// A list of listeners that nobody has to leave: either side may die first, also in the middle of a call.
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

/// The base of whatever stands in such lists. A copy stands in none.
class ListenerBase {
protected:
    ListenerBase() = default;
    ListenerBase(const ListenerBase&) {}
    ListenerBase& operator=(const ListenerBase&) { return *this; }
    ~ListenerBase() = default;

private:
    template <class T>
    friend class Listeners;

    std::shared_ptr<bool> mLife;
};

template <class T>
class Listeners {
public:
    Listeners() = default;
    Listeners(const Listeners&) = delete;
    Listeners& operator=(const Listeners&) = delete;
    ~Listeners() { mEntries->clear(); }

    /// Adding one again changes nothing.
    void add(T* listener) {
        if (!listener || has(listener)) return;
        std::erase_if(*mEntries, [](const Entry& entry) { return entry.life.expired(); });
        auto& life = static_cast<ListenerBase*>(listener)->mLife;
        if (!life) life = std::make_shared<bool>();
        mEntries->push_back({listener, life, ++mLastNumber});
    }
    void remove(const T* listener) {
        std::erase_if(*mEntries, [&](const Entry& entry) { return entry.listener == listener; });
    }
    bool has(const T* listener) const {
        return std::any_of(mEntries->begin(), mEntries->end(), [&](const Entry& entry) {
            return entry.listener == listener && !entry.life.expired();
        });
    }

    /// Calls those who are here now, in the order of their coming, unless they leave before their turn.
    template <class Call>
    void forEach(Call call) {
        callUpTo(mLastNumber, call);
    }
    /// The same, and then those who came meanwhile.
    template <class Call>
    void forEachAndNewcomers(Call call) {
        callUpTo(~size_t{0}, call);
    }

private:
    struct Entry {
        T* listener;
        std::weak_ptr<bool> life;
        size_t number;  // counts the comings, so that a round finds its place again in a changed list
    };

    template <class Call>
    void callUpTo(size_t last, Call& call) {
        const auto entries = mEntries;  // a call may destroy this list
        for (size_t done = 0;;) {
            auto next = std::partition_point(entries->begin(), entries->end(),
                                             [&](const Entry& entry) { return entry.number <= done; });
            if (next == entries->end() || next->number > last) return;
            done = next->number;
            if (!next->life.expired()) call(*next->listener);
        }
    }

    std::shared_ptr<std::vector<Entry>> mEntries = std::make_shared<std::vector<Entry>>();
    size_t mLastNumber = 0;
};
