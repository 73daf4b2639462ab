/*
 * Turns the name of a fault into its value and damages the "data" of a reply accordingly. Two
 * recursive helpers do the damage: one swaps types, the other moves ids out of range.
 */
#include "Fault.h"

#include <json/value.h>

#include <map>

#include "core/JsonRead.h"

namespace {

constexpr int kBeyondAllTables = 7000000;

// A string becomes an empty array, a bool an empty object, and a number, null or empty container
// the word "text". A filled container keeps its shape and has its members changed instead.
void mistype(Json::Value& value) {
    if (value.isString() || value.isBool()) {
        value = Json::Value(value.isString() ? Json::arrayValue : Json::objectValue);
    } else if (value.isNumeric() || value.empty()) {
        value = "text";
    } else {
        for (Json::Value& member : value)
            mistype(member);
        // Added after the loop so that it stays a number: [3, "a"] becomes ["text", [], 7].
        if (value.isArray()) value.append(7);
    }
}

// Goes by spelling alone, so "templateId", "resID" and "userid" count, but so does any other key
// that ends in "id".
bool namesId(const std::string& key) {
    return key == "id" || key == "ids" || key.ends_with("id") || key.find("Id") != key.npos ||
           key.find("ID") != key.npos;
}

void estrange(Json::Value& value, bool isId) {
    // The result lies between 7000000 and 13999999: 10010 becomes 7010010. Zero and negative
    // numbers stay.
    if (isId && value.isInt() && value.asInt() > 0)
        value = value.asInt() % kBeyondAllTables + kBeyondAllTables;
    // Members of an object are judged by their own keys, while those of an array inherit the
    // verdict, so "ids": [3, 4] becomes [7000003, 7000004].
    for (auto member = value.begin(); member != value.end(); ++member)
        estrange(*member, value.isObject() ? namesId(member.name()) : isId);
}

}  // namespace

std::optional<Fault::Way> Fault::wayCalled(const std::string& name) {
    static const std::map<std::string, Way> kWays = {
        {"refused", Way::Refused}, {"barred", Way::Barred}, {"lost", Way::Lost},   {"silent", Way::Silent},
        {"twice", Way::Twice},     {"empty", Way::Empty},   {"types", Way::Types}, {"ids", Way::Ids},
        {"dropped", Way::Dropped}, {"kicked", Way::Kicked}};
    auto found = kWays.find(name);
    return found == kWays.end() ? std::nullopt : std::optional(found->second);
}

// A reply that can't be parsed is returned as it is. Ways other than the three below leave the
// content alone.
std::string Fault::spoil(const std::string& reply) const {
    Json::Value root;
    if (!json::parse(reply, root)) return reply;
    if (way == Way::Empty) root["data"] = Json::objectValue;
    if (way == Way::Types) mistype(root["data"]);
    if (way == Way::Ids) estrange(root["data"], false);
    return json::write(root);
}
