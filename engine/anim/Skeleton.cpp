/*
 * Turns a pose, which holds each bone relative to its parent, into places in the figure's space
 * and then into triangles. The constructor takes the pose at rest from the data, setToRest goes
 * back to it, and animations write through getPose(). After that updatePlaces must run, since
 * addTo only reads mPlaces: a pose changed later would be drawn with new colours and pictures on
 * old places. Constraints bend mRotations and never the pose, so the keys' values survive them.
 */
#include "engine/anim/Skeleton.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float kDegrees = 57.29577951308232f;

/// The same angle, from -180 to 180.
float shortest(float degrees) {
    // The quotient is rounded to the nearest whole turn, so 350 gives -10 and -190 gives 170.
    return std::remainder(degrees, 360.0f);
}

float mix(float from, float to, float progress) {
    return from + (to - from) * progress;
}

uint8_t toByte(float value) {
    // Put as a negation so that NaN ends here too: casting it to an integer would be undefined.
    if (!(value > 0)) return 0;
    return value >= 1 ? 255 : static_cast<uint8_t>(value * 255 + 0.5f);
}

}  // namespace

SkeletonMesh::Run& SkeletonMesh::runFor(int page, bool additive, int vertexCount) {
    // Only the last run is tried, as joining an earlier one would change what covers what. Its
    // 16-bit indices reach 0x10000 vertices: a run of 65000 takes 536 more, while 537 start a new
    // one.
    bool joins = !runs.empty() && runs.back().page == page && runs.back().additive == additive &&
                 runs.back().vertexCount + vertexCount <= 0x10000;
    if (!joins) {
        runs.push_back(
            {page, additive, static_cast<int>(vertices.size()), 0, static_cast<int>(indices.size()), 0});
    }
    return runs.back();
}

void SkeletonPose::blendFrom(const SkeletonPose& other, float progress) {
    // Both poses must belong to the same skeleton, since the other's lists are read by this one's
    // sizes. Flips, bend directions and the drawing order stay this pose's at any progress.
    for (size_t i = 0; i < bones.size(); ++i) {
        const Bone& from = other.bones[i];
        Bone& to = bones[i];
        to.x = mix(from.x, to.x, progress);
        to.y = mix(from.y, to.y, progress);
        to.scaleX = mix(from.scaleX, to.scaleX, progress);
        to.scaleY = mix(from.scaleY, to.scaleY, progress);
        // From 350 to 10 the difference of -340 becomes 20, so halfway is 360 and not 180.
        to.rotation = from.rotation + shortest(to.rotation - from.rotation) * progress;
    }
    for (size_t i = 0; i < slots.size(); ++i) {
        const Slot& from = other.slots[i];
        Slot& to = slots[i];
        for (int c = 0; c < 4; ++c)
            to.color[c] = mix(from.color[c], to.color[c], progress);
        if (from.deform.empty() && to.deform.empty()) continue;
        // Compares the names, not the pointers, as two keys can hold equal names. Offsets made for
        // one mesh mean nothing on another, so this pose's bend then stays whole.
        if (*from.attachment != *to.attachment) continue;
        size_t length = std::max(from.deform.size(), to.deform.size());
        // Missing offsets count as 0 on either side, so a bend fades in from nothing: towards 8, a
        // progress of 0.25 gives 2.
        to.deform.resize(length);
        for (size_t k = 0; k < length; ++k) {
            to.deform[k] = mix(k < from.deform.size() ? from.deform[k] : 0, to.deform[k], progress);
        }
    }
    for (size_t i = 0; i < ik.size(); ++i)
        ik[i].mix = mix(other.ik[i].mix, ik[i].mix, progress);
}

Skeleton::Skeleton(std::shared_ptr<const SkeletonData> data)
    : mData(std::move(data)), mRotations(mData->bones.size()), mPlaces(mData->bones.size()) {
    for (const BoneData& bone : mData->bones) {
        mRest.bones.push_back(
            {bone.x, bone.y, bone.scaleX, bone.scaleY, bone.rotation, bone.flipX, bone.flipY});
    }
    for (const SlotData& slot : mData->slots) {
        mRest.drawOrder.push_back(static_cast<int>(mRest.slots.size()));
        // Points into the data's own string, which mData keeps alive.
        mRest.slots.push_back({slot.color, &slot.attachment, {}});
    }
    for (const IkData& ik : mData->ikConstraints)
        mRest.ik.push_back({ik.mix, ik.bendDirection});
    mPose = mRest;
}

void Skeleton::setSkin(const std::string& name) {
    if (const SkeletonSkin* skin = mData->findSkin(name)) mSkin = skin;
}

void Skeleton::setToRest() {
    std::copy(mRest.bones.begin(), mRest.bones.end(), mPose.bones.begin());
    std::copy(mRest.ik.begin(), mRest.ik.end(), mPose.ik.begin());
    // A key may have left an order of another length, hence assign; the other lists keep the sizes
    // that the constructor gave them.
    mPose.drawOrder.assign(mRest.drawOrder.begin(), mRest.drawOrder.end());
    for (size_t i = 0; i < mRest.slots.size(); ++i) {
        mPose.slots[i].color = mRest.slots[i].color;
        mPose.slots[i].attachment = mRest.slots[i].attachment;
        mPose.slots[i].deform.clear();
    }
}

const Attachment* Skeleton::getAttachment(int slot) const {
    const std::string& name = *mPose.slots[slot].attachment;
    if (name.empty()) return nullptr;
    const Attachment* found = mSkin ? mSkin->find(slot, name) : nullptr;
    if (!found && !mData->skins.empty()) found = mData->skins.front().find(slot, name);
    return found;
}

void Skeleton::updatePlaces() {
    // Starting from the pose each time keeps a constraint's bend from piling up over the frames.
    // All bones are placed before the first constraint, which measures from places, and each
    // constraint sees what earlier ones have moved.
    for (size_t i = 0; i < mPose.bones.size(); ++i)
        mRotations[i] = mPose.bones[i].rotation;
    placeFrom(0);
    for (size_t i = 0; i < mPose.ik.size(); ++i)
        reach(mData->ikConstraints[i], mPose.ik[i]);
}

void Skeleton::placeFrom(int firstBone) {
    const Place ground;
    // One pass is enough because parents come before their children. Bones before the first one
    // can't hang on it, so their places still hold.
    for (size_t i = firstBone; i < mPlaces.size(); ++i) {
        const BoneData& data = mData->bones[i];
        const SkeletonPose::Bone& bone = mPose.bones[i];
        const Place& parent = data.parent < 0 ? ground : mPlaces[data.parent];
        Place& place = mPlaces[i];
        // The position goes through the parent's whole matrix; the inherit flags below concern
        // only the bone's own rotation and scale.
        place.x = parent.xx * bone.x + parent.xy * bone.y + parent.x;
        place.y = parent.yx * bone.x + parent.yy * bone.y + parent.y;
        place.rotation = mRotations[i] + (data.inheritRotation ? parent.rotation : 0);
        place.scaleX = bone.scaleX * (data.inheritScale ? parent.scaleX : 1);
        place.scaleY = bone.scaleY * (data.inheritScale ? parent.scaleY : 1);
        // Two flips cancel each other out.
        place.flipX = bone.flipX != parent.flipX;
        place.flipY = bone.flipY != parent.flipY;

        float cosine = std::cos(place.rotation / kDegrees), sine = std::sin(place.rotation / kDegrees);
        float alongX = place.flipX ? -1 : 1, alongY = place.flipY ? -1 : 1;
        // Scale acts first, then rotation, and a flip negates a whole row last: at 30 degrees with
        // flipX the bone points to 150.
        place.xx = alongX * cosine * place.scaleX;
        place.xy = alongX * -sine * place.scaleY;
        place.yx = alongY * sine * place.scaleX;
        place.yy = alongY * cosine * place.scaleY;
    }
}

/// The rotation, flips left aside, with which the bone would point at a place.
float Skeleton::angleTowards(int bone, float x, float y) const {
    const Place& place = mPlaces[bone];
    // A flip acts after the rotation, so the offset is mirrored back first: for a flipX bone, a
    // target 10 to the left counts as 10 to the right, an angle of 0.
    float across = (x - place.x) * (place.flipX ? -1 : 1), up = (y - place.y) * (place.flipY ? -1 : 1);
    // A negative scale makes the bone point backwards, so it has to turn half a circle further.
    if (place.scaleX < 0) across = -across, up = -up;
    return std::atan2(up, across) * kDegrees;
}

void Skeleton::bendTo(int bone, float worldRotation, float parentRotation, float mix) {
    // Undoes the sum in placeFrom. Under a parent at 30, a world rotation of 90 is 60 here; from
    // 20, a mix of 0.5 goes to 40. The places don't follow until placeFrom runs again.
    float wanted = worldRotation - (mData->bones[bone].inheritRotation ? parentRotation : 0);
    mRotations[bone] += shortest(wanted - mRotations[bone]) * mix;
}

void Skeleton::reach(const IkData& ik, const SkeletonPose::Ik& setting) {
    if (setting.mix == 0 || ik.bones.empty() || ik.bones.size() > 2) return;
    auto parentRotation = [this](int bone) {
        int parent = mData->bones[bone].parent;
        return parent < 0 ? 0 : mPlaces[parent].rotation;
    };
    // The references stay valid, as placeFrom rewrites mPlaces without resizing it, and they show
    // the new places afterwards.
    const Place& target = mPlaces[ik.target];
    int first = ik.bones[0];
    if (ik.bones.size() == 1) {
        bendTo(first, angleTowards(first, target.x, target.y), parentRotation(first), setting.mix);
        placeFrom(first);
        return;
    }

    // The joint closes the triangle of shoulder, joint and target; a target out of reach stretches the limb.
    int second = ik.bones[1];
    const Place& shoulder = mPlaces[first];
    const Place& joint = mPlaces[second];
    float upper = std::hypot(joint.x - shoulder.x, joint.y - shoulder.y);
    float lower = mData->bones[second].length * std::abs(joint.scaleX);
    float distance = std::hypot(target.x - shoulder.x, target.y - shoulder.y);
    float corner = 0;
    if (upper > 0 && distance > 0) {
        // The law of cosines: sides 3 and 4 at a distance of 5 give 0.6, a corner of about 53
        // degrees. At a distance of 10 it would be 1.55, for which acos gives NaN; clamped to 1,
        // the corner is 0 and the limb straight.
        float cosine = (upper * upper + distance * distance - lower * lower) / (2 * upper * distance);
        corner = std::acos(std::clamp(cosine, -1.0f, 1.0f)) * kDegrees * (setting.bendDirection < 0 ? -1 : 1);
    }
    // The joint need not lie on the upper bone's own line.
    float aside = angleTowards(first, joint.x, joint.y) - shoulder.rotation;
    // With the target at 90, a corner of 53 and the joint 10 aside, the upper bone gets 27.
    float upperRotation = angleTowards(first, target.x, target.y) - corner - aside;

    float before = mRotations[first], secondBefore = mRotations[second];
    bendTo(first, upperRotation, parentRotation(first), 1);
    // The second bone's aim is read from places, so the upper bone must already stand in its
    // solved one.
    placeFrom(first);
    bendTo(second, angleTowards(second, target.x, target.y), parentRotation(second), 1);
    // Both bones are solved in full before mixing, because the second one's aim fits only the
    // solved upper bone. From 10 to a solved 50, a mix of 0.25 gives 20.
    if (setting.mix != 1) {
        mRotations[first] = before + shortest(mRotations[first] - before) * setting.mix;
        mRotations[second] = secondBefore + shortest(mRotations[second] - secondBefore) * setting.mix;
    }
    placeFrom(first);
}

void Skeleton::addTo(SkeletonMesh& mesh) const {
    for (int slot : mPose.drawOrder) {
        const Attachment* attachment = getAttachment(slot);
        if (!attachment || attachment->page < 0 || attachment->triangles.empty()) continue;
        const SkeletonPose::Slot& look = mPose.slots[slot];
        // Skipped slots never reach runFor, so they don't split the run of their neighbours.
        if (!(look.color[3] * attachment->color[3] > 0)) continue;

        auto channel = [&](int c) { return toByte(look.color[c] * attachment->color[c]); };
        const Tint tint{channel(0), channel(1), channel(2), channel(3)};
        // The loops below must add just this many vertices: each takes one pair of uvs, and the
        // run grows by this count.
        int count = static_cast<int>(attachment->uvs.size() / 2);
        auto& run = mesh.runFor(attachment->page, mData->slots[slot].additive, count);
        auto firstVertex = static_cast<uint16_t>(run.vertexCount);

        auto add = [&, uv = attachment->uvs.data()](float x, float y) mutable {
            mesh.vertices.push_back({x, y, 0, uv[0], uv[1], tint});
            uv += 2;
        };
        const float* deform = look.deform.empty() ? nullptr : look.deform.data();
        if (attachment->kind == Attachment::Kind::SkinnedMesh) {
            const float* weight = attachment->weights.data();
            // The list reads as a count and then that many bones: 2, 4, 7, 1, 4 is a vertex on
            // bones 4 and 7 and one on bone 4. Weights and offsets advance once per bone, not per
            // vertex.
            for (size_t b = 0; b < attachment->bones.size();) {
                float x = 0, y = 0;
                for (int left = attachment->bones[b++]; left > 0; --left, ++b, weight += 3) {
                    const Place& place = mPlaces[attachment->bones[b]];
                    float px = weight[0], py = weight[1];
                    if (deform) px += *deform++, py += *deform++;
                    // With weights of 0.75 and 0.25, bones that put the point at 10 and 20 leave
                    // it at 12.5.
                    x += (place.xx * px + place.xy * py + place.x) * weight[2];
                    y += (place.yx * px + place.yy * py + place.y) * weight[2];
                }
                add(x, y);
            }
        } else {
            const Place& place = mPlaces[mData->slots[slot].bone];
            for (size_t i = 0; i + 1 < attachment->vertices.size(); i += 2) {
                float px = attachment->vertices[i], py = attachment->vertices[i + 1];
                if (deform) px += deform[i], py += deform[i + 1];
                add(place.xx * px + place.xy * py + place.x, place.yx * px + place.yy * py + place.y);
            }
        }
        for (int corner : attachment->triangles) {
            // After 4 vertices already in the run, corner 2 becomes index 6.
            mesh.indices.push_back(static_cast<uint16_t>(firstVertex + corner));
        }
        run.vertexCount += count;
        run.indexCount += static_cast<int>(attachment->triangles.size());
    }
}

}  // namespace engine
