#include "guide/GuideChain.h"

#include <set>

GuideChain* GuideChain::create(int firstId) {
    GuideNode* step = GuideNode::create(firstId);
    if (!step) return nullptr;
    auto* chain = new GuideChain;
    chain->chainGro = step->chainGro;
    chain->current = step;
    // A table that leads back to an earlier step must not make a chain without end.
    for (std::set<int> seen; step && step->chainGro == chain->chainGro && seen.insert(step->id).second;) {
        if (!chain->steps.empty()) chain->steps.back()->next = step;
        chain->steps.push_back(step);
        step = GuideNode::create(step->rearId);
    }
    return engine::handOver(chain, true);
}
