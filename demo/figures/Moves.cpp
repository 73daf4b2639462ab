/*
 * Reads ways to fight from a text file and turns them into skeleton animations. The constructor
 * sorts the lines into stances, each with named poses and with moves made of timed keys. addTo
 * then takes the moves of one stance and the shared ones of "all", fills their keys up from the
 * ready pose and hands them to animate. That writes timelines for the bones through kChannels, and
 * others for pictures, light and events from the signs of the keys.
 */
#include "demo/figures/Moves.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

using namespace engine;

namespace figures {

namespace {

/// What a word of the language moves. Forwards, to the right, is positive wherever it can be.
struct Channel {
    const char* name;
    const char* bone;
    enum { Turn, MoveX, MoveY, Size } kind;
    // Applied to turns alone; moves and sizes are written as they stand. A lean of 10 becomes a
    // turn of -10.
    float sign;
};

// The names on the left are those used before "=" in the file. A name that isn't here is read into
// the pose without complaint but never reaches a timeline.
const Channel kChannels[] = {
    {"fall", "body", Channel::Turn, 1},       {"x", "body", Channel::MoveX, 1},
    {"y", "body", Channel::MoveY, 1},         {"hipX", "hip", Channel::MoveX, 1},
    {"hipY", "hip", Channel::MoveY, 1},       {"lean", "hip", Channel::Turn, -1},
    {"chest", "chest", Channel::Turn, -1},    {"nod", "head", Channel::Turn, -1},
    {"arm", "armF", Channel::Turn, 1},        {"elbow", "foreF", Channel::Turn, 1},
    {"wrist", "handF", Channel::Turn, 1},     {"blade", "weapon", Channel::Turn, 1},
    {"farArm", "armB", Channel::Turn, 1},     {"farElbow", "foreB", Channel::Turn, 1},
    {"farWrist", "handB", Channel::Turn, 1},  {"farBlade", "weaponB", Channel::Turn, 1},
    {"footX", "footF", Channel::MoveX, 1},    {"footY", "footF", Channel::MoveY, 1},
    {"toe", "footF", Channel::Turn, -1},      {"farFootX", "footB", Channel::MoveX, 1},
    {"farFootY", "footB", Channel::MoveY, 1}, {"farToe", "footB", Channel::Turn, -1},
    {"swing", "swing", Channel::Turn, 1},     {"swingX", "swing", Channel::MoveX, 1},
    {"swingY", "swing", Channel::MoveY, 1},   {"swingSize", "swing", Channel::Size, 1},
};

/// How a key is reached.
Curve curveOf(const std::string& ease) {
    if (ease == "even") return {};
    if (ease == "hold") return {Curve::Kind::Stepped};
    if (ease == "fast") return {Curve::Kind::Bezier, 0.55f, 0, 1, 0.7f};      // ever faster, as a blow
    if (ease == "slow") return {Curve::Kind::Bezier, 0.05f, 0.55f, 0.3f, 1};  // settles
    // A key without a word for its ease starts gently and arrives gently.
    return {Curve::Kind::Bezier, 0.4f, 0, 0.55f, 1};
}

}  // namespace

Moves::Moves(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error("can't read " + path);
    // Points at the stance that the following lines fill, and stays null until the first one is
    // named.
    Stance* stance = nullptr;
    std::string stanceName, line;
    while (std::getline(file, line)) {
        std::istringstream words(line);
        std::string first, word;
        if (!(words >> first) || first[0] == '/') continue;
        auto fail = [&](const std::string& why) {
            throw std::runtime_error(path + ": " + why + ": " + line);
        };
        if (first == "stance") {
            words >> stanceName;
            stance = &mStances[stanceName];
            // Copies the shared poses as they are at this moment, so "all" has to stand before the
            // stances that use them. A pose of the same name given later replaces the copy in this
            // stance alone.
            if (stanceName != "all") stance->poses = mStances["all"].poses;
            continue;
        }
        if (!stance) fail("no stance yet");
        if (first == "move") {
            // The key lines that follow belong to this move until the next one opens. It may have
            // several names, and each becomes an animation of its own.
            Move& move = stance->moves.emplace_back();
            while (words >> word)
                word == "loops" ? void(move.loops = true) : move.names.push_back(word);
            continue;
        }

        Pose pose;
        std::vector<std::string> signs;
        std::string ease, name;
        if (first == "pose") {
            words >> name;
        }
        while (words >> word) {
            size_t equals = word.find('=');
            if (word[0] == '/') break;
            if (equals != std::string::npos) {
                // Words are applied from left to right and the later one wins: "guard arm=40"
                // takes the pose and changes its arm, while in "arm=40 guard" an arm in the pose
                // would replace the 40.
                pose[word.substr(0, equals)] = std::stof(word.substr(equals + 1));
            } else if (word[0] == '!' || word[0] == '+' || word[0] == '-' || word.starts_with("face:")) {
                signs.push_back(word);
            } else if (word == "even" || word == "hold" || word == "fast" || word == "slow") {
                ease = word;
            } else {
                // Every key starts from the posture called ready anyway, a shared one from that of each
                // stance.
                if (word == "ready") continue;
                auto known = stance->poses.find(word);
                if (known == stance->poses.end()) fail("no pose " + word);
                for (auto [channel, value] : known->second)
                    pose[channel] = value;
            }
        }
        // A pose keeps its channels alone; an ease or a sign on its line is dropped. On a key line
        // the first word is the time.
        if (first == "pose") {
            stance->poses[name] = pose;
        } else {
            if (stance->moves.empty()) fail("no move yet");
            stance->moves.back().keys.push_back({std::stof(first), ease, pose, signs});
        }
    }
}

void Moves::addTo(SkeletonData& data, const std::string& stanceName, double pace) const {
    auto found = mStances.find(stanceName);
    if (found == mStances.end()) throw std::runtime_error("no stance " + stanceName);
    // The stance's own moves come first, and a name that the data already has is skipped below. So
    // a stance replaces a shared move simply by having one of the same name.
    for (const Stance* stance : {&found->second, &mStances.at("all")}) {
        // The move is copied because its keys are filled up for this stance; the stored one stays
        // as read and can serve other figures.
        for (Move move : stance->moves) {
            // A shared movement changes what it names and leaves the rest as this way to fight has it.
            const Pose& ready = found->second.poses.at("ready");
            // insert leaves channels that the key already has. What a key doesn't mention thus
            // returns to the ready pose instead of staying as in the key before.
            for (Key& key : move.keys)
                key.pose.insert(ready.begin(), ready.end());
            SkeletonAnimation animation = animate(data, move, pace);
            for (const std::string& name : move.names) {
                if (data.findAnimation(name)) continue;
                animation.name = name;
                data.animations.push_back(animation);
            }
        }
    }
}

SkeletonAnimation Moves::animate(const SkeletonData& data, const Move& move, double pace) const {
    SkeletonAnimation animation;
    // A pace of 2 halves all times: a key at 0.6 comes at 0.3.
    float slower = static_cast<float>(1 / pace);
    auto timeOf = [&](const Key& key) { return key.time * slower; };
    animation.duration = timeOf(move.keys.back());

    // A channel that neither the key nor the ready pose mentions counts as 0.
    auto value = [](const Key& key, const char* channel) {
        auto found = key.pose.find(channel);
        return found == key.pose.end() ? 0 : found->second;
    };
    for (const Channel& channel : kChannels) {
        // A light stays where it flashed up.
        bool jumps = std::string(channel.bone) == "swing";
        // In the file the ease stands with the key being reached, but in a timeline the curve
        // belongs to the key being left. So key i takes the ease of key i + 1, and the last one,
        // with nothing after it, the plain curve.
        auto curve = [&](size_t i) {
            return jumps                      ? curveOf("hold")
                   : i + 1 < move.keys.size() ? curveOf(move.keys[i + 1].ease)
                                              : Curve();
        };
        int bone = data.findBone(channel.bone);
        bool used = std::any_of(move.keys.begin(), move.keys.end(),
                                [&](const Key& key) { return value(key, channel.name) != 0; });
        // Figures without the bone, a second weapon for instance, skip the channel, and so do
        // moves where it is 0 throughout.
        if (bone < 0 || !used) continue;
        if (channel.kind == Channel::Turn) {
            Timeline<TurnKey> line{bone, {}};
            for (size_t i = 0; i < move.keys.size(); ++i) {
                line.keys.push_back(
                    {timeOf(move.keys[i]), curve(i), {value(move.keys[i], channel.name) * channel.sign}});
            }
            animation.timelines.emplace_back(std::move(line));
        } else if (channel.kind == Channel::Size) {
            Timeline<ScaleKey> line{bone, {}};
            for (size_t i = 0; i < move.keys.size(); ++i) {
                float size = value(move.keys[i], channel.name);
                // 0 means that no size was given, which has to leave the bone at its full size
                // instead of shrinking it to nothing.
                if (size == 0) size = 1;
                line.keys.push_back({timeOf(move.keys[i]), curve(i), {size, size}});
            }
            animation.timelines.emplace_back(std::move(line));
        } else {
            // Both directions of a move lie in one timeline.
            auto same = std::find_if(animation.timelines.begin(), animation.timelines.end(),
                                     [&](const AnyTimeline& any) {
                                         auto* line = std::get_if<Timeline<MoveKey>>(&any);
                                         return line && line->target == bone;
                                     });
            if (same == animation.timelines.end()) {
                // The first of the two directions lays out all keys at zero, and the second finds
                // them and fills in its half. A direction that is never used stays 0.
                Timeline<MoveKey> line{bone, {}};
                for (size_t i = 0; i < move.keys.size(); ++i)
                    line.keys.push_back({timeOf(move.keys[i]), curve(i), {0, 0}});
                animation.timelines.emplace_back(std::move(line));
                same = animation.timelines.end() - 1;
            }
            auto& keys = std::get<Timeline<MoveKey>>(*same).keys;
            for (size_t i = 0; i < keys.size(); ++i) {
                (channel.kind == Channel::MoveX ? keys[i].value.x : keys[i].value.y) =
                    value(move.keys[i], channel.name);
            }
        }
    }

    std::map<std::string, Timeline<AttachmentKey>> shown;
    Timeline<ColorKey> light{data.findSlot("light"), {}};
    Timeline<EventKey> events;
    auto show = [&](const std::string& slot, float time, const std::string& name) {
        // A figure without the slot, such as one without a bow, can share the move and simply
        // lacks the picture.
        if (data.findSlot(slot) < 0) return;
        auto& line = shown[slot];
        line.target = data.findSlot(slot);
        // Two pictures at one time would leave it open which counts, so the later replaces the
        // earlier. A light that starts at the very key where another ends takes the place of the
        // empty name.
        if (!line.keys.empty() && line.keys.back().time == time) line.keys.pop_back();
        line.keys.push_back({time, {}, {name}});
    };
    for (size_t i = 0; i < move.keys.size(); ++i) {
        float time = timeOf(move.keys[i]);
        for (const std::string& sign : move.keys[i].signs) {
            if (sign[0] == '!') {
                SkeletonEvent event{sign.substr(1), 0, 0, ""};
                // The event has to be known to the skeleton already, as the timeline refers to it
                // by its place in that list.
                auto known = std::find_if(data.events.begin(), data.events.end(),
                                          [&](const auto& other) { return other.name == event.name; });
                if (known == data.events.end()) throw std::runtime_error("no event " + event.name);
                events.keys.push_back({time, {}, {static_cast<int>(known - data.events.begin()), event}});
            } else if (sign.starts_with("face:")) {
                show("face", time, sign.substr(5));
            } else if (sign == "+nocked" || sign == "+drawn" || sign == "-arrow") {
                // "+drawn" pulls the string taut; "+nocked" and "-arrow" let it go slack, the
                // latter with an empty name that takes the arrow away.
                show("arrow", time, sign == "-arrow" ? "" : sign.substr(1));
                show("string", time, sign == "+drawn" ? "taut" : "slack");
            } else if (i + 1 < move.keys.size()) {  // a light flashes up and is gone at the next key
                float end = timeOf(move.keys[i + 1]);
                show("light", time, sign.substr(1));
                show("light", end, "");
                // The light fades from full to clear by the time of the next key, where its
                // picture is taken away too.
                light.keys.push_back({time, {}, {1, 1, 1, 1}});
                light.keys.push_back({end, {}, {1, 1, 1, 0}});
            }
        }
    }
    for (auto& [slot, line] : shown)
        animation.timelines.emplace_back(std::move(line));
    if (!light.keys.empty() && light.target >= 0) animation.timelines.emplace_back(std::move(light));
    if (!events.keys.empty()) animation.timelines.emplace_back(std::move(events));
    return animation;
}

}  // namespace figures
