#include "engine/base/Ref.h"

#include <atomic>
#include <climits>
#include <vector>

namespace engine {
namespace {

std::atomic<int> gLiving = 0;  // the connection's thread makes and ends messages

std::vector<Ref*>& leftovers() {
    static std::vector<Ref*> list;
    return list;
}

}  // namespace

Ref::Ref() {
    ++gLiving;
}

int Ref::getLivingCount() {
    return gLiving;
}

Ref::~Ref() {
    --gLiving;
    if (mAlive) *mAlive = false;
}

void Ref::release() {
    if (--mCount > 0) return;
    // While the derived destructors run, weak handles read null, and who keeps the object for a moment doesn't
    // end it once more.
    if (mAlive) *mAlive = false;
    mCount = INT_MAX / 2;
    delete this;
}

void releaseLater(Ref* object) {
    leftovers().push_back(object);
}

void releaseLeftovers() {
    // A destructor may hand over further objects: they are released in the same sweep.
    auto& list = leftovers();
    for (size_t i = 0; i < list.size(); ++i)
        list[i]->release();
    list.clear();
}

}  // namespace engine
