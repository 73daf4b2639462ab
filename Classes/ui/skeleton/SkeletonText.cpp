/*
 * Turns the JSON text of a skeleton into a SkeletonData. readSkeletonText parses the text and
 * gives the tree to a Reader, which walks it once and appends to the lists of one SkeletonData.
 * Names become indexes into those lists on the way, so a list has to be filled before a later part
 * refers to it: bones, constraints, slots, skins, events, then animations. Lengths and positions
 * are multiplied by the reader's scale as they are read; angles, scale factors and weights are
 * not. A contradiction at any depth throws SkeletonFault, which readSkeletonText turns into an
 * error text and a null result.
 */
#include "ui/skeleton/SkeletonText.h"

#include <algorithm>
#include <cmath>

#include "core/JsonRead.h"
#include "engine/anim/Atlas.h"
#include "ui/skeleton/SkeletonFault.h"

using namespace engine;

namespace {

// The fallback stands in for a missing member only. One that is present but not finite as a float
// is a fault, so no NaN or infinity gets into the skeleton through here.
float number(const Json::Value& object, const char* name, float fallback = 0) {
    if (!json::has(object, name)) return fallback;
    auto value = static_cast<float>(json::toDouble(json::get(object, name)));
    if (!std::isfinite(value)) throw SkeletonFault(std::string("no number: ") + name);
    return value;
}

bool flag(const Json::Value& object, const char* name, bool fallback) {
    return json::has(object, name) ? json::toBool(json::get(object, name)) : fallback;
}

std::string text(const Json::Value& object, const char* name, const std::string& fallback = "") {
    return json::has(object, name) ? json::toString(json::get(object, name)) : fallback;
}

// Splits "rrggbbaa" into four channels from 0 to 1, two hex digits each: "ff8000ff" gives 1,
// 0.502, 0 and 1. Without a colour the result is opaque white, and a length other than eight is a
// fault.
std::array<float, 4> color(const Json::Value& object) {
    std::string hex = text(object, "color", "ffffffff");
    if (hex.size() != 8) throw SkeletonFault("no colour: " + hex);
    std::array<float, 4> channels;
    for (int i = 0; i < 4; ++i)
        channels[i] = std::strtol(hex.substr(i * 2, 2).c_str(), nullptr, 16) / 255.0f;
    return channels;
}

// Reads a list and multiplies each item by the scale; callers pass 1 for lists that hold no
// lengths or that mix them with other values. The check comes after the multiplication, so a
// product that overflows is refused as well.
std::vector<float> numbers(const Json::Value& object, const char* name, float scale) {
    std::vector<float> values;
    for (const Json::Value& item : json::toArray(json::get(object, name)))
        values.push_back(static_cast<float>(json::toDouble(item)) * scale);
    if (!std::all_of(values.begin(), values.end(), [](float value) { return std::isfinite(value); }))
        throw SkeletonFault(std::string("no numbers: ") + name);
    return values;
}

/// The members of an object, or nothing for anything else.
std::vector<std::pair<std::string, const Json::Value*>> members(const Json::Value& object) {
    std::vector<std::pair<std::string, const Json::Value*>> all;
    if (!object.isObject()) return all;
    // JsonCpp hands out the names in sorted order, not in that of the file, so lists filled from
    // here, such as events and animations, are ordered by name. The pointers lead into the tree
    // and hold only while it lives unchanged.
    for (const std::string& name : object.getMemberNames())
        all.emplace_back(name, &object[name]);
    return all;
}

// Searches from the front, so of two entries with one name the first is found. A name that is
// missing is a fault and never an index of -1, which lets callers use the result unchecked.
template <class List>
int indexOf(const List& list, const std::string& name, const char* what) {
    for (size_t i = 0; i < list.size(); ++i)
        if (list[i].name == name) return static_cast<int>(i);
    throw SkeletonFault(std::string("no such ") + what + ": " + name);
}

// "stepped" and a list of four numbers are the two forms with a meaning of their own. A list of
// any other length gives a default Curve instead of a fault.
Curve curveOf(const Json::Value& key) {
    const Json::Value& curve = json::get(key, "curve");
    if (curve.isString() && curve.asString() == "stepped") return {Curve::Kind::Stepped};
    auto points = numbers(key, "curve", 1);
    if (points.size() != 4) return {};
    return {Curve::Kind::Bezier, points[0], points[1], points[2], points[3]};
}

// Holds the half-built skeleton while one tree is read. It keeps a reference to the atlas, which
// must outlive it, and its own copy of the scale.
class Reader {
public:
    explicit Reader(SkeletonReader& reader) : mAtlas(reader.atlas), mScale(reader.scale) {}

    std::unique_ptr<SkeletonData> read(const Json::Value& root) {
        const Json::Value& head = json::get(root, "skeleton");
        mData->hash = text(head, "hash");
        mData->width = number(head, "width");
        mData->height = number(head, "height");
        // A bone finds its parent among those already read, and everything below finds its bones
        // by name or checks indexes against their number, so this loop comes first.
        for (const Json::Value& item : json::toArray(json::get(root, "bones")))
            readBone(item);
        for (const Json::Value& item : json::toArray(json::get(root, "ik"))) {
            // The braces evaluate from left to right. The list of bones starts empty and is filled
            // below, where an unknown name ends the reading just as an unknown target does.
            IkData ik{text(item, "name"), {}, bone(text(item, "target")), number(item, "mix", 1), bend(item)};
            for (const Json::Value& name : json::toArray(json::get(item, "bones")))
                ik.bones.push_back(bone(json::toString(name)));
            mData->ikConstraints.push_back(std::move(ik));
        }
        for (const Json::Value& item : json::toArray(json::get(root, "slots"))) {
            mData->slots.push_back({text(item, "name"), bone(text(item, "bone")), color(item),
                                    text(item, "attachment"), flag(item, "additive", false)});
        }
        readSkins(json::get(root, "skins"));
        for (auto [name, item] : members(json::get(root, "events")))
            mData->events.push_back(
                {name, json::getInt(*item, "int"), number(*item, "float"), text(*item, "string")});
        for (auto [name, item] : members(json::get(root, "animations")))
            readAnimation(name, *item);
        // A member isn't moved out by a plain return, hence the std::move. It leaves the Reader
        // without data, so one Reader can read one tree.
        return std::move(mData);
    }

private:
    int bone(const std::string& name) const { return indexOf(mData->bones, name, "bone"); }
    int slot(const std::string& name) const { return indexOf(mData->slots, name, "slot"); }
    // Turns the flag into the sign that constraints and their keys hold: 1 for a positive bend,
    // which is also the default, and -1 otherwise.
    static int bend(const Json::Value& item) { return flag(item, "bendPositive", true) ? 1 : -1; }

    void readBone(const Json::Value& item) {
        BoneData data;
        data.name = text(item, "name");
        std::string parent = text(item, "parent");
        // The bone itself is appended at the end of this method, so the parent has a smaller index
        // than its child, and a child listed before its parent is a fault. A root gets -1.
        data.parent = parent.empty() ? -1 : bone(parent);
        data.length = number(item, "length") * mScale;
        data.x = number(item, "x") * mScale;
        data.y = number(item, "y") * mScale;
        data.scaleX = number(item, "scaleX", 1);
        data.scaleY = number(item, "scaleY", 1);
        data.rotation = number(item, "rotation");
        data.flipX = flag(item, "flipX", false);
        data.flipY = flag(item, "flipY", false);
        data.inheritScale = flag(item, "inheritScale", true);
        data.inheritRotation = flag(item, "inheritRotation", true);
        mData->bones.push_back(std::move(data));
    }

    void readSkins(const Json::Value& skins) {
        // The default skin has index 0 even if the file has none or names it later. The loop
        // therefore fills that entry instead of adding a second one.
        mData->skins.push_back({"default", {}});
        for (auto [name, slots] : members(skins)) {
            if (name != "default") mData->skins.push_back({name, {}});
            // The reference points into the vector of skins and would dangle if that grew. Nothing
            // is added to the skins until the next round takes a new reference.
            auto& entries = (name == "default" ? mData->skins.front() : mData->skins.back()).entries;
            for (auto [slotName, attachments] : members(*slots)) {
                for (auto [key, item] : members(*attachments)) {
                    auto attachment = readAttachment(key, *item);
                    // An attachment that came back null is skipped, and its slot name isn't looked
                    // up then.
                    if (attachment) entries.push_back({slot(slotName), key, std::move(attachment)});
                }
            }
        }
    }

    // Gives null for an attachment that the skin should do without: one of an unknown type, or one
    // that the atlas can't place. Contradictions inside a mesh throw instead. The name falls back
    // to the key in the skin, and the path to the name.
    std::shared_ptr<Attachment> readAttachment(const std::string& key, const Json::Value& item) {
        auto attachment = std::make_shared<Attachment>();
        attachment->name = text(item, "name", key);
        attachment->path = text(item, "path", attachment->name);
        attachment->color = color(item);
        attachment->width = number(item, "width", 32) * mScale;
        attachment->height = number(item, "height", 32) * mScale;
        std::string type = text(item, "type", "region");
        if (type == "region") {
            attachment->x = number(item, "x") * mScale;
            attachment->y = number(item, "y") * mScale;
            attachment->scaleX = number(item, "scaleX", 1);
            attachment->scaleY = number(item, "scaleY", 1);
            attachment->rotation = number(item, "rotation");
        } else if (type == "boundingbox") {
            attachment->kind = Attachment::Kind::Box;
            attachment->vertices = numbers(item, "vertices", mScale);
            // A bounding box has no picture, so it returns before the atlas is asked.
            return attachment;
        } else if (type == "mesh" || type == "skinnedmesh") {
            attachment->regionUVs = numbers(item, "uvs", 1);
            for (float corner : numbers(item, "triangles", 1))
                attachment->triangles.push_back(toIndex(corner));
            attachment->hullLength = json::getInt(item, "hull");
            attachment->kind = type == "mesh" ? Attachment::Kind::Mesh : Attachment::Kind::SkinnedMesh;
            if (type == "mesh")
                attachment->vertices = numbers(item, "vertices", mScale);
            else
                readInfluences(*attachment, numbers(item, "vertices", 1));
            if (!attachment->isSoundMesh())
                throw SkeletonFault("a mesh that doesn't fit its picture: " + key);
        } else {
            return nullptr;
        }
        return mAtlas.place(*attachment) ? attachment : nullptr;
    }

    // JSON numbers arrive as floats, and the range test keeps the cast defined. Fractions are cut
    // off, so 2.9 becomes 2; a negative value, NaN or anything from 1e6 up becomes -1.
    static int toIndex(float value) { return value >= 0 && value < 1e6f ? static_cast<int>(value) : -1; }

    // Takes apart a flat list in which each vertex is a count followed by that many groups of
    // bone, x, y and weight. With a scale of 0.5, the list 2, 0, 10, 20, 0.75, 3, -5, 0, 0.25 adds
    // 2, 0, 3 to the bones and 5, 10, 0.75, -2.5, 0, 0.25 to the weights.
    void readInfluences(Attachment& attachment, const std::vector<float>& flat) {
        for (size_t i = 0; i < flat.size();) {
            int count = toIndex(flat[i++]);
            // Dividing what is left by four avoids a product that could overflow, and proves that
            // the inner loop stays inside the list. In the example (9 - 1) / 4 = 2 groups are left
            // for a count of 2.
            if (count < 0 || (flat.size() - i) / 4 < static_cast<size_t>(count))
                throw SkeletonFault("a vertex of too many bones");
            attachment.bones.push_back(count);
            for (; count > 0; --count, i += 4) {
                int index = toIndex(flat[i]);
                if (index < 0 || index >= static_cast<int>(mData->bones.size()))
                    throw SkeletonFault("no such bone");
                attachment.bones.push_back(index);
                attachment.weights.insert(attachment.weights.end(),
                                          {flat[i + 1] * mScale, flat[i + 2] * mScale, flat[i + 3]});
            }
        }
    }

    /// A timeline without keys changes nothing and is left out.
    template <class Line, class ReadValue>
    void readKeys(SkeletonAnimation& animation, Line line, const Json::Value& keys, ReadValue readValue) {
        for (const Json::Value& key : json::toArray(keys))
            line.keys.push_back({number(key, "time"), curveOf(key), readValue(key)});
        if (line.keys.empty()) return;
        // The last key's time counts as the end of its line, so keys have to stand in order of
        // time. Lines that end at 0.8 and 1.2 give the animation a duration of 1.2.
        animation.duration = std::max(animation.duration, line.keys.back().time);
        animation.timelines.emplace_back(std::move(line));
    }

    void readAnimation(const std::string& name, const Json::Value& item) {
        SkeletonAnimation animation{name, 0, {}};
        for (auto [slotName, lines] : members(json::get(item, "slots"))) {
            // Looked up once per slot, before its lines: an animation that names an unknown slot
            // is a fault even if the slot has no keys.
            int target = slot(slotName);
            readKeys(animation, Timeline<AttachmentKey>{target, {}}, json::get(*lines, "attachment"),
                     [](const Json::Value& key) { return AttachmentKey{text(key, "name")}; });
            readKeys(animation, Timeline<ColorKey>{target, {}}, json::get(*lines, "color"),
                     [](const Json::Value& key) {
                         auto [r, g, b, a] = color(key);
                         return ColorKey{r, g, b, a};
                     });
        }
        for (auto [boneName, lines] : members(json::get(item, "bones"))) {
            int target = bone(boneName);
            readKeys(animation, Timeline<ScaleKey>{target, {}}, json::get(*lines, "scale"),
                     [](const Json::Value& key) {
                         return ScaleKey{number(key, "x", 1), number(key, "y", 1)};
                     });
            readKeys(animation, Timeline<TurnKey>{target, {}}, json::get(*lines, "rotate"),
                     [](const Json::Value& key) { return TurnKey{number(key, "angle")}; });
            readKeys(animation, Timeline<MoveKey>{target, {}}, json::get(*lines, "translate"),
                     [this](const Json::Value& key) {
                         return MoveKey{number(key, "x") * mScale, number(key, "y") * mScale};
                     });
            readKeys(animation, Timeline<FlipXKey>{target, {}}, json::get(*lines, "flipX"),
                     [](const Json::Value& key) { return FlipXKey{flag(key, "x", false)}; });
            readKeys(animation, Timeline<FlipYKey>{target, {}}, json::get(*lines, "flipY"),
                     [](const Json::Value& key) { return FlipYKey{flag(key, "y", false)}; });
        }
        for (auto [constraint, keys] : members(json::get(item, "ik"))) {
            readKeys(animation, Timeline<IkKey>{indexOf(mData->ikConstraints, constraint, "constraint"), {}},
                     *keys, [](const Json::Value& key) {
                         return IkKey{number(key, "mix", 1), bend(key)};
                     });
        }
        readDeforms(animation, json::get(item, "ffd"));
        readKeys(animation, Timeline<DrawOrderKey>(), json::get(item, "drawOrder"),
                 [this](const Json::Value& key) { return readOrder(json::get(key, "offsets")); });
        readKeys(animation, Timeline<EventKey>(), json::get(item, "events"), [this](const Json::Value& key) {
            int event = indexOf(mData->events, text(key, "name"), "event");
            // Works on a copy of the event's own values, and the key replaces only what it names.
            // If the event has int 3 and the key gives just a float of 0.5, the result keeps 3 and
            // takes 0.5.
            SkeletonEvent values = mData->events[event];
            if (json::has(key, "int")) values.intValue = json::getInt(key, "int");
            values.floatValue = number(key, "float", values.floatValue);
            values.stringValue = text(key, "string", values.stringValue);
            return EventKey{event, values};
        });
        mData->animations.push_back(std::move(animation));
    }

    void readDeforms(SkeletonAnimation& animation, const Json::Value& skins) {
        for (auto [skinName, slots] : members(skins)) {
            for (auto [slotName, attachments] : members(*slots)) {
                for (auto [name, keys] : members(*attachments)) {
                    DeformTimeline line;
                    line.skin = indexOf(mData->skins, skinName, "skin");
                    line.target = slot(slotName);
                    line.attachmentName = name;
                    line.attachment = mData->skins[line.skin].find(line.target, name);
                    // The line is moved into readKeys below while the lambda still needs the
                    // attachment, so the pointer is copied out first. It is null where the skin
                    // has no such attachment, and then the lengths go unchecked.
                    const Attachment* attachment = line.attachment;
                    readKeys(animation, std::move(line), *keys, [&](const Json::Value& key) {
                        DeformKey value{json::getInt(key, "offset"), numbers(key, "vertices", mScale)};
                        // The offsets must lie within the attachment's deformLength. With a length
                        // of 8, a start of 4 leaves room for four values but not for five. The sum
                        // is made in 64 bits, since a huge start could overflow an int; a key
                        // without offsets fits whatever its start.
                        bool fits =
                            !attachment || value.offsets.empty() ||
                            (value.start >= 0 && value.start + static_cast<int64_t>(value.offsets.size()) <=
                                                     attachment->deformLength());
                        if (!fits) throw SkeletonFault("a bend longer than its mesh: " + attachment->name);
                        return value;
                    });
                }
            }
        }
    }

    // Turns the named slots with their offsets into a complete order of all slots. A key without
    // offsets stays empty.
    DrawOrderKey readOrder(const Json::Value& offsets) const {
        std::vector<std::pair<int, int>> moves;
        for (const Json::Value& item : json::toArray(offsets))
            moves.emplace_back(slot(text(item, "slot")), json::getInt(item, "offset"));
        if (moves.empty()) return {};
        // The file may list the slots in any sequence; orderAfterMoves gets them by rising slot
        // index.
        std::sort(moves.begin(), moves.end());
        auto order = orderAfterMoves(static_cast<int>(mData->slots.size()), moves);
        if (!order) throw SkeletonFault("an impossible drawing order");
        return {*order};
    }

    // Owned here until read hands it over, so a fault on the way frees the unfinished skeleton
    // together with the Reader.
    std::unique_ptr<SkeletonData> mData = std::make_unique<SkeletonData>();
    const Atlas& mAtlas;
    float mScale;
};

}  // namespace

// The tree lives here because the Reader works with pointers into it. On failure the reason is
// left in reader.error, and the result is null in both cases.
std::unique_ptr<SkeletonData> readSkeletonText(SkeletonReader& reader, const std::string& text) {
    Json::Value root;
    if (!json::parse(text, root)) {
        reader.error = "Broken skeleton: not a JSON object";
        return nullptr;
    }
    try {
        return Reader(reader).read(root);
    } catch (const SkeletonFault& fault) {
        reader.error = std::string("Broken skeleton: ") + fault.what();
        return nullptr;
    }
}
