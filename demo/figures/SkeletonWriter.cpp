/*
 * Turns a skeleton into the bytes of a binary skeleton file. One pass appends bones, constraints,
 * slots, skins, events and animations to a single string, and small helpers encode the numbers and
 * texts. The format has no field names or section marks, so a reader finds its way by order and
 * counts alone; each change here needs the same change on the reading side. Bones, slots, skins
 * and events are referred to by their index in the skeleton's lists. A file for the maker carries
 * some extras that are left out otherwise.
 */
#include "demo/figures/SkeletonWriter.h"

#include <bit>
#include <cmath>
#include <map>

using namespace engine;

namespace figures {

namespace {

// Good for one call of write, which moves the collected bytes out. It keeps a reference to the
// skeleton, which must live as long as the writer.
class Writer {
public:
    Writer(const SkeletonData& data, bool forMaker) : mData(data), mForMaker(forMaker) {}

    std::string write() {
        text(mData.hash);
        text(mData.version);
        number(mData.width);
        number(mData.height);
        flag(mForMaker);
        if (mForMaker) text("images/");

        count(mData.bones.size());
        for (const BoneData& bone : mData.bones) {
            text(bone.name);
            // Shifted by one because count has no sign: a parent of -1 becomes 0, and bone 0
            // becomes 1.
            count(bone.parent + 1);
            for (float value : {bone.x, bone.y, bone.scaleX, bone.scaleY, bone.rotation, bone.length})
                number(value);
            for (bool on : {bone.flipX, bone.flipY, bone.inheritScale, bone.inheritRotation})
                flag(on);
            if (mForMaker) color({0.6f, 0.6f, 0.6f, 1});
        }
        count(mData.ikConstraints.size());
        for (const IkData& ik : mData.ikConstraints) {
            text(ik.name);
            count(ik.bones.size());
            for (int bone : ik.bones)
                count(bone);
            count(ik.target);
            number(ik.mix);
            // A direction of -1 goes out as 0xFF, to be read as a signed byte.
            byte(ik.bendDirection);
        }
        count(mData.slots.size());
        for (const SlotData& slot : mData.slots) {
            text(slot.name);
            count(slot.bone);
            color(slot.color);
            text(slot.attachment);
            count(slot.additive);
        }
        // The first skin is the default one and has no name in the file, so the skeleton needs at
        // least one skin. The count that follows is for the others.
        skin(mData.skins.front());
        count(mData.skins.size() - 1);
        for (size_t i = 1; i < mData.skins.size(); ++i) {
            text(mData.skins[i].name);
            skin(mData.skins[i]);
        }
        count(mData.events.size());
        for (const SkeletonEvent& event : mData.events) {
            text(event.name);
            signedCount(event.intValue);
            number(event.floatValue);
            text(event.stringValue);
        }
        count(mData.animations.size());
        for (const SkeletonAnimation& item : mData.animations) {
            text(item.name);
            animation(item);
        }
        return std::move(mBytes);
    }

private:
    void byte(int value) { mBytes += static_cast<char>(value); }
    void flag(bool on) { byte(on); }
    void number(float value) {
        // Four bytes with the highest first, whatever the machine's own order: 1.0 becomes 3F 80
        // 00 00.
        auto bits = std::bit_cast<uint32_t>(value);
        for (int shift = 24; shift >= 0; shift -= 8)
            byte(bits >> shift & 0xFF);
    }
    // Seven bits to a byte, the lowest first, with the high bit set while more follow: 300 becomes
    // AC 02. A negative int arrives here as a large unsigned number and takes five bytes.
    void count(uint32_t value) {
        for (; value > 0x7F; value >>= 7)
            byte((value & 0x7F) | 0x80);
        byte(value);
    }
    // Folds the sign into the lowest bit, so that small negative values stay short: 3 becomes 6
    // and -3 becomes 5.
    void signedCount(int value) { count(static_cast<uint32_t>(value) << 1 ^ (value < 0 ? ~0u : 0)); }
    void text(const std::string& value) {
        // The length counts UTF-8 characters, not bytes, so bytes of the form 10xxxxxx are passed
        // over.
        uint32_t characters = 0;
        for (char c : value)
            characters += (c & 0xC0) != 0x80;
        // One more than the length, with 0 for an empty text: "ab" is 3 and then its two bytes.
        count(value.empty() ? 0 : characters + 1);
        mBytes += value;
    }
    void color(const std::array<float, 4>& value) {
        // Channels must lie between 0 and 1, as only the low eight bits are kept: 0.6 becomes 153,
        // but 1.1 would wrap round to 25.
        for (float channel : value)
            byte(static_cast<int>(std::lround(channel * 255)));
    }
    void numbers(const std::vector<float>& values) {
        count(values.size());
        for (float value : values)
            number(value);
    }

    void skin(const SkeletonSkin& skin) {
        // The file wants the entries slot by slot. The map sorts the slots, and the entries of one
        // slot keep their order.
        std::map<int, std::vector<const SkeletonSkin::Entry*>> bySlot;
        for (const SkeletonSkin::Entry& entry : skin.entries)
            bySlot[entry.slot].push_back(&entry);
        count(bySlot.size());
        for (const auto& [slot, entries] : bySlot) {
            count(slot);
            count(entries.size());
            for (const SkeletonSkin::Entry* entry : entries) {
                text(entry->name);
                attachment(*entry->attachment, entry->name);
            }
        }
    }

    void attachment(const Attachment& item, const std::string& key) {
        // An empty text stands for the usual case: the name equals the key and, further down, the
        // path equals the name.
        text(item.name == key ? "" : item.name);
        // The enum's value is the type number in the file, so the order of its members is part of
        // the format.
        byte(static_cast<int>(item.kind));
        if (item.kind == Attachment::Kind::Box) return numbers(item.vertices);
        text(item.path == item.name ? "" : item.path);
        if (item.kind == Attachment::Kind::Region) {
            for (float value :
                 {item.x, item.y, item.scaleX, item.scaleY, item.rotation, item.width, item.height}) {
                number(value);
            }
            return color(item.color);
        }
        numbers(item.regionUVs);
        count(item.triangles.size());
        // Two bytes with the high one first, so corner 300 becomes 01 2C and 65535 is the highest
        // that fits.
        for (int corner : item.triangles)
            byte(corner >> 8), byte(corner & 0xFF);
        if (item.kind == Attachment::Kind::Mesh) {
            numbers(item.vertices);
        } else {
            // Weaves bones and weights into one list of floats, corner by corner: the number of
            // bones, then index, x, y and weight for each. Bones {2, 4, 5} with six weights give
            // nine numbers: 2, 4, x, y, weight, 5, x, y, weight.
            std::vector<float> flat;
            auto weight = item.weights.begin();
            for (size_t i = 0; i < item.bones.size();) {
                int influences = item.bones[i++];
                flat.push_back(influences);
                while (influences-- > 0) {
                    flat.push_back(item.bones[i++]);
                    flat.insert(flat.end(), weight, weight + 3);
                    weight += 3;
                }
            }
            numbers(flat);
        }
        color(item.color);
        // A skinned mesh stores its rim in coordinates, two per corner, and the file takes
        // corners: 36 goes out as 18.
        count(item.kind == Attachment::Kind::Mesh ? item.hullLength : item.hullLength / 2);
        if (!mForMaker) return;
        count(item.edges.size());
        for (int corner : item.edges)
            count(corner);
        number(item.width);
        number(item.height);
    }

    void curve(const Curve& curve) {
        byte(static_cast<int>(curve.kind));
        // Other kinds are told by their number alone; a Bézier curve adds its two control points.
        if (curve.kind != Curve::Kind::Bezier) return;
        for (float value : {curve.cx1, curve.cy1, curve.cx2, curve.cy2})
            number(value);
    }

    template <class Line, class WriteValue>
    void keys(const Line& line, bool curved, WriteValue writeValue) {
        count(line.keys.size());
        for (const auto& key : line.keys) {
            number(key.time);
            writeValue(key.value);
            // A curve describes the way to the next key, so the last key has none. Lines that
            // switch at once, such as attachments and flips, have none at all.
            if (curved && &key != &line.keys.back()) curve(key.curve);
        }
    }

    void line(const Timeline<AttachmentKey>& line) {
        // Each kind of line starts with its type number, 0 to 6, by which a reader knows what its
        // keys hold.
        byte(3);
        keys(line, false, [this](const AttachmentKey& key) { text(key.name); });
    }
    void line(const Timeline<ColorKey>& line) {
        byte(4);
        keys(line, true, [this](const ColorKey& key) { color({key.r, key.g, key.b, key.a}); });
    }
    void line(const Timeline<ScaleKey>& line) {
        byte(0);
        keys(line, true, [this](const ScaleKey& key) { number(key.x), number(key.y); });
    }
    void line(const Timeline<TurnKey>& line) {
        byte(1);
        keys(line, true, [this](const TurnKey& key) { number(key.angle); });
    }
    void line(const Timeline<MoveKey>& line) {
        byte(2);
        keys(line, true, [this](const MoveKey& key) { number(key.x), number(key.y); });
    }
    void line(const Timeline<FlipXKey>& line) {
        byte(5);
        keys(line, false, [this](const FlipXKey& key) { flag(key.flipped); });
    }
    void line(const Timeline<FlipYKey>& line) {
        byte(6);
        keys(line, false, [this](const FlipYKey& key) { flag(key.flipped); });
    }

    /// Writes all timelines of the given kinds, grouped by what they move.
    template <class... Kinds>
    void group(const SkeletonAnimation& animation) {
        // Gathers the lines by slot or bone index, since the file names each target once, followed
        // by all its lines.
        std::map<int, std::vector<const AnyTimeline*>> byTarget;
        for (const AnyTimeline& any : animation.timelines) {
            if ((std::holds_alternative<Kinds>(any) || ...)) {
                byTarget[std::visit([](const auto& line) { return line.target; }, any)].push_back(&any);
            }
        }
        count(byTarget.size());
        for (const auto& [target, lines] : byTarget) {
            count(target);
            count(lines.size());
            // Tries every kind on each line; the one that matches picks the overload that writes
            // it.
            for (const AnyTimeline* any : lines) {
                ((std::holds_alternative<Kinds>(*any) ? line(std::get<Kinds>(*any)) : void()), ...);
            }
        }
    }

    template <class Kind>
    std::vector<const Kind*> all(const SkeletonAnimation& animation) {
        // The pointers lead into the animation's own list and hold as long as that isn't changed.
        std::vector<const Kind*> found;
        for (const AnyTimeline& any : animation.timelines) {
            if (auto* line = std::get_if<Kind>(&any)) found.push_back(line);
        }
        return found;
    }

    void animation(const SkeletonAnimation& item) {
        // Slots come before bones, and both groups are written even when empty, as a count of 0.
        group<Timeline<AttachmentKey>, Timeline<ColorKey>>(item);
        group<Timeline<ScaleKey>, Timeline<TurnKey>, Timeline<MoveKey>, Timeline<FlipXKey>,
              Timeline<FlipYKey>>(item);

        auto constraints = all<Timeline<IkKey>>(item);
        count(constraints.size());
        for (const auto* line : constraints) {
            count(line->target);
            keys(*line, true, [this](const IkKey& key) { number(key.mix), byte(key.bendDirection); });
        }

        auto bends = all<DeformTimeline>(item);
        count(bends.size());  // a skin of its own for each: the reader doesn't mind
        for (const auto* line : bends) {
            count(line->skin);
            // One slot, and after its index one attachment.
            count(1);
            count(line->target);
            count(1);
            text(line->attachmentName);
            keys(*line, true, [this](const DeformKey& key) {
                count(key.offsets.size());
                // A key without offsets is the undeformed shape: just a 0, without a start.
                if (key.offsets.empty()) return;
                count(key.start);
                for (float offset : key.offsets)
                    number(offset);
            });
        }

        auto orders = all<Timeline<DrawOrderKey>>(item);
        // The file has room for one draw order line, so the first one is taken; the same goes for
        // the events below.
        count(orders.empty() ? 0 : orders.front()->keys.size());
        if (!orders.empty()) {
            // Here the time follows the content, while other keys begin with it.
            for (const auto& key : orders.front()->keys)
                order(key.value.slots), number(key.time);
        }

        auto events = all<Timeline<EventKey>>(item);
        count(events.empty() ? 0 : events.front()->keys.size());
        if (!events.empty()) {
            for (const auto& key : events.front()->keys) {
                number(key.time);
                count(key.value.event);
                signedCount(key.value.values.intValue);
                number(key.value.values.floatValue);
                // The text is written only where it differs from the event's own, so the event's
                // index must be valid.
                bool ownText = key.value.values.stringValue != mData.events[key.value.event].stringValue;
                flag(ownText);
                if (ownText) text(key.value.values.stringValue);
            }
        }
    }

    /// Names every slot with its way from its place at rest.
    void order(const std::vector<int>& slots) {
        // Turns the list around: slots tells which slot is drawn at each place, places tells where
        // each slot went. {2, 0, 1} becomes {1, 2, 0}, so slots 0 and 1 move by 1 and slot 2 by
        // -2. It must hold every index from 0 up exactly once. A negative way wraps as unsigned,
        // and adding it in 32 bits gives the place again. An empty list writes just a 0.
        std::vector<int> places(slots.size());
        for (size_t i = 0; i < slots.size(); ++i)
            places[slots[i]] = static_cast<int>(i);
        count(slots.size());
        for (size_t i = 0; i < slots.size(); ++i)
            count(i), count(places[i] - static_cast<int>(i));
    }

    const SkeletonData& mData;
    bool mForMaker;
    std::string mBytes;
};

}  // namespace

std::string writeSkeleton(const SkeletonData& data, bool forMaker) {
    return Writer(data, forMaker).write();
}

}  // namespace figures
