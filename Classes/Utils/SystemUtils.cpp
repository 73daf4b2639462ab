/*
 * Asks the Java activity for facts about the device; numbers pass from ask through askNumber,
 * which parses the text.
 */
#include "Utils/SystemUtils.h"

#include <optional>

#include "core/TextNumbers.h"
#include "engine/system/JavaCalls.h"

namespace {

// The JNI form of the class name, with slashes; it must match the Java class.
constexpr char kActivity[] = "com/vantu/lorvel/AppActivity";

/// No value when the Java side has no such method.
std::optional<std::string> ask(const char* method) {
    auto result = engine::JavaCalls::call(kActivity, method, "()Ljava/lang/String;");
    if (!result) return std::nullopt;
    auto* text = std::get_if<std::string>(&*result);
    // A result that isn't text counts as empty, so askNumber uses its fallback just when the call
    // gave no result.
    return text ? *text : "";
}

int askNumber(const char* method, int fallback) {
    auto text = ask(method);
    return text ? leadingInt(*text) : fallback;
}

}  // namespace

int SystemUtils::getChannelId() {
    return askNumber("getChannelId", 1001);
}

int SystemUtils::getUaid() {
    return askNumber("getUaid", 0);
}

int SystemUtils::getUwid() {
    return askNumber("getUwid", 0);
}

std::string SystemUtils::getMAC() {
    // Java methods are found by their exact spelling, so this name must equal the one on the Java
    // side.
    return ask("getMacAdress").value_or("");
}

std::string SystemUtils::getIPAddresses() {
    return ask("getIpAdress").value_or("");
}

void SystemUtils::setScreenLight(bool on) {
    engine::JavaCalls::call(kActivity, on ? "setScreenLightOn" : "setScreenLightOff", "()Z");
}
