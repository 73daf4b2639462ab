/// The triangles of one or more posed figures, ready to be drawn: neighbours of one page and blending form a
/// run.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/draw/Renderer.h"

namespace engine {

struct SkeletonMesh {
    struct Run {
        int page;
        bool additive;
        int firstVertex, vertexCount;
        int firstIndex, indexCount;
    };

    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;  ///< counted from the run's first vertex
    std::vector<Run> runs;

    void clear() {
        vertices.clear();
        indices.clear();
        runs.clear();
    }
    /// The run that the next triangles join.
    Run& runFor(int page, bool additive, int vertexCount);
};

}  // namespace engine
