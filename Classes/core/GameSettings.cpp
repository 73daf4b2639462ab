/*
 * Reads the hosts and keys from the settings file on first use and serves them from one shared
 * object. `reload` overwrites that object in place, so references from `getInstance` stay valid
 * and show the new values. Whatever is missing is logged by its name, never with its value.
 */
#include "core/GameSettings.h"

#include <charconv>

#include "core/JsonRead.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace {

constexpr const char* kFile = "settings.json";

/// Thirty-two hexadecimal digits; anything else leaves the key as it is.
bool readKey(const std::string& digits, std::array<unsigned, 4>& key) {
    // Checked beforehand, so the conversions below can't fail halfway and leave a key that is half
    // new.
    if (digits.size() != 32 || digits.find_first_not_of("0123456789abcdefABCDEF") != digits.npos)
        return false;
    // Eight digits make one number, the highest digit first: "0000000a" gives 10.
    for (size_t i = 0; i < key.size(); ++i)
        std::from_chars(&digits[i * 8], &digits[i * 8] + 8, key[i], 16);
    return true;
}

}  // namespace

GameSettings& GameSettings::instance() {
    static GameSettings settings = [] {
        GameSettings fresh;
        fresh.read();
        return fresh;
    }();
    return settings;
}

const GameSettings& GameSettings::getInstance() {
    return instance();
}

void GameSettings::reload() {
    // Starts from an empty object, so that nothing of the former file survives where the new one
    // has gaps.
    GameSettings fresh;
    fresh.read();
    instance() = fresh;
}

void GameSettings::read() {
    Json::Value root;
    // A missing file counts as empty text, which `parse` refuses.
    if (!json::parse(engine::Files::read(kFile).value_or(""), root)) {
        engine::logError("settings", "%s is missing or can't be read: there are no hosts and no keys", kFile);
        return;
    }
    std::string missing;
    auto missed = [&](const char* name) { missing += std::string(missing.empty() ? "" : ", ") + name; };
    // The pairs hold references, so the loop below writes straight into the members.
    const std::pair<const char*, std::string&> texts[] = {
        {"accountHost", accountHost},
        {"reportHost", reportHost},
        {"customerServiceHost", customerServiceHost},
        {"updateHost", updateHost},
        {"reportKey", reportKey},
        {"customerServiceKey", customerServiceKey},
        {"accountSigningKey", accountSigningKey},
    };
    for (auto& [name, value] : texts) {
        value = json::getString(root, name);
        if (value.empty()) missed(name);
    }
    if (!readKey(json::getString(root, "cipherKey"), cipherKey)) missed("cipherKey");
    if (!missing.empty()) engine::logError("settings", "%s lacks %s", kFile, missing.c_str());
}
