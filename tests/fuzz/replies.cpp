// What is inside a frame: a packed text, and the JSON in it read as every type.

#include <cstdint>

#include "core/JsonRead.h"
#include "core/net/Inflate.h"

namespace {

void readAll(const Json::Value& value) {
    json::toInt(value);
    json::toUInt(value);
    json::toInt64(value);
    json::toDouble(value);
    json::toBool(value);
    json::toString(value);
    json::getString(value, "data");
    for (const Json::Value& element : json::toArray(value))
        readAll(element);
    if (value.isObject())
        for (const std::string& name : value.getMemberNames())
            readAll(json::get(value, name.c_str()));
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view text(reinterpret_cast<const char*>(data), size);
    inflateText(text);
    Json::Value root;
    if (json::parse(text, root)) {
        readAll(root);
        json::write(root);
    }
    return 0;
}
