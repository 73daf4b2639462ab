/// The two kinds of reply, and the short way to the second from any depth of a command.
#pragma once

#include <json/value.h>

#include <string>

Json::Value success(const Json::Value& data = Json::objectValue);
/// The text is shown to the player.
Json::Value refusal(const std::string& message);

struct Refusal {
    std::string message;
};

/// Ends the command with a refusal. Whatever it has changed until then is taken back.
[[noreturn]] void refuse(const std::string& message);
inline void require(bool condition, const std::string& otherwise) {
    if (!condition) refuse(otherwise);
}
