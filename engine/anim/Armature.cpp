/*
 * Builds a tree of bone nodes from shared armature data and moves it through time. Both play
 * methods go through start, which sets the clock to 0; update then moves the clock, poses the
 * bones, calls the events passed on the way and last tells of the end. Handlers may play, stop or
 * remove the armature, so start and stop raise mPlays, and callEvents and update compare it after
 * a handler returns. mMovement points into mData, which has to live as long as it is used.
 */
#include "engine/anim/Armature.h"

#include <set>

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

namespace engine {
namespace {

using Pose = ArmatureData::Pose;

void logOnce(const std::string& armature, const char* kind, const std::string& name) {
    static std::set<std::string> told;
    if (told.insert(armature + kind + name).second)
        logError("armature", "%s has no %s \"%s\"", armature.c_str(), kind, name.c_str());
}

Pose between(const Pose& a, const Pose& b, float part) {
    auto mix = [part](auto from, auto to) { return from + (to - from) * part; };
    // Clamped before the cast, since an ease that leads part out of 0 to 1 could give a number
    // that no byte holds. Halfway from 0 to 255 is 127.
    auto channel = [&](uint8_t from, uint8_t to) {
        return static_cast<uint8_t>(
            std::clamp(mix(static_cast<float>(from), static_cast<float>(to)), 0.f, 255.f));
    };
    Pose pose = a;  // its picture and z-order hold up to the next key
    pose.at = mix(a.at, b.at);
    pose.scale = mix(a.scale, b.scale);
    pose.rotation = mix(a.rotation, b.rotation);
    pose.opacity = mix(a.opacity, b.opacity);
    pose.tint = {channel(a.tint.r, b.tint.r), channel(a.tint.g, b.tint.g), channel(a.tint.b, b.tint.b)};
    return pose;
}

// Wants at least one key; pose checks that first. next is the first key later than time, so of two
// keys with one time the second counts, and the divisor is above 0. With keys at 0.3 and 0.4 and
// time 0.35 the ease gets 0.5.
Pose poseAt(const std::vector<ArmatureData::Key>& keys, float time) {
    auto next = std::find_if(keys.begin(), keys.end(), [time](auto& key) { return key.time > time; });
    if (next == keys.begin()) return next->pose;
    auto last = next - 1;
    if (next == keys.end()) return last->pose;
    return between(last->pose, next->pose, next->ease.at((time - last->time) / (next->time - last->time)));
}

}  // namespace

// --- the bone

void Bone::setDisplay(Node* node, int index) {
    if (index < 0) return;
    if (static_cast<size_t>(index) >= mDisplays.size()) mDisplays.resize(index + 1);
    Own<Node> keep(node);
    Display& display = mDisplays[index];
    if (display.node) removeChild(display.node);
    // The emptied path marks the slot as not a picture, so setPicture won't take a strange node
    // for its Sprite.
    display = {node, ""};
    if (!node) return;
    addChild(node);
    node->setVisible(index == mShown);
}

void Bone::setPicture(const std::string& path, int index) {
    if (index < 0) return;
    // A path is kept only for a Sprite made here, which makes the cast below valid. setDisplay
    // empties it, so it is set last.
    bool isPicture = static_cast<size_t>(index) < mDisplays.size() && !mDisplays[index].path.empty();
    if (isPicture) {
        static_cast<Sprite*>(mDisplays[index].node.get())->setTexture(path);
    } else {
        auto* sprite = Sprite::create(path);
        if (mAdds) sprite->setBlend(Blend::add());
        setDisplay(sprite, index);
    }
    mDisplays[index].path = path;
}

Node* Bone::getDisplay() const {
    return mShown >= 0 && static_cast<size_t>(mShown) < mDisplays.size() ? mDisplays[mShown].node.get()
                                                                         : nullptr;
}

std::string Bone::getPicture() const {
    return getDisplay() ? mDisplays[mShown].path : "";
}

void Bone::showDisplay(int index) {
    if (index == mShown) return;
    // getDisplay goes by mShown, so the old node is hidden before the number changes. A number
    // without a display shows nothing.
    if (Node* old = getDisplay()) old->setVisible(false);
    mShown = index;
    if (Node* next = getDisplay()) next->setVisible(true);
}

// --- the armature

Armature* Armature::create(const std::string& name) {
    Own<ArmatureData> data = ArmatureCache::find(name);
    if (!data) {
        logOnce(name, "loaded", "file");
        data = handOver(new ArmatureData, true);
        data->name = name;
    }
    auto* armature = new Armature(data);
    return handOver(armature, armature->init());
}

Armature* Armature::load(const std::string& path) {
    Own<ArmatureData> data = ArmatureCache::load(path);
    if (!data) data = handOver(new ArmatureData, true);
    auto* armature = new Armature(data);
    return handOver(armature, armature->init());
}

bool Armature::init() {
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(mData->size);
    // A carrier has to come before what it carries, as its node is looked up in mBones while that
    // grows. pose relies on mBones[i] being bone i of the data.
    for (auto& data : mData->bones) {
        auto* bone = Bone::create();
        bone->setName(data.name);
        bone->mAdds = data.adds;
        for (size_t i = 0; i < data.pictures.size(); ++i)
            bone->setPicture(data.pictures[i], static_cast<int>(i));
        (data.carrier < 0 ? static_cast<Node*>(this) : mBones[data.carrier].get())->addChild(bone);
        mBones.push_back(bone);
    }
    pose(true);
    return true;
}

void Armature::play(const std::string& movement, Loop loop) {
    auto& all = mData->movements;
    auto found = std::find_if(all.begin(), all.end(), [&](auto& each) { return each.name == movement; });
    if (found == all.end() && !all.empty()) logOnce(mData->name, "movement", movement);
    start(found == all.end() ? nullptr : &*found, movement, loop);
}

void Armature::play(int index, Loop loop) {
    bool exists = index >= 0 && static_cast<size_t>(index) < mData->movements.size();
    auto* movement = exists ? &mData->movements[index] : nullptr;
    start(movement, movement ? movement->name : "", loop);
}

void Armature::start(const ArmatureData::Movement* movement, const std::string& name, Loop loop) {
    mMovement = movement;
    mMovementName = name;
    mLoops = movement && (loop == Loop::AsInFile ? movement->loops : loop == Loop::Forever);
    mIsPlaying = true;
    mTime = 0;
    mStartFrame = Director::getInstance().getScheduler().getFrame();
    ++mPlays;
    // All bones, so that those without keys here go back to rest from where the last movement left
    // them.
    if (movement) pose(true);
    scheduleUpdate();
}

void Armature::stageChanged() {
    if (isOnStage() && mIsPlaying)
        scheduleUpdate();  // its removal from an earlier place has ended this timer
}

void Armature::stop() {
    mIsPlaying = false;
    // Called from a frame event's handler, this ends that round of callEvents and keeps back the
    // Complete of that frame.
    ++mPlays;
    unscheduleUpdate();
}

void Armature::update(float seconds) {
    uint64_t frame = Director::getInstance().getScheduler().getFrame();
    if (frame == mStartFrame) return;  // nothing ends in the frame that starts it
    float length = mMovement ? mMovement->seconds : 0;
    float before = mTime;
    mTime += seconds * mSpeed;
    // A loop of 2 seconds at 1.9 that gets 0.3 more goes on at 0.2: events from 1.9 to 2 are
    // called, then LoopComplete, then those from 0 up to 0.2. A missing movement has length 0 and
    // passes at once.
    bool passed = mTime >= length;
    // Of passes that were over within one frame nobody saw more than the last.
    if (passed) mTime = mLoops && length > 0 ? std::fmod(mTime, length) : length;
    // Cleared before a handler is called, so that a play from inside one isn't undone.
    if (passed && !mLoops) {
        mIsPlaying = false;
        unscheduleUpdate();
    }
    if (mMovement) pose(false);

    if (!callEvents(before, passed ? length : mTime, passed)) return;
    if (!passed) return;
    int plays = mPlays;
    std::string name = mMovementName;  // the handler may play another
    if (auto handler = onMovement)
        handler(mLoops ? MovementEvent::LoopComplete : MovementEvent::Complete, name);
    if (mLoops && plays == mPlays && isOnStage()) callEvents(0, mTime, false);
}

// An event at the end of the span waits unless withEnd; the next frame begins there, so it is
// called once. False means that a handler played, stopped or took the armature off the stage, and
// update has to leave off.
bool Armature::callEvents(float from, float to, bool withEnd) {
    if (!mMovement) return true;
    int plays = mPlays;
    Own<ArmatureData> keep(mData);
    for (auto& event : mMovement->events) {
        if (event.time < from || event.time > to || (event.time == to && !withEnd)) continue;
        if (auto handler = onFrameEvent) handler(event.name);
        if (plays != mPlays || !isOnStage()) return false;
    }
    return true;
}

void Armature::pose(bool all) {
    for (size_t i = 0; i < mData->bones.size(); ++i) {
        const std::vector<ArmatureData::Key>* keys = mMovement ? &mMovement->keys[i] : nullptr;
        bool moves = keys && !keys->empty();
        if (!moves && !all) continue;
        auto& data = mData->bones[i];
        Pose pose = moves ? poseAt(*keys, mTime) : data.rest;
        Bone& bone = *mBones[i];
        // The bones' origin is the armature's middle.
        bone.setPosition(data.carrier < 0 ? pose.at + mData->size.middle() : pose.at);
        bone.setScale(pose.scale.x, pose.scale.y);
        bone.setRotationSkew(pose.rotation);
        bone.setOpacity(static_cast<int>(pose.opacity));
        bone.setColor(pose.tint);
        // The bone's number settles the order within one z: bone 57 at z 0 gets 57, bone 2 at z 1
        // gets 1002.
        bone.setZOrder(pose.z * 1000 + static_cast<int>(i));
        bone.showDisplay(pose.picture);
    }
}

Bone* Armature::getBone(const std::string& name) {
    for (auto& bone : mBones)
        if (bone->getName() == name) return bone;
    if (!mData->bones.empty()) logOnce(mData->name, "bone", name);
    // Not added to the armature as a child, yet kept in mBones, so asking again finds the same
    // one.
    auto* nobody = Bone::create();
    nobody->setName(name);
    mBones.push_back(nobody);
    return nobody;
}

}  // namespace engine
