/// Plays the movements of an armature: a figure of bones with pictures, made by ArmatureData.h's files.
///
///     auto* chest = Armature::load("Image/AniReward/AniReward.ExportJson");
///     chest->getBone("count")->setDisplay(label);
///     chest->onMovement = [=](MovementEvent, const std::string&) { chest->removeFromParent(); };
///     chest->play("open");
///
/// What is missing draws nothing and never fails: a movement that isn't there ends on the next frame.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/anim/ArmatureData.h"
#include "engine/scene/Node.h"

namespace engine {

enum class MovementEvent {
    Complete = 1,
    LoopComplete = 2,  ///< a pass of a loop is over; the next one follows
};

/// One bone on the stage. Things can be added to it as to any node; they move with it.
class Bone : public Node {
public:
    static Bone* create() { return engine::create<Bone>(); }

    /// Puts any node in the place of one of the bone's pictures, or adds one with the next index; null takes
    /// it away.
    void setDisplay(Node* node, int index = 0);
    void setPicture(const std::string& path, int index = 0);
    /// What the bone shows now, and the path of it when it is a picture. Touches fall on this node.
    Node* getDisplay() const;
    std::string getPicture() const;

private:
    friend class Armature;
    void showDisplay(int index);

    struct Display {
        Own<Node> node;
        std::string path;
    };
    std::vector<Display> mDisplays;
    int mShown = 0;
    bool mAdds = false;
};

class Armature : public Node {
public:
    enum class Loop { AsInFile, Once, Forever };

    /// By name, when its file was loaded before; else one that draws nothing.
    static Armature* create(const std::string& name);
    /// Loads the file and makes its armature.
    static Armature* load(const std::string& path);

    void play(const std::string& movement, Loop loop = Loop::AsInFile);
    void play(int index, Loop loop = Loop::AsInFile);
    /// Stays where it is, without a word.
    void stop();
    bool isPlaying() const { return mIsPlaying; }
    /// The one played last.
    const std::string& getMovement() const { return mMovementName; }
    void setSpeed(float speed) { mSpeed = std::max(speed, 0.0f); }

    /// Never null: when there is no such bone that is logged once, and one that nobody sees takes its place.
    Bone* getBone(const std::string& name);

    /// Hear of the end of a movement or of a pass, and of the events that the file names. They may play on,
    /// remove the armature, or both.
    std::function<void(MovementEvent, const std::string& movement)> onMovement;
    std::function<void(const std::string& event)> onFrameEvent;

    void update(float seconds) override;

private:
    explicit Armature(ArmatureData* data) : mData(data) {}
    bool init() override;
    void stageChanged() override;
    void start(const ArmatureData::Movement* movement, const std::string& name, Loop loop);
    bool callEvents(float from, float to, bool withEnd);
    void pose(bool all);

    Own<ArmatureData> mData;
    std::vector<Own<Bone>> mBones;  // the file's, and behind them those that are missing there
    const ArmatureData::Movement* mMovement = nullptr;
    std::string mMovementName;
    float mTime = 0;
    float mSpeed = 1;
    uint64_t mStartFrame = 0;
    int mPlays = 0;  // tells a handler's new movement from the old one
    bool mLoops = false;
    bool mIsPlaying = false;
};

}  // namespace engine
