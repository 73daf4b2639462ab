/// All that a skeleton file holds: bones, pictures and movements of one figure, read once and then left
/// alone.
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/anim/SkeletonAnimation.h"

namespace engine {

struct BoneData {
    std::string name;
    int parent = -1;  ///< always a bone further up the list; -1 = none
    float x = 0, y = 0;
    float scaleX = 1, scaleY = 1;
    float rotation = 0;  ///< degrees, counter-clockwise
    float length = 0;
    bool flipX = false, flipY = false;
    bool inheritScale = true, inheritRotation = true;
};

/// Turns one bone, or a bone and its child, so that the tip reaches for the target.
struct IkData {
    std::string name;
    std::vector<int> bones;
    int target = 0;
    float mix = 1;          ///< 0 = the keys alone decide, 1 = the target does
    int bendDirection = 1;  ///< 1 bends the joint counter-clockwise, -1 clockwise
};

/// A place in the drawing order that shows one picture at a time.
struct SlotData {
    std::string name;
    int bone = 0;
    std::array<float, 4> color{1, 1, 1, 1};
    std::string attachment = "";  ///< shown at rest; "" = nothing
    bool additive = false;
};

/// What a slot can show: a picture, flat or bent over a mesh, or an invisible outline.
struct Attachment {
    enum class Kind { Region, Box, Mesh, SkinnedMesh };

    Kind kind = Kind::Region;
    std::string name;
    std::string path;  ///< the picture's name in the atlas
    std::array<float, 4> color{1, 1, 1, 1};

    // A region's place on its bone. Meshes use the size alone, and only for their maker's eyes.
    float x = 0, y = 0, scaleX = 1, scaleY = 1, rotation = 0;
    float width = 0, height = 0;

    /// x and y in turn, in the space of the bone. A region's four corners are computed from its place.
    std::vector<float> vertices;
    std::vector<int> triangles;
    std::vector<float> regionUVs;  ///< u and v in turn, 0 to 1 within the picture, from its upper left
    int hullLength = 0;
    std::vector<int> edges;

    /// A skinned mesh: for each vertex the number of its bones, then their indexes.
    std::vector<int> bones;
    /// And for each of those x, y in the space of that bone, and its weight.
    std::vector<float> weights;

    // Where the atlas has it.
    int page = -1;
    std::vector<float> uvs;

    /// How many coordinates a deform key can move.
    int deformLength() const;
    /// Whether a mesh has a place on its picture for every vertex, and triangles of its own vertices only.
    bool isSoundMesh() const;
};

/// One set of clothes: pictures by slot and name. What a skin lacks, the default skin lends.
struct SkeletonSkin {
    struct Entry {
        int slot;
        std::string name;
        std::shared_ptr<Attachment> attachment;
    };

    std::string name;
    std::vector<Entry> entries;

    const Attachment* find(int slot, const std::string& attachmentName) const;
};

struct SkeletonData {
    std::string hash;
    std::string version;
    float width = 0, height = 0;
    std::vector<BoneData> bones;
    std::vector<IkData> ikConstraints;
    std::vector<SlotData> slots;
    std::vector<SkeletonSkin> skins;  ///< the first one is the default skin
    std::vector<SkeletonEvent> events;
    std::vector<SkeletonAnimation> animations;

    const SkeletonAnimation* findAnimation(const std::string& name) const;
    const SkeletonSkin* findSkin(const std::string& name) const;
    int findBone(const std::string& name) const;  ///< -1 when there is none
    int findSlot(const std::string& name) const;
};

/// The drawing order when some slots move by so many places and the others keep their order around them. The
/// moves are (slot, places), the slots in rising order. Nothing when there is no such order.
std::optional<std::vector<int>> orderAfterMoves(int slotCount, const std::vector<std::pair<int, int>>& moves);

}  // namespace engine
