/*
 * Formats a message on the caller's stack, then hands it under one lock either to the sink or to
 * the platform's log, so lines from several threads don't mix.
 */
#include "engine/base/Log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>

#ifdef __ANDROID__
#include <android/log.h>
#endif

namespace engine {
namespace {

std::mutex gMutex;
std::function<void(const std::string&)> gSink;

void write(bool error, const char* tag, const char* format, va_list arguments) {
    char text[2048];
    // Cuts a longer message to 2047 characters and the closing zero.
    vsnprintf(text, sizeof text, format, arguments);
    std::lock_guard lock(gMutex);
    // The sink runs with the mutex held, which isn't recursive: a sink must not log or set another
    // sink. It isn't told errors from information.
    if (gSink) {
        gSink(std::string(tag) + ": " + text);
        return;
    }
#ifdef __ANDROID__
    __android_log_write(error ? ANDROID_LOG_ERROR : ANDROID_LOG_INFO, tag, text);
#else
    fprintf(stderr, "%s%s: %s\n", error ? "error: " : "", tag, text);
#endif
}

}  // namespace

void logInfo(const char* tag, const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    write(false, tag, format, arguments);
    va_end(arguments);
}

void logError(const char* tag, const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    write(true, tag, format, arguments);
    va_end(arguments);
}

void setLogSink(std::function<void(const std::string& line)> sink) {
    std::lock_guard lock(gMutex);
    gSink = std::move(sink);
}

}  // namespace engine
