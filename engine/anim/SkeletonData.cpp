#include "engine/anim/SkeletonData.h"

#include <algorithm>

namespace engine {

namespace {

template <class List>
auto findByName(List& list, const std::string& name) {
    return std::find_if(list.begin(), list.end(), [&](const auto& item) { return item.name == name; });
}

template <class List>
auto pointerByName(List& list, const std::string& name) {
    auto found = findByName(list, name);
    return found == list.end() ? nullptr : &*found;
}

template <class List>
int indexByName(List& list, const std::string& name) {
    auto found = findByName(list, name);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

}  // namespace

int Attachment::deformLength() const {
    switch (kind) {
        case Kind::Mesh:
            return static_cast<int>(vertices.size());
        case Kind::SkinnedMesh:
            return static_cast<int>(weights.size() / 3 * 2);
        default:
            return 0;
    }
}

const Attachment* SkeletonSkin::find(int slot, const std::string& attachmentName) const {
    for (const Entry& entry : entries) {
        if (entry.slot == slot && entry.name == attachmentName) return entry.attachment.get();
    }
    return nullptr;
}

const SkeletonAnimation* SkeletonData::findAnimation(const std::string& name) const {
    return pointerByName(animations, name);
}

const SkeletonSkin* SkeletonData::findSkin(const std::string& name) const {
    return pointerByName(skins, name);
}

int SkeletonData::findBone(const std::string& name) const {
    return indexByName(bones, name);
}

int SkeletonData::findSlot(const std::string& name) const {
    return indexByName(slots, name);
}

}  // namespace engine
