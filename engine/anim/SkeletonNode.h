/// A skeleton on the stage: draws its figure, moves it in time and tells what happens in its animations.
///
/// Without a skeleton it draws nothing, and every animation reports its end on the next frame, as a missing
/// one does. Handlers may start the next animation, remove the node, or both.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/anim/AnimationState.h"
#include "engine/anim/Skeleton.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

class SkeletonNode : public Node {
public:
    static SkeletonNode* create() { return engine::create<SkeletonNode>(); }

    /// The pages are the pictures that the data's attachments lie on, in the atlas's order.
    void setSkeleton(std::shared_ptr<const SkeletonData> data, std::vector<Own<Texture>> pages);
    bool hasSkeleton() const { return mSkeleton != nullptr; }

    /// `setAnimation(0, "atk", false).onComplete = [this] { ... };` See AnimationState.h.
    AnimationEntry& setAnimation(int track, const std::string& name, bool loop) {
        return mState.setAnimation(track, name, loop);
    }
    AnimationEntry& addAnimation(int track, const std::string& name, bool loop, float delay = 0) {
        return mState.addAnimation(track, name, loop, delay);
    }
    /// An unknown skin changes nothing.
    void setSkin(const std::string& name);
    /// The figure's own pace, on top of the game's.
    void setTimeScale(float scale) { mState.setTimeScale(scale); }
    float getTimeScale() const { return mState.getTimeScale(); }

    void update(float seconds) override;
    void draw(Renderer& renderer, const Transform& world, Tint tint) override;

protected:
    SkeletonNode() = default;
    void stageChanged() override;
    template <class T, class... Arguments>
    friend T* engine::create(Arguments&&...);

private:
    std::unique_ptr<Skeleton> mSkeleton;
    AnimationState mState;
    std::vector<Own<Texture>> mPages;
    SkeletonMesh mMesh;
    std::vector<Vertex> mVertices;  // the mesh's, on the stage
};

}  // namespace engine
