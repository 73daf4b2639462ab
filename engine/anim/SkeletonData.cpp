/*
 * Finds parts of a skeleton by name or slot, measures and checks meshes, and works out drawing
 * orders. Searches go from the front of a list, so the first of two equal names wins. The pointers
 * they return lead into what the data owns and must not outlive it.
 */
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
            // Each bone of a vertex has three numbers, of which x and y can move: 12 weights make
            // 8 coordinates.
            return static_cast<int>(weights.size() / 3 * 2);
        default:
            return 0;
    }
}

bool Attachment::isSoundMesh() const {
    size_t corners = vertices.size() / 2;
    if (kind == Kind::SkinnedMesh) {
        corners = 0;
        // Jumps from count to count: 2, 4, 7, 1, 4 is read at 0 and 3, which makes two corners.
        for (size_t i = 0; i < bones.size(); i += 1 + bones[i])
            ++corners;
    }
    if (vertices.size() % 2 || triangles.size() % 3 || regionUVs.size() != corners * 2) return false;
    return std::all_of(triangles.begin(), triangles.end(),
                       [=](int corner) { return corner >= 0 && static_cast<size_t>(corner) < corners; });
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

std::optional<std::vector<int>> orderAfterMoves(int slotCount,
                                                const std::vector<std::pair<int, int>>& moves) {
    std::vector<int> order(slotCount, -1), unchanged;
    int next = 0;
    for (auto [slot, places] : moves) {
        int64_t place = int64_t{slot} + places;
        // Slots that fall back or repeat fail at `next`, and two moves to one place at the last
        // test.
        bool possible =
            slot >= next && slot < slotCount && place >= 0 && place < slotCount && order[place] < 0;
        if (!possible) return std::nullopt;
        while (next < slot)
            unchanged.push_back(next++);
        order[place] = next++;
    }
    while (next < slotCount)
        unchanged.push_back(next++);
    // Each move uses up one slot and one place, so the rest fit exactly. Filled from the back: of
    // 4 slots, moving slot 0 by 2 gives 1, 2, 0, 3.
    for (auto place = order.rbegin(); place != order.rend(); ++place) {
        if (*place >= 0) continue;
        *place = unchanged.back();
        unchanged.pop_back();
    }
    return order;
}

}  // namespace engine
