/// What armature files (".ExportJson") hold, and the cache that reads each of them once.
///
/// An armature is a set of bones, each with a picture, and movements that move them by keys. A file is JSON
/// and holds one armature:
///
///     {"armature": "AniReward", "size": [400, 300], "bones": [
///       {"bone": "light", "file": "Image/Effect/light.png", "blend": "add"},
///       {"bone": "chest", "files": ["Image/AniReward/shut.png", "Image/AniReward/open.png"]},
///       {"bone": "count", "on": "chest", "at": [0, -60]}],
///      "movements": [
///       {"movement": "open", "events": {"sound": 0.3, "coin": [0.4, 0.5]}, "keys": {
///         "chest": [{"t": 0, "scale": 0}, {"t": 0.3, "scale": 1, "ease": "out"}, {"t": 0.4, "picture": 1}],
///         "light": [{"t": 0.3, "opacity": 0}, {"t": 0.6, "opacity": 255}]}},
///       {"movement": "shine", "loop": true, "keys": {
///         "light": [{"t": 0, "rotation": 0}, {"t": 8, "rotation": 360}]}}]}
///
/// armature   its name; size: what it takes for anchors and fingers, its bones' [0, 0] in the middle
/// bone       its name; file or files: its pictures, standing on their middle; a bone without one is a place
///            for a text or whatever the game puts there. on: the bone that carries it. blend "add" for
///            light. Bones stand in the order in which they are drawn, from the back. The members of a key
///            say how the bone stands where no key moves it.
/// movement   its name; loop; events: the seconds at which a name is called out; seconds: how long it is,
///            else up to its last key or event; keys: by bone, in the order of their times
/// key        t (seconds), at [x, y], scale (number or [x, y]), rotation (clockwise degrees, or [x, y] to
///            turn the axes apart), opacity 0-255, tint "rrggbb", picture (its number, -1 for none), z. What a
///            key doesn't name stays as it was. ease bends the way to this key: see EaseCurve.h.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/scene/EaseCurve.h"

namespace engine {

class ArmatureData : public Ref {
public:
    struct Pose {
        Vec2 at;
        Vec2 scale{1, 1};
        Vec2 rotation;
        float opacity = 255;
        Rgb tint;
        int picture = 0;
        int z = 0;
    };

    struct Key {
        float time = 0;
        Pose pose;
        EaseCurve ease;
    };

    struct Bone {
        std::string name;
        std::vector<std::string> pictures;
        int carrier = -1;  ///< the number of the bone that carries it
        bool adds = false;
        Pose rest;
    };

    struct Event {
        float time;
        std::string name;
    };

    struct Movement {
        std::string name;
        float seconds = 0;
        bool loops = false;
        std::vector<Event> events;           ///< in the order of their times
        std::vector<std::vector<Key>> keys;  ///< by bone; none for a bone at rest
    };

    std::string name;
    Size size;
    std::vector<Bone> bones;
    std::vector<Movement> movements;
};

class ArmatureCache {
public:
    /// Reads the file, unless it is here already. Null, with a line in the log, when it is missing or broken.
    static ArmatureData* load(const std::string& path);
    /// Null for an armature whose file wasn't loaded.
    static ArmatureData* find(const std::string& name);
    /// Forgets the file. Armatures that were made from it keep what they need.
    static void remove(const std::string& path);
    static void removeAll();
};

}  // namespace engine
