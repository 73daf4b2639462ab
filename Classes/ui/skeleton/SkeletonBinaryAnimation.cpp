// The movements of a skeleton file.
#include <algorithm>

#include "ui/skeleton/SkeletonBinary.h"
#include "ui/skeleton/SkeletonFault.h"

using namespace engine;

SkeletonAnimation SkeletonBinary::ReadAnimation(const std::string& name) {
    SkeletonAnimation animation;
    animation.name = name;
    ReadSlotTimelines(animation);
    ReadBoneTimelines(animation);
    ReadIkTimelines(animation);
    ReadDeformTimelines(animation);
    ReadDrawOrder(animation);
    ReadKeys(animation, Timeline<EventKey>(), false, [this] { return ReadEventKey(); });
    for (const AnyTimeline& any : animation.timelines) {
        std::visit(
            [&](const auto& line) {
                animation.duration = std::max(animation.duration, line.keys.back().time);
            },
            any);
    }
    return animation;
}

/// A timeline without keys changes nothing and is left out.
template <class Line, class ReadValue>
void SkeletonBinary::ReadKeys(SkeletonAnimation& animation, Line line, bool curved, ReadValue readValue) {
    for (int left = ReadCount(5); left > 0; --left) {
        auto& key = line.keys.emplace_back();
        key.time = ReadNumber();
        key.value = readValue();
        if (curved && left > 1) key.curve = ReadCurve(mStream);
    }
    if (!line.keys.empty()) animation.timelines.emplace_back(std::move(line));
}

void SkeletonBinary::ReadSlotTimelines(SkeletonAnimation& animation) {
    for (int slots = ReadCount(2); slots > 0; --slots) {
        int slot = ReadIndex(mData->slots.size(), "slot");
        for (int left = ReadCount(2); left > 0; --left) {
            switch (mStream.readByte()) {
                case 3:
                    ReadKeys(animation, Timeline<AttachmentKey>{slot, {}}, false,
                             [this] { return AttachmentKey{ReadString(mStream)}; });
                    break;
                case 4:
                    ReadKeys(animation, Timeline<ColorKey>{slot, {}}, true, [this] {
                        auto [r, g, b, a] = ReadColor();
                        return ColorKey{r, g, b, a};
                    });
                    break;
                default:
                    ReadCount();
            }
        }
    }
}

void SkeletonBinary::ReadBoneTimelines(SkeletonAnimation& animation) {
    for (int bones = ReadCount(2); bones > 0; --bones) {
        int bone = ReadIndex(mData->bones.size(), "bone");
        for (int left = ReadCount(2); left > 0; --left) {
            switch (mStream.readByte()) {
                case 0:
                    ReadKeys(animation, Timeline<ScaleKey>{bone, {}}, true, [this] {
                        float x = ReadNumber();
                        return ScaleKey{x, ReadNumber()};
                    });
                    break;
                case 1:
                    ReadKeys(animation, Timeline<TurnKey>{bone, {}}, true,
                             [this] { return TurnKey{ReadNumber()}; });
                    break;
                case 2:
                    ReadKeys(animation, Timeline<MoveKey>{bone, {}}, true, [this] {
                        float x = ReadNumber() * mScale;
                        return MoveKey{x, ReadNumber() * mScale};
                    });
                    break;
                case 5:
                    ReadKeys(animation, Timeline<FlipXKey>{bone, {}}, false,
                             [this] { return FlipXKey{ReadBoolean(mStream)}; });
                    break;
                case 6:
                    ReadKeys(animation, Timeline<FlipYKey>{bone, {}}, false,
                             [this] { return FlipYKey{ReadBoolean(mStream)}; });
                    break;
                default:
                    ReadCount();
            }
        }
    }
}

void SkeletonBinary::ReadIkTimelines(SkeletonAnimation& animation) {
    for (int left = ReadCount(2); left > 0; --left) {
        int constraint = ReadIndex(mData->ikConstraints.size(), "constraint");
        ReadKeys(animation, Timeline<IkKey>{constraint, {}}, true, [this] {
            float mix = ReadNumber();
            return IkKey{mix, ReadSByte(mStream)};
        });
    }
}

void SkeletonBinary::ReadDeformTimelines(SkeletonAnimation& animation) {
    for (int skins = ReadCount(2); skins > 0; --skins) {
        int skin = ReadIndex(mData->skins.size(), "skin");
        for (int slots = ReadCount(2); slots > 0; --slots) {
            int slot = ReadIndex(mData->slots.size(), "slot");
            for (int left = ReadCount(2); left > 0; --left) {
                DeformTimeline line;
                line.target = slot;
                line.skin = skin;
                line.attachmentName = ReadString(mStream);
                line.attachment = mData->skins[skin].find(slot, line.attachmentName);
                ReadKeys(animation, line, true, [&] { return ReadDeformKey(line.attachment); });
            }
        }
    }
}

DeformKey SkeletonBinary::ReadDeformKey(const Attachment* attachment) {
    DeformKey key{};
    int count = ReadCount();
    if (count == 0) return key;
    key.start = ReadInt(mStream, true);
    if (count > mStream.getBytesLeft() / 4) throw SkeletonFault("more items than bytes");
    // What belongs to a picture that the atlas lacks is read over.
    if (attachment && (key.start < 0 || int64_t{key.start} + count > attachment->deformLength())) {
        throw SkeletonFault("a bend longer than its mesh");
    }
    key.offsets.resize(count);
    for (float& offset : key.offsets)
        offset = ReadNumber() * mScale;
    return key;
}

void SkeletonBinary::ReadDrawOrder(SkeletonAnimation& animation) {
    Timeline<DrawOrderKey> line;
    for (int left = ReadCount(5); left > 0; --left) {
        auto& key = line.keys.emplace_back();
        key.value.slots = ReadOrder();
        key.time = ReadNumber();
    }
    if (!line.keys.empty()) animation.timelines.emplace_back(std::move(line));
}

std::vector<int> SkeletonBinary::ReadOrder() {
    int slotCount = static_cast<int>(mData->slots.size());
    std::vector<std::pair<int, int>> moves(ReadCount(2));
    if (moves.empty()) return {};
    // A few bytes name an order of all slots: without a limit a small file could fill the memory.
    mOrderedSlots += slotCount;
    if (mOrderedSlots > 10'000'000) throw SkeletonFault("too many drawing orders");
    for (auto& [slot, places] : moves) {
        slot = ReadIndex(slotCount, "slot");
        places = ReadInt(mStream, true);
    }
    auto order = orderAfterMoves(slotCount, moves);
    if (!order) throw SkeletonFault("an impossible drawing order");
    return *order;
}

EventKey SkeletonBinary::ReadEventKey() {
    int event = ReadIndex(mData->events.size(), "event");
    SkeletonEvent values = mData->events[event];
    values.intValue = ReadInt(mStream, false);
    values.floatValue = ReadNumber();
    if (ReadBoolean(mStream)) values.stringValue = ReadString(mStream);
    return {event, values};
}
