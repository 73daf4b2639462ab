/// A small figure for tests: an arm of two bones that reaches, a picture, a mesh, a skinned mesh and a badge.
#pragma once

#include <algorithm>
#include <memory>
#include <string>

#include "demo/figures/SkeletonWriter.h"
#include "engine/anim/Atlas.h"
#include "engine/anim/Skeleton.h"
#include "ui/skeleton/SkeletonBinary.h"

struct TestFigure {
    static constexpr const char* kAtlas =
        "one.png\nsize: 100,100\nformat: RGBA8888\n"
        "badge\n  rotate: false\n  xy: 10, 20\n  size: 20, 10\n  orig: 20, 10\n  offset: 0, 0\n  index: -1\n"
        "badge2\n  rotate: true\n  xy: 50, 0\n  size: 40, 20\n  orig: 40, 40\n  offset: 0, 10\n  index: -1\n"
        "\n"
        "two.png\nsize: 200,50\n"
        "cloth\n  rotate: false\n  xy: 0, 0\n  size: 50, 50\n";

    engine::Atlas atlas = *engine::Atlas::parse(kAtlas);
    engine::SkeletonData data;

    TestFigure() {
        using namespace engine;
        data.hash = "h";
        data.version = "2.1.27";
        data.bones = {{"root"}, {"upper", 0}, {"lower", 1}, {"aim", 0}};
        data.bones[1].length = 10;
        data.bones[2].x = 10;
        data.bones[2].length = 10;
        data.bones[3].x = 30;
        data.ikConstraints = {{"reach", {1, 2}, 3, 0, 1}};
        data.slots = {{"badge", 2}, {"mesh", 1}, {"skinned", 0}, {"box", 0}};
        data.slots[0].attachment = "badge";
        data.slots[1].attachment = "cloth";
        data.slots[1].additive = true;
        data.slots[2].attachment = "cloth";

        auto attachment = [](Attachment::Kind kind, const char* name) {
            auto item = std::make_shared<Attachment>();
            item->kind = kind;
            item->name = item->path = name;
            item->width = 20;
            item->height = 10;
            return item;
        };
        auto badge = attachment(Attachment::Kind::Region, "badge");
        auto badge2 = attachment(Attachment::Kind::Region, "badge2");
        auto mesh = attachment(Attachment::Kind::Mesh, "cloth");
        mesh->vertices = {0, 0, 10, 0, 10, 10};
        mesh->regionUVs = {0, 1, 1, 1, 1, 0};
        mesh->triangles = {0, 1, 2};
        mesh->hullLength = 5;
        auto skinned = attachment(Attachment::Kind::SkinnedMesh, "cloth");
        skinned->regionUVs = mesh->regionUVs;
        skinned->triangles = mesh->triangles;
        skinned->bones = {1, 1, 1, 2, 2, 1, 2};
        skinned->weights = {0, 0, 1, 5, 0, 1, 4, 2, 0.25f, 0, 4, 0.75f};
        skinned->hullLength = 10;
        auto box = attachment(Attachment::Kind::Box, "box");
        box->vertices = {0, 0, 1, 0, 1, 1};
        data.skins = {
            {"default", {{0, "badge", badge}, {1, "cloth", mesh}, {2, "cloth", skinned}, {3, "box", box}}},
            {"skin1", {{0, "badge", badge2}}}};

        data.events = {{"cb_atk", 1, 0.5f, "hard"}, {"cb_舞", -3, 0, ""}};
        SkeletonAnimation move{"move", 1, {}};
        move.timelines.push_back(Timeline<AttachmentKey>{0, {{0.5f, {}, {""}}}});
        move.timelines.push_back(Timeline<ColorKey>{0, {{0, {}, {1, 1, 1, 1}}, {1, {}, {0, 1, 1, 0}}}});
        move.timelines.push_back(Timeline<ScaleKey>{2, {{0, {}, {1, 1}}, {1, {}, {3, 1}}}});
        move.timelines.push_back(Timeline<TurnKey>{1, {{0, {}, {170}}, {1, {}, {-170}}}});
        move.timelines.push_back(
            Timeline<MoveKey>{1, {{0, {Curve::Kind::Stepped}, {0, 0}}, {1, {}, {0, 8}}}});
        move.timelines.push_back(Timeline<FlipXKey>{0, {{0, {}, {false}}, {0.75f, {}, {true}}}});
        move.timelines.push_back(Timeline<FlipYKey>{0, {{0.75f, {}, {true}}}});
        move.timelines.push_back(Timeline<IkKey>{0, {{0, {}, {0, 1}}, {1, {}, {0, -1}}}});
        DeformTimeline bend;
        bend.target = 1;
        bend.attachmentName = "cloth";
        bend.keys = {{0, {Curve::Kind::Bezier, 0.5f, 0, 0.5f, 1}, {0, {}}}, {1, {}, {2, {6, 8}}}};
        move.timelines.push_back(bend);
        move.timelines.push_back(Timeline<DrawOrderKey>{0, {{0.5f, {}, {{2, 1, 0, 3}}}, {0.75f, {}, {}}}});
        move.timelines.push_back(Timeline<EventKey>{
            0, {{0, {}, {0, {"cb_atk", 1, 0.5f, "hard"}}}, {0.5f, {}, {1, {"cb_舞", -70000, 2, "soft"}}}}});
        data.animations = {move, {"still", 0, {}}};
        SkeletonAnimation half{"half", 0.5f, {}};
        half.timelines.push_back(Timeline<TurnKey>{1, {{0, {}, {0}}, {0.5f, {}, {90}}}});
        half.timelines.push_back(Timeline<EventKey>{0, {{0.5f, {}, {0, data.events[0]}}}});
        data.animations.push_back(half);
    }

    std::string write() const { return figures::writeSkeleton(data); }

    /// Null when the reader refuses the bytes; then `error` says why.
    std::shared_ptr<const engine::SkeletonData> read(const std::string& bytes, float scale = 1) {
        engine::SkeletonReader reader{atlas, scale, ""};
        // A copy of exactly this size lets the sanitizer see every step past its end.
        std::vector<unsigned char> exact(bytes.begin(), bytes.end());
        auto result = SkeletonBinary::readSkeletonData(reader, exact.data(), static_cast<int>(exact.size()));
        error = reader.error;
        return result;
    }
    std::shared_ptr<const engine::SkeletonData> read() { return read(write()); }

    std::string error;
};
