/// The two ways in which an update uses the network. Both wait on the calling thread, and give up on a server
/// that stays silent for five seconds.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace transfer {

/// The body of a successful answer. The time-out of the connection is in seconds; 0 is the library's own.
std::optional<std::string> fetchText(const std::string& url, unsigned connectionTimeout);

enum class Result { Complete, CannotWrite, Failed, TooLarge };

/// The update service can't even tell the size of a larger package.
inline constexpr int64_t kLargestFile = INT32_MAX;

/// Hears now and then how many bytes the file has; false ends the download.
using Progress = std::function<bool(int64_t length)>;

/// Continues the file from its present length. What was received stays in it, unless that was too much: then
/// the file is deleted.
Result download(const std::string& url, const std::string& path, unsigned connectionTimeout,
                const Progress& progress);

/// 0 when there is no such file.
int64_t fileLength(const std::string& path);

}  // namespace transfer
