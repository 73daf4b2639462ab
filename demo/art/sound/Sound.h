/// A sound that is being played, in two channels.
#pragma once

#include <string>
#include <vector>

namespace sound {

constexpr int RATE = 44100;

struct Sound {
    explicit Sound(double seconds) : left(static_cast<size_t>(seconds * RATE)), right(left.size()) {}

    /// What goes beyond the end comes in again at the start, so that music can loop without a seam.
    void add(size_t at, double sample, double pan = 0.5) {
        left[at % left.size()] += static_cast<float>(sample * (1 - pan));
        right[at % right.size()] += static_cast<float>(sample * pan);
    }

    std::vector<float> left, right;
};

/// As Ogg Vorbis, its loudest sample brought to `peak`.
bool save(const std::string& path, Sound sound, float peak);

}  // namespace sound
