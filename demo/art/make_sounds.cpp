// Plays the sounds that the demo's lists ask for, those alone whose lines are new or whose file is gone.
//
//     make_sounds FOLDER LIST...
//
// A sound is its file and its seconds, then a line for each voice (sound/Voices.h), indented:
//
//     Sound/effect/tanchuang.ogg 0.9
//         pluck pitch=392 notes=3,6 gap=0.07 length=0.6
//
// What goes beyond the end comes in again at the start, so that music loops without a seam. All files are Ogg
// Vorbis, also the music that the game names ".mp3": what plays it goes by the content.

#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>

#include "sound/Voices.h"

namespace fs = std::filesystem;

namespace {

struct Line {
    std::string source, text;
};

struct Score {
    double seconds;
    std::vector<Line> voices;
};

[[noreturn]] void fail(const std::string& source, const std::string& what) {
    std::cerr << source << ": " << what << "\n";
    std::exit(1);
}

void readList(const std::string& file, std::map<std::string, Score>& scores) {
    std::ifstream in(file);
    if (!in) fail(file, "can't be read");
    Score* score = nullptr;
    std::string text;
    for (int number = 1; std::getline(in, text); ++number) {
        std::string source = file + ":" + std::to_string(number), first;
        std::istringstream words(text);
        if (!(words >> first) || first[0] == '#') continue;
        if (score && text[0] != first[0]) {
            score->voices.push_back({source, text});
            continue;
        }
        double seconds = 0;
        if (!(words >> seconds) || seconds < 0.01 || seconds > 600)
            fail(source, "expected a file and its seconds");
        auto [entry, isNew] = scores.emplace(first, Score{seconds, {}});
        if (!isNew) fail(source, first + " is already on a list");
        score = &entry->second;
    }
}

/// What was played last time, a line a sound. Everything counts as new when the musician itself is newer.
std::set<std::string> readRecord(const fs::path& record, const fs::path& musician) {
    std::set<std::string> lines;
    std::error_code error;
    if (fs::last_write_time(musician, error) > fs::last_write_time(record, error) || error) return lines;
    std::ifstream in(record);
    for (std::string line; std::getline(in, line);)
        lines.insert(line);
    return lines;
}

void play(const Score& score, const fs::path& file) {
    sound::Sound sound(score.seconds);
    for (const Line& voice : score.voices) {
        try {
            sound::playVoice(sound, voice.text);
        } catch (const std::logic_error&) {
            fail(voice.source, "expected a number");
        } catch (const std::runtime_error& mistake) {
            fail(voice.source, mistake.what());
        }
    }
    bool isMusic = file.extension() == ".mp3";
    if (!sound::save(file, std::move(sound), isMusic ? 0.6f : 0.5f)) fail(file, "can't be written");
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 3) {
        std::cerr << "Usage: make_sounds FOLDER LIST...\n";
        return 2;
    }
    std::map<std::string, Score> scores;
    for (int i = 2; i < argc; ++i)
        readList(argv[i], scores);

    fs::path folder = argv[1], record = folder / ".sounds";
    auto before = readRecord(record, argv[0]);
    std::string now;
    for (const auto& [path, score] : scores) {
        std::string line = path + " " + std::to_string(score.seconds);
        for (const Line& voice : score.voices)
            line += voice.text;
        if (!before.contains(line) || !fs::exists(folder / path)) play(score, folder / path);
        now += line + "\n";
    }
    if (!(std::ofstream(record) << now)) fail(record, "can't be written");
    return 0;
}
