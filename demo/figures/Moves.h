/// How figures move, in words. Read from moves.txt, which explains its language.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/anim/SkeletonData.h"

namespace figures {

class Moves {
public:
    explicit Moves(const std::string& path);

    /// Gives the skeleton every movement of a way to fight, and those that all ways share.
    void addTo(engine::SkeletonData& data, const std::string& stance, double pace) const;

private:
    using Pose = std::map<std::string, float>;  // by channel
    struct Key {
        float time = 0;
        std::string ease;
        Pose pose;
        std::vector<std::string> signs;  // "!event", "face:shout", "+light"
    };
    struct Move {
        std::vector<std::string> names;
        bool loops = false;
        std::vector<Key> keys;
    };
    struct Stance {
        std::map<std::string, Pose> poses;
        std::vector<Move> moves;
    };

    engine::SkeletonAnimation animate(const engine::SkeletonData& data, const Move& move, double pace) const;

    std::map<std::string, Stance> mStances;
};

/// Lets everything that hangs loose follow the movements by its weight.
void addSway(engine::SkeletonData& data, const std::map<std::string, double>& swayByBone);

}  // namespace figures
