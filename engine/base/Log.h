/// The log: one line a message, on the error stream of the desktop or in the device's log.
#pragma once

#include <functional>
#include <string>

namespace engine {

/// printf-style. The tag names the part of the program that speaks.
[[gnu::format(printf, 2, 3)]] void logInfo(const char* tag, const char* format, ...);
[[gnu::format(printf, 2, 3)]] void logError(const char* tag, const char* format, ...);

/// Lets a test read what was logged; an empty function restores the normal way. Called on any thread.
void setLogSink(std::function<void(const std::string& line)> sink);

}  // namespace engine
