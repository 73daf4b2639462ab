/*
 * Turns a line of text into samples and mixes them into a sound. The first word picks the voice;
 * the others go into a Words, from which the players take what they know, and whatever is left
 * over is an error. The generators add to the samples that are there, so lines can overlap, but an
 * echo takes in just what was played before it, which makes the order of lines matter. All noise
 * comes from one shared seed that is set anew for each line.
 */
#include "Voices.h"

#include <cmath>
#include <cstdint>
#include <map>
#include <numeric>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace sound {
namespace {

constexpr double TURN = 6.283185307179586;
// Outside the -20 to 20 that Words::notes lets through as numbers, so no real note can be mistaken
// for it.
constexpr int HOLD = -99;

uint32_t gSeed;

// Steps the shared seed, which wraps at 32 bits, and gives -1 up to just below 1. The lowest 8
// bits are dropped because they repeat soonest in such a generator. Seed 1 gives about -0.527.
double noise() {
    gSeed = gSeed * 1664525u + 1013904223u;
    return static_cast<double>(gSeed >> 8) / 8388608.0 - 1;
}

/// A plucked string: a burst of noise that runs in a circle and gets softer at each turn.
void pluck(Sound& sound, double second, double pitch, double loudness, double ring = 2.4, double pan = 0.5) {
    // One turn of the string is one period: 112 samples at a pitch of 392. The pitch must not
    // exceed RATE, or the string would be empty and the remainder below would divide by zero.
    std::vector<double> string(static_cast<size_t>(RATE / pitch));
    double before = 0;
    for (double& s : string)
        s = before = before * 0.45 + noise() * 0.55;  // a soft finger, no nail
    // The averaging in the loop can't smooth away a constant offset, so it is taken out before the
    // start.
    double mean = std::accumulate(string.begin(), string.end(), 0.0) / static_cast<double>(string.size());
    for (double& s : string)
        s -= mean;
    // Each sample is multiplied by this once a turn, and there are `pitch` turns a second, so
    // after `ring` seconds a thousandth is left. For 2.4 seconds at 392 that is 941 turns at about
    // 0.9927.
    double keep = std::pow(0.001, 1 / (ring * pitch));
    auto start = static_cast<size_t>(second * RATE), count = static_cast<size_t>(ring * 1.3 * RATE);
    for (size_t i = 0, at = 0; i < count; ++i) {
        size_t next = (at + 1) % string.size();
        // Rises over 260 samples, about 6 ms, and falls evenly to zero at the end, so that neither
        // end clicks.
        double fade = std::min(1.0, static_cast<double>(i) / 260) *
                      (1 - static_cast<double>(i) / static_cast<double>(count));
        sound.add(start + i, string[at] * loudness * fade, pan);
        // Mixing each sample with its neighbour takes more from high tones than from low ones, so
        // the string gets duller as it fades.
        string[at] = (string[at] * 0.55 + string[next] * 0.45) * keep;
        at = next;
    }
}

/// A bamboo flute that swells, trembles a little and breathes.
void blow(Sound& sound, double second, double length, double pitch, double loudness) {
    auto start = static_cast<size_t>(second * RATE), count = static_cast<size_t>((length + 0.25) * RATE);
    double phase = 0;
    for (size_t i = 0; i < count; ++i) {
        double t = static_cast<double>(i) / RATE;
        // The phase is summed up, in turns, because the pitch wavers: 0.5 % either way, 5.2 times
        // a second, reaching its full width after half a second.
        phase += pitch * (1 + 0.005 * std::sin(TURN * 5.2 * t) * std::min(1.0, t * 2)) / RATE;
        // Full after 0.09 seconds; the fall takes the 0.25 seconds that are added to the length.
        double level = std::min(1.0, t / 0.09) * std::min(1.0, (length + 0.25 - t) / 0.25);
        double tone =
            std::sin(TURN * phase) + 0.28 * std::sin(TURN * 2 * phase) + 0.1 * std::sin(TURN * 3 * phase);
        sound.add(start + i, (tone + noise() * 0.03) * level * loudness, 0.42);
    }
}

// Takes no length: a bell sounds for 0.9 seconds. Its upper tone, at 2.76 times the pitch, is no
// whole multiple and dies away faster.
void bell(Sound& sound, double second, double pitch, double loudness) {
    auto start = static_cast<size_t>(second * RATE);
    for (size_t i = 0; i < RATE * 9 / 10; ++i) {
        double t = static_cast<double>(i) / RATE;
        double tone = std::sin(TURN * pitch * t) * std::exp(-t * 5) +
                      0.4 * std::sin(TURN * pitch * 2.76 * t) * std::exp(-t * 9);
        sound.add(start + i, tone * loudness);
    }
}

/// The five notes of the scale by number, 1 to 5; 6 is the 1 an octave higher, 0 the 5 below.
double note(int step, double base) {
    const double scale[] = {1, 9.0 / 8, 5.0 / 4, 3.0 / 2, 5.0 / 3};
    // The 50 keeps the division and the remainder from going negative, where C++ rounds towards
    // zero. Step 0 gives 49 / 5 - 10 = -1 and 49 % 5 = 4: 5/3 of the base, an octave down.
    int octave = (step - 1 + 50) / 5 - 10;
    return base * scale[(step - 1 + 50) % 5] * std::pow(2.0, octave);
}

/// An echo from the far side of a hall.
void echo(Sound& sound, double amount) {
    // The taps read from this copy; otherwise each would echo the taps before it as well.
    Sound dry = sound;
    size_t n = dry.left.size();
    for (int tap = 1; tap <= 5; ++tap) {
        // The square makes the distances uneven: the first tap comes after about 0.085 seconds,
        // the fifth after 0.47. Each tap swaps the sides and wraps round the end, as Sound::add
        // does.
        auto delay = static_cast<size_t>(tap * 0.083 * RATE + tap * tap * 97);
        auto level = static_cast<float>(amount * std::pow(0.66, tap));
        for (size_t i = 0; i < n; ++i) {
            sound.left[(i + delay) % n] += dry.right[i] * level;
            sound.right[(i + delay) % n] += dry.left[i] * level;
        }
    }
}

/// Adds what a function of the time gives.
template <class Wave>
void trace(Sound& sound, double second, double length, Wave wave) {
    // Calls the wave once per sample and in order of time, so a wave may carry a phase or a filter
    // from call to call, as drum and swish do.
    for (size_t i = 0; i < static_cast<size_t>(length * RATE); ++i)
        sound.add(static_cast<size_t>(second * RATE) + i, wave(static_cast<double>(i) / RATE));
}

void knock(Sound& sound, double second, double length, double pitch, double loudness) {
    trace(sound, second, length, [&](double t) {
        double tone = std::sin(TURN * pitch * t) + 0.5 * std::sin(TURN * pitch * 2.01 * t);
        return (tone + noise() * 0.25 * std::exp(-t * 300)) * std::exp(-t * 6.6 / length) * loudness;
    });
}

/// A skin whose pitch falls as it slackens.
void drum(Sound& sound, double second, double length, double pitch, double loudness) {
    double phase = 0;
    trace(sound, second, length, [&](double t) {
        // Starts at 2.5 times the pitch and drops quickly: 90 begins at 225 and is near 94 after
        // 0.1 seconds.
        phase += pitch * (1 + 1.5 * std::exp(-t * 35)) / RATE;
        double tone = std::sin(TURN * phase) + noise() * 0.6 * std::exp(-t * 60);
        return tone * std::exp(-t * 6 / length) * loudness;
    });
}

void swish(Sound& sound, double second, double length, double from, double to, double loudness) {
    double low = 0, band = 0;
    trace(sound, second, length, [&](double t) {
        // The colour moves by equal ratios: from 400 to 1600 it passes 800 halfway. The cap at 1,
        // reached near 7000 Hz, keeps the filter from running away.
        double step = std::min(1.0, TURN * from * std::pow(to / from, t / length) / RATE);
        low += step * band;
        band += step * (noise() - low - 0.6 * band);
        return band * std::pow(std::sin(TURN / 2 * t / length), 2) * loudness;
    });
}

/// A voice's words. Those that nobody asks for are mistakes.
class Words {
public:
    explicit Words(std::istream& line) {
        for (std::string word; line >> word;) {
            size_t sign = word.find('=');
            mValues[word.substr(0, sign)] = sign == std::string::npos ? "" : word.substr(sign + 1);
        }
    }

    // Like the other getters this removes the word, which is how expectNoMore can tell what nobody
    // asked for.
    bool has(const std::string& key) { return mValues.erase(key); }

    double number(const std::string& key, double fallback, double least = 0) {
        auto word = mValues.extract(key);
        double value = word ? std::stod(word.mapped()) : fallback;
        // Written as a negation so that a NaN, which std::stod accepts, is refused too.
        if (!(value >= least)) throw std::runtime_error(key + " is too small");
        return value;
    }

    std::vector<int> notes(const std::string& key, const std::string& fallback = "") {
        auto word = mValues.extract(key);
        std::istringstream list(word ? word.mapped() : fallback);
        std::vector<int> steps;
        for (std::string step; std::getline(list, step, ',');) {
            steps.push_back(step == "-" ? HOLD : std::stoi(step));
            if (step != "-" && std::abs(steps.back()) > 20) throw std::runtime_error("no note " + step);
        }
        return steps;
    }

    void expectNoMore() const {
        if (!mValues.empty()) throw std::runtime_error("no word " + mValues.begin()->first);
    }

private:
    std::map<std::string, std::string> mValues;
};

double pitchOf(Words& words, const std::string& key, double fallback) {
    return std::min(words.number(key, fallback, 20), 8000.0);
}

void playTune(Sound& sound, Words& words) {
    // Held to 2000 because note 20 is 13.3 times the base: about 26667, which still leaves pluck a
    // string of one sample.
    double base = std::min(pitchOf(words, "pitch", 293.7), 2000.0), beat = words.number("beat", 0.6, 0.01);
    std::vector<int> melody = words.notes("melody"), bass = words.notes("bass");
    bool flute = words.has("flute");
    for (size_t i = 0; i < melody.size(); ++i) {
        if (melody[i] == HOLD) continue;
        double at = static_cast<double>(i) * beat / 2, length = beat / 2;
        // Each hold adds half a beat: with a beat of 0.6, `1,-,-,3` holds the 1 for 0.9 seconds.
        // Only the flute uses this length; the string rings for its own time.
        for (size_t j = i + 1; j < melody.size() && melody[j] == HOLD; ++j)
            length += beat / 2;
        double pitch = note(melody[i], base);
        if (flute) blow(sound, at, length * 0.92, pitch, 0.11);
        pluck(sound, at, pitch, flute ? 0.22 : 0.5, 2.2, 0.6);
    }
    for (size_t i = 0; i < bass.size(); ++i) {
        if (bass[i] == HOLD) continue;
        double at = static_cast<double>(i) * beat, pitch = note(bass[i], base / 2);
        // The first of every four bass notes goes an octave lower, and each is answered half a
        // beat later by its fifth.
        pluck(sound, at, pitch / (i % 4 ? 1 : 2), 0.42, 3, 0.35);
        pluck(sound, at + beat * 0.5, pitch * 1.5, 0.16, 1.6, 0.7);
    }
}

void playNotes(Sound& sound, const std::string& voice, Words& words) {
    double at = words.number("at", 0), loudness = words.number("loud", 0.5), gap = words.number("gap", 0.08);
    double base = pitchOf(words, "pitch", 392), length = words.number("length", 0.3, 0.001);
    // Kept as a ratio, so that each note of a swish slides by the same interval from its own
    // pitch.
    double rise = pitchOf(words, "to", base) / base;
    for (int step : words.notes("notes", "1")) {
        // The time moves on before a hold is skipped, so here `-` is a rest: `1,-,3` from second 1
        // with a gap of 0.08 sounds at 1 and 1.16.
        double second = std::exchange(at, at + gap);
        if (step == HOLD) continue;
        double pitch = std::min(note(step, base), 8000.0);
        if (voice == "pluck")
            pluck(sound, second, pitch, loudness, length);
        else if (voice == "flute")
            blow(sound, second, length, pitch, loudness);
        else if (voice == "bell")
            bell(sound, second, pitch, loudness);
        else if (voice == "knock")
            knock(sound, second, length, pitch, loudness);
        else if (voice == "drum")
            drum(sound, second, length, pitch, loudness);
        else if (voice == "swish")
            swish(sound, second, length, pitch, pitch * rise, loudness);
        else
            throw std::runtime_error("no voice " + voice);
    }
}

}  // namespace

// The sound needs at least one sample, since positions are taken modulo its size.
void playVoice(Sound& sound, const std::string& line) {
    gSeed = 1;  // a line sounds the same whatever was played before it
    std::istringstream in(line);
    std::string voice;
    in >> voice;
    Words words(in);
    if (voice == "tune")
        playTune(sound, words);
    else if (voice == "echo")
        echo(sound, words.number("loud", 0.34));
    else
        playNotes(sound, voice, words);
    // Comes after the playing, so a line with a wrong word has already left its samples in the
    // sound when this throws.
    words.expectNoMore();
}

}  // namespace sound
