/// What differs from one installation to the next: hosts and keys, read once from "settings.json". The keys
/// are never logged and never shown.
#pragma once

#include <array>
#include <string>

class GameSettings {
public:
    static const GameSettings& getInstance();
    /// Reads the file anew: the search paths have changed.
    static void reload();

    /// Each with its scheme and without a slash at the end, such as "http://127.0.0.1:8087".
    std::string accountHost;
    std::string reportHost;
    std::string customerServiceHost;
    std::string updateHost;

    /// For the game server's frames and the config tables alike.
    std::array<unsigned, 4> cipherKey{};
    std::string reportKey;
    std::string customerServiceKey;
    std::string accountSigningKey;

private:
    void read();

    static GameSettings& instance();
};
