/// One movement of a skeleton: keys over time for its bones, pictures, constraints and events.
#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

namespace engine {

struct Attachment;

/// How a value runs from its key to the next one.
struct Curve {
    enum class Kind : uint8_t { Linear, Stepped, Bezier };

    Kind kind = Kind::Linear;
    float cx1 = 0, cy1 = 0, cx2 = 1, cy2 = 1;  ///< the control points between (0, 0) and (1, 1)

    /// How much of the way is done when this much of the time is gone, both from 0 to 1.
    float at(float progress) const;
};

/// An event of the figure's maker: "this is when the sword hits". Values left open come from its data.
struct SkeletonEvent {
    std::string name;
    int intValue = 0;
    float floatValue = 0;
    std::string stringValue;
};

// What a key can hold. Bone values are relative to how the bone stands at rest.
struct TurnKey {
    float angle;  ///< degrees, counter-clockwise
};
struct MoveKey {
    float x, y;
};
struct ScaleKey {
    float x, y;
};
struct FlipXKey {
    bool flipped;
};
struct FlipYKey {
    bool flipped;
};
struct ColorKey {
    float r, g, b, a;
};
struct AttachmentKey {
    std::string name;  ///< "" shows nothing
};
struct IkKey {
    float mix;
    int bendDirection;
};
/// Offsets to some of a mesh's coordinates, x and y in turn; the others stay where they are.
struct DeformKey {
    int start;
    std::vector<float> offsets;
};
struct DrawOrderKey {
    std::vector<int> slots;  ///< from back to front; none = the order at rest
};
struct EventKey {
    int event;  ///< which of the skeleton's events
    SkeletonEvent values;
};

template <class Value>
struct Timeline {
    struct Key {
        float time = 0;
        Curve curve;
        Value value{};
    };

    int target = 0;  ///< the bone, slot or constraint, as the value's kind has it
    std::vector<Key> keys;
};

/// Only for the one picture that it bends: other pictures of the slot are left alone.
struct DeformTimeline : Timeline<DeformKey> {
    int skin = 0;
    std::string attachmentName;
    const Attachment* attachment = nullptr;
};

using AnyTimeline = std::variant<Timeline<AttachmentKey>, Timeline<ColorKey>, Timeline<ScaleKey>,
                                 Timeline<TurnKey>, Timeline<MoveKey>, Timeline<FlipXKey>, Timeline<FlipYKey>,
                                 Timeline<IkKey>, DeformTimeline, Timeline<DrawOrderKey>, Timeline<EventKey>>;

struct SkeletonAnimation {
    std::string name;
    float duration = 0;
    std::vector<AnyTimeline> timelines;  ///< a later one wins over an earlier one
};

}  // namespace engine
