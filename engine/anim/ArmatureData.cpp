/*
 * Reads armature files from JSON into ArmatureData and keeps the results by path. load looks into
 * the shared map first; for a new path a Reader walks the JSON tree and throws a std::string at
 * the first mistake, which load logs, leaving null in the map. Armature.cpp relies on what is
 * checked here: carriers stand before the bones they carry, keys are in the order of their times,
 * and a movement has one list of keys for each bone.
 */
#include "engine/anim/ArmatureData.h"

#include <json/json.h>

#include <algorithm>
#include <map>
#include <memory>

#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

using Json::Value;
using Bone = ArmatureData::Bone;
using Event = ArmatureData::Event;
using Key = ArmatureData::Key;
using Movement = ArmatureData::Movement;
using Pose = ArmatureData::Pose;

std::map<std::string, Own<ArmatureData>>& files() {
    static std::map<std::string, Own<ArmatureData>> all;
    return all;
}

/// Reads one file; the first mistake ends it.
class Reader {
public:
    explicit Reader(const std::string& text) : mText(text) {}

    void read(ArmatureData& data) {
        Value root;
        std::string errors;
        std::unique_ptr<Json::CharReader> parser(Json::CharReaderBuilder().newCharReader());
        if (!parser->parse(mText.data(), mText.data() + mText.size(), &root, &errors)) throw errors;
        for (auto& [member, value] : members(root)) {
            if (member == "armature")
                data.name = words(value);
            else if (member == "size")
                data.size = {pair(value).x, pair(value).y};
            else if (member != "bones" && member != "movements")
                unknown(member, value);
        }
        // Whatever order the file has, the bones are complete before the movements look them up. A
        // missing member gives null, which list takes as empty.
        for (auto& value : list(root["bones"]))
            data.bones.push_back(readBone(value, data));
        for (auto& value : list(root["movements"]))
            data.movements.push_back(readMovement(value, data));
    }

private:
    // data holds the bones read so far, so "on" can name none but an earlier one. That order lets
    // Armature::init find the carrier's node.
    Bone readBone(const Value& bone, const ArmatureData& data) {
        Bone result;
        for (auto& [member, value] : members(bone)) {
            if (member == "bone")
                result.name = words(value);
            else if (member == "file")
                result.pictures = {words(value)};
            else if (member == "files")
                for (auto& file : list(value))
                    result.pictures.push_back(words(file));
            else if (member == "on")
                result.carrier = findBone(words(value), data, value);
            else if (member == "blend")
                result.adds = words(value) == "add";
            else if (!readPose(member, value, result.rest))
                unknown(member, value);
        }
        return result;
    }

    Movement readMovement(const Value& movement, const ArmatureData& data) {
        Movement result;
        // Sized by the bones, with an empty list for those the movement doesn't name, so that pose
        // can use a bone's number here too.
        result.keys.resize(data.bones.size());
        for (auto& [member, value] : members(movement)) {
            if (member == "movement")
                result.name = words(value);
            else if (member == "loop")
                result.loops = value == true;
            else if (member == "seconds")
                result.seconds = number(value);
            else if (member == "events")
                readEvents(value, result.events);
            else if (member == "keys")
                for (auto& [bone, keys] : members(value)) {
                    int index = findBone(bone, data, keys);
                    result.keys[index] = readKeys(keys, data.bones[index].rest);
                }
            else
                unknown(member, value);
        }
        // A length given in the file wins, even one shorter than the last key. Else the latest
        // time counts: events up to 0.5 and keys up to 0.6 make 0.6.
        if (movement.isMember("seconds")) return result;
        for (auto& event : result.events)
            result.seconds = std::max(result.seconds, event.time);
        for (auto& keys : result.keys)
            if (!keys.empty()) result.seconds = std::max(result.seconds, keys.back().time);
        return result;
    }

    void readEvents(const Value& events, std::vector<Event>& result) {
        for (auto& [name, times] : members(events)) {
            if (!times.isArray())
                result.push_back({number(times), name});
            else
                for (auto& time : times)
                    result.push_back({number(time), name});
        }
        // callEvents walks the events in this order. Those of one time stay in the order they were
        // read.
        std::stable_sort(result.begin(), result.end(), [](auto& a, auto& b) { return a.time < b.time; });
    }

    std::vector<Key> readKeys(const Value& keys, const Pose& rest) {
        std::vector<Key> result;
        for (auto& key : list(keys)) {
            Key next;
            // Each key gets a whole pose, so between can mix two without asking what was named.
            // The time isn't carried over: a key without "t" stands at 0.
            next.pose = result.empty() ? rest : result.back().pose;
            for (auto& [member, value] : members(key)) {
                if (member == "t")
                    next.time = number(value);
                else if (member == "ease") {
                    if (!EaseCurve::find(words(value), next.ease)) fail("there is no such ease", value);
                } else if (!readPose(member, value, next.pose))
                    unknown(member, value);
            }
            // Equal times pass and make a jump, as poseAt takes the later key from that time on.
            if (!result.empty() && next.time < result.back().time)
                fail("keys want the order of their times", key);
            // Up to its first key a bone comes from where it rests.
            if (result.empty() && next.time > 0) result.push_back({0, rest, {}});
            // A first key at 0.3 with opacity 0 now has one at 0 with the rest's opacity before
            // it, so a bone resting at 255 fades out until 0.3.
            result.push_back(next);
        }
        return result;
    }

    // Shared by a bone's rest and by keys. False leaves the member to the caller, which reports it
    // as unknown; a known one with a wrong value throws.
    bool readPose(const std::string& member, const Value& value, Pose& pose) {
        if (member == "at")
            pose.at = pair(value);
        else if (member == "scale")
            pose.scale = oneOrTwo(value);
        else if (member == "rotation")
            pose.rotation = oneOrTwo(value);
        else if (member == "opacity")
            pose.opacity = std::clamp(number(value), 0.0f, 255.0f);
        else if (member == "tint")
            pose.tint = color(value);
        else if (member == "picture")
            pose.picture = integer(value);
        else if (member == "z")
            pose.z = integer(value);
        else
            return false;
        return true;
    }

    int findBone(const std::string& name, const ArmatureData& data, const Value& where) {
        for (size_t i = 0; i < data.bones.size(); ++i)
            if (data.bones[i].name == name) return static_cast<int>(i);
        fail("there is no bone \"" + name + "\" above", where);
    }

    // --- values

    [[noreturn]] void fail(const std::string& what, const Value& where) const {
        auto end = mText.begin() + std::min<ptrdiff_t>(where.getOffsetStart(), std::ssize(mText));
        throw "line " + std::to_string(1 + std::count(mText.begin(), end, '\n')) + ": " + what;
    }
    [[noreturn]] void unknown(const std::string& member, const Value& where) const {
        fail("nothing here is called \"" + member + "\"", where);
    }

    // The references point into value, which has to outlive the result.
    std::vector<std::pair<std::string, const Value&>> members(const Value& value) const {
        if (!value.isObject()) fail("wants an object, {…}", value);
        std::vector<std::pair<std::string, const Value&>> result;
        for (auto& name : value.getMemberNames())
            result.emplace_back(name, value[name]);
        return result;
    }
    const Value& list(const Value& value) const {
        if (!value.isArray() && !value.isNull()) fail("wants a list, […]", value);
        return value;
    }
    std::string words(const Value& value) const {
        if (!value.isString()) fail("wants a text", value);
        return value.asString();
    }
    float number(const Value& value) const {
        if (!value.isNumeric()) fail("wants a number", value);
        return value.asFloat();
    }
    int integer(const Value& value) const {
        if (!value.isInt()) fail("wants a whole number", value);
        return value.asInt();
    }
    Vec2 pair(const Value& value) const {
        if (!value.isArray() || value.size() != 2) fail("wants two numbers, [x, y]", value);
        return {number(value[0]), number(value[1])};
    }
    Vec2 oneOrTwo(const Value& value) const {
        return value.isArray() ? pair(value) : Vec2{number(value), number(value)};
    }
    Rgb color(const Value& value) const {
        std::string text = words(value);
        if (text.size() != 6 || text.find_first_not_of("0123456789abcdefABCDEF") != text.npos)
            fail("wants a colour, \"rrggbb\"", value);
        // The check above leaves six hex digits, so stoul can't throw. "ff8000" shifted by 8 is
        // 0xff80, and the cast keeps 0x80, so the colour is 255, 128, 0.
        unsigned long bits = std::stoul(text, nullptr, 16);
        auto byte = [bits](int shift) { return static_cast<uint8_t>(bits >> shift); };
        return {byte(16), byte(8), byte(0)};
    }

    const std::string& mText;
};

}  // namespace

ArmatureData* ArmatureCache::load(const std::string& path) {
    // A failed file counts as present too and gives null again, unread, until it is removed.
    if (files().count(path)) return files()[path];
    auto* data = handOver(new ArmatureData, true);
    auto& kept = files()[path];  // a mistake is told once
    try {
        auto text = Files::read(path);
        if (!text) throw std::string("no such file");
        Reader(*text).read(*data);
        // Reached only when the whole file was read, so half-filled data stays out of the map.
        kept = data;
    } catch (const std::string& mistake) {
        logError("armature", "%s: %s", path.c_str(), mistake.c_str());
    }
    return kept;
}

ArmatureData* ArmatureCache::find(const std::string& name) {
    // Goes by the name inside the file, not the path. When two files share one, the first by path
    // wins.
    for (auto& [path, data] : files())
        if (data && data->name == name) return data;
    return nullptr;
}

// Forgets a failure as well, so the next load reads the file anew.
void ArmatureCache::remove(const std::string& path) {
    files().erase(path);
}

void ArmatureCache::removeAll() {
    files().clear();
}

}  // namespace engine
