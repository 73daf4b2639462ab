// Each batch gets a depth: one more than that of the deepest earlier batch that it overlaps. Batches of one depth
// don't overlap, so they can be drawn in any order, and those with the same look in one call.
#include <algorithm>
#include <cmath>
#include <span>
#include <tuple>

#include "engine/draw/Batcher.h"

namespace engine {
namespace {

constexpr size_t kLeastBatches = 16;  // fewer calls cost less than sorting them
constexpr size_t kLongestRun = 512;   // each batch of a run is compared with all before it

struct Entry {
    Batch* batch;
    float left = INFINITY, bottom = INFINITY, right = -INFINITY, top = -INFINITY;
    int depth = 0;
    int look = 0;  ///< the same number for batches that look the same

    bool overlaps(const Entry& other) const {
        return left < other.right && other.left < right && bottom < other.top && other.bottom < top;
    }
};

bool sameLook(const Batch& a, const Batch& b) {
    return a.texture.get() == b.texture.get() && a.blend == b.blend && a.grey == b.grey &&
           a.shader.get() == b.shader.get();
}

bool sameRun(const Batch& a, const Batch& b) {
    return a.stencil == b.stencil && a.clip == b.clip && a.firstVertex == b.firstVertex;
}

Entry measure(Batch& batch, const Vertex* vertices, std::span<const uint16_t> indices) {
    Entry entry{&batch};
    for (uint16_t index : indices) {
        const Vertex& vertex = vertices[index];
        // What is tilted is seen elsewhere than it lies: it stays in its place among all others.
        if (vertex.z != 0) return {&batch, -INFINITY, -INFINITY, INFINITY, INFINITY};
        entry.left = std::min(entry.left, vertex.x);
        entry.right = std::max(entry.right, vertex.x);
        entry.bottom = std::min(entry.bottom, vertex.y);
        entry.top = std::max(entry.top, vertex.y);
    }
    return entry;
}

void sortByDepth(std::vector<Entry>& run) {
    static std::vector<const Entry*> looks;
    looks.clear();
    for (Entry& entry : run) {
        auto first =
            std::ranges::find_if(looks, [&](auto* other) { return sameLook(*other->batch, *entry.batch); });
        entry.look = static_cast<int>(first - looks.begin());
        if (first == looks.end()) looks.push_back(&entry);
        for (const Entry* before = run.data(); before != &entry; ++before)
            if (before->depth >= entry.depth && entry.overlaps(*before)) entry.depth = before->depth + 1;
    }
    std::ranges::sort(run, {}, [](const Entry& entry) {
        return std::tuple{entry.depth, entry.look, entry.batch};
    });
}

}  // namespace

void Batcher::regroup() {
    if (mBatches.size() < kLeastBatches) return;
    auto indicesOf = [this](const Batch& batch) {
        return std::span(mIndices).subspan(batch.firstIndex, batch.indexCount);
    };
    // Kept between frames: a quiet screen allocates nothing.
    static std::vector<Batch> batches;
    static std::vector<uint16_t> indices;
    static std::vector<Entry> run;
    auto endRun = [&] {
        sortByDepth(run);
        for (Entry& entry : run) {
            Batch& batch = *entry.batch;
            auto own = indicesOf(batch);
            if (&entry != run.data() && sameLook(batches.back(), batch)) {
                batches.back().indexCount += batch.indexCount;
            } else {
                batch.firstIndex = static_cast<int>(indices.size());
                batches.push_back(std::move(batch));
            }
            indices.insert(indices.end(), own.begin(), own.end());
        }
        run.clear();
    };
    for (Batch& batch : mBatches) {
        if (!run.empty() && (run.size() == kLongestRun || !sameRun(*run.back().batch, batch))) endRun();
        run.push_back(measure(batch, mVertices.data() + batch.firstVertex, indicesOf(batch)));
    }
    endRun();
    mBatches = batches;
    mIndices = indices;
    batches.clear();
    indices.clear();
}

}  // namespace engine
