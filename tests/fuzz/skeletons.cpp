// Skeleton files, binary or text, and all that a screen does with what the readers take: play every animation
// and ask for the triangles. Good seeds are files of figures whose pictures have the names below.

#include <cstdint>
#include <cstdlib>
#include <memory>
#include <string>

#include "engine/anim/AnimationState.h"
#include "engine/anim/Atlas.h"
#include "engine/anim/Skeleton.h"
#include "ui/skeleton/SkeletonBinary.h"
#include "ui/skeleton/SkeletonText.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static const Atlas atlas = *Atlas::parse(
        "one.png\nsize: 100,100\nbadge\n  xy: 10, 20\n  size: 20, 10\n"
        "badge2\n  rotate: true\n  xy: 50, 0\n  size: 40, 20\n  orig: 40, 40\n  offset: 0, 10\n"
        "cloth\n  xy: 0, 0\n  size: 50, 50\n");
    SkeletonReader reader{atlas, 1, ""};
    bool isText = size > 0 && data[0] == '{';
    std::shared_ptr<const SkeletonData> figure =
        isText ? readSkeletonText(reader, std::string(data, data + size))
               : SkeletonBinary::readSkeletonData(reader, data, static_cast<int>(size));
    if (!figure) {
        if (reader.error.empty()) std::abort();
        return 0;
    }

    Skeleton skeleton(figure);
    AnimationState state(figure);
    SkeletonMesh mesh;
    constexpr size_t kMost = 8;  // the rest would only be slow
    for (size_t i = 0; i < figure->animations.size() && i < kMost; ++i) {
        if (i < figure->skins.size()) skeleton.setSkin(figure->skins[i].name);
        state.setAnimation(i % 2, figure->animations[i].name, i % 3 == 0).mixTime = 0.2f;
        for (float seconds : {0.0f, 0.1f, 0.4f, 5.0f}) {
            state.update(seconds);
            while (state.reportNext()) {
            }
            state.apply(skeleton);
            skeleton.updatePlaces();
            mesh.clear();
            skeleton.addTo(mesh);
            for (const SkeletonMesh::Run& run : mesh.runs) {
                for (int corner = 0; corner < run.indexCount; ++corner)
                    if (mesh.indices[run.firstIndex + corner] >= run.vertexCount) std::abort();
            }
        }
    }
    return 0;
}
