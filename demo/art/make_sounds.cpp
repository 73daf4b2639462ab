// Plays the demo's music and effects on synthetic strings and saves them as Ogg Vorbis.
//
//     make_sounds FOLDER
//
// The game's music is named ".mp3"; what plays it goes by the content.

#include <vorbis/vorbisenc.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <numeric>
#include <string>
#include <vector>

namespace {

constexpr int RATE = 44100;
constexpr double TURN = 6.283185307179586;

double noise() {
    static uint32_t seed = 1;
    seed = seed * 1664525u + 1013904223u;
    return static_cast<double>(seed >> 8) / 8388608.0 - 1;
}

struct Sound {
    explicit Sound(double seconds) : left(static_cast<size_t>(seconds * RATE)), right(left.size()) {}

    /// What goes beyond the end comes in again at the start, so that music can loop without a seam.
    void add(size_t at, double sample, double pan = 0.5) {
        left[at % left.size()] += static_cast<float>(sample * (1 - pan));
        right[at % right.size()] += static_cast<float>(sample * pan);
    }

    std::vector<float> left, right;
};

/// A plucked string: a burst of noise that runs in a circle and gets softer at each turn.
void pluck(Sound& sound, double second, double pitch, double loudness, double ring = 2.4, double pan = 0.5) {
    std::vector<double> string(static_cast<size_t>(RATE / pitch));
    double before = 0;
    for (double& s : string)
        s = before = before * 0.45 + noise() * 0.55;  // a soft finger, no nail
    double mean = std::accumulate(string.begin(), string.end(), 0.0) / static_cast<double>(string.size());
    for (double& s : string)
        s -= mean;
    double keep = std::pow(0.001, 1 / (ring * pitch));
    auto start = static_cast<size_t>(second * RATE), count = static_cast<size_t>(ring * 1.3 * RATE);
    for (size_t i = 0, at = 0; i < count; ++i) {
        size_t next = (at + 1) % string.size();
        double fade = std::min(1.0, static_cast<double>(i) / 260) *
                      (1 - static_cast<double>(i) / static_cast<double>(count));
        sound.add(start + i, string[at] * loudness * fade, pan);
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
        phase += pitch * (1 + 0.005 * std::sin(TURN * 5.2 * t) * std::min(1.0, t * 2)) / RATE;
        double level = std::min(1.0, t / 0.09) * std::min(1.0, (length + 0.25 - t) / 0.25);
        double tone =
            std::sin(TURN * phase) + 0.28 * std::sin(TURN * 2 * phase) + 0.1 * std::sin(TURN * 3 * phase);
        sound.add(start + i, (tone + noise() * 0.03) * level * loudness, 0.42);
    }
}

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
    int octave = (step - 1 + 50) / 5 - 10;
    return base * scale[(step - 1 + 50) % 5] * std::pow(2.0, octave);
}

/// An echo from the far side of a hall.
void echo(Sound& sound, double amount) {
    Sound dry = sound;
    size_t n = dry.left.size();
    for (int tap = 1; tap <= 5; ++tap) {
        auto delay = static_cast<size_t>(tap * 0.083 * RATE + tap * tap * 97);
        auto level = static_cast<float>(amount * std::pow(0.66, tap));
        for (size_t i = 0; i < n; ++i) {
            sound.left[(i + delay) % n] += dry.right[i] * level;
            sound.right[(i + delay) % n] += dry.left[i] * level;
        }
    }
}

struct Tune {
    double base, beat;              // pitch of note 1, seconds of a beat
    std::vector<int> melody, bass;  // melody: two notes a beat, -9 holds; bass: one a beat
    bool flute;
};

Sound play(const Tune& tune) {
    Sound sound(tune.beat * static_cast<double>(tune.bass.size()));
    for (size_t i = 0; i < tune.melody.size(); ++i) {
        if (tune.melody[i] == -9) continue;
        double at = static_cast<double>(i) * tune.beat / 2, length = tune.beat / 2;
        for (size_t j = i + 1; j < tune.melody.size() && tune.melody[j] == -9; ++j)
            length += tune.beat / 2;
        double pitch = note(tune.melody[i], tune.base);
        if (tune.flute) blow(sound, at, length * 0.92, pitch, 0.11);
        pluck(sound, at, pitch, tune.flute ? 0.22 : 0.5, 2.2, 0.6);
    }
    for (size_t i = 0; i < tune.bass.size(); ++i) {
        double at = static_cast<double>(i) * tune.beat, pitch = note(tune.bass[i], tune.base / 2);
        pluck(sound, at, pitch / (i % 4 ? 1 : 2), 0.42, 3, 0.35);
        pluck(sound, at + tune.beat * 0.5, pitch * 1.5, 0.16, 1.6, 0.7);
    }
    echo(sound, 0.34);
    return sound;
}

bool save(const std::string& path, Sound sound, float peak) {
    float loudest = 1e-6f;
    for (const auto* side : {&sound.left, &sound.right})
        for (float s : *side)
            loudest = std::max(loudest, std::abs(s));
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    std::ofstream out(path, std::ios::binary);

    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, RATE, 0.3f)) return false;
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    ogg_page page;
    auto write = [&] {
        out.write(reinterpret_cast<char*>(page.header), page.header_len);
        out.write(reinterpret_cast<char*>(page.body), page.body_len);
    };
    ogg_packet heads[3];
    vorbis_analysis_headerout(&state, &comment, &heads[0], &heads[1], &heads[2]);
    for (auto& head : heads)
        ogg_stream_packetin(&stream, &head);
    while (ogg_stream_flush(&stream, &page))
        write();

    for (size_t at = 0, count = 1; count; at += count) {
        count = std::min<size_t>(1024, sound.left.size() - at);
        float** buffer = vorbis_analysis_buffer(&state, 1024);
        for (size_t i = 0; i < count; ++i) {
            buffer[0][i] = sound.left[at + i] * peak / loudest;
            buffer[1][i] = sound.right[at + i] * peak / loudest;
        }
        vorbis_analysis_wrote(&state, static_cast<int>(count));  // none: the end
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page))
                    write();
            }
        }
    }
    while (ogg_stream_flush(&stream, &page))
        write();
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return out.good();
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 2) {
        std::cerr << "Usage: make_sounds FOLDER\n";
        return 2;
    }
    std::string folder = argv[1];

    Sound tap(0.12);  // a knock on wood
    for (size_t i = 0; i < tap.left.size(); ++i) {
        double t = static_cast<double>(i) / RATE;
        tap.add(i, (std::sin(TURN * 860 * t) + 0.5 * std::sin(TURN * 1730 * t) +
                    noise() * 0.25 * std::exp(-t * 300)) *
                       std::exp(-t * 55));
    }
    Sound window(0.9);
    pluck(window, 0, note(3, 392), 0.5, 0.6);
    pluck(window, 0.07, note(6, 392), 0.6, 0.6);
    Sound screen(1.1);
    for (int i = 0; i < 5; ++i)
        pluck(screen, 0.045 * i, note(1 + i, 294), 0.4 + 0.08 * i, 0.7);
    Sound reward(1.8);
    for (int i = 0; i < 6; ++i)
        bell(reward, 0.085 * i, note(3 + i, 523), 0.35 + 0.04 * i);

    const int hold = -9;
    Sound city = play({.base = 293.7,
                       .beat = 0.56,
                       .melody = {3, hold, 4, 5, 6, hold, 5, 4, 3, hold, 2, 3, 1, hold, hold, hold,
                                  2, hold, 3, 4, 5, hold, 4, 3, 2, 3,    2, 1, 0, hold, hold, hold,
                                  3, hold, 4, 5, 6, hold, 8, 7, 6, hold, 5, 6, 4, hold, hold, hold,
                                  5, 6,    5, 4, 3, hold, 4, 3, 2, 3,    0, 2, 1, hold, hold, hold},
                       .bass = {1, 4, 1, 4, 3, 5, 1, 4, 2, 5, 2, 4, 5, 2, 0, 4,
                                1, 4, 1, 5, 3, 5, 4, 4, 5, 3, 1, 4, 2, 4, 1, 1},
                       .flute = false});
    Sound gate = play({.base = 261.6,
                       .beat = 0.72,
                       .melody = {5, hold, hold, 6, 8, hold, 7, 6, 5, hold, hold, 4, 3, hold, hold, hold,
                                  4, hold, hold, 5, 6, hold, 5, 3, 2, hold, hold, 3, 1, hold, hold, hold,
                                  3, hold, 2,    1, 0, hold, 1, 2, 3, hold, 5,    4, 3, hold, hold, hold},
                       .bass = {1, 4, 3, 5, 4, 1, 1, 4, 2, 5, 4, 3, 2, 4, 1, 4, 1, 3, 0, 2, 1, 4, 1, 1},
                       .flute = true});

    bool saved = save(folder + "/Sound/effect/dianji.ogg", tap, 0.5f) &&
                 save(folder + "/Sound/effect/tanchuang.ogg", window, 0.5f) &&
                 save(folder + "/Sound/effect/quanping.ogg", screen, 0.5f) &&
                 save(folder + "/Sound/effect/jiangli.ogg", reward, 0.5f) &&
                 save(folder + "/Sound/music/main_1.mp3", city, 0.6f) &&
                 save(folder + "/Sound/music/login.mp3", gate, 0.6f);
    if (!saved) std::cerr << "Can't write the sounds to " << folder << "\n";
    return saved ? 0 : 1;
}
