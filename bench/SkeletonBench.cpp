// A full battlefield: 20 figures of 40 bones, posed and put into batches. Aim: 1 ms a frame.
#include <benchmark/benchmark.h>

#include "engine/anim/Atlas.h"
#include "engine/anim/SkeletonNode.h"
#include "engine/draw/Batcher.h"
#include "engine/draw/Texture.h"

using namespace engine;

namespace {

/// Limbs of four bones that all move, ten flat pictures, ten bent ones of 35 corners each.
std::shared_ptr<SkeletonData> makeFigure() {
    auto data = std::make_shared<SkeletonData>();
    data->skins.push_back({"default", {}});
    data->animations.push_back({"wait", 2, {}});
    Atlas atlas = *Atlas::parse("a.png\nsize: 256,256\npart\n  xy: 0, 0\n  size: 64, 64\n");
    for (int i = 0; i < 40; ++i) {
        // Bone 0 is the root. Bones 4, 8, 12 and so on hang on it, and the others on the bone
        // before them: 5 on 4, 6 on 5, 7 on 6.
        BoneData bone{"bone" + std::to_string(i), i % 4 ? i - 1 : i ? 0 : -1};
        bone.x = bone.length = 20;
        bone.rotation = static_cast<float>(i * 9);
        data->bones.push_back(bone);
        Timeline<TurnKey> line{i, {}};
        for (int key = 0; key <= 4; ++key) {
            // Keys at 0, 0.5, 1, 1.5 and 2 seconds turn by 0, 25, 0, 25 and 0, so the loop of two
            // seconds closes without a jump.
            line.keys.push_back({key * 0.5f, {Curve::Kind::Bezier, 0.3f, 0, 0.7f, 1}, {key % 2 * 25.0f}});
        }
        data->animations[0].timelines.emplace_back(line);
        // Only even bones carry pictures: 0, 4, 8 a flat one, 2, 6, 10 a bent one, ten of each in
        // all.
        if (i % 2) continue;

        auto part = std::make_shared<Attachment>();
        part->path = "part";
        part->width = part->height = 30;
        if (i % 4) {
            part->kind = Attachment::Kind::SkinnedMesh;
            for (int corner = 0; corner < 35; ++corner) {
                // Corner / 5 is a whole division: five columns and seven rows, so corner 13 is at
                // 3, 2. Dividing by 4 and 6 brings the picture's coordinates to between 0 and 1.
                float x = corner % 5, y = corner / 5;
                part->regionUVs.insert(part->regionUVs.end(), {x / 4, y / 6});
                // First the number of bones, then the bones: this one and its parent. That i - 1
                // is the parent holds because i % 4 is 2 here.
                part->bones.insert(part->bones.end(), {2, i, i - 1});
                // Position and weight for each of the two bones, half and half. The parent's x is
                // 20 more, as the bone lies 20 along it.
                part->weights.insert(part->weights.end(), {x * 5, y * 5, 0.5f, x * 5 + 20, y * 5, 0.5f});
                // The last column and row begin no cell, which leaves 4 * 6 cells of two triangles
                // each.
                if (x == 4 || y == 6) continue;
                // Corner 7 gives the triangles 7, 12, 13 and 13, 8, 7.
                for (int step : {0, 5, 6, 6, 1, 0})
                    part->triangles.push_back(corner + step);
            }
        }
        atlas.place(*part);
        data->slots.push_back({"slot" + std::to_string(i), i, {1, 1, 1, 1}, "part"});
        // The entry names its slot by index, so the slot has to be added first.
        data->skins[0].entries.push_back({static_cast<int>(data->slots.size()) - 1, "part", part});
    }
    // Each takes two neighbouring bones of one limb and a bone outside it: 1 and 2 with 8, 5 and 6
    // with 12.
    data->ikConstraints = {{"a", {1, 2}, 8, 1, 1}, {"b", {5, 6}, 12, 1, -1}};
    return data;
}

void battlefieldOfSkeletons(benchmark::State& state) {
    std::vector<Tint> pixels(256 * 256);
    Own<Texture> texture = TextureCache::create(256, 256, pixels.data());
    auto data = makeFigure();
    std::vector<Own<SkeletonNode>> figures;
    for (int i = 0; i < 20; ++i) {
        // All figures share one set of data and one texture; only their state is their own.
        figures.emplace_back(SkeletonNode::create())->setSkeleton(data, {texture});
        figures.back()->setAnimation(0, "wait", true);
        // Starts them 0.1 seconds apart, from 0 to 1.9 of the 2 second loop, so that they don't
        // all stand in the same pose.
        figures.back()->update(i * 0.1f);
    }
    Batcher batcher;
    Camera camera{{0, 0, 1280, 720}, {1280, 720}, {0, 0, 1280, 720}, {640, 360}, 600};
    for (auto _ : state) {
        batcher.begin(camera);
        for (auto& figure : figures) {
            figure->update(0.02f);
            figure->draw(batcher, {}, {});
        }
        batcher.regroup();
        batcher.end();
    }
}
BENCHMARK(battlefieldOfSkeletons)->Unit(benchmark::kMillisecond);

}  // namespace
