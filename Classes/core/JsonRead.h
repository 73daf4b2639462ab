/// How everything that comes from a server or a file is read: nothing in it, however odd, throws.
///
/// The JSON library's own conversions hold: true reads as 1, 5 as "5", a missing member as 0 or "". Where
/// they would throw, the reader gives 0, "", false or an empty list, and a number that doesn't fit stops at
/// the end of its type.
#pragma once

#include <json/value.h>

#include <string>
#include <string_view>

namespace json {

/// True when the text is a JSON object. Anything else leaves the root null.
bool parse(std::string_view text, Json::Value& root);
/// Compact, without a line feed at the end, and with Chinese as it is.
std::string write(const Json::Value& value);

int toInt(const Json::Value& value);
unsigned toUInt(const Json::Value& value);
int64_t toInt64(const Json::Value& value);
double toDouble(const Json::Value& value);
bool toBool(const Json::Value& value);
std::string toString(const Json::Value& value);
/// The value itself when it is a list, else an empty one.
const Json::Value& toArray(const Json::Value& value);

/// The member of that name; null when there is none, or when the value is no object.
const Json::Value& get(const Json::Value& object, const char* name);
bool has(const Json::Value& object, const char* name);
inline int getInt(const Json::Value& object, const char* name) {
    return toInt(get(object, name));
}
inline unsigned getUInt(const Json::Value& object, const char* name) {
    return toUInt(get(object, name));
}
inline int64_t getInt64(const Json::Value& object, const char* name) {
    return toInt64(get(object, name));
}
inline double getDouble(const Json::Value& object, const char* name) {
    return toDouble(get(object, name));
}
inline bool getBool(const Json::Value& object, const char* name) {
    return toBool(get(object, name));
}
inline std::string getString(const Json::Value& object, const char* name) {
    return toString(get(object, name));
}
inline const Json::Value& getArray(const Json::Value& object, const char* name) {
    return toArray(get(object, name));
}

}  // namespace json
