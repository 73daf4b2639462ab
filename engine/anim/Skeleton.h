/// One figure in its present pose: where its bones stand and which pictures hang on them.
///
/// Set the pose at rest, let an animation change it, then ask for the triangles. Rotation, scale and flips of
/// the bones add up each for itself, so that a bone under a stretched one is never skewed.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/anim/SkeletonData.h"
#include "engine/anim/SkeletonMesh.h"

namespace engine {

/// What animations change. Pictures go by name: the skin decides what is shown under it.
struct SkeletonPose {
    struct Bone {
        float x, y, scaleX, scaleY, rotation;
        bool flipX, flipY;
    };
    struct Slot {
        std::array<float, 4> color;
        const std::string* attachment;
        std::vector<float> deform;  ///< offsets to the mesh's coordinates; none = it isn't bent
    };
    struct Ik {
        float mix;
        int bendDirection;
    };

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Ik> ik;
    std::vector<int> drawOrder;

    /// Goes this far (0 to 1) from another pose to this one. What can't be halved is this one's.
    void blendFrom(const SkeletonPose& other, float progress);
};

class Skeleton {
public:
    /// Where a bone has come to lie: a point of the bone lies at (xx * x + xy * y + this x, ...).
    struct Place {
        float xx = 1, xy = 0, x = 0;
        float yx = 0, yy = 1, y = 0;
        float rotation = 0, scaleX = 1, scaleY = 1;
        bool flipX = false, flipY = false;
    };

    explicit Skeleton(std::shared_ptr<const SkeletonData> data);

    const SkeletonData& getData() const { return *mData; }
    /// An unknown name changes nothing.
    void setSkin(const std::string& name);

    SkeletonPose& getPose() { return mPose; }
    void setToRest();
    /// Puts the pose as the animation has it at a time from 0 to its duration.
    void pose(const SkeletonAnimation& animation, float time);

    /// Computes the places of all bones from the pose.
    void updatePlaces();
    const Place& getPlace(int bone) const { return mPlaces[bone]; }
    const Attachment* getAttachment(int slot) const;

    /// Adds the figure's triangles, from back to front, as the places have it.
    void addTo(SkeletonMesh& mesh) const;

private:
    void placeFrom(int firstBone);
    void reach(const IkData& ik, const SkeletonPose::Ik& setting);
    float angleTowards(int bone, float x, float y) const;
    void bendTo(int bone, float worldRotation, float parentRotation, float mix);

    std::shared_ptr<const SkeletonData> mData;
    const SkeletonSkin* mSkin = nullptr;
    SkeletonPose mRest;
    SkeletonPose mPose;
    std::vector<float> mRotations;  // of the bones in their parents, after the constraints
    std::vector<Place> mPlaces;
};

}  // namespace engine
