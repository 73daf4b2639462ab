/// Small values that survive a restart, by text key: one file in the writable folder, written at every
/// change. Safe to use from any thread.
#pragma once

#include <string>

namespace engine {

class Settings {
public:
    static std::string getString(const std::string& key, const std::string& fallback = "");
    static bool getBool(const std::string& key, bool fallback = false);
    static int getInt(const std::string& key, int fallback = 0);

    static void setString(const std::string& key, const std::string& value);
    static void setBool(const std::string& key, bool value);
    static void setInt(const std::string& key, int value);
    static void remove(const std::string& key);

    /// Forgets what was read, so that the next call reads the file of the present writable folder.
    static void reload();
};

}  // namespace engine
