/*
 * Keeps the settings in memory as a JSON object and mirrors them to one file. `values` reads the
 * file at the first use and again after `reload`; getters answer from memory, while setters go
 * through `store`, which rewrites the whole file. One mutex guards the object and its flags:
 * `getString`, `store` and `reload` take it, and `values` counts on its caller holding it.
 */
#include "engine/system/Settings.h"

#include <json/json.h>

#include <memory>
#include <mutex>
#include <utility>

#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

std::mutex gMutex;
bool gLoaded = false;
bool gWritable = true;  // as far as is known: a folder that isn't is told of once
Json::Value gValues(Json::objectValue);

std::string path() {
    return Files::getWritablePath() + "settings.json";
}

/// Every value is kept as text, so that a hand-edited file of any shape reads without an error.
Json::Value& values() {
    if (gLoaded) return gValues;
    // Set before the reading, so that a missing or damaged file isn't tried again at every call.
    gLoaded = true;
    gValues = Json::Value(Json::objectValue);
    if (!Files::exists(path())) return gValues;
    const std::string text = Files::read(path()).value_or("");
    Json::Value read;
    std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    bool whole = false;
    try {
        whole = reader->parse(text.data(), text.data() + text.size(), &read, nullptr) && read.isObject();
    } catch (const Json::Exception&) {
        // nested too deeply
    }
    if (whole) {
        gValues = read;
    } else {
        const std::string aside = Files::setAside(path());
        logError("Settings", "the settings are damaged, and new ones begin%s%s",
                 aside.empty() ? "" : "; the old file is now ", aside.c_str());
    }
    return gValues;
}

void store(const std::string& key, const std::string* value) {
    std::lock_guard lock(gMutex);
    Json::Value& all = values();
    // The const view matters: a plain `[key]` would add a null for a missing key. When nothing
    // changes, nothing is written.
    if (value ? std::as_const(all)[key] == *value : !all.isMember(key)) return;
    if (value)
        all[key] = *value;
    else
        all.removeMember(key);
    const bool written = Files::write(path(), all.toStyledString());
    if (!written && gWritable) logError("Settings", "can't write %s", path().c_str());
    // A failed write leaves the change in memory, and the next change writes it along. Only the
    // first failure in a row is logged.
    gWritable = written;
}

}  // namespace

std::string Settings::getString(const std::string& key, const std::string& fallback) {
    std::lock_guard lock(gMutex);
    const Json::Value& value = std::as_const(values())[key];
    // A number written by hand without quotes isn't a string and gives the fallback.
    return value.isString() ? value.asString() : fallback;
}

bool Settings::getBool(const std::string& key, bool fallback) {
    // `getString` takes the lock; taking it here as well would deadlock.
    std::string text = getString(key);
    return text.empty() ? fallback : text == "true" || text == "1";
}

int Settings::getInt(const std::string& key, int fallback) {
    std::string text = getString(key);
    // Text that isn't a number gives 0, not the fallback; "12px" gives 12.
    return text.empty() ? fallback : std::atoi(text.c_str());
}

void Settings::setString(const std::string& key, const std::string& value) {
    store(key, &value);
}

void Settings::setBool(const std::string& key, bool value) {
    setString(key, value ? "true" : "false");
}

void Settings::setInt(const std::string& key, int value) {
    setString(key, std::to_string(value));
}

void Settings::remove(const std::string& key) {
    store(key, nullptr);
}

void Settings::reload() {
    std::lock_guard lock(gMutex);
    gLoaded = false;
}

}  // namespace engine
