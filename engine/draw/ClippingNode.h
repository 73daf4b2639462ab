/// Shows its children only where its stencil is: any node, which runs its own actions.
#pragma once

#include "engine/scene/Node.h"

namespace engine {

class ClippingNode : public Node {
public:
    static ClippingNode* create(Node* stencil = nullptr);

    void setStencil(Node* stencil);
    void setInverted(bool inverted) { mInverted = inverted; }
    /// 1 takes the stencil's whole rectangle, 0 its pixels that aren't transparent.
    void setAlphaThreshold(float threshold) { mAlphaThreshold = threshold; }

    void visit(Renderer& renderer, const Transform& parent, Tint tint) override;

protected:
    void stageChanged() override;

private:
    Own<Node> mStencil;
    bool mInverted = false;
    float mAlphaThreshold = 1;
};

}  // namespace engine
