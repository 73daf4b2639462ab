/*
 * Builds one skeleton from the designs of a figure's skins and stores it beside its pages. Later
 * steps look up what earlier ones made by name and keep the index, so bones come first, then the
 * constraints and slots, then the skins with their attachments. Designs give positions for the
 * upright figure; these are converted into the space of the bone that carries them. Each part is
 * painted here, and its picture goes both into a skin entry and onto a page.
 */
#include "demo/figures/Rig.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <stdexcept>

#include "demo/figures/SkeletonWriter.h"

using namespace engine;

namespace figures {

namespace {

constexpr double kDegrees = 180 / M_PI;

// In degrees from -180 to 180, counter-clockwise from the x axis. A joint without length has an
// angle of 0.
double angleOf(const Joint& joint) {
    return std::atan2(joint.toY - joint.y, joint.toX - joint.x) * kDegrees;
}

/// A point of the upright figure as the joint's bone sees it.
std::pair<double, double> seenFrom(const Joint& joint, double x, double y) {
    // Moves the joint to the origin and turns its direction onto the x axis. For a joint at (0,
    // 10) that points straight up, (0, 25) becomes (15, 0): 15 along the bone.
    double angle = -angleOf(joint) / kDegrees;
    x -= joint.x, y -= joint.y;
    return {x * std::cos(angle) - y * std::sin(angle), x * std::sin(angle) + y * std::cos(angle)};
}

void addBones(SkeletonData& data, const Design& design) {
    for (const Joint& joint : design.joints) {
        // The first design that has a joint decides its bone; the same joint in a later skin
        // changes nothing, its size included.
        if (data.findBone(joint.name) >= 0) continue;
        BoneData bone;
        bone.name = joint.name;
        bone.length = static_cast<float>(std::hypot(joint.toX - joint.x, joint.toY - joint.y));
        bone.rotation = static_cast<float>(angleOf(joint));
        bone.x = static_cast<float>(joint.x);
        bone.y = static_cast<float>(joint.y);
        // Bone 0 is the root, which is added before any design. A joint without a parent hangs
        // there with its position and angle as designed.
        bone.parent = 0;
        if (!joint.parent.empty()) {
            const Joint& parent = design.joint(joint.parent);
            auto [x, y] = seenFrom(parent, joint.x, joint.y);
            bone.x = static_cast<float>(x);
            bone.y = static_cast<float>(y);
            // Takes the short way round: 170 degrees under a parent at -170 gives -20, not 340.
            bone.rotation = static_cast<float>(std::remainder(angleOf(joint) - angleOf(parent), 360.0));
            // A parent has to stand before its children in the design, or it has no index yet.
            bone.parent = data.findBone(joint.parent);
        }
        // The scale sits on the bone itself; the lengths and offsets above stay in the units of
        // the design.
        if (joint.name == "body") bone.scaleX = bone.scaleY = static_cast<float>(design.size);
        if (joint.name == "head") bone.scaleX = bone.scaleY = static_cast<float>(design.headSize);
        data.bones.push_back(bone);
    }
}

/// A net over the picture, fine enough to bend smoothly.
void bendable(Attachment& attachment, const Picture& picture, const Part& part, const SkeletonData& data,
              const Design& design) {
    attachment.kind = Attachment::Kind::SkinnedMesh;
    // Cells are about 12 by 9 points, within limits. A picture of 60 by 40 gets 5 columns and 4
    // rows, so 30 corners and 40 triangles.
    int columns = std::clamp(static_cast<int>(picture.width / 12), 2, 6),
        rows = std::clamp(static_cast<int>(picture.height / 9), 2, 9);
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            double u = double(column) / columns, v = double(row) / rows;
            // Texture rows count from the top while y runs up, hence the 1 - v.
            double x = picture.left + picture.width * u, y = picture.bottom + picture.height * (1 - v);
            attachment.regionUVs.insert(attachment.regionUVs.end(),
                                        {static_cast<float>(u), static_cast<float>(v)});
            Hold hold = part.hold(x, y);
            // Drops joints that hardly pull, which saves entries; the remaining weights aren't
            // scaled up again.
            std::erase_if(hold, [](const auto& entry) { return entry.second < 0.001; });
            // Each corner stores the number of its bones and then their indices, while weights
            // gets x, y and weight for each bone in the same order. The position is stored once
            // per bone, as seen from that bone.
            attachment.bones.push_back(static_cast<int>(hold.size()));
            for (const auto& [joint, weight] : hold) {
                auto [localX, localY] = seenFrom(design.joint(joint), x, y);
                attachment.bones.push_back(data.findBone(joint));
                attachment.weights.insert(
                    attachment.weights.end(),
                    {static_cast<float>(localX), static_cast<float>(localY), static_cast<float>(weight)});
            }
            if (row < rows && column < columns) {
                // Corners are numbered row by row. With 5 columns, the cell in row 1, column 2 has
                // corner 8 and below 14, and gives the triangles 8, 14, 15 and 15, 9, 8.
                int corner = row * (columns + 1) + column, below = corner + columns + 1;
                attachment.triangles.insert(attachment.triangles.end(),
                                            {corner, below, below + 1, below + 1, corner + 1, corner});
            }
        }
    }
    // The rim has 2 * (columns + rows) corners, and each counts twice, for x and y: 5 columns and
    // 4 rows give 36.
    attachment.hullLength = (columns + rows) * 4;
}

// Parts of these four layers share one slot per layer, so one of them shows at a time. Any other
// part has a slot named after itself.
std::string slotOf(const Part& part) {
    bool changes =
        part.layer == "face" || part.layer == "light" || part.layer == "string" || part.layer == "arrow";
    return changes ? part.layer : part.name;
}

SkeletonSkin::Entry makeEntry(const SkeletonData& data, const Design& design, const Part& part,
                              const Picture& picture) {
    auto attachment = std::make_shared<Attachment>();
    attachment->name = part.name;
    attachment->path = picture.name;
    if (part.hold) {
        bendable(*attachment, picture, part, data, design);
    } else {
        // A plain picture is placed by its centre. Turning it back by the joint's angle keeps it
        // upright at rest; a part in its own space is taken as it was drawn.
        double x = picture.left + picture.width / 2, y = picture.bottom + picture.height / 2;
        if (!part.ownSpace) {
            const Joint& joint = design.joint(part.joint);
            std::tie(x, y) = seenFrom(joint, x, y);
            attachment->rotation = static_cast<float>(-angleOf(joint));
        }
        attachment->x = static_cast<float>(x);
        attachment->y = static_cast<float>(y);
        attachment->width = static_cast<float>(picture.width);
        attachment->height = static_cast<float>(picture.height);
    }
    // The slot must exist already, as it is stored by index.
    return {data.findSlot(slotOf(part)), part.name, attachment};
}

}  // namespace

std::shared_ptr<SkeletonData> makeSkeleton(const std::vector<std::pair<std::string, Design>>& skins,
                                           Pages& pages) {
    auto data = std::make_shared<SkeletonData>();
    data->version = "2.1.27";
    data->width = 150;
    data->height = 210;
    data->events = {
        {"cb_atk", 0, 0, ""}, {"cb_shake", 0, 0, ""}, {"cb_hit", 0, 0, ""}, {"cb_spell", 0, 0, ""}};
    data->bones.push_back({"root"});
    for (const auto& [name, design] : skins)
        addBones(*data, design);
    // Feet stay where they are put, and a hand that holds on keeps holding.
    for (const char* side : {"F", "B"}) {
        auto bone = [&](const char* name) { return data->findBone(std::string(name) + side); };
        data->ikConstraints.push_back(
            {std::string("leg") + side, {bone("thigh"), bone("shin")}, bone("foot"), 1, -1});
    }
    // The grip is optional, unlike the thigh, shin and foot of both sides, which a figure needs.
    if (int grip = data->findBone("grip"); grip >= 0) {
        data->ikConstraints.push_back(
            {"grip", {data->findBone("armB"), data->findBone("foreB")}, grip, 1, 1});
    }
    // The first skin's layers set the order of the slots. A part in a layer that this list lacks
    // gets no slot.
    for (const std::string& layer : skins[0].second.layers) {
        for (const auto& [name, design] : skins) {
            for (const Part& part : design.parts) {
                // The first part that asks for a slot decides its bone, what it shows at rest and
                // whether it adds light.
                if (part.layer != layer || data->findSlot(slotOf(part)) >= 0) continue;
                data->slots.push_back({slotOf(part),
                                       data->findBone(part.joint),
                                       {1, 1, 1, 1},
                                       part.hidden ? "" : part.name,
                                       layer == "light"});
            }
        }
    }

    // The default skin's pictures by part name, for the other skins to compare with.
    std::map<std::string, Picture> known;
    for (const auto& [name, design] : skins) {
        bool isDefault = data->skins.empty();
        data->skins.push_back({name, {}});
        if (!isDefault) pages.startPage();
        for (const Part& part : design.parts) {
            // Other skins prefix the part's name with their own, as in "skin/part", so that names
            // in the atlas stay apart. Light is soft enough for half the pixels.
            Picture picture = pages.paint(isDefault ? part.name : name + "/" + part.name, part.draw,
                                          part.layer == "light" ? 0.5 : 1);
            if (isDefault) {
                known[part.name] = picture;
            } else if (auto same = known.find(part.name);
                       same != known.end() && same->second.looksLike(picture)) {
                // The same pixels in the same place: the skin gets neither an entry nor a picture
                // and leaves the part to the default skin.
                continue;
            }
            // Has to come before the picture is moved away into the pages.
            data->skins.back().entries.push_back(makeEntry(*data, design, part, picture));
            pages.add(std::move(picture));
        }
    }
    return data;
}

void writeResource(const SkeletonData& data, const Pages& pages, const std::string& folder, int id) {
    std::string name = std::to_string(id), place = folder + "/" + name;
    // Goes first because it creates the folder that the skeleton is written into. With id 12 the
    // files are 12/12.atlas, 12/12.png and 12/12.skel.
    pages.write(place, name);
    std::ofstream file(place + "/" + name + ".skel", std::ios::binary);
    if (!(file << writeSkeleton(data)).flush()) throw std::runtime_error("can't write " + place);
}

}  // namespace figures
