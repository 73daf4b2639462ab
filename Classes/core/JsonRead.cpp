/*
 * Wraps the JSON library so that data of an unexpected shape gives a default instead of an
 * exception. `parse` accepts only an object at the top and mends broken emoji escapes first. The
 * `to…` functions convert one value, and `get` finds a member, with a null value standing in for a
 * missing one. They can thus be chained without checks in between.
 */
#include "core/JsonRead.h"

#include <json/reader.h>
#include <json/writer.h>

#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>
#include <memory>
#include <utility>

namespace json {
namespace {

const Json::CharReaderBuilder& readerBuilder() {
    static const Json::CharReaderBuilder builder = [] {
        Json::CharReaderBuilder b;
        b["collectComments"] = false;
        return b;
    }();
    return builder;
}

const Json::StreamWriterBuilder& writerBuilder() {
    static const Json::StreamWriterBuilder builder = [] {
        Json::StreamWriterBuilder b;
        b["indentation"] = "";
        b["commentStyle"] = "None";
        b["emitUTF8"] = true;
        return b;
    }();
    return builder;
}

/// What an escape such as \ud83d at that place stands for; 0 without one.
int escapedUnit(std::string_view text, size_t at) {
    int unit = 0;
    // `substr` throws when it starts beyond the end. The second half is asked for only after a
    // complete first one, so `at` is then at most the text's size.
    if (text.substr(at, 2) != "\\u" || text.size() < at + 6) return 0;
    const char* end = text.data() + at + 6;
    return std::from_chars(text.data() + at + 2, end, unit, 16).ptr == end ? unit : 0;
}

/// A name that was cut within an emoji ends with half of it, for which the library refuses the whole text.
std::string replaceHalfEmoji(std::string text) {
    for (size_t at = text.find('\\'); at != text.npos; at = text.find('\\', at)) {
        const int half = escapedUnit(text, at) >> 10;
        if (half == 0xD800 >> 10 && escapedUnit(text, at + 6) >> 10 == 0xDC00 >> 10) {
            // A whole pair takes twelve characters and stays untouched.
            at += 12;
            continue;
        }
        // U+FFFD, the replacement character, takes the place of the lone half; the text keeps its
        // length.
        if (half == 0xD800 >> 10 || half == 0xDC00 >> 10) text.replace(at + 2, 4, "fffd");
        // Skips the escaped character too, so the second backslash of an escaped pair isn't taken
        // for the start of a new escape.
        at += 2;
    }
    return text;
}

// Numbers out of range stop at the type's nearest end. Text gives 0, even "12".
template <class T>
T toInteger(const Json::Value& value) {
    using Limits = std::numeric_limits<T>;
    switch (value.type()) {
        case Json::booleanValue:
            return value.asBool();
        case Json::intValue:
            if (std::in_range<T>(value.asLargestInt())) return static_cast<T>(value.asLargestInt());
            return value.asLargestInt() < 0 ? Limits::min() : Limits::max();
        case Json::uintValue:
            if (std::in_range<T>(value.asLargestUInt())) return static_cast<T>(value.asLargestUInt());
            return Limits::max();
        case Json::realValue: {
            double number = value.asDouble();
            // NaN fails both comparisons below and would reach the cast, which is undefined for
            // it.
            if (std::isnan(number)) return 0;
            // The type's end may not be a double itself: its neighbour, a power of two, is.
            if (number >= std::ldexp(1.0, Limits::digits)) return Limits::max();
            if (number <= static_cast<double>(Limits::min())) return Limits::min();
            // Cuts towards zero: 3.9 gives 3 and −3.9 gives −3.
            return static_cast<T>(number);
        }
        default:
            return 0;
    }
}

}  // namespace

bool parse(std::string_view text, Json::Value& root) {
    std::string mended;
    // Only texts with such an escape are copied. `mended` lives outside the branch because `text`
    // points into it afterwards.
    if (text.find("\\ud") != text.npos || text.find("\\uD") != text.npos)
        text = mended = replaceHalfEmoji(std::string(text));
    // Emptied first: after a failure the caller finds null and no older content.
    root = Json::Value();
    try {
        Json::Value parsed;
        std::unique_ptr<Json::CharReader> reader(readerBuilder().newCharReader());
        if (!reader->parse(text.data(), text.data() + text.size(), &parsed, nullptr) || !parsed.isObject())
            return false;
        root.swap(parsed);
        return true;
    } catch (const std::exception&) {  // nested too deeply
        return false;
    }
}

std::string write(const Json::Value& value) {
    return Json::writeString(writerBuilder(), value);
}

int toInt(const Json::Value& value) {
    return toInteger<int>(value);
}

unsigned toUInt(const Json::Value& value) {
    return toInteger<unsigned>(value);
}

int64_t toInt64(const Json::Value& value) {
    return toInteger<int64_t>(value);
}

double toDouble(const Json::Value& value) {
    // The library throws when it is asked for the number in a text, hence the test of the type.
    return value.isNumeric() || value.isBool() ? value.asDouble() : 0;
}

bool toBool(const Json::Value& value) {
    return (value.isNumeric() || value.isBool()) && value.asBool();
}

std::string toString(const Json::Value& value) {
    // Numbers and booleans come out as text, null as "".
    return value.isArray() || value.isObject() ? "" : value.asString();
}

const Json::Value& toArray(const Json::Value& value) {
    // Static, because a reference to it is returned; callers can loop over the result either way.
    static const Json::Value empty(Json::arrayValue);
    return value.isArray() ? value : empty;
}

const Json::Value& get(const Json::Value& object, const char* name) {
    // `find` may be used only on objects and null, so other types are sorted out first.
    const Json::Value* member = object.isObject() ? object.find(name, name + std::strlen(name)) : nullptr;
    return member ? *member : Json::Value::nullSingleton();
}

bool has(const Json::Value& object, const char* name) {
    // True also for a member that holds null, which `get` can't tell from a missing one.
    return object.isObject() && object.find(name, name + std::strlen(name));
}

}  // namespace json
