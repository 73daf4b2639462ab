/// A row of tutorial steps, of which the first ones are behind the player.
#pragma once

#include <vector>

#include "guide/GuideNode.h"

class GuideChain : public engine::Ref {
public:
    /// Null when the first step has no row.
    static GuideChain* create(int firstId);

    int chainGro = -1;
    GuideNode* current = nullptr;  ///< the step that the chain waits at; null when it is finished
    std::vector<engine::Own<GuideNode>> steps;

private:
    GuideChain() = default;
};
