// Writes armature files from lists in which one takes a few lines:
//
//     AniWin_3  600x400  aniwinjifen=1.2@point1:0.4 shine=2*
//         light  swell  Image/Ani/rays.png add
//         score  pop    at=0,40
//
// First its name (or "folder/name"), its size and its movements: seconds, * for a loop, @event:seconds. Then,
// indented, its bones from the back to the front: name, the course that it takes in every movement, a picture
// unless the game puts something there, and any of
//     at=x,y  scale=number  add      its place, its size, and whether it is light
//     to=x,y                         where a course leads that goes somewhere
//     after=0.3                      the part of the movement that it waits
//     opacity=0.5                    how much of it is seen at most
//     frames=4:0.1                   so many pictures, each for so long: {} in the path is their number
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>
#include <string>
#include <vector>

namespace {

// One point of a course, independent of the length of a movement and of the place of a bone;
// writeKeys() turns it into a real time and position. With the defaults, {0, 0} is a bone at rest:
// full size, fully seen, at its own place.
struct Key {
    // Swell's {1, 0} is always the end of a movement, while drop's {0, 0.2} comes 0.2 seconds
    // after the start however long it is. Both add up: walk's {0.5, -0.01} is at 0.99 of 2
    // seconds.
    float part, seconds;  // when: a part of the movement and some seconds more
    // Opacity goes up to 255 here; a bone's own opacity, from 0 to 1, is multiplied with it. Rise
    // is added to the bone's y.
    float scale = 1, opacity = 255, turn = 0, rise = 0;
    const char* ease = "line";
    float way = 0;  // from "at" to "to"
    // Turns the picture round for the way back, see writeKeys().
    bool back = false;
};

// Bones point into this map, so it must not change while the program runs. The keys of a course
// stand in order of time, and the first one also serves for the wait before it.
const std::map<std::string, std::vector<Key>> COURSES{
    {"stay", {{0, 0}}},
    {"pop", {{0, 0, 0}, {0, 0.25f, 1, 255, 0, 0, "back out"}}},
    {"appear", {{0, 0, 1, 0}, {0, 0.3f}}},
    {"drop", {{0, 0, 2.5f, 0}, {0, 0.2f, 1, 255, 0, 0, "in"}}},
    {"flash", {{0, 0, 0.3f, 0}, {0.3f, 0, 1}, {1, 0, 1.3f, 0, 0, 0, "sine out"}}},
    {"swell", {{0, 0, 0.3f, 255}, {1, 0, 1.6f, 0, 60, 0, "sine out"}}},
    {"shrink", {{0, 0, 1.6f, 0}, {0.6f, 0, 0.6f, 255, -60, 0, "sine in"}, {1, 0, 0.1f, 0, -90}}},
    {"spin", {{0, 0}, {1, 0, 1, 255, 360}}},
    {"glow",
     {{0, 0, 0.95f, 90}, {0.5f, 0, 1.05f, 255, 0, 0, "sine in-out"}, {1, 0, 0.95f, 90, 0, 0, "sine in-out"}}},
    {"rise", {{0, 0, 0.6f, 0, 0, -60}, {0.3f, 0, 1, 255, 0, 0, "sine out"}, {0.7f, 0}, {1, 0, 1, 0, 0, 60}}},
    {"pass", {{0, 0}, {1, 0, 1, 255, 0, 0, "line", 1}}},
    {"drift",
     {{0, 0, 1, 0},
      {0.2f, 0, 1, 255, 0, 0, "line", 0.2f},
      {0.8f, 0, 1, 255, 0, 0, "line", 0.8f},
      {1, 0, 1, 0, 0, 0, "line", 1}}},
    {"smoke",
     {{0, 0, 0.4f, 0}, {0.3f, 0, 0.8f, 150, 20, 0, "line", 0.3f}, {1, 0, 1.6f, 0, 60, 0, "line", 1}}},
    {"fall",
     {{0, 0, 1, 0},
      {0.1f, 0, 1, 255, 20, 0, "line", 0.1f},
      {0.8f, 0, 1, 255, 200, 0, "line", 0.85f},
      {1, 0, 1, 0, 300, 0, "line", 1}}},
    {"walk",  // there and back again
     {{0, 0},
      {0.5f, -0.01f, 1, 255, 0, 0, "line", 1},
      {0.5f, 0, 1, 255, 0, 0, "line", 1, true},
      {1, 0, 1, 255, 0, 0, "line", 0, true}}},
};

struct Movement {
    std::string name;
    float seconds = 0;
    bool loops = false;
    // Times stay text and go into the file as they were written. An event named twice keeps both:
    // "@hit:0.4@hit:0.8" gives hit the list 0.4, 0.8.
    std::map<std::string, std::vector<std::string>> events;
};

struct Bone {
    std::string name, picture;
    // Set by readBone(). A line that fails there ends the list before anything is written, so the
    // writers can rely on it.
    const std::vector<Key>* course = nullptr;
    float x = 0, y = 0, scale = 1;
    // Without "to=" a course that goes somewhere leads to 0, 0. "after" is a part of the movement,
    // not seconds.
    float toX = 0, toY = 0, after = 0, opacity = 1;
    int frames = 0;
    float frameTime = 0;
    bool adds = false;

    /// Who goes somewhere looks there; pictures look to the right.
    bool looksLeft() const { return course->size() > 2 && (*course)[2].back && toX < x; }
};

// The size is kept as it goes into the JSON: "600, 400".
struct Armature {
    std::string path, size;
    std::vector<Movement> movements;
    std::vector<Bone> bones;
};

// Splits a word at every @: the first piece is the name and the seconds, the others are events.
// "shine=2*" gives 2 seconds and a loop, since strtof stops at the star.
bool readMovement(const std::string& word, Movement& movement) {
    std::istringstream pieces(word);
    std::string piece;
    std::getline(pieces, piece, '@');
    size_t equals = piece.find('=');
    if (equals == piece.npos) return false;
    movement.name = piece.substr(0, equals);
    movement.seconds = std::strtof(piece.c_str() + equals + 1, nullptr);
    movement.loops = piece.back() == '*';
    while (std::getline(pieces, piece, '@')) {
        size_t colon = piece.find(':');
        if (colon == piece.npos) return false;
        movement.events[piece.substr(0, colon)].push_back(piece.substr(colon + 1));
    }
    // Also turns away a length that can't be read, for which strtof gives 0.
    return movement.seconds > 0;
}

bool readBone(std::istringstream& words, Bone& bone) {
    std::string word;
    words >> bone.name >> word;
    // A line without a course leaves the word empty, which is not in the map either.
    auto course = COURSES.find(word);
    if (course == COURSES.end()) return false;
    bone.course = &course->second;
    // The words may come in any order. sscanf gives the number of values read, so "at=3" without
    // its y passes none of the tests and ends as a mistake, as does "frames=0:0.1". A picture is
    // known by its slash, so one without a folder is refused.
    while (words >> word) {
        if (word == "add")
            bone.adds = true;
        else if (std::sscanf(word.c_str(), "at=%f,%f", &bone.x, &bone.y) == 2)
            continue;
        else if (std::sscanf(word.c_str(), "to=%f,%f", &bone.toX, &bone.toY) == 2)
            continue;
        else if (std::sscanf(word.c_str(), "scale=%f", &bone.scale) == 1)
            continue;
        else if (std::sscanf(word.c_str(), "after=%f", &bone.after) == 1)
            continue;
        else if (std::sscanf(word.c_str(), "opacity=%f", &bone.opacity) == 1)
            continue;
        else if (std::sscanf(word.c_str(), "frames=%d:%f", &bone.frames, &bone.frameTime) == 2 &&
                 bone.frames > 0 && bone.frameTime > 0)
            continue;
        else if (word.find('/') != word.npos)
            bone.picture = word;
        else
            return false;
    }
    return true;
}

// Writes the keys of one bone in one movement, and for a bone with several pictures a second list
// under the name that writeBone() gives to their bone.
void writeKeys(std::ostream& out, const Bone& bone, const Movement& movement) {
    out << "\"" << bone.name << "\": [";
    const char* comma = "";
    auto write = [&](const Key& key, float time) {
        // Mirrored when just one of the two is true. A walker whose goal is to the left is
        // mirrored on its way there and not on its way back; one that goes right, the other way
        // round.
        float side = key.back != bone.looksLeft() ? -1.0f : 1.0f;
        // From x = 100 to 300, a way of 0.2 gives 140.
        out << comma << "{\"t\": " << time << ", \"at\": [" << bone.x + (bone.toX - bone.x) * key.way << ", "
            << bone.y + key.rise + (bone.toY - bone.y) * key.way << "], \"scale\": ["
            << side * key.scale * bone.scale << ", " << key.scale * bone.scale
            << "], \"opacity\": " << key.opacity * bone.opacity << ", \"rotation\": " << key.turn
            << ", \"ease\": \"" << key.ease << "\"}";
        comma = ", ";
    };
    // With after=0.3 in 2 seconds the course starts at 0.6 and has 1.4 left, so its half is at
    // 1.3.
    const float wait = bone.after * movement.seconds;
    // Holds the bone in the course's first state while it waits.
    if (wait > 0) write(bone.course->front(), 0);
    // The limit matters for keys in seconds: pop's 0.25 would lie behind the end of a movement of
    // 0.2.
    for (const Key& key : *bone.course)
        write(key, std::min(wait + key.part * (movement.seconds - wait) + key.seconds, movement.seconds));
    out << "]";
    if (!bone.frames) return;
    // The pictures change on a bone of their own: their keys would stop the course.
    out << ",\n    \"" << bone.name << " frames\": [";
    // Frames=4:0.1 in 0.45 seconds shows the pictures 0, 1, 2, 3, 0. They start at once, even if
    // the course waits.
    for (int i = 0; static_cast<float>(i) * bone.frameTime < movement.seconds; ++i)
        out << (i ? ", " : "") << "{\"t\": " << static_cast<float>(i) * bone.frameTime
            << ", \"picture\": " << i % bone.frames << "}";
    out << "]";
}

// A bone with several pictures becomes two: an empty one that takes the course, and one on it that
// holds the pictures. The blend goes to the second, where there is something to blend.
void writeBone(std::ostream& out, const Bone& bone) {
    const char* blend = bone.adds ? ", \"blend\": \"add\"}" : "}";
    out << "{\"bone\": \"" << bone.name << "\", \"at\": [" << bone.x << ", " << bone.y << "]";
    if (!bone.frames) {
        if (!bone.picture.empty()) out << ", \"file\": \"" << bone.picture << "\"";
        out << blend;
        return;
    }
    out << "},\n  {\"bone\": \"" << bone.name << " frames\", \"on\": \"" << bone.name << "\", \"files\": [";
    // Without {} this is the length of the path, and the number is put at its end; with it,
    // "a/b{}.png" becomes "a/b0.png", "a/b1.png" and so on. The limits keep substr() from starting
    // beyond the end, which would throw.
    const size_t number = std::min(bone.picture.find("{}"), bone.picture.size());
    for (int i = 0; i < bone.frames; ++i)
        out << (i ? ", \"" : "\"") << bone.picture.substr(0, number) << i
            << bone.picture.substr(std::min(number + 2, bone.picture.size())) << "\"";
    out << "]" << blend;
}

bool write(const std::string& assets, const Armature& armature) {
    // Without a slash this is npos, and npos + 1 wraps to 0, so the name is the whole path.
    // "AniWin_3" goes to Image/AniWin_3/AniWin_3.ExportJson, "city/gate" to
    // Image/city/gate.ExportJson.
    size_t slash = armature.path.rfind('/');
    std::string name = armature.path.substr(slash + 1);
    std::filesystem::path file = assets + "/Image/" +
                                 (slash == armature.path.npos ? name + "/" + name : armature.path) +
                                 ".ExportJson";
    std::filesystem::create_directories(file.parent_path());
    std::ofstream out(file);
    out << "{\"armature\": \"" << name << "\", \"size\": [" << armature.size << "], \"bones\": [";
    const char* comma = "\n  ";
    for (const Bone& bone : armature.bones) {
        out << comma;
        writeBone(out, bone);
        comma = ",\n  ";
    }
    out << "],\n \"movements\": [";
    comma = "\n  ";
    for (const Movement& movement : armature.movements) {
        out << comma << "{\"movement\": \"" << movement.name << "\", \"seconds\": " << movement.seconds
            << ", \"loop\": " << (movement.loops ? "true" : "false") << ", \"events\": {";
        for (auto& [event, times] : movement.events) {
            out << (event == movement.events.begin()->first ? "\"" : ", \"") << event << "\": [";
            // Compares addresses and not values, as the same time may stand in the list twice.
            for (auto& time : times)
                out << (&time == &times.front() ? "" : ", ") << time;
            out << "]";
        }
        out << "}, \"keys\": {";
        // One variable serves the movements and the bones inside them, so it is set anew before
        // the bones and again after them.
        comma = "\n    ";
        for (const Bone& bone : armature.bones) {
            out << comma;
            writeKeys(out, bone, movement);
            comma = ",\n    ";
        }
        out << "}}";
        comma = ",\n  ";
    }
    out << "]}\n";
    return out.good();
}

/// A list ends at its first mistake.
bool writeAll(const std::string& assets, const char* list) {
    std::ifstream in(list);
    std::vector<Armature> all;
    std::string line;
    for (int number = 1; std::getline(in, line); ++number) {
        std::istringstream words(line);
        std::string word;
        // Passes over empty lines and notes, indented ones too; they still count for the line
        // number in the message.
        if (!(words >> word) || word[0] == '#') continue;
        bool good = true;
        // Only a space makes a bone's line; one that starts with a tab is read as a new armature.
        if (line[0] == ' ') {
            // The first stream has already given away the first word, which here is the bone's
            // name.
            std::istringstream again(line);
            good = !all.empty() && readBone(again, all.back().bones.emplace_back());
        } else {
            int width = 0, height = 0;
            char by = 0;
            good = static_cast<bool>(words >> width >> by >> height);
            all.push_back({word, std::to_string(width) + ", " + std::to_string(height), {}, {}});
            while (good && words >> word)
                good = readMovement(word, all.back().movements.emplace_back());
        }
        if (good) continue;
        std::fprintf(stderr, "%s:%d: can't read \"%s\"\n", list, number, line.c_str());
        return false;
    }
    // Writing starts when the whole list has been read, so a list with a mistake writes nothing.
    for (const Armature& armature : all)
        if (!write(assets, armature)) {
            std::fprintf(stderr, "Can't write the armature %s\n", armature.path.c_str());
            return false;
        }
    return true;
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 3) {
        std::fprintf(stderr, "Usage: make_armatures ASSETS LIST...\n");
        return 2;
    }
    // The lists are done one after another: those before a bad one are already written when the
    // program ends with 1.
    for (int i = 2; i < argc; ++i)
        if (!writeAll(argv[1], argv[i])) return 1;
    return 0;
}
