/*
 * Moves the animation state on in update and poses the figure only in draw. There the state writes
 * the pose, the skeleton places its bones and adds its triangles, and the vertices are carried
 * onto the stage before each run goes to the renderer.
 */
#include "engine/anim/SkeletonNode.h"

namespace engine {

void SkeletonNode::stageChanged() {
    if (isOnStage()) scheduleUpdate();  // its removal from an earlier place has ended this timer
}

void SkeletonNode::setSkeleton(std::shared_ptr<const SkeletonData> data, std::vector<Own<Texture>> pages) {
    // The skeleton takes its share first, as the next line moves the pointer away.
    mSkeleton = data ? std::make_unique<Skeleton>(data) : nullptr;
    mState = AnimationState(std::move(data));
    mPages = std::move(pages);
}

void SkeletonNode::setSkin(const std::string& name) {
    if (mSkeleton) mSkeleton->setSkin(name);
}

void SkeletonNode::update(float seconds) {
    mState.update(seconds);
    // A handler may take the node off the stage: what is left to tell waits until it is back.
    while (isOnStage() && mState.reportNext()) {
    }
}

void SkeletonNode::draw(Renderer& renderer, const Transform& world, Tint tint) {
    if (!mSkeleton) return;
    mState.apply(*mSkeleton);
    mSkeleton->updatePlaces();
    mMesh.clear();
    mSkeleton->addTo(mMesh);

    mVertices.clear();
    for (Vertex vertex : mMesh.vertices) {
        // Kept aside because vertex.x is overwritten while y and z still need it.
        float x = vertex.x, y = vertex.y;
        vertex.x = world.xx * x + world.xy * y + world.tx;
        vertex.y = world.yx * x + world.yy * y + world.ty;
        vertex.z = world.zx * x + world.zy * y + world.tz;
        vertex.tint = tint.times({vertex.tint.r, vertex.tint.g, vertex.tint.b}, vertex.tint.a);
        mVertices.push_back(vertex);
    }
    for (const SkeletonMesh::Run& run : mMesh.runs) {
        Texture* texture = run.page < static_cast<int>(mPages.size()) ? mPages[run.page].get() : nullptr;
        // The vertices of a skipped run stay in the list, so the other runs' offsets hold.
        if (!texture) continue;
        renderer.drawTriangles({texture, run.additive ? Blend::add() : Blend{}, isGrey()},
                               &mVertices[run.firstVertex], run.vertexCount, &mMesh.indices[run.firstIndex],
                               run.indexCount);
    }
}

}  // namespace engine
