/*
 * Draws a node's children through a mask: the stencil is drawn between beginClip and endClipShape,
 * the node itself from there to endClip. The stencil is held apart from the children, so
 * setStencil and stageChanged have to tell it when it enters and leaves the stage.
 */
#include "engine/draw/ClippingNode.h"

#include "engine/draw/Renderer.h"

namespace engine {

ClippingNode* ClippingNode::create(Node* stencil) {
    ClippingNode* node = engine::create<ClippingNode>();
    node->setStencil(stencil);
    return node;
}

void ClippingNode::setStencil(Node* stencil) {
    if (stencil == mStencil) return;
    if (mStencil) mStencil->leaveStage();
    mStencil = stencil;
    if (mStencil && isOnStage()) mStencil->enterStage();
}

void ClippingNode::stageChanged() {
    if (!mStencil) return;
    if (isOnStage())
        mStencil->enterStage();
    else
        mStencil->leaveStage();
}

void ClippingNode::visit(Renderer& renderer, const Transform& parent, Tint tint) {
    if (!isVisible()) return;
    renderer.beginClip(mInverted, mAlphaThreshold);
    if (mStencil) mStencil->visit(renderer, parent * getLocalTransform(), {});
    renderer.endClipShape();
    Node::visit(renderer, parent, tint);
    renderer.endClip();
}

}  // namespace engine
