#include "engine/base/Ref.h"

#include <vector>

namespace engine {
namespace {

std::vector<Ref*>& leftovers() {
    static std::vector<Ref*> list;
    return list;
}

}  // namespace

Ref::~Ref() {
    if (mAlive) *mAlive = false;
}

void Ref::release() {
    if (--mCount > 0) return;
    // Weak handles must read null while the derived destructors run.
    if (mAlive) *mAlive = false;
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
